import { BOY, GIRL, type Look, stroke } from './child.ts'
import * as prop from './props.ts'
import { HUES, type Scene, sparks, stand, tint } from './stage.ts'

/** Pictures without a ground of their own, which stand on cards and beside texts. */

const { put } = prop

/** Looking over the result sheet, 240 × 240. */
export const withReport: Scene = look =>
  stand(
    look,
    {
      arms: [
        { elbow: [40, 180], hand: [66, 190], over: true },
        { elbow: [180, 180], hand: [154, 190], over: true },
      ],
    },
    120,
    0.9,
    236,
  ) + put(prop.report, 120, 190, 0.74)

/** Holding up the cup, 240 × 240. */
export const withTrophy: Scene = look =>
  stand(
    look,
    {
      nod: -4,
      arms: [
        { elbow: [46, 176], hand: [50, 204] },
        { elbow: [176, 176], hand: [192, 138] },
      ],
    },
    98,
    0.88,
    236,
  ) +
  put(prop.trophy, 194, 92, 0.92, 6) +
  sparks([
    [140, 28, 0.6],
    [226, 34, 0.8],
  ])

/** Both hands up, 240 × 240. */
export const cheering: Scene = look =>
  stand(
    look,
    {
      arms: [
        { elbow: [48, 150], hand: [22, 112] },
        { elbow: [172, 150], hand: [198, 112] },
      ],
    },
    120,
    0.9,
    236,
  ) +
  sparks([
    [24, 52, 0.9],
    [216, 44, 1.1],
    [222, 176, 0.6],
  ])

/** What the mind training plays with, 240 × 240. */
export const mindGames =
  put(prop.target, 72, 78, 1.35) +
  put(prop.card('triangle', prop.CORAL), 172, 76, 1.35, 10) +
  put(prop.card('circle', prop.BLUE), 66, 176, 1.35, -8) +
  put(prop.puzzle(prop.VIOLET, '#6D3FE0'), 164, 178, 1.1, 8)

/** The disc in the middle of the talent hub, 480 × 480: lanes around a star, one sector for each section. */
export const plate = (() => {
  const { interest, body, cog, psy, fit } = HUES
  const sector = (colour: string, i: number) => {
    const point = (turn: number) => {
      const angle = ((turn * 72 - 126) * Math.PI) / 180
      return `${(240 + 236 * Math.cos(angle)).toFixed(1)} ${(240 + 236 * Math.sin(angle)).toFixed(1)}`
    }
    return `<path d="M240 240L${point(i)}A236 236 0 0 1 ${point(i + 1)}Z" fill="${tint(colour, 0.3)}"/>`
  }
  const lane = (radius: number) => `<circle cx="240" cy="240" r="${radius}" ${stroke('#fff', 4)}/>`
  return (
    // As the hub's sections follow each other clockwise: interest on top, then body at the right.
    [interest, body, cog, psy, fit].map(sector).join('') +
    `${[206, 172, 138].map(lane).join('')}<circle cx="240" cy="240" r="104" fill="#fff"/>` +
    `<circle cx="240" cy="240" r="86" ${stroke('#0F7672', 5)} stroke-dasharray="1 14.900"/>` +
    put(prop.star(), 240, 242, 3.6)
  )
})()

export const both = (x: number, gap: number, size: number, floor: number) => {
  const wave = (look: Look, at: number, up: 0 | 1) => {
    const down = { elbow: [up ? 52 : 168, 172], hand: [up ? 50 : 170, 202] } as const
    const raised = { elbow: [up ? 172 : 48, 156], hand: [up ? 200 : 20, 116] } as const
    return stand(look, { arms: up ? [down, raised] : [raised, down] }, at, size, floor)
  }
  return wave(BOY, x - gap / 2, 0) + wave(GIRL, x + gap / 2, 1)
}

/**
 * The children before the centre's house, 360 × 480. Its card on the home screen is high on most phones and wide on
 * short ones, so what matters stays within the middle 270 × 300.
 */
export const centre = (() => {
  const pane = (x: number, y: number) =>
    `<rect x="${x}" y="${y}" width="34" height="40" rx="6" fill="#CBE7FB"/><path d="M${x + 17} ${y}v40" ${stroke('#fff', 4)}/>`
  return (
    `<rect width="360" height="480" fill="${tint('#38B2D8', 0.24)}"/><circle cx="298" cy="116" r="19" fill="${prop.YELLOW}"/>` +
    `<path d="M0 366Q180 350 360 366V480H0Z" fill="${tint(HUES.psy, 0.4)}"/>` +
    `<rect x="62" y="176" width="236" height="196" rx="12" fill="#fff"/><path d="M50 182L180 106L310 182Z" fill="#0F7672" stroke="#0F7672" stroke-width="14" stroke-linejoin="round"/>` +
    `<circle cx="180" cy="156" r="21" fill="#fff"/>${put(prop.heart, 180, 157, 0.46)}` +
    pane(82, 202) +
    pane(244, 202) +
    `<path d="M146 372V250A34 34 0 0 1 214 250V372Z" fill="${tint('#0F7672', 0.3)}"/>` +
    both(180, 122, 0.62, 386)
  )
})()
