import type { Point } from '../../look/figures/skeleton.ts'
import { block, dot, line, markup } from '../../look/figures/strokes.ts'
import type { Scenery, SceneryTable } from './scenery.ts'

/** What a home has for training. Lengths are figure units, heights are negative. */
export interface Furniture {
  /** Its face; the panel lies left of it, or right of it with `side` "r". */
  wall?: number
  side?: 'l' | 'r'
  /** How high the panel is, where a head leans on it. */
  high?: number
  /** A wall that runs along behind the figure. */
  wallBehind?: readonly [from: number, to: number]
  /** A mark on the floor, by its middle. */
  mark?: number
  /** A line to walk on. */
  line?: readonly [from: number, to: number]
  mat?: readonly [from: number, to: number]
  /** A mat seen from above, by half its width. */
  matBelow?: number
  chair?: readonly [x: number, seat: number]
  /** A chair seen from the front, by its middle. */
  facingChair?: number
  table?: readonly [from: number, to: number, top: number]
  towel?: readonly [x: number, width: number]
  step?: readonly [from: number, to: number, height: number]
  /** To tie an exercise band to. */
  post?: number
  cushion?: readonly [middle: number, width: number]
  /** A glass that shows something large, by its middle. */
  lens?: Point
}

const WOOD = '#C9D6E8'
const DASHES = ' stroke-dasharray="4 3"'
export const YELLOW = '#F2B705'

export const mat = ([from, to]: readonly [number, number], y = -0.2): Scenery => ({
  drawing: block(from, y, to - from, 2.6, '#B7E4CB', 1.3),
  left: from,
  right: to,
})

/** Marks on the floor have the colour of the figure's shirt. */
export const furniture = (shirt: string): SceneryTable<Furniture> => ({
  wall: (x, { side, high = 72 }) => ({
    drawing: block(side === 'r' ? x : x - 5, -high, 5, high, WOOD),
    left: x - 6,
    right: x + 6,
    top: -high,
  }),
  side: null,
  high: null,
  wallBehind: ([from, to]) => ({
    drawing: block(from, -104, to - from, 104, '#E9EFF6'),
    left: from,
    right: to,
    top: -104,
  }),
  mark: x => ({ drawing: block(x - 6, -0.5, 12, 2.2, shirt), left: x - 7, right: x + 7 }),
  line: ([from, to]) => ({
    drawing: markup(line(shirt, 2, [from, 0.6], [to, 0.6]), DASHES),
    left: from,
    right: to,
  }),
  mat: value => mat(value),
  matBelow: half => ({
    drawing: block(-half, -98, 2 * half, 98, '#B7E4CB', 4),
    left: -half,
    right: half,
    top: -99,
  }),
  chair: ([x, seat]) => ({
    drawing:
      block(x - 15, seat, 2.4, -seat, WOOD) +
      block(x - 1.5, seat, 2.4, -seat, WOOD) +
      block(x - 16, seat - 20, 3, 22, WOOD) +
      block(x - 16, seat, 18, 3, WOOD),
    left: x - 17,
    top: seat - 21,
  }),
  facingChair: x => ({
    drawing:
      block(x - 13, -46, 2.4, 46, WOOD) +
      block(x + 10.6, -46, 2.4, 46, WOOD) +
      block(x - 13, -48, 26, 5, WOOD) +
      block(x - 14, -21, 28, 3, WOOD),
    left: x - 14,
    right: x + 14,
  }),
  table: ([from, to, top]) => ({
    drawing:
      block(from + 1, top, 2.4, -top, '#B08E66') +
      block(to - 3.4, top, 2.4, -top, '#B08E66') +
      block(from, top - 3, to - from, 3.2, '#C8A77E'),
    left: from,
    right: to,
    top: top - 4,
  }),
  towel: ([x, width]) => ({ drawing: block(x, -0.8, width, 2, YELLOW) }),
  step: ([from, to, height]) => ({
    drawing: block(from, -height, to - from, height, WOOD),
    left: from,
    right: to,
  }),
  post: x => ({ drawing: block(x - 2, -66, 4, 66, WOOD), right: x + 3, top: -67 }),
  cushion: ([middle, width]) => ({
    drawing: block(middle - width / 2, -4.5, width, 5, '#F7D7A8', 2.5),
  }),
  lens: ([x, y]) => ({
    drawing:
      markup(dot(WOOD, 20, [x, y])) +
      markup(dot('#fff', 18.4, [x, y])) +
      markup(line(WOOD, 1.4, [x - 14, y + 11.6], [x + 14, y + 11.6])),
    left: x - 20,
    right: x + 20,
    top: y - 20,
  }),
})
