import { ops } from '../../frame/ops.ts'
import { isNum, round } from '../../lib/number.ts'
import { FitnessEngine } from '../engine/fitness-engine.ts'
import { type FitnessAssessment, type FitnessFit, ftLoad, ftSave } from '../fitness-record.ts'

/** Gives the records and what the engine made of them to research, for people who agreed to that. */
function shareWithResearch({ records, skipped }: FitnessAssessment, { res, fit, who }: FitnessFit): void {
  const { TESTS, VERSION, normStatus } = FitnessEngine
  const { birth_iso, ...context } = who
  ops.dcSubmit('fitness', {
    engine: VERSION,
    age_decimal: isNum(who.age) ? round(who.age, 2) : null,
    records,
    skipped: Object.keys(skipped),
    assessment_context: context,
    norm_status: Object.fromEntries(TESTS.map(({ id }) => [id, normStatus(id)])),
    tests: res.tests,
    components: res.components,
    score_meaning: fit.scoreMeaning,
    calibration: fit.calibration,
    top: fit.top.map(({ id, pct, coverage, pctLow, pctHigh, rankBest, rankWorst }) => ({
      id,
      pct,
      coverage,
      pctLow,
      pctHigh,
      rankBest,
      rankWorst,
    })),
  })
}

/** Stores the result, whatever was measured; false when the store refuses it, and then nothing is sent either. */
export function finish(): boolean {
  const record = ftLoad()
  const { current } = record
  if (!current) return false
  current.who ??= ops.ftAssessmentWho(current)
  const computed = ops.ftCompute(current.records, current.who)
  const { enough, nComponents, components, tests, warnings } = computed.res
  const { calibration, top } = computed.fit
  current.finished_at = new Date().toISOString()
  current.result = {
    engine: FitnessEngine.VERSION,
    enough,
    nComponents,
    components,
    tests,
    warnings,
    who: current.who,
    calibration,
    top,
  }
  if (!ftSave(record)) return false
  shareWithResearch(current, computed)
  return true
}
