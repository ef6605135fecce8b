import { COMPONENTS, GROUPS } from '../data/photo-components.ts'
import { CFG } from '../data/photo-limits.ts'
import { FLAGS } from '../data/pose-flags.ts'
import { HND, P } from '../data/pose-landmarks.ts'
import { CALIBRATION, computeAll, VERSION } from './components.ts'
import { measure } from './lengths.ts'
import { evaluateLive, targetFill } from './live-pose.ts'
import { EXTRA_VERSION, extraMeasures } from './photo-extras.ts'
import { dist } from './points.ts'
import { qcPose } from './pose-check.ts'
import { crotchFromMask, silhouetteFromMask, waistFromMask } from './silhouette.ts'

/** Turns the analysis of one photo in the T-pose into body lengths, widths and ratios, and judges the photo. */
export const TalentEngine = {
  VERSION,
  CFG,
  P,
  HND,
  GROUPS,
  COMPONENTS,
  CALIBRATION,
  FLAGS,
  EXTRA_VERSION,
  silhouetteFromMask,
  crotchFromMask,
  waistFromMask,
  measure,
  computeAll,
  qcPose,
  evaluateLive,
  targetFill,
  extraMeasures,
  dist,
}
