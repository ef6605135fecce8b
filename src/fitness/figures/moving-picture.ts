import { type Look, person } from '../../look/figures/person.ts'
import { type Point, type Pose, solve, type View } from '../../look/figures/skeleton.ts'
import { course, markupOf, type Stroke, svgNumber } from '../../look/figures/strokes.ts'
import { wantsStillness } from '../../look/stillness.ts'
import { type Child, CLOTHES } from './clothes.ts'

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
/** At this scale somebody who stands is a hundred units of the picture high. */
export const SIZE = 1.08

function placed(stroke: Stroke, { x, y = GROUND, scale = SIZE, left }: Place): Stroke {
  const turn = left ? -scale : scale
  return {
    ...stroke,
    points: stroke.points.map(([px, py]): Point => [x + turn * px, y + scale * py]),
    width: scale * stroke.width,
  }
}

export const place = (strokes: Stroke[], where: Place): Stroke[] =>
  strokes.map(stroke => placed(stroke, where))

/** A child in a pose. */
export const childIn = (child: Child, pose: Pose, view: View = 'side', look: Look = {}): Stroke[] =>
  person(solve(pose, view), view, CLOTHES[child], { ...look, girl: child === 'girl' })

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

export function moving({ seconds, at, still, rate = 15 }: Motion): string {
  if (wantsStillness()) {
    const faint = still.slice(0, -1).map(moment => `<g opacity=".3">${markupOf(at(moment))}</g>`)
    return faint.join('') + markupOf(at(still.at(-1)!))
  }
  const steps = Math.round(seconds * rate)
  const frames = Array.from({ length: steps + 1 }, (_, i) => at(i / steps))
  return frames[0]!
    .map((stroke, i) => {
      const courses = frames.map(strokes => course(strokes[i]!))
      if (courses.every(each => each === courses[0])) return markupOf([stroke])
      const animation = `<animate attributeName="d" dur="${seconds}s" repeatCount="indefinite" values="${courses.join(';')}"/>`
      return `<path stroke="${stroke.colour}" stroke-width="${svgNumber(stroke.width)}" d="${courses[0]}">${animation}</path>`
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
