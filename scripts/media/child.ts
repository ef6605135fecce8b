import { round } from '../../src/lib/number.ts'
import { BOY, GIRL, head, INK, type Look, SKIN, stroke, tail } from '../../src/look/mascot/mascot-drawing.ts'

/**
 * The two children of the app in any pose. A pose names where elbows, hands, knees and feet are, in the space of
 * the mascot drawing (220 × 260, hips at (110, 190)); limbs are soft curves from the joint to the end.
 */

export type Point = readonly [number, number]

export interface Arm {
  elbow: Point
  hand: Point
  /** In front of body and head. */
  over?: boolean
  /** Bent at the elbow, not curved. */
  bent?: boolean
}

export interface Leg {
  knee: Point
  foot: Point
  /** Where the toes point: 1 right, -1 left; and how far the sole is tilted. */
  toes?: 1 | -1
  tilt?: number
}

export interface Pose {
  /** Degrees the trunk leans about the hips, and the head on it. */
  lean?: number
  nod?: number
  /** On screen: left, right. */
  arms: readonly [Arm, Arm]
  legs?: readonly [Leg, Leg] | 'crossed'
  /** Something over the shirt, in the space of the drawing. */
  worn?: string
  face?: 'laugh' | 'smile' | 'calm' | 'strong' | 'glad'
}

const limb = (from: Point, joint: Point, end: Point, bent = false) =>
  `M${from}${bent ? 'L' : 'Q'}${joint}${bent ? 'L' : ' '}${end}`

function turn([x, y]: Point, [cx, cy]: Point, degrees: number): Point {
  const a = (degrees * Math.PI) / 180
  const [dx, dy] = [x - cx, y - cy]
  return [
    round(cx + dx * Math.cos(a) - dy * Math.sin(a), 1),
    round(cy + dx * Math.sin(a) + dy * Math.cos(a), 1),
  ]
}

const HIPS: Point = [110, 190]

/** A part of a curve's length, drawn with straight ends: a sleeve, a stripe. */
const part = (d: string, colour: string, width: number, from: number, to: number) =>
  `<path d="${d}" pathLength="100" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linejoin="round" stroke-dasharray="0 ${from} ${to - from} 200"/>`

export const hand = ([x, y]: Point, r = 9.5) => `<circle cx="${x}" cy="${y}" r="${r}" fill="${SKIN}"/>`

function arm(look: Look, shoulder: Point, { elbow, hand: end, over, bent }: Arm): string {
  const d = limb(shoulder, elbow, end, bent)
  return (
    `${part(d, SKIN, 15, 40, 100)}${hand(end)}` +
    (over ? '' : `<circle cx="${shoulder[0]}" cy="${shoulder[1]}" r="10.5" fill="${look.shirt}"/>`) +
    part(d, look.shirt, 21, 0, 46) +
    part(d, look.shirtDeep, 21, 42, 46)
  )
}

function leg(look: Look, hip: Point, { knee, foot, toes = 1, tilt = 0 }: Leg): string {
  const d = limb(hip, knee, foot)
  return (
    `<path d="${d}" ${stroke(look.trousers, 25)}/>` +
    part(d, '#fff', 25.5, 80, 90) +
    `<g transform="translate(${foot}) rotate(${tilt}) scale(${toes} 1)">` +
    `<path d="M-13-5H11C13 0 25 1 25 11H-13Z" fill="#fff" stroke="#B4C0D6" stroke-width="1.5"/>` +
    `<path d="M-11.500 12.500H23" ${stroke(look.shirt, 5)}/></g>`
  )
}

/** Sitting cross-legged. */
const crossed = (look: Look) =>
  `<g fill="#fff" stroke="#B4C0D6" stroke-width="1.5"><path d="M62 232L84 250Q74 260 62 252Q50 244 62 232Z"/><path d="M158 232L136 250Q146 260 158 252Q170 244 158 232Z"/></g>` +
  `<path d="M92 186C52 188 26 212 32 230C38 246 84 246 110 238C136 246 182 246 188 230C194 212 168 188 128 186Z" fill="${look.trousers}"/>` +
  `<path d="M62 238Q104 236 146 212M158 238Q140 238 126 232" ${stroke(look.trousersDeep, 3)}/>`

const smile = `<path d="M94 118q16 13 32 0" ${stroke(INK, 4.5)}/>`
const shut = `<path d="M78 91q12 10 24 0M118 91q12 10 24 0" ${stroke(INK, 4.5)}/>`
const joy = `<path d="M78 95q12-13 24 0M118 95q12-13 24 0" ${stroke(INK, 4.5)}/>`
const teeth =
  `<path d="M95 116Q110 119 125 116Q127 129 118 130H102Q93 129 95 116Z" fill="#fff" stroke="${INK}" stroke-width="3"/>` +
  `<path d="M95.500 123.500H124.500" ${stroke('#C9D3E4', 2)}/>`

function face(look: Look, kind: NonNullable<Pose['face']>): string {
  if (kind === 'laugh') return head(look)
  if (kind === 'smile') return head(look, undefined, smile)
  if (kind === 'calm') return head(look, shut, smile)
  if (kind === 'strong') return head(look, undefined, teeth)
  return head(look, joy, smile)
}

const TRUNK = 'M78 136H142Q148 150 146 168L144 190Q143 200 134 200H86Q77 200 76 190L74 168Q72 150 78 136Z'

function trunk(look: Look): string {
  return (
    `<path d="${TRUNK}" fill="${look.shirt}"/>` +
    `<path d="M79 136H141L142.500 140Q110 162 77.500 140Z" fill="${look.shirtDeep}"/>` +
    `<path d="M75.800 188Q110 193 144.200 188Q144 200 134 200H86Q76 200 75.800 188Z" fill="${look.shirtDeep}"/>` +
    `<path d="M110 154l4.300 8.800 9.700 1.400-7 6.800 1.700 9.700-8.700-4.600-8.700 4.600 1.700-9.700-7-6.800 9.700-1.400z" fill="#fff"/>`
  )
}

const STAND: readonly [Leg, Leg] = [
  { knee: [92, 215], foot: [91, 238], toes: -1 },
  { knee: [128, 215], foot: [129, 238] },
]

/** The child in a pose, as drawing markup without a frame of its own. */
export function child(look: Look, pose: Pose): string {
  const { lean = 0, nod = 0, arms, legs = STAND } = pose
  const joint = (p: Point) => turn(p, HIPS, lean)
  const shoulders = [joint([84, 150]), joint([136, 150])] as const
  const trunkTurn = `rotate(${lean} ${HIPS.join(' ')})`
  const headTurn = `${trunkTurn} rotate(${nod} 110 140)`
  const drawArm = (i: 0 | 1) => arm(look, shoulders[i], arms[i])
  return (
    `<g transform="${headTurn}">${tail(look)}</g>` +
    (arms[0].over ? '' : drawArm(0)) +
    (arms[1].over ? '' : drawArm(1)) +
    (legs === 'crossed' ? crossed(look) : leg(look, [93, 192], legs[0]) + leg(look, [127, 192], legs[1])) +
    `<g transform="${trunkTurn}">${trunk(look)}${pose.worn ?? ''}</g>` +
    `<g transform="${headTurn}">${face(look, pose.face ?? 'laugh')}</g>` +
    (arms[0].over ? drawArm(0) : '') +
    (arms[1].over ? drawArm(1) : '')
  )
}

export { BOY, GIRL, INK, type Look, SKIN, stroke }
