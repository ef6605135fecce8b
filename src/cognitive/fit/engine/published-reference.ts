import { clamp, isNum, round } from '../../../lib/number.ts'
import type { TestId } from '../../engine/protocol.ts'
import type { Better } from '../../engine/test-description.ts'
import { RELIABILITY } from '../data/abilities.ts'
import { type AgeReference, QREF, type QuantileBand, REFERENCE } from '../data/published-norms.ts'
import { sdRatio } from './reliability.ts'

/**
 * Where a value stands among people of the same age in published studies. Every z points upwards: higher is better.
 */

/** Standard normal quantile of the 90th percentile. */
const Z10 = 1.2815516
/** The quantile tables say nothing about the tails. */
const ZCAP = 2.33
export const Z_LIMIT = 3.5

export interface Person {
  /** With a fraction. */
  ageYears?: number | null
  sex?: string | null
}

export interface PublishedStanding {
  z: number
  source: 'literature'
  percentile: number
  band?: string
  ref?: string
  shortForm?: true
  approximate?: true
}

/** How much wider than the normed tests the short ones spread, by metric. */
export const SHORT_FORM: Readonly<Record<string, { ratio: number; K: number; k: number }>> =
  Object.fromEntries(
    Object.keys(QREF).map(key => {
      const { rho, labTrials: K, appTrials: k } = RELIABILITY[key]!
      return [key, { ratio: sdRatio(rho, K, k), K, k }]
    }),
  )

/** Normal distribution function, polynomial 26.2.17 of Abramowitz and Stegun with seven-digit coefficients. */
export function normCdf(x: number): number {
  const t = 1 / (1 + 0.2316419 * Math.abs(x))
  const density = 0.3989422804014327 * Math.exp((-x * x) / 2)
  const tail = density * t * (0.3193815 + t * (-0.3565638 + t * (1.781478 + t * (-1.821256 + t * 1.330274))))
  return x > 0 ? 1 - tail : tail
}

const standing = (z: number): PublishedStanding => ({
  z,
  source: 'literature',
  percentile: round(100 * normCdf(z)),
})

/** Reads the three quantiles as a log-normal distribution with a spread of its own on each side of the median. */
export function quantileZ(
  band: Pick<QuantileBand, 'p10' | 'p50' | 'p90'>,
  x: number,
  better: Better,
): number {
  let z = -ZCAP
  if (x > 0) {
    const [low, middle, high] = [Math.log(band.p10), Math.log(band.p50), Math.log(band.p90)]
    const distance = Math.log(x) - middle
    z = (Z10 * distance) / (distance <= 0 ? middle - low : high - middle)
  }
  return clamp(better === 'lower' ? -z : z, -ZCAP, ZCAP)
}

function byQuantiles(key: string, value: number, age: number, sex: Person['sex']): PublishedStanding | null {
  const { bands, better, src } = QREF[key]!
  const years = Math.floor(age)
  const fitting = bands.filter(b => b.lo <= years && years <= b.hi && (b.sex === 'X' || b.sex === sex))
  if (fitting.length !== 1) return null
  const band = fitting[0]!
  return {
    ...standing(quantileZ(band, value, better) / SHORT_FORM[key]!.ratio),
    band: `${band.lo}–${band.hi}`,
    ref: src,
    shortForm: true,
    approximate: true,
  }
}

function byAge(
  reference: AgeReference,
  value: number,
  age: number,
  sex: Person['sex'],
): PublishedStanding | null {
  const rows = reference.rows.filter(row => row.sex === sex)
  const next = rows.findIndex((row, i) => i > 0 && age <= row.age)
  const [from, to] = [rows[next - 1], rows[next]]
  if (!from || !to || age < from.age) return null
  const w = (age - from.age) / (to.age - from.age)
  const mean = from.M + w * (to.M - from.M)
  const variation = from.S + w * (to.S - from.S)
  const z = (value / mean - 1) / variation
  return standing(clamp(reference.better === 'lower' ? -z : z, -Z_LIMIT, Z_LIMIT))
}

/** Null when no published value fits the metric and the person. */
export function referenceZ(
  testId: string,
  metric: string,
  value: unknown,
  participant: Person | null | undefined,
): PublishedStanding | null {
  const age = participant?.ageYears
  if (!isNum(value) || !isNum(age)) return null
  const key = `${testId}.${metric}`
  if (Object.hasOwn(QREF, key)) return byQuantiles(key, value, age, participant?.sex)
  const reference = Object.hasOwn(REFERENCE, testId) ? REFERENCE[testId as TestId] : undefined
  return reference && reference.metric === metric ? byAge(reference, value, age, participant?.sex) : null
}
