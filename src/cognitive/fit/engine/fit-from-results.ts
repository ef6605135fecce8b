import { isNum, round } from '../../../lib/number.ts'
import { COG_CORE_TESTS, tellsNothing } from '../../../person/sections/valid-cognitive-tests.ts'
import type { TestId } from '../../engine/protocol.ts'
import { ABILITIES, SIGNALS_DEF } from '../data/abilities.ts'
import { type AbilityFit, computeFit, type FamilyRow, familiesOf } from './ability-fit.ts'
import {
  type ScoredTest,
  type ScoredTests,
  type Strength,
  signalsFromResults,
  strengths,
  validResult,
} from './ability-signals.ts'
import { type Person, referenceZ } from './published-reference.ts'

/** Answers where reviewed local norms apply to a result; they speak only about the result's primary metric. */
export type LocalStandardize<Test extends ScoredTest> = (
  testId: TestId,
  result: Test,
) => { z: number | null } | null | undefined

export interface MetricStanding {
  value: number
  percentile: number
  z: number
}

export interface ResultsFit extends AbilityFit {
  strengths: Strength[]
  families: FamilyRow[]
  /** Percentiles against published values, by test and metric; null where there are none. */
  tests: Record<string, MetricStanding | null>
}

function standingOf(testId: TestId, metric: string, value: unknown, participant: Person | null | undefined) {
  const reference = referenceZ(testId, metric, value, participant)
  if (!isNum(value) || !reference) return null
  return { value, percentile: reference.percentile, z: round(reference.z, 2) }
}

/**
 * The probable sport fit of the scored tests; null while one of the five is missing or not valid. `requireCore`
 * false ranks on whatever was measured.
 */
export function fitFromResults<Test extends ScoredTest>(
  results: Readonly<Record<string, Test | null | undefined>> | null | undefined,
  participant: Person | null | undefined,
  localStandardize?: LocalStandardize<Test> | null,
  opts?: { requireCore?: boolean } | null,
): ResultsFit | null {
  const valid = COG_CORE_TESTS.filter(test => validResult(results?.[test]))
  if (opts?.requireCore !== false && valid.length < COG_CORE_TESTS.length) return null
  const telling = valid.filter(test => !tellsNothing(results![test]))
  const kept = Object.fromEntries(telling.map(test => [test, results![test]!]))

  const signals = signalsFromResults(kept, (test, metric, _, value) => {
    const result = kept[test]!
    const local = result.primary?.key === metric ? localStandardize?.(test as TestId, result) : null
    return isNum(local?.z) ? { z: local.z, source: 'local' } : referenceZ(test, metric, value, participant)
  })
  if (!Object.keys(signals.z).length) return null

  const fit = computeFit(signals.z, { lambda: signals.lambda })
  const metrics = ABILITIES.flatMap(ability => SIGNALS_DEF[ability].tests).filter(([test]) => kept[test])
  return {
    ...fit,
    lambda: signals.lambda,
    strengths: strengths(signals.z),
    families: familiesOf(fit.all),
    tests: Object.fromEntries(
      metrics.map(([test, metric]) => [
        `${test}.${metric}`,
        standingOf(test, metric, kept[test]!.metrics?.[metric], participant),
      ]),
    ),
  }
}

export function coreStatus(results: ScoredTests | null | undefined) {
  const valid = COG_CORE_TESTS.filter(test => validResult(results?.[test]))
  return {
    core: [...COG_CORE_TESTS],
    done: COG_CORE_TESTS.filter(test => results?.[test]),
    valid,
    missing: COG_CORE_TESTS.filter(test => !valid.includes(test)),
    complete: valid.length === COG_CORE_TESTS.length,
  }
}
