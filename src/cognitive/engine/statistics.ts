import { isNum, mean as meanOf, round, sd as sdOf } from '../../lib/number.ts'

/**
 * Statistics that skip whatever is no finite number and answer null, never 0, when nothing can be computed.
 */
type Values = readonly unknown[]

export const mean = (list: Values): number | null => meanOf(list.filter(isNum))

/** Sample standard deviation. */
export const sd = (list: Values): number | null => sdOf(list.filter(isNum))

/** Quantile with linear interpolation between the closest ranks. */
export function quantile(list: Values, q: number): number | null {
  const sorted = list.filter(isNum).sort((a, b) => a - b)
  if (!sorted.length) return null
  const position = (sorted.length - 1) * q
  const low = sorted[Math.floor(position)]!
  const high = sorted[Math.ceil(position)]!
  return low + (high - low) * (position - Math.floor(position))
}

export const median = (list: Values): number | null => quantile(list, 0.5)

/** Geometric mean of the positive values. */
export function geomean(list: Values): number | null {
  const logs = mean(
    list
      .filter(isNum)
      .filter(x => x > 0)
      .map(x => Math.log(x)),
  )
  return logs === null ? null : Math.exp(logs)
}

export const rounded = (x: number | null, digits = 0): number | null => (isNum(x) ? round(x, digits) : null)

/** a / b; null when either is missing or b is 0. */
export const ratio = (a: number | null, b: number | null): number | null => (a === null || !b ? null : a / b)

export const difference = (a: number | null, b: number | null): number | null =>
  a === null || b === null ? null : a - b

export const times = (a: number | null, factor: number): number | null => (a === null ? null : a * factor)

/** Whether a value is known and lies below the limit. */
export const below = (x: number | null, limit: number): boolean => x !== null && x < limit

const TAIL = 0.02425
const polynomial = (x: number, ...coefficients: number[]) => coefficients.reduce((y, c) => y * x + c)

/** Inverse of the standard normal distribution function (Acklam); NaN outside 0 < p < 1. */
export function invNorm(p: number): number {
  if (!(p > 0 && p < 1)) return Number.NaN
  if (p > 1 - TAIL) return -lowerTail(1 - p)
  if (p < TAIL) return lowerTail(p)
  const q = p - 0.5
  const r = q * q
  // biome-ignore format: one polynomial a line
  return (q * polynomial(r, -3.969683028665376e1, 2.209460984245205e2, -2.759285104469687e2, 1.38357751867269e2, -3.066479806614716e1, 2.506628277459239)) /
    polynomial(r, -5.447609879822406e1, 1.615858368580409e2, -1.556989798598866e2, 6.680131188771972e1, -1.328068155288572e1, 1)
}

function lowerTail(p: number): number {
  const q = Math.sqrt(-2 * Math.log(p))
  // biome-ignore format: one polynomial a line
  return polynomial(q, -7.784894002430293e-3, -3.223964580411365e-1, -2.400758277161838, -2.549732539343734, 4.374664141464968, 2.938163982698783) /
    polynomial(q, 7.784695709041462e-3, 3.224671290700398e-1, 2.445134137142996, 3.754408661907416, 1)
}

/**
 * Sensitivity d′ and criterion c from the counts of hits, misses, false alarms and correct rejections. The
 * log-linear correction keeps perfect runs finite.
 */
export function dprimeLoglinear(h: number, miss: number, fa: number, cr: number) {
  if (!(h + miss > 0 && fa + cr > 0)) return { hit_rate_adj: null, fa_rate_adj: null, dprime: null, c: null }
  const hitRate = (h + 0.5) / (h + miss + 1)
  const falseRate = (fa + 0.5) / (fa + cr + 1)
  const [zHit, zFalse] = [invNorm(hitRate), invNorm(falseRate)]
  return { hit_rate_adj: hitRate, fa_rate_adj: falseRate, dprime: zHit - zFalse, c: -(zHit + zFalse) / 2 }
}
