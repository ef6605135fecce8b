import { isNum, persianNumber, round } from '../../lib/number.ts'

/** A metric as people read it. */
export function fmt(value: unknown): string {
  if (value === null || value === undefined) return '—'
  // The mark keeps the minus on the left of the digits in a line that runs from right to left.
  return isNum(value) ? `${value < 0 ? '\u200e' : ''}${persianNumber(round(value, 3))}` : String(value)
}

export const withUnit = (label: string, unit: string): string => (unit ? `${label} (${unit})` : label)
