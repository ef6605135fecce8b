// Scores of the tests of days 1 and 30, and what has changed between them.
import { isNum, round } from '../../../lib/number.ts'
import { SERIAL } from '../data/level-tests.ts'
import type { TestRecord } from './progress-record.ts'

/** Correct answers of a count downwards, from the last number that was right. */
export function serialCorrect(
  start: number,
  last: unknown,
  step: number,
  errors?: number | null,
): number | null {
  return isNum(last) ? Math.max(0, round((start - last) / step) - (errors ?? 0)) : null
}

const percentChange = (from: unknown, to: unknown): number | null =>
  isNum(from) && from > 0 && isNum(to) ? round(((to - from) / from) * 100) : null

export function scoreTests(raw: TestRecord, bandId?: string | null): TestRecord {
  const { start1, start2, step } = SERIAL[bandId as keyof typeof SERIAL] ?? SERIAL.D
  const test = structuredClone(raw)
  const T5 = serialCorrect(start1, raw.T5last, step, raw.T5err)
  const T6correct = raw.helper ? serialCorrect(start2, raw.T6last, step, raw.T6err) : null
  const DTE_m = raw.helper ? percentChange(raw.T1, raw.T6squat) : null
  const DTE_c = percentChange(T5, T6correct)
  const dteReliable = DTE_m !== null && DTE_c !== null && (T5 ?? 0) >= 15 && (raw.T1 ?? 0) >= 10
  return Object.assign(test, { T5, T6correct, DTE_m, DTE_c, dteReliable })
}

export interface TestRow {
  id: string
  fa: string
  d1: number | null
  d30: number | null
  diff: number | null
}

type Test = TestRecord | null | undefined

const meanOfLegs = (test: Test): number | null =>
  test?.T4?.some(seconds => seconds !== null) ? (Number(test.T4[0] ?? 0) + Number(test.T4[1] ?? 0)) / 2 : null

const ROWS: [string, string, (test: Test) => number | null | undefined][] = [
  ['T1', 'اسکوات ۳۰ ثانیه', test => test?.T1],
  ['T2', 'شنای سوئدی ۳۰ ثانیه', test => test?.T2],
  ['T3', 'پلانک (ثانیه)', test => test?.T3],
  ['T5', 'شمارش معکوس (پاسخ درست)', test => test?.T5],
  ['T4', 'تعادل روی یک پا (میانگین دو پا، ثانیه)', meanOfLegs],
]

/** How moving and counting at the same time has changed, by the change of both effects in points. */
function patternOf(motor: number, cognitive: number): string {
  const least = 5
  if (motor > least && cognitive > least)
    return 'بهبود هر دو: در حالت دوتکلیفی، افت عملکرد حرکتی و ذهنی هر دو کاهش یافته است.'
  if (motor > least && cognitive < -least)
    return 'تغییر اولویت: عملکرد حرکتی بهبود یافته، اما افت ذهنی افزایش یافته است.'
  if (cognitive > least && motor < -least)
    return 'تغییر اولویت: عملکرد ذهنی بهبود یافته، اما افت حرکتی افزایش یافته است.'
  if (motor > least) return 'فقط حرکتی: افت حرکتی در حالت دوتکلیفی کاهش یافته است.'
  if (cognitive > least) return 'فقط ذهنی: افت ذهنی در حالت دوتکلیفی کاهش یافته است.'
  return 'تغییر مشخصی در اثر دوتکلیفی مشاهده نمی‌شود.'
}

export function compareTests(first: Test, last: Test): { rows: TestRow[]; pattern: string | null } {
  const rows = ROWS.map(([id, fa, read]): TestRow => {
    const [d1, d30] = [read(first) ?? null, read(last) ?? null]
    return { id, fa, d1, d30, diff: d1 === null || d30 === null ? null : d30 - d1 }
  })
  const [m1, m30, c1, c30] = [first?.DTE_m, last?.DTE_m, first?.DTE_c, last?.DTE_c]
  const known = isNum(m1) && isNum(m30) && isNum(c1) && isNum(c30)
  return { rows, pattern: known ? patternOf(m30 - m1, c30 - c1) : null }
}
