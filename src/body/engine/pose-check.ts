/*
 * Turns the outline and landmarks of a photo into a list of flags. The checks push bare codes in a
 * fixed order, each code at most once, and only the last step turns them into full flags. Without
 * a usable silhouette nothing else is checked, because later measures are divided by its height.
 */
import { isNum } from '../../lib/number.ts'
import { CFG } from '../data/photo-limits.ts'
import { FLAGS } from '../data/pose-flags.ts'
import { HND } from '../data/pose-landmarks.ts'
import { armSlope, handPoint, jointAngle, lean, midpoint, SIDES, seen } from './points.ts'
import type { PhotoAnalysis, PoseFlag, PoseFlagCode, PosePoint } from './types.ts'

type Joints = Record<'shoulder' | 'elbow' | 'wrist' | 'hip' | 'knee' | 'ankle', PosePoint | null>

export const poseFlag = (code: PoseFlagCode): PoseFlag => ({ code, ...FLAGS[code] })

/** What is wrong with a photo in the T-pose; empty when nothing is. */
export function qcPose(photo: PhotoAnalysis | null | undefined): PoseFlag[] {
  const sil = photo?.sil
  if (!photo || !sil || !(sil.bottom > sil.top)) return [poseFlag('NO_SIL')]

  const { qc } = CFG
  const { W, H } = photo
  const height = sil.bottom - sil.top
  const found: PoseFlagCode[] = []

  if (sil.top < qc.topMargin * H) found.push('FRAME_TOP')
  if (sil.bottom > qc.bottomMargin * H) found.push('FRAME_BOTTOM')
  if (height < qc.minPx || height / H < qc.minFill) found.push('SMALL')

  const [left, right] = SIDES.map(side => ({
    shoulder: seen(photo, side.shoulder),
    elbow: seen(photo, side.elbow),
    wrist: seen(photo, side.wrist),
    hip: seen(photo, side.hip),
    knee: seen(photo, side.knee),
    ankle: seen(photo, side.ankle),
  })) as [Joints, Joints]
  if ([left, right].some(side => Object.values(side).includes(null))) found.push('LOW_VIS')

  if (left.shoulder && right.shoulder && left.ankle && right.ankle) {
    const tilt = lean(midpoint(left.shoulder, right.shoulder), midpoint(left.ankle, right.ankle))
    if (tilt !== null && tilt > qc.tiltDeg) found.push('TILT')
  }

  let sloping = false
  let bent = false
  let cutOff = false
  for (const { shoulder, elbow, wrist } of [left, right]) {
    // An arm with a missing joint counts as sloping, but says nothing about the elbow or the edge;
    // the other arm is still checked.
    if (!shoulder || !elbow || !wrist) {
      sloping = true
      continue
    }
    // An angle that cannot be computed becomes 180 here and 0 for the elbow, which puts it on the
    // failing side of the limit.
    sloping ||= (armSlope(shoulder, wrist) ?? 180) > qc.armDeg
    bent ||= (jointAngle(shoulder, elbow, wrist) ?? 0) < qc.elbowDeg
    cutOff ||= wrist.x < qc.sideMargin * W || wrist.x > (1 - qc.sideMargin) * W
  }
  if (sloping) found.push('ARMS')
  if (bent) found.push('ELBOW')
  if (cutOff) found.push('FRAME_SIDE')

  if (!handPoint(photo, 'L', HND.MIDDLE_TIP) || !handPoint(photo, 'R', HND.MIDDLE_TIP)) found.push('HANDS')

  const [closest, widest] = qc.legSpacing
  // Ankles 240 px apart in a silhouette of 800 px give 0.3. A missing ankle gives 0, which falls
  // below any positive lower limit.
  const spacing = left.ankle && right.ankle ? Math.abs(left.ankle.x - right.ankle.x) / height : 0
  if (spacing < closest || spacing > widest || !isNum(sil.crotchY)) found.push('LEGS')

  // map also passes an index and the array, so a second parameter on poseFlag would receive them.
  return found.map(poseFlag)
}
