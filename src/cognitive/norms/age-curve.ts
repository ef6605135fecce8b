import { isNum, sum } from '../../lib/number.ts'

/**
 * How a metric changes with age: a polynomial for its mean and a straight line for its spread, both over the age
 * scaled to −1 … 1, after a power transform that makes the values as normal as possible (Box and Cox).
 */

/** From a mean absolute residual to a standard deviation. */
const TO_SD = Math.sqrt(Math.PI / 2)
const MAX_DEGREE = 3
const SMALLEST_PIVOT = 1e-12

export interface AgeCurve {
  /** Exponent of the transform; 1 = none. */
  lambda: number
  /** t = (age − mid) / span. */
  mid: number
  span: number
  /** Coefficients in t, lowest power first. */
  mu: number[]
  sigma: number[]
  sigmaFloor: number
  ageMin: number
  ageMax: number
  n: number
  /** Values by whole year of age. */
  cohorts: Record<number, number>
}

export const boxcox = (x: number, lambda: number): number =>
  Math.abs(lambda) < 1e-9 ? Math.log(x) : (x ** lambda - 1) / lambda

const transform = (x: number, lambda: number): number => (lambda === 1 ? x : boxcox(x, lambda))

const polynomial = (coefficients: readonly number[], t: number): number =>
  coefficients.reduceRight((y, c) => y * t + c, 0)

/** The solution of a linear system, which is used up; null when it has no single one. */
function solve(A: number[][], b: number[]): number[] | null {
  const size = b.length
  for (let column = 0; column < size; column++) {
    let pivot = column
    for (let row = column + 1; row < size; row++)
      if (Math.abs(A[row]![column]!) > Math.abs(A[pivot]![column]!)) pivot = row
    if (!(Math.abs(A[pivot]![column]!) >= SMALLEST_PIVOT)) return null
    ;[A[column], A[pivot]] = [A[pivot]!, A[column]!]
    ;[b[column], b[pivot]] = [b[pivot]!, b[column]!]
    for (let row = column + 1; row < size; row++) {
      const factor = A[row]![column]! / A[column]![column]!
      for (let k = column; k < size; k++) A[row]![k]! -= factor * A[column]![k]!
      b[row]! -= factor * b[column]!
    }
  }
  const x: number[] = new Array(size).fill(0)
  for (let row = size - 1; row >= 0; row--) {
    const known = sum(x.map((value, k) => (k > row ? A[row]![k]! * value : 0)))
    x[row] = (b[row]! - known) / A[row]![row]!
  }
  return x
}

/** Weighted least squares; null when the values do not determine a polynomial of this degree. */
export function polyFit(
  t: readonly number[],
  y: readonly number[],
  degree: number,
  weights?: readonly number[],
): number[] | null {
  const powers = Array.from({ length: degree + 1 }, (_, power) => power)
  const total = (value: (i: number) => number) => sum(t.map((_, i) => (weights?.[i] ?? 1) * value(i)))
  const A = powers.map(i => powers.map(j => total(k => t[k]! ** (i + j))))
  return solve(
    A,
    powers.map(i => total(k => t[k]! ** i * y[k]!)),
  )
}

const squaredResiduals = (
  t: readonly number[],
  y: readonly number[],
  coefficients: readonly number[],
): number => sum(t.map((x, i) => (y[i]! - polynomial(coefficients, x)) ** 2))

function profileLL(t: readonly number[], values: readonly number[], lambda: number): number {
  const y = values.map(x => transform(x, lambda))
  const curve = polyFit(t, y, 2)
  if (!curve) return Number.NEGATIVE_INFINITY
  const n = values.length
  return (
    (-n / 2) * Math.log(squaredResiduals(t, y, curve) / n) + (lambda - 1) * sum(values.map(x => Math.log(x)))
  )
}

function bestLambda(t: readonly number[], values: readonly number[]): number {
  let best = { lambda: 1, likelihood: Number.NEGATIVE_INFINITY }
  for (let lambda = -2; lambda <= 2; lambda += 0.25) {
    const likelihood = profileLL(t, values, lambda)
    if (isNum(likelihood) && likelihood > best.likelihood) best = { lambda, likelihood }
  }
  return best.lambda
}

/** The curve whose fit is worth its number of coefficients (BIC). */
function meanCurve(t: readonly number[], y: readonly number[], maxDegree: number): number[] {
  const n = y.length
  let best = { curve: [] as number[], bic: Number.POSITIVE_INFINITY }
  for (let degree = 0; degree <= maxDegree; degree++) {
    const curve = polyFit(t, y, degree)
    if (!curve) continue
    const bic = n * Math.log(squaredResiduals(t, y, curve) / n + 1e-12) + (degree + 1) * Math.log(n)
    if (bic < best.bic) best = { curve, bic }
  }
  return best.curve
}

/** Fits one group of people. `positive` allows the power transform. */
export function fitAgeCurve(records: readonly { age: number; value: number }[], positive: boolean): AgeCurve {
  const ages = records.map(({ age }) => age)
  const values = records.map(({ value }) => value)
  const [ageMin, ageMax] = [Math.min(...ages), Math.max(...ages)]
  const mid = (ageMin + ageMax) / 2
  const span = Math.max(1, (ageMax - ageMin) / 2)
  const t = ages.map(age => (age - mid) / span)
  const cohorts: Record<number, number> = {}
  for (const age of ages) cohorts[Math.floor(age)] = (cohorts[Math.floor(age)] ?? 0) + 1

  const lambda = positive && values.every(x => x > 0) ? bestLambda(t, values) : 1
  const y = values.map(x => transform(x, lambda))
  const maxDegree = Math.min(MAX_DEGREE, Object.keys(cohorts).length - 1)
  const mu = meanCurve(t, y, maxDegree)
  const residuals = y.map((value, i) => Math.abs(value - polynomial(mu, t[i]!)))
  const sd = Math.sqrt(sum(residuals.map(r => r * r)) / Math.max(1, records.length - mu.length))
  const spread = polyFit(t, residuals, maxDegree >= 1 ? 1 : 0) ?? [sd / TO_SD]
  return {
    lambda,
    mid,
    span,
    mu,
    sigma: spread.map(c => c * TO_SD),
    sigmaFloor: 0.25 * sd,
    ageMin,
    ageMax,
    n: records.length,
    cohorts,
  }
}

/** Distance from the mean of an age in standard deviations; null outside the fitted ages and values. */
export function curveZ(curve: AgeCurve, value: number, age: number): number | null {
  const { lambda, mid, span, mu, sigma, sigmaFloor, ageMin, ageMax } = curve
  if (!(age >= ageMin && age <= ageMax) || (lambda !== 1 && !(value > 0))) return null
  const t = (age - mid) / span
  const sd = Math.max(polynomial(sigma, t), sigmaFloor * TO_SD, 1e-9)
  const z = (transform(value, lambda) - polynomial(mu, t)) / sd
  return isNum(z) ? z : null
}
