import { clamp, isNum, sum } from '../../../lib/number.ts'
import { ABILITIES, type Ability, RELIABILITY, SIGNALS_DEF } from '../data/abilities.ts'

/**
 * The tests here are much shorter than those of the studies, so they tell less about a person. A loading says how
 * much of an ability a metric still shows, as its correlation with what the full laboratory test would show.
 */

export type Loadings = Partial<Record<Ability, number>>

/** Reliability of a test that is `k` times as long. */
export const spearmanBrown = (rho: number, k: number): number => (k * rho) / (1 + (k - 1) * rho)

export function metricLambda(testId: string, metric: string): number {
  const row = RELIABILITY[`${testId}.${metric}`]
  if (!row) return 1
  const { rho, labTrials, appTrials } = row
  return Math.sqrt(Math.min(1, spearmanBrown(rho, appTrials / labTrials) / rho))
}

/** Standard deviation of a sum of metrics that have nothing in common but the ability. */
export const sumSpread = (loadings: readonly number[]): number =>
  Math.sqrt(sum(loadings) ** 2 + sum(loadings.map(l => 1 - l * l)))

/** Loading of the mean of several metrics. */
export const compositeLambda = (loadings: readonly number[]): number =>
  loadings.length ? sum(loadings) / sumSpread(loadings) : 1

/** How much wider the values of `k` items spread than those of the full test with `K` items. */
export function sdRatio(rho: number, K: number, k: number): number {
  const r = rho / (K - (K - 1) * rho)
  return Math.sqrt(((K / k) * (1 + (k - 1) * r)) / (1 + (K - 1) * r))
}

/** For people whose own loadings are not known. */
export const DEFAULT_LAMBDA: Loadings = Object.fromEntries(
  ABILITIES.filter(ability => SIGNALS_DEF[ability].tests.length).map(ability => [
    ability,
    compositeLambda(SIGNALS_DEF[ability].tests.map(([test, metric]) => metricLambda(test, metric))),
  ]),
)

export function lambdaOf(ability: string, loadings?: Loadings | null): number {
  const own = loadings?.[ability as Ability]
  return isNum(own) ? clamp(own, 0, 1) : (DEFAULT_LAMBDA[ability as Ability] ?? 1)
}
