import { P } from '../data/pose-landmarks.ts'
import type { ImagePoint, PhotoAnalysis, PosePoint } from './types.ts'

/** The joints of a flawless T-pose in an image of 1000 × 1000 pixels; at 180 cm a pixel is 0.2 cm. */
const JOINTS: Partial<Record<keyof typeof P, readonly [x: number, y: number]>> = {
  NOSE: [500, 110],
  L_SH: [590, 220],
  R_SH: [410, 220],
  L_EL: [740, 220],
  R_EL: [260, 220],
  L_WR: [865, 220],
  R_WR: [135, 220],
  L_HIP: [550, 490],
  R_HIP: [450, 490],
  L_KNEE: [550, 700],
  R_KNEE: [450, 700],
  L_ANK: [550, 900],
  R_ANK: [450, 900],
  L_HEEL: [550, 930],
  R_HEEL: [450, 930],
  L_FOOT: [560, 940],
  R_FOOT: [440, 940],
}

/** 90 pixels from the wrist to the tip of the middle finger, 40 across the knuckles. */
function hand(wristX: number, direction: 1 | -1): ImagePoint[] {
  const points = Array.from({ length: 21 }, () => ({ x: wristX, y: 220 }))
  points[5] = { x: wristX + 50 * direction, y: 200 }
  points[12] = { x: wristX + 90 * direction, y: 220 }
  points[17] = { x: wristX + 50 * direction, y: 240 }
  return points
}

/** A photo without a fault, for a test to spoil: `joints` changes landmarks by name. */
export function tPose(
  joints: Partial<Record<keyof typeof P, Partial<PosePoint>>> = {},
  sil: Partial<PhotoAnalysis['sil']> = {},
): PhotoAnalysis {
  const lm: PosePoint[] = Array.from({ length: 33 }, () => ({ x: 500, y: 110, v: 1 }))
  for (const name of Object.keys(JOINTS) as (keyof typeof P)[]) {
    const [x, y] = JOINTS[name]!
    lm[P[name]] = { x, y, v: 1, ...joints[name] }
  }
  return {
    ok: true,
    W: 1000,
    H: 1000,
    engine: '2.1.0',
    lm,
    sil: {
      top: 50,
      bottom: 950,
      left: 45,
      right: 955,
      crotchY: 530,
      waist: { y: 400, x0: 420, x1: 579, w: 160 },
      ...sil,
    },
    hands: { L: hand(865, 1), R: hand(135, -1) },
  }
}

type Joints = Parameters<typeof tPose>[0]

/** The same pose as the live camera sees it. */
export const liveFrame = (joints?: Joints) =>
  tPose(joints).lm.map(({ x, y, v }) => ({ x: x / 1000, y: y / 1000, z: 0, visibility: v }))

/** How a person may stand in front of the camera, and what it tells them. */
export const LIVE_POSES: [name: string, joints: Joints, msg: string][] = [
  ['a good pose', {}, 'مناسب است؛ ثابت بمانید…'],
  ['an unseen heel', { L_HEEL: { v: 0.3 } }, 'تمام بدن، از سر تا پا، باید در کادر باشد.'],
  ['a head near the edge', { NOSE: { y: 40 } }, 'کمی عقب‌تر بروید.'],
  ['a small person', { NOSE: { y: 300 } }, 'کمی جلوتر بیایید.'],
  ['off centre', { L_HIP: { x: 690 }, R_HIP: { x: 590 } }, 'در وسط کادر بایستید.'],
  ['leaning', { L_SH: { x: 665 }, R_SH: { x: 485 } }, 'دستگاه را صاف و عمودی نگه دارید.'],
  // 13° pass the check of a photo, but not the automatic shutter.
  ['a low arm', { L_EL: { y: 254.6 }, L_WR: { y: 283.5 } }, 'دست‌ها را هم‌سطح شانه (به شکل حرف T) قرار دهید.'],
  [
    'a low left arm and a hidden right wrist',
    { L_WR: { y: 320 }, R_WR: { v: 0.55 } },
    'دست‌ها باید درون کادر و کاملاً قابل‌مشاهده باشد.',
  ],
  ['a bent elbow', { R_EL: { y: 250 } }, 'آرنج‌ها را صاف کنید.'],
  ['a wrist at the edge', { L_WR: { x: 975 } }, 'کمی عقب‌تر بروید تا دست‌ها در کادر قرار گیرد.'],
  ['feet together', { L_ANK: { x: 510 }, R_ANK: { x: 490 } }, 'پاها را کمی (حدود یک وجب) باز کنید.'],
  ['feet far apart', { L_ANK: { x: 610 }, R_ANK: { x: 390 } }, 'پاها را کمی جمع‌تر کنید.'],
]
