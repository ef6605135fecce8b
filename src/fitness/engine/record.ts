import { latinDigits } from '../../lib/number.ts'
import { testById } from '../data/tests.ts'

/** Bounds that only catch typing errors; every real performance lies far inside them. */
// biome-ignore format: table
export const LIMITS: Record<string, readonly [min: number, max: number]> = {
  FT01: [0, 600],
  FT02: [-150, 225],
  FT03: [0, 1700],
  FT04: [0, 500],
  FT05: [0, 200],
  FT06: [0, 250],
  FT07: [4, 300],
  FT08: [1.5, 75],
  FT09: [0, 850],
}

/** Counts of repetitions and laps. A jump may be half a centimetre long. */
const WHOLE = new Set(['FT04', 'FT05', 'FT06', 'FT09'])

export type RecordFault =
  | { ok: false; msg: 'unknown test' | 'empty' | 'positive' | 'negative' | 'integer' }
  | { ok: false; msg: 'check_value'; min: number; max: number }
export type RecordCheck = { ok: true; value: number } | RecordFault

const PLAIN_NUMBER = /^[+-]?(\d+([.,]\d*)?|[.,]\d+)$/

/** The number that a person typed, in Persian, Arabic-Indic or Latin digits; NaN for anything else. */
function typedNumber(text: string): number {
  const plain = latinDigits(text.trim()).replace('٫', '.')
  return PLAIN_NUMBER.test(plain) ? Number(plain.replace(',', '.')) : Number.NaN
}

/** Checks one typed or stored record. */
export function validate(testId: string, value: unknown): RecordCheck {
  const fault = (msg: Exclude<RecordFault['msg'], 'check_value'>): RecordCheck => ({ ok: false, msg })
  const test = testById(testId)
  if (!test) return fault('unknown test')
  const number = typeof value === 'string' ? typedNumber(value) : value
  if (typeof number !== 'number' || !Number.isFinite(number)) return fault('empty')
  const limits = LIMITS[testId]
  if (limits && (number < limits[0] || number > limits[1]))
    return { ok: false, msg: 'check_value', min: limits[0], max: limits[1] }
  if (test.pos && number <= 0) return fault('positive')
  if (!test.signed && number < 0) return fault('negative')
  if (WHOLE.has(testId) && !Number.isInteger(number)) return fault('integer')
  return { ok: true, value: number }
}
