import { COMPONENTS } from '../data/components.ts'
import { DEMAND_SOURCES } from '../data/demand-sources.ts'
import { TESTS, testById } from '../data/tests.ts'
import { DEMANDS, sportWeights } from './demands.ts'
import { BLEND_FROM, BLEND_TO, normAt, normStatus, setNorms } from './norm-lookup.ts'
import { inversePhi, Phi } from './normal.ts'
import { percentileAt, rawZ } from './percentile.ts'
import { LIMITS, validate } from './record.ts'
import { NORMS, NORMS_ADULT } from './reference-tables.ts'
import { MIN_COMPONENTS, score, VERSION } from './score.ts'
import { beepCues, beepSchedule, lapsToStages } from './shuttle-run.ts'
import { CORE, CS, fitOne, MIN_COVERAGE, MIN_DEMAND, sportFit } from './sport-fit.ts'

/** The computation of the fitness section; pages publish it under this name. Its tables are read-only. */
export const FitnessEngine = {
  VERSION,
  CS,
  CATALOG_IDS: CORE.CATALOG_IDS,
  CATALOG_MERGE: CORE.CATALOG_MERGE,
  TESTS,
  COMPONENTS,
  NORMS,
  NORMS_ADULT,
  DEMANDS,
  DEMAND_SOURCES,
  MIN_COMPONENTS,
  TOP_N: CORE.TOP_N,
  SHOW_MIN: CORE.SHOW_MIN,
  SHOW_FLOOR: CORE.SHOW_FLOOR,
  shownTop: CORE.shownTop,
  MIN_COVERAGE,
  MIN_DEMAND,
  fitOne,
  BLEND_FROM,
  BLEND_TO,
  LIMITS,
  Phi,
  inversePhi,
  percentileAt,
  setNorms,
  normStatus,
  normAt,
  rawZ,
  validate,
  score,
  lapsToStages,
  sportWeights,
  sportFit,
  beepSchedule,
  beepCues,
  test: testById,
}
