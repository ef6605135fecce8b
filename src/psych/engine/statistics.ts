import { mean, median } from '../../lib/number.ts'

/** Sample variance (divisor n - 1); null for fewer than two values. */
export function variance(list: readonly number[]): number | null {
  if (list.length < 2) return null
  const middle = mean(list)!
  return list.reduce((total, x) => total + (x - middle) ** 2, 0) / (list.length - 1)
}

export function sd(list: readonly number[]): number | null {
  const v = variance(list)
  return v === null ? null : Math.sqrt(v)
}

/** Error function, approximation 7.1.26 of Abramowitz and Stegun. */
function erf(x: number): number {
  const t = 1 / (1 + 0.3275911 * Math.abs(x))
  const poly =
    t * (0.254829592 + t * (-0.284496736 + t * (1.421413741 + t * (-1.453152027 + t * 1.061405429))))
  return Math.sign(x) * (1 - poly * Math.exp(-x * x))
}

const normCdf = (x: number): number => 0.5 * (1 + erf(x / Math.SQRT2))

export const statistics = { mean, sd, median, normCdf }
