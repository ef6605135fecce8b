import { expect, test } from 'vitest'
import { quantileZ, referenceZ, SHORT_FORM } from './published-reference.ts'

const [CONFLICT, SPAN, PART_A, PART_B, TIMING, ERRORS] = [
  ['C05', 'interference_ms'],
  ['C08', 'span_forward'],
  ['C14', 'part_a_time_s'],
  ['C14', 'part_b_time_s'],
  ['C15', 'inaccuracy_pct'],
  ['C16', 'pe_pct'],
] as const

// biome-ignore format: table
const PLACES: [metric: readonly [string, string], value: unknown, age: number | null, sex: string | null, percentile: number | null, z?: number][] = [
  [SPAN, 7, 30, 'M', 46, -0.1],
  [SPAN, 5, 11, 'F', 13, -1.1465],
  [SPAN, 9, 10.5, 'F', 100, 2.78],
  [CONFLICT, 100, 10, 'M', 77, 0.7368],
  [CONFLICT, 100, 15, 'M', 74, 0.6312],
  [CONFLICT, -20, 30, 'M', 99, 2.4355],
  [CONFLICT, 400, 30, 'M', 0, -3.5],
  [CONFLICT, 100, 6, 'M', null],
  [CONFLICT, 100, 60, 'M', 69, 0.5],
  [SPAN, 7, 60.1, 'M', null],
  [SPAN, 7, 30, 'X', null],
  [SPAN, 7, 30, null, null],
  [SPAN, 7, null, 'M', null],
  [SPAN, '7', 30, 'M', null],
  [PART_A, 83.4, 10, null, 82, 0.8973],
  [PART_A, 113.9, 10.9, null, 50, 0],
  [PART_A, 90.5, 9 + 11 / 12, 'M', 82, 0.8973],
  [PART_A, 100, 77, 'M', null],
  [PART_B, 79.2, 20, 'M', 79, 0.801],
  // The best that each table can tell.
  [PART_A, 0, 30, 'M', 95, 2.33 / 1.4283],
  [PART_B, 0, 30, 'M', 93, 2.33 / 1.6],
  [TIMING, 0, 30, 'F', 96, 2.33 / 1.3342],
  [ERRORS, 0, 30, 'X', 95, 2.33 / 1.3844],
  [TIMING, 6, 30, 'M', 50, 0],
  [TIMING, 6, 30, 'X', null],
  [ERRORS, 10, 6, 'M', null],
  [['C14', 'errors'], 2, 30, 'M', null],
  [['C05', 'accuracy'], 1, 30, 'M', null],
  [['constructor', 'name'], 2, 30, 'M', null],
]
test.each(PLACES)('%j of %s at %s years, sex %s: percentile %s', (metric, value, age, sex, percentile, z) => {
  const place = referenceZ(...metric, value, { ageYears: age, sex })
  if (percentile === null) return expect(place).toBeNull()
  expect(place).toMatchObject({ percentile, source: 'literature' })
  expect(place!.z).toBeCloseTo(z!, 3)
})

test('a reference from quantiles says which band and that it is approximate', () => {
  expect(referenceZ(...PART_A, 90, { ageYears: 13.5 })).toMatchObject({
    band: '13–14',
    shortForm: true,
    approximate: true,
  })
  expect(referenceZ(...SPAN, 7, { ageYears: 13.5, sex: 'M' })).not.toHaveProperty('band')
  expect(Object.values(SHORT_FORM).map(({ ratio }) => Number(ratio.toFixed(4)))).toEqual([
    1.4283, 1.6, 1.3342, 1.3844,
  ])
})

test('the outer quantiles are exact on both sides of the median', () => {
  const band = { p10: 10, p50: 20, p90: 90 }
  expect([10, 20, 90, 0, 1000].map(x => Number(quantileZ(band, x, 'higher').toFixed(4)))).toEqual([
    -1.2816, 0, 1.2816, -2.33, 2.33,
  ])
})
