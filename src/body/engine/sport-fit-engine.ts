/*
 * Gathers the functions and tables of the engine into one object, so that callers can reach them
 * through a single import. It computes nothing itself: the members are the same functions and
 * objects that the other modules export, not copies, so a table changed through this object
 * changes for those modules too.
 */
import { ADULT_STATURE_COEF } from '../data/adult-stature-1994.ts'
import { ELITE_BODY } from '../data/athlete-bodies.ts'
import { PHOTO, PLAUSIBLE, POP, SIGNAL_LABELS } from '../data/photo-references.ts'
import { RATIO_CELLS } from '../data/ratio-cells.ts'
import {
  ADULT_PRED_MEDIAN_ERR_CM,
  adultStatureEligible,
  adultStatureErrZ,
  MATURITY_WINDOW,
  maturity,
  predictAdultStature,
} from './adult-stature.ts'
import { ALL_SPORTS, cellsFor, cellsForOne, predCell } from './body-cells.ts'
import { CS, computeSportFit, core, VERSION } from './body-fit.ts'
import { bodyZ } from './body-size.ts'
import { statureLossCm } from './growth.ts'
import { ratiosFromRows, refFor, refPhoto, zScores } from './photo-ratios.ts'

/**
 * These are read from core once, when the module loads; a property of core that is reassigned
 * later does not reach the object below.
 */
const { CATALOG_IDS, CATALOG_MERGE, cellLLR, groupEquivalents, MIN_EVIDENCE, scoreSport, TEMPER, WEIGHT } =
  core

/** Ranks sports by how typical a person's body is of their elite athletes. */
export const SportFitEngine = {
  VERSION,
  MIN_EVIDENCE,
  computeSportFit,
  SIGNAL_LABELS,
  cellsFor,
  cellsForOne,
  ALL_SPORTS,
  RATIO_CELLS,
  ELITE_BODY,
  predCell,
  refFor,
  refPhoto,
  ratiosFromRows,
  zScores,
  PHOTO,
  PLAUSIBLE,
  POP,
  bodyZ,
  maturity,
  statureLossCm,
  MATURITY_WINDOW,
  predictAdultStature,
  adultStatureErrZ,
  adultStatureEligible,
  ADULT_STATURE_COEF,
  ADULT_PRED_MEDIAN_ERR_CM,
  CS,
  WEIGHT,
  TEMPER,
  CATALOG_IDS,
  CATALOG_MERGE,
  _core: { scoreSport, cellLLR, groupEquivalents },
}
