import { clamp, isNum } from '../../lib/number.ts'
import { CDC, type GrowthKey } from '../data/growth-charts-2000.ts'
import type { BodyFitOptions, BodySex } from './types.ts'

/** Skewness, median and coefficient of variation at one age. */
export type Lms = readonly [L: number, M: number, S: number]

/** The growth charts end here; adults are compared with this row. */
export const LAST_MONTH = 240
const FIRST_MONTH = 24
const MONTHS_A_ROW = 3

export const sexOf = ({ sex }: BodyFitOptions): BodySex | null => (sex === 'M' || sex === 'F' ? sex : null)

/** The reference at an age; ages outside the charts take the nearest row. */
export function lms(key: GrowthKey, months: number): Lms | null {
  const rows = CDC[key]
  if (!rows || !isNum(months)) return null
  const steps = (clamp(months, FIRST_MONTH, LAST_MONTH) - FIRST_MONTH) / MONTHS_A_ROW
  const i = Math.min(Math.floor(steps), rows.length - 2)
  const [a, b, f] = [rows[i]!, rows[i + 1]!, steps - i]
  return [a[1] + (b[1] - a[1]) * f, a[2] + (b[2] - a[2]) * f, a[3] + (b[3] - a[3]) * f]
}

export const lmsZ = (x: number, [L, M, S]: Lms): number =>
  Math.abs(L) > 1e-9 ? ((x / M) ** L - 1) / (L * S) : Math.log(x / M) / S

/** Beyond this the references say nothing dependable. */
export const clampZ = (z: number): number => clamp(z, -3.5, 3.5)

/** cm a squared year past 30. */
const SHRINK_C: Record<BodySex, number> = { M: 3 / 1600, F: 5 / 1600 }

/** What an older adult has lost of the stature of youth: 3 cm (men) and 5 cm (women) at 70 years. */
export function statureLossCm(options: BodyFitOptions = {}): number {
  const sex = sexOf(options)
  if (!sex || !isNum(options.ageMonths)) return 0
  return SHRINK_C[sex] * Math.max(0, Math.min(options.ageMonths / 12, 90) - 30) ** 2
}

/** SD of adult stature, cm. */
export function adultSD(sex: BodySex): number {
  const [, M, S] = lms(`h${sex}`, LAST_MONTH)!
  return M * S
}
