import type { TestId } from '../../engine/protocol.ts'
import type { Better } from '../../engine/test-description.ts'

/**
 * Published values of the metrics by age: quantiles for the tests taken from the computerised battery (norms of
 * 2012), means and standard deviations for the flanker and block-span tests.
 */

/** Whole years, both included, and the quantiles of one group. */
export interface QuantileBand {
  lo: number
  hi: number
  sex: 'M' | 'F' | 'X'
  p10: number
  p50: number
  p90: number
}

type Row = [lo: number, hi: number, sex: QuantileBand['sex'], p10: number, p50: number, p90: number]

const lowerIsBetter = (src: string, rows: Row[]) => ({
  better: 'lower' as Better,
  src,
  bands: rows.map(([lo, hi, sex, p10, p50, p90]): QuantileBand => ({ lo, hi, sex, p10, p50, p90 })),
})

/** Seconds for all five forms of Trail Making, part A. */
// biome-ignore format: table
const TMT_A: Row[] = [
  [5, 6, 'X', 169.7, 265, 448.8],
  [7, 7, 'X', 126.5, 166.4, 240.1],
  [8, 8, 'X', 102.1, 138.5, 294.8],
  [9, 9, 'X', 90.5, 116.5, 174.8],
  [10, 10, 'X', 83.4, 113.9, 150.6],
  [11, 11, 'X', 76.2, 100, 127.4],
  [12, 12, 'X', 63, 92.4, 129.3],
  [13, 14, 'X', 66.7, 83.4, 107.9],
  [15, 19, 'X', 58.8, 77.5, 99.4],
  [20, 29, 'X', 63.5, 73.9, 112],
  [30, 39, 'X', 68.5, 83.4, 104.4],
  [40, 49, 'X', 68.2, 84.1, 114.6],
  [50, 59, 'X', 82.4, 93.8, 119.5],
  [60, 76, 'X', 91, 114.2, 180.6],
]

/** The same for part B. */
// biome-ignore format: table
const TMT_B: Row[] = [
  [5, 6, 'X', 182.2, 447, 617.4],
  [7, 7, 'X', 203.6, 284.5, 443.1],
  [8, 8, 'X', 141.9, 237.2, 394.2],
  [9, 9, 'X', 129.6, 183.3, 306.9],
  [10, 10, 'X', 121.7, 167.8, 249.3],
  [11, 11, 'X', 103.1, 141.5, 200.4],
  [12, 12, 'X', 78.3, 122.5, 167.8],
  [13, 14, 'X', 93.1, 116.9, 169.5],
  [15, 19, 'X', 69.9, 100.3, 147.2],
  [20, 29, 'X', 79.2, 97.3, 162.5],
  [30, 39, 'X', 81.9, 109.2, 168.1],
  [40, 49, 'X', 87.9, 115.3, 168.3],
  [50, 59, 'X', 99.4, 128.6, 161],
  [60, 76, 'X', 116.8, 172.7, 239.6],
]

/** Per cent of perseverative errors over 128 cards. */
// biome-ignore format: table
const CARD_SORT: Row[] = [
  [7, 9, 'X', 10.9, 16.4, 25.2],
  [10, 12, 'X', 8.1, 13.3, 28.3],
  [13, 14, 'X', 6.6, 12.1, 23],
  [15, 19, 'X', 10.7, 15.6, 28.1],
  [20, 29, 'X', 8.6, 13.3, 28.1],
  [30, 39, 'X', 5.2, 10.6, 30.9],
  [40, 49, 'X', 8.1, 13.3, 28.1],
  [50, 89, 'X', 9.4, 19.5, 28.8],
]

/** Mean error in per cent of the travel time. */
// biome-ignore format: table
const TIME_WALL: Row[] = [
  [5, 9, 'M', 6.4, 13.6, 21.1],
  [5, 9, 'F', 7.5, 15.5, 49.2],
  [10, 13, 'M', 6, 9, 49.4],
  [10, 13, 'F', 6.5, 9.4, 57.8],
  [14, 19, 'M', 4.4, 6.7, 14.3],
  [14, 19, 'F', 5, 6.3, 15.9],
  [20, 49, 'M', 3.5, 6, 26],
  [20, 49, 'F', 4.7, 7.7, 11.5],
  [50, 79, 'M', 3.2, 8, 51.7],
  [50, 79, 'F', 3.9, 6.4, 14.1],
]

export const QREF: Readonly<Record<string, ReturnType<typeof lowerIsBetter>>> = {
  'C14.part_a_time_s': lowerIsBetter('Norms of the computerised battery, 2012, table 3: part A', TMT_A),
  'C14.part_b_time_s': lowerIsBetter('Norms of the computerised battery, 2012, table 3: part B', TMT_B),
  'C15.inaccuracy_pct': lowerIsBetter('Norms of the computerised battery, 2012, table 6', TIME_WALL),
  'C16.pe_pct': lowerIsBetter('Norms of the computerised battery, 2012, table 4', CARD_SORT),
}

type AgeRow = [age: number, mean: number, sd: number]

/** Forward span on the Corsi board, 2006; the adult level holds up to 60 years. */
// biome-ignore format: table
export const C08_BOARD_NORM: readonly AgeRow[] = [
  [7, 5.55, 1.1], [8, 5.7, 1.1], [9, 5.85, 1.1], [10, 6.0, 1.1], [12, 6.3, 0.9],
  [14, 6.9, 1.0], [21, 7.1, 1.0], [40, 7.1, 1.0], [60, 7.1, 1.0],
]

/** Conflict effect of the attention network test in children and adults, 2004; milliseconds. */
// biome-ignore format: table
const FLANKER: readonly AgeRow[] = [[7, 156, 76], [10, 156, 76], [20, 131, 62], [40, 131, 62], [60, 131, 62]]

/** The mean `M` and the coefficient of variation `S` at an age; `L` 1 says that the values are not skewed. */
export interface AgeReference {
  metric: string
  better: Better
  rows: { sex: 'M' | 'F'; age: number; L: 1; M: number; S: number }[]
}

const bothSexes = (rows: readonly AgeRow[]): AgeReference['rows'] =>
  (['M', 'F'] as const).flatMap(sex =>
    rows.map(([age, M, sd]) => ({ sex, age, L: 1 as const, M, S: sd / M })),
  )

export const REFERENCE: Partial<Record<TestId, AgeReference>> = {
  C05: { metric: 'interference_ms', better: 'lower', rows: bothSexes(FLANKER) },
  C08: { metric: 'span_forward', better: 'higher', rows: bothSexes(C08_BOARD_NORM) },
}
