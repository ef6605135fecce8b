import { isNum, round } from '../../lib/number.ts'
import { P } from '../data/pose-landmarks.ts'
import { dist, jointAngle, midpoint, SIDES, seen } from './points.ts'
import { qcPose } from './pose-check.ts'
import type { ImagePoint, PhotoAnalysis } from './types.ts'

export const EXTRA_VERSION = 'photo-extra-1.0.0'

export type PhotoExtraField =
  | 'shoulder_h'
  | 'hip_h'
  | 'trunk_h'
  | 'shoulder_tilt_deg'
  | 'pelvis_tilt_deg'
  | 'tilt_diff_deg'
  | 'waist_h'
  | 'shoulder_waist'
  | 'knee_hka_L'
  | 'knee_hka_R'
  | 'ankle_gap_h'
  | 'hwr'
  | 'ectomorphy'

export type PhotoExtraNote =
  'NO_INPUT' | 'NO_WAIST' | 'LEGS_APART' | 'NO_WEIGHT' | 'LOW_VIS' | 'TILT' | 'ERROR'

/** Measures that are stored for research and never shown; they can be computed again from the stored photo. */
export interface PhotoExtra {
  v: string
  /** Only what could be computed. `_h` stands for a share of the standing height. */
  values: Partial<Record<PhotoExtraField, number>>
  q: PhotoExtraNote[]
}

/** Degrees by which the left point lies lower in the image than the right one. */
const slope = (left: ImagePoint, right: ImagePoint): number =>
  (Math.atan2(left.y - right.y, Math.abs(left.x - right.x)) * 180) / Math.PI

/** Hip–knee–ankle angle from the front: 180 is straight, more means a knee towards the middle of the body. */
function kneeAngle(hip: ImagePoint, knee: ImagePoint, ankle: ImagePoint, middle: number): number | null {
  if (Math.abs(ankle.y - hip.y) <= 1) return null
  const angle = jointAngle(hip, knee, ankle)
  if (angle === null) return null
  const lineX = hip.x + ((ankle.x - hip.x) * (knee.y - hip.y)) / (ankle.y - hip.y)
  return Math.abs(knee.x - middle) < Math.abs(lineX - middle) ? 360 - angle : angle
}

/** Ectomorphy of the anthropometric somatotype (manual of 2002) from height over the cube root of weight. */
function ectomorphyOf(hwr: number): number {
  if (hwr >= 40.75) return 0.732 * hwr - 28.58
  return hwr > 38.25 ? 0.463 * hwr - 17.63 : 0.1
}

function collect(
  { values, q }: PhotoExtra,
  photo: PhotoAnalysis | null | undefined,
  heightCm: number | null | undefined,
  weightKg: number | null | undefined,
): void {
  const sil = photo?.sil
  if (!photo || !sil || !(sil.bottom > sil.top) || !isNum(heightCm) || heightCm <= 0) {
    q.push('NO_INPUT')
    return
  }
  const Hpx = sil.bottom - sil.top
  const put = (field: PhotoExtraField, value: number | null, digits: number) => {
    if (isNum(value)) values[field] = round(value, digits)
  }

  const [shoulderL, shoulderR] = [seen(photo, P.L_SH), seen(photo, P.R_SH)]
  const [hipL, hipR] = [seen(photo, P.L_HIP), seen(photo, P.R_HIP)]
  if (shoulderL && shoulderR) put('shoulder_h', dist(shoulderL, shoulderR) / Hpx, 4)
  if (hipL && hipR) put('hip_h', dist(hipL, hipR) / Hpx, 4)
  if (shoulderL && shoulderR && hipL && hipR) {
    const shoulders = slope(shoulderL, shoulderR)
    const pelvis = slope(hipL, hipR)
    put('trunk_h', dist(midpoint(shoulderL, shoulderR), midpoint(hipL, hipR)) / Hpx, 4)
    put('shoulder_tilt_deg', shoulders, 2)
    put('pelvis_tilt_deg', pelvis, 2)
    // A camera that was held askew cancels out here.
    put('tilt_diff_deg', shoulders - pelvis, 2)
  }

  const waist = sil.waist?.w
  if (isNum(waist) && waist > 0) {
    put('waist_h', waist / Hpx, 4)
    if (shoulderL && shoulderR) put('shoulder_waist', dist(shoulderL, shoulderR) / waist, 4)
  } else q.push('NO_WAIST')

  if (hipL && hipR) {
    const middle = (hipL.x + hipR.x) / 2
    for (const side of SIDES) {
      const [hip, knee, ankle] = [seen(photo, side.hip), seen(photo, side.knee), seen(photo, side.ankle)]
      if (hip && knee && ankle) put(`knee_hka_${side.hand}`, kneeAngle(hip, knee, ankle, middle), 2)
    }
  }
  const [ankleL, ankleR] = [seen(photo, P.L_ANK), seen(photo, P.R_ANK)]
  if (ankleL && ankleR) {
    put('ankle_gap_h', Math.abs(ankleL.x - ankleR.x) / Hpx, 4)
    // The knee angles depend on the stance.
    q.push('LEGS_APART')
  }

  if (isNum(weightKg) && weightKg > 10 && weightKg < 250) {
    const hwr = heightCm / Math.cbrt(weightKg)
    put('hwr', hwr, 3)
    put('ectomorphy', ectomorphyOf(hwr), 2)
  } else q.push('NO_WEIGHT')

  for (const { code } of qcPose(photo)) if (code === 'LOW_VIS' || code === 'TILT') q.push(code)
}

export function extraMeasures(
  photo: PhotoAnalysis | null | undefined,
  heightCm: number | null | undefined,
  weightKg: number | null | undefined,
): PhotoExtra {
  const extra: PhotoExtra = { v: EXTRA_VERSION, values: {}, q: [] }
  try {
    collect(extra, photo, heightCm, weightKg)
  } catch {
    // Research data must never stand in the way of a person's own result.
    extra.q.push('ERROR')
  }
  return extra
}
