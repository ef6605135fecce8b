import { wantsStillness } from '../../look/stillness.ts'
import type { Point, Stroke } from './skeleton.ts'

/**
 * Drawings that move by themselves, without a script that runs along: every line names its points at many moments of
 * the cycle, and the browser draws what lies between.
 */

/** Where a figure stands in the picture. */
export interface Place {
  x: number
  y?: number
  scale?: number
  /** Turned to the left. */
  left?: boolean
}

export const GROUND = 150

function placed({ points, colour, width }: Stroke, { x, y = GROUND, scale = 1, left }: Place): Stroke {
  const turn = left ? -scale : scale
  return {
    points: points.map(([px, py]): Point => [x + turn * px, y + scale * py]),
    colour,
    width: scale * width,
  }
}

export const place = (strokes: Stroke[], where: Place): Stroke[] =>
  strokes.map(stroke => placed(stroke, where))

const short = (n: number) => String(Math.round(10 * n) / 10)
const list = (points: readonly Point[]) => points.map(([x, y]) => `${short(x)},${short(y)}`).join(' ')

const line = ({ colour, width }: Stroke, points: string, inner = '') =>
  `<polyline stroke="${colour}" stroke-width="${short(width)}" points="${points}">${inner}</polyline>`

export interface Motion {
  /** Length of a cycle. */
  seconds: number
  /** The picture at a moment of the cycle, from 0 to 1; always with the same lines. */
  at(moment: number): Stroke[]
  /** What tells the movement while nothing may move: the last moment in full, those before it faintly. */
  still: readonly number[]
  /** Moments a second that are drawn exactly. */
  rate?: number
}

const frame = (strokes: Stroke[]) => strokes.map(stroke => line(stroke, list(stroke.points))).join('')

export function moving({ seconds, at, still, rate = 15 }: Motion): string {
  if (wantsStillness()) {
    const faint = still.slice(0, -1).map(moment => `<g opacity=".3">${frame(at(moment))}</g>`)
    return faint.join('') + frame(at(still.at(-1)!))
  }
  const steps = Math.round(seconds * rate)
  const frames = Array.from({ length: steps + 1 }, (_, i) => at(i / steps))
  return frames[0]!
    .map((stroke, i) => {
      const positions = frames.map(strokes => list(strokes[i]!.points))
      const values = positions.join(';')
      return line(
        stroke,
        positions[0]!,
        `<animate attributeName="points" dur="${seconds}s" repeatCount="indefinite" values="${values}"/>`,
      )
    })
    .join('')
}

/** An animation, for people who have not asked for less motion. */
export const unlessStill = (animation: string): string => (wantsStillness() ? '' : animation)

/** Shows something during a part of the cycle only; always, while nothing may move. */
export function during(from: number, to: number, seconds: number, markup: string): string {
  if (wantsStillness()) return markup
  return `<g opacity="0">${markup}<animate attributeName="opacity" dur="${seconds}s" repeatCount="indefinite" calcMode="discrete" keyTimes="0;${from};${to}" values="0;1;0"/></g>`
}

/** Lets a drawing that was just drawn anew go on where the one before it was. */
export function goOnMoving(): void {
  for (const picture of document.querySelectorAll<SVGSVGElement>('.ft-media > svg'))
    picture.setCurrentTime(performance.now() / 1000)
}
