import { boxcox, polyFit } from './age-curve.ts'
import { COHORT_TARGET, fitNorm, MIN_GROUP, MIN_TOTAL, VERSION, z } from './candidate-norm.ts'
import { collectSessions } from './collect-sessions.ts'
import { buildBundle } from './norm-builder.ts'

/** Builds candidate norms for the cognitive tests out of recorded sessions. */
export const CogNorms = {
  VERSION,
  COHORT_TARGET,
  MIN_GROUP,
  MIN_TOTAL,
  collectSessions,
  buildBundle,
  fit: fitNorm,
  z,
  _polyFit: polyFit,
  _boxcox: boxcox,
}
