import { COG_CORE_TESTS, INVALID_FLAGS } from '../../../person/sections/valid-cognitive-tests.ts'
import { RELIABILITY, SIGNALS_DEF } from '../data/abilities.ts'
import { ES, PACING, REMOVE, SQUAD_PS_TABLE, TIER_LABEL } from '../data/athlete-evidence.ts'
import { C08_BOARD_NORM, QREF, REFERENCE } from '../data/published-norms.ts'
import { CELLS, core, FAMILY, lrCells, NAMES } from './ability-cells.ts'
import {
  BASIS,
  CS,
  commonScale,
  computeFit,
  familySummary,
  groupRows,
  METHOD,
  VERSION,
} from './ability-fit.ts'
import { signalsFromResults, strengths } from './ability-signals.ts'
import { coreStatus, fitFromResults } from './fit-from-results.ts'
import { normCdf, quantileZ, referenceZ, SHORT_FORM } from './published-reference.ts'
import { compositeLambda, DEFAULT_LAMBDA, metricLambda, sdRatio, spearmanBrown } from './reliability.ts'
import { ELITE, SQUAD_PS_FRAME } from './squad-speed.ts'

/**
 * Ranks sports by how a person's cognitive abilities match what is documented about athletes. A probable fit, not a
 * validated predictor of success. The tables are read-only.
 */
export const CogSportFit = {
  VERSION,
  BASIS,
  METHOD,
  PREDICTIVE_READY: true,
  MIN_EVIDENCE: core.MIN_EVIDENCE,
  TOP_N: core.TOP_N,
  SIGNALS_DEF,
  CELLS,
  lrCells,
  computeFit,
  fitFromResults,
  familySummary,
  groupRows,
  coreStatus,
  strengths,
  signalsFromResults,
  referenceZ,
  quantileZ,
  CORE: COG_CORE_TESTS,
  INVALID_FLAGS,
  QREF,
  REFERENCE,
  C08_BOARD_NORM,
  SHORT_FORM,
  sdRatio,
  RELIABILITY,
  DEFAULT_LAMBDA,
  metricLambda,
  compositeLambda,
  spearmanBrown,
  ES,
  ELITE,
  SQUAD_PS_TABLE,
  SQUAD_PS_FRAME,
  PACING,
  FAMILY,
  REMOVE,
  NAMES,
  TIER_LABEL,
  CATALOG_MERGE: core.CATALOG_MERGE,
  CATALOG_REMOVED: core.CATALOG_REMOVED,
  CATALOG_IDS: core.CATALOG_IDS,
  TEMPER: core.TEMPER,
  WEIGHT: core.WEIGHT,
  SHOW_MIN: core.SHOW_MIN,
  SHOW_FLOOR: core.SHOW_FLOOR,
  shownTop: core.shownTop,
  CS,
  _core: { scoreSport: core.scoreSport, cellLLR: core.cellLLR },
  _normCdf: normCdf,
  _commonScale: commonScale,
}
