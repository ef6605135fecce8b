import type { Joints, Point } from '../../look/figures/skeleton.ts'
import type { Scenery } from './scenery.ts'

/** The picture in which a figure moves: 160 units wide and 112 high. */
export interface Stage {
  /** Height of the ground line, and where it begins; it ends as far from the other edge. */
  ground: number
  edge: number
  /** What stays free beside and above the figure, together. */
  free: Point
  largest: number
  /** How much room a hand takes, with what it holds. */
  hand: number
}

export const WIDTH = 160
export const HEIGHT = 112

export interface Fit {
  x: number
  scale: number
}

/** Size and place at which all moments of an animation lie in the picture, with everything around it. */
export function fitInto(
  { ground, free, largest, hand }: Stage,
  moments: readonly Joints[],
  scenery: readonly Scenery[],
): Fit {
  const xs = scenery.flatMap(({ left, right }) => [left ?? right ?? [], right ?? left ?? []].flat())
  let top = Math.min(0, ...scenery.map(thing => thing.top ?? 0))
  const add = ([x, y]: Point, room: number) => {
    xs.push(x - room, x + room)
    top = Math.min(top, y - room)
  }
  for (const { head, neck, pel, an, af, ln, lf } of moments) {
    add(head, 9.5)
    add(neck, 6)
    add(pel, 7)
    for (const { e, w } of [an, af]) {
      add(e, 3)
      add(w, hand)
    }
    for (const { k, a, t } of [ln, lf]) {
      add(k, 4)
      add(a, 3)
      add(t, 3)
    }
  }
  const [left, right] = [Math.min(...xs), Math.max(...xs)]
  const scale = Math.min((WIDTH - free[0]) / (right - left), (ground - free[1]) / -top, largest)
  return { x: WIDTH / 2 - (scale * (left + right)) / 2, scale }
}
