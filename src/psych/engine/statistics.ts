/*
 * Gathers basic statistics in one object; `sd` is the root of `variance` and passes its null on.
 */
import { normalCdf } from '../../lib/normal.ts'
import { mean, median } from '../../lib/number.ts'

/** Sample variance (divisor n - 1); null for fewer than two values. */
export function variance(list: readonly number[]): number | null {
  if (list.length < 2) return null
  const middle = mean(list)!
  // For 2, 4 and 6 the squares add up to 8, giving 4.
  return list.reduce((total, x) => total + (x - middle) ** 2, 0) / (list.length - 1)
}

export function sd(list: readonly number[]): number | null {
  const v = variance(list)
  return v === null ? null : Math.sqrt(v)
}

export const statistics = { mean, sd, median, normCdf: normalCdf }
