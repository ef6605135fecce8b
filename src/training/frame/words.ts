import { escapeText } from '../../lib/html.ts'
import { latinDigits, persianDigits, persianNumber, round } from '../../lib/number.ts'
import type { Glue } from './glue.ts'

/** A typed number, in any digits and with any decimal sign; null for anything else. */
export function typedNumber(typed: unknown): number | null {
  const text = latinDigits(String(typed ?? '').trim()).replace(/[٫,]/g, '.')
  const number = text === '' ? Number.NaN : Number(text)
  return Number.isFinite(number) ? number : null
}

/** A number with at most one decimal; «—» for none. */
export const shortNumber = (value: number | null | undefined): string =>
  value === null || value === undefined ? '—' : persianNumber(round(value, 1))

/** Minutes and seconds: ۱:۰۵. */
export function clockText(seconds: number | null | undefined): string {
  const whole = Math.max(0, round(seconds || 0))
  return persianDigits(`${Math.floor(whole / 60)}:${String(whole % 60).padStart(2, '0')}`)
}

export const WORDS: Partial<Glue> = {
  Esc: escapeText,
  Num: typedNumber,
  N: shortNumber,
  Clock: clockText,
}
