/** A finite number; everything else counts as "no value" in the engines. */
export const isNum = (v: unknown): v is number => typeof v === 'number' && Number.isFinite(v)

/** Rounds to `digits` decimals with halves up (towards positive infinity). */
export function round(x: number, digits = 0): number {
  const scale = 10 ** digits
  return Math.floor(x * scale + 0.5) / scale
}

export const clamp = (x: number, low: number, high: number): number => Math.min(high, Math.max(low, x))

export const sum = (list: readonly number[]): number => list.reduce((total, x) => total + x, 0)

/** Arithmetic mean; null for an empty list. */
export const mean = (list: readonly number[]): number | null => (list.length ? sum(list) / list.length : null)

/** Sample variance; null for fewer than two values. */
export function variance(list: readonly number[]): number | null {
  const centre = mean(list)
  if (centre === null || list.length < 2) return null
  return sum(list.map(x => (x - centre) ** 2)) / (list.length - 1)
}

/** Sample standard deviation; null for fewer than two values. */
export function sd(list: readonly number[]): number | null {
  const square = variance(list)
  return square === null ? null : Math.sqrt(square)
}

/** Median of a list in any order; null for an empty list. */
export function median(list: readonly number[]): number | null {
  if (!list.length) return null
  const sorted = [...list].sort((a, b) => a - b)
  const middle = sorted.length >> 1
  return sorted.length % 2 ? sorted[middle]! : (sorted[middle - 1]! + sorted[middle]!) / 2
}

const PERSIAN = '۰۱۲۳۴۵۶۷۸۹'

/** The text of a value with Latin digits as Persian ones; no value and non-finite numbers give ''. */
export function persianDigits(value: unknown): string {
  if (value === null || value === undefined || (typeof value === 'number' && !Number.isFinite(value)))
    return ''
  return String(value).replace(/[0-9]/g, d => PERSIAN[Number(d)]!)
}

/** Numbers as Persian text, with the Persian decimal sign. Whole sentences would lose their full stops. */
export const persianNumber = (x: unknown): string => persianDigits(x).replaceAll('.', '٫')

/** For numbers that may be below 0: the marks keep the minus on the left, whatever digits a line from right to left has. */
export const signedNumber = (x: unknown): string => persianNumber(x).replace(/^-.*/, '\u2066$&\u2069')

/** The text with Persian and Arabic-Indic digits as Latin ones. */
export const latinDigits = (text: string): string =>
  text.replace(/[۰-۹٠-٩]/g, d => String(d.charCodeAt(0) & 15))
