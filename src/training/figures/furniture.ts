import type { Scenery, SceneryTable } from './scenery.ts'
import { block, line, markup } from './strokes.ts'

/** What a home has for training. Lengths are figure units, heights are negative. */
export interface Furniture {
  /** Its face; the panel lies left of it, or right of it with `side` "r". */
  wall?: number
  side?: 'l' | 'r'
  /** A mark on the floor, by its middle. */
  mark?: number
  /** A line to walk on. */
  line?: readonly [from: number, to: number]
  mat?: readonly [from: number, to: number]
  chair?: readonly [x: number, seat: number]
  table?: readonly [from: number, to: number, top: number]
  towel?: readonly [x: number, width: number]
  step?: readonly [from: number, to: number, height: number]
  /** To tie an exercise band to. */
  post?: number
  cushion?: readonly [middle: number, width: number]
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
  wall: (x, { side }) => ({
    drawing: block(side === 'r' ? x : x - 5, -72, 5, 72, WOOD),
    left: x - 6,
    right: x + 6,
    top: -72,
  }),
  side: null,
  mark: x => ({ drawing: block(x - 6, -0.5, 12, 2.2, shirt), left: x - 7, right: x + 7 }),
  line: ([from, to]) => ({
    drawing: markup(line(shirt, 2, [from, 0.6], [to, 0.6]), DASHES),
    left: from,
    right: to,
  }),
  mat: value => mat(value),
  chair: ([x, seat]) => ({
    drawing:
      block(x - 15, seat, 2.4, -seat, WOOD) +
      block(x - 1.5, seat, 2.4, -seat, WOOD) +
      block(x - 16, seat - 20, 3, 22, WOOD) +
      block(x - 16, seat, 18, 3, WOOD),
    left: x - 17,
    top: seat - 21,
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
  post: x => ({ drawing: block(x - 2, -60, 4, 60, WOOD), right: x + 3, top: -61 }),
  cushion: ([middle, width]) => ({
    drawing: block(middle - width / 2, -4.5, width, 5, '#F7D7A8', 2.5),
  }),
})
