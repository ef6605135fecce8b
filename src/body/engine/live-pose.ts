import { isNum } from '../../lib/number.ts'
import { LIVE_TEXTS } from '../data/live-texts.ts'
import { CFG, LIVE } from '../data/photo-limits.ts'
import { P } from '../data/pose-landmarks.ts'
import { armSlope, jointAngle, lean, midpoint, SIDES } from './points.ts'

/** A landmark as the pose model returns it: x and y as shares of the frame, depth in units like x. */
export interface LivePoint {
  x: number
  y: number
  z?: number
  visibility?: number
}

export interface LiveVerdict {
  ok: boolean
  msg: string
}

const HEAD_TO_TOE: readonly number[] = [
  P.NOSE,
  P.L_SH,
  P.R_SH,
  P.L_HIP,
  P.R_HIP,
  P.L_KNEE,
  P.R_KNEE,
  P.L_ANK,
  P.R_ANK,
  P.L_HEEL,
  P.R_HEEL,
]

/**
 * The share of the frame's height that a standing person should fill. The T-pose is wider than tall, so in a
 * portrait frame the width sets the limit.
 */
export const targetFill = (W: number, H: number): number => (H > 0 ? Math.min(0.85, (0.9 * W) / H) : 0.85)

function firstProblem(
  lm: readonly LivePoint[] | null | undefined,
  W: number,
  H: number,
): keyof typeof LIVE_TEXTS | null {
  // A camera that has just started reports frames without a size.
  if (!lm || lm.length <= P.R_FOOT || !(W > 0 && H > 0)) return 'inFrame'
  const visible = (index: number, least: number) => (lm[index]?.visibility ?? 0) >= least
  if (!HEAD_TO_TOE.every(index => visible(index, CFG.minVis))) return 'headToToe'

  // Angles need pixels: frames are not square.
  const at = (index: number) => ({ x: (lm[index]?.x ?? Number.NaN) * W, y: (lm[index]?.y ?? Number.NaN) * H })
  const nose = at(P.NOSE)
  const soles = [P.L_HEEL, P.R_HEEL, P.L_FOOT, P.R_FOOT].map(index => at(index).y)
  const floor = Math.max(...soles.filter(isNum))
  const span = floor - nose.y
  const fill = span / LIVE.noseHeight / H
  const target = targetFill(W, H)
  if (nose.y < LIVE.topMargin * H || fill > Math.min(LIVE.maxFill, LIVE.fill[1] * target)) return 'back'
  if (fill < LIVE.fill[0] * target) return 'closer'
  if (Math.abs(midpoint(at(P.L_HIP), at(P.R_HIP)).x / W - 0.5) > LIVE.offCentre) return 'centre'

  const ankles = [at(P.L_ANK), at(P.R_ANK)] as const
  const tilt = lean(midpoint(at(P.L_SH), at(P.R_SH)), midpoint(...ankles))
  if (tilt !== null && tilt > LIVE.tiltDeg) return 'upright'

  const depth = Math.abs((lm[P.L_SH]!.z || 0) - (lm[P.R_SH]!.z || 0))
  const width = Math.abs(lm[P.L_SH]!.x - lm[P.R_SH]!.x)
  if (width > 0 && depth > LIVE.turn * width) return 'facing'

  // A wrist that is out of sight comes first, on whichever side it is.
  if (!SIDES.every(side => visible(side.wrist, LIVE.wristVis))) return 'wrists'
  for (const side of SIDES) {
    const [shoulder, elbow, wrist] = [at(side.shoulder), at(side.elbow), at(side.wrist)]
    if ((armSlope(shoulder, wrist) ?? 180) > LIVE.armDeg) return 'arms'
    if ((jointAngle(shoulder, elbow, wrist) ?? 0) < LIVE.elbowDeg) return 'elbows'
    if (wrist.x < LIVE.sideMargin * W || wrist.x > (1 - LIVE.sideMargin) * W) return 'edge'
  }

  const feet = Math.abs(ankles[0].x - ankles[1].x) / span
  if (feet < LIVE.legSpacing[0]) return 'feetApart'
  if (feet > LIVE.legSpacing[1]) return 'feetCloser'
  return null
}

/** Judges one frame of the live camera: the first thing to put right, or that everything is. */
export function evaluateLive(lm: readonly LivePoint[] | null | undefined, W: number, H: number): LiveVerdict {
  const problem = firstProblem(lm, W, H)
  return { ok: !problem, msg: LIVE_TEXTS[problem ?? 'ready'] }
}
