import { isNum } from '../../lib/number.ts'
import type { Better } from '../engine/test-description.ts'
import { type AgeCurve, curveZ, fitAgeCurve } from './age-curve.ts'

export const VERSION = '2.0.0'
/** People wanted per year of age. A target for planning; reaching it does not make a norm valid. */
export const COHORT_TARGET = 100
/** Fewer people of one sex are fitted together with the other. */
export const MIN_GROUP = 60
export const MIN_TOTAL = 40
const AGE_MIN = 5
const AGE_MAX = 40

type Group = 'M' | 'F' | 'X'

export interface NormRecord {
  /** Years with a fraction. */
  age: number
  sex: string
  value: number
}

export interface FitOptions {
  metric: string
  better: Better
  testId: string
  /** Whether every value of the metric is above 0 by its nature. */
  positive?: boolean
}

export interface CandidateNorm {
  model: 'bcn'
  version: string
  testId: string
  metric: string
  better: Better
  /** One curve for both sexes. */
  pooledSexes: boolean
  groups: Partial<Record<Group, AgeCurve>>
  n: number
  provisional: true
  status: 'candidate'
  /** Years of age with too few people, as "M:9". */
  cohortsBelowTarget: string[]
  cohortTarget: number
  built_at: string
}

export interface TooFew {
  error: 'too_few'
  n: number
  needed: number
}

function thinCohorts(group: string, { ageMin, ageMax, cohorts }: AgeCurve): string[] {
  const thin: string[] = []
  for (let year = Math.floor(ageMin); year <= Math.floor(ageMax); year++)
    if ((cohorts[year] ?? 0) < COHORT_TARGET) thin.push(`${group}:${year}`)
  return thin
}

/** A continuous norm of one test from the values of many people. */
export function fitNorm(
  records: readonly NormRecord[],
  { metric, better, testId, positive = false }: FitOptions,
  now = new Date(),
): CandidateNorm | TooFew {
  const usable = records.filter(
    ({ age, sex, value }) =>
      isNum(age) && isNum(value) && age >= AGE_MIN && age <= AGE_MAX && (sex === 'M' || sex === 'F'),
  )
  if (usable.length < MIN_TOTAL) return { error: 'too_few', n: usable.length, needed: MIN_TOTAL }
  const boys = usable.filter(({ sex }) => sex === 'M')
  const girls = usable.filter(({ sex }) => sex === 'F')
  const pooledSexes = Math.min(boys.length, girls.length) < MIN_GROUP
  const groups: CandidateNorm['groups'] = pooledSexes
    ? { X: fitAgeCurve(usable, positive) }
    : { M: fitAgeCurve(boys, positive), F: fitAgeCurve(girls, positive) }
  return {
    model: 'bcn',
    version: VERSION,
    testId,
    metric,
    better,
    pooledSexes,
    groups,
    n: usable.length,
    provisional: true,
    status: 'candidate',
    cohortsBelowTarget: Object.entries(groups).flatMap(([group, curve]) => thinCohorts(group, curve)),
    cohortTarget: COHORT_TARGET,
    built_at: now.toISOString(),
  }
}

/** Where a value stands in a candidate norm, higher meaning better; null when the norm does not reach so far. */
export function z(
  norm: Pick<CandidateNorm, 'groups' | 'better'>,
  value: number,
  ageYears: number,
  sex: string,
): number | null {
  const curve = (sex === 'M' || sex === 'F' ? norm.groups[sex] : undefined) ?? norm.groups.X
  const distance = curve ? curveZ(curve, value, ageYears) : null
  return distance !== null && norm.better === 'lower' ? -distance : distance
}
