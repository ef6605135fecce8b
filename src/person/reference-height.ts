import { clamp, round } from '../lib/number.ts'
import { ageFromIso } from './birth/birth-date.ts'
import type { BirthDate, Sex } from './person.ts'

/** Median height in cm at 2 to 20 whole years: boys, girls. CDC growth charts of 2000. */
// biome-ignore format: table
const REF_HEIGHT_MEDIAN: readonly (readonly [boy: number, girl: number])[] = [
  [86.9, 85.4], // 2
  [95.3, 94.2], // 3
  [102.5, 101], // 4
  [109.2, 108], // 5
  [115.7, 115], // 6
  [122, 121.8], // 7
  [128.1, 127.8], // 8
  [133.7, 133.1], // 9
  [138.8, 138.2], // 10
  [143.7, 144.3], // 11
  [149.3, 151.5], // 12
  [156.4, 157.3], // 13
  [164.1, 160.5], // 14
  [170.1, 161.9], // 15
  [173.6, 162.6], // 16
  [175.3, 162.9], // 17
  [176.2, 163.1], // 18
  [176.6, 163.3], // 19
  [176.8, 163.3], // 20
]

const YOUNGEST = 2

/** What people of this age and sex usually measure, in whole cm; a starting value, never a measurement. */
export function refHeight(sex: Sex | null, birth: Pick<BirthDate, 'iso'> | null): number | null {
  const age = sex && ageFromIso(birth?.iso)
  if (!age) return null
  const heights = REF_HEIGHT_MEDIAN.map(([boy, girl]) => (sex === 'boy' ? boy : girl))
  const last = heights.length - 1
  const at = clamp(age.years + age.months / 12 - YOUNGEST, 0, last)
  const below = Math.floor(at)
  const from = heights[below]!
  return round(from + (heights[Math.min(below + 1, last)]! - from) * (at - below))
}
