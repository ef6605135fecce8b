import {
  type ArmKey,
  angleTo,
  type LegKey,
  type LimbKey,
  type Point,
  type Pose,
  type Target,
} from './skeleton.ts'

/** What the poses of all libraries are made of. */

/** A pose by how far the movement has come: 0 is its start, 1 its end. */
export type PoseAt = (d: number) => Pose

/** What lies between two values. */
export const part = (from: number, to: number, d: number): number => from + (to - from) * d
export const by = ([x, y]: Point, dx: number, dy: number): Point => [x + dx, y + dy]

/** Both hands at a point, the far one a little behind; −1 bends an elbow back, 1 forward. */
export const handsAt = ([x, y]: Point, near = -1, far = near): Record<ArmKey, Target> => ({
  an: [x, y, near],
  af: [x - 0.5, y, far],
})
export const feetAt = (x: number, y = -3): Record<LegKey, Target> => ({ ln: [x, y, 1], lf: [x + 1, y, 1] })
/** Both feet flat under somebody who stands. */
export const FEET = feetAt(2)
/** Where both feet point: 90 lies flat. */
export const soles = (foot: number) => ({ ln: [0, 0, foot], lf: [0, 0, foot] })

/** Hands on the hips, from the side and from the front. */
export const HIPS = { an: [30, -40], af: [-30, 40] } as const
export const HIPS_FRONT = { an: [35, -60], af: [-35, 60] } as const

/** Seen from the front, both arms straight to where the hands are; what doesn't show of them points ahead. */
export function straightArms(neck: Point, near: Point, far = near): Pick<Pose, 'an' | 'af' | 'sc'> {
  const arm = (from: Point, to: Point): readonly [Point, Point] => {
    const [angle, shown] = [angleTo(from, to), Math.min(1, Math.hypot(to[0] - from[0], to[1] - from[1]) / 29)]
    return [
      [angle, angle],
      [shown, shown],
    ]
  }
  const [[an, nearShown], [af, farShown]] = [arm(by(neck, 8, 0), near), arm(by(neck, -8, 0), far)]
  return { an, af, sc: { an: nearShown, af: farShown } }
}

const OTHER = { an: 'af', af: 'an', ln: 'lf', lf: 'ln' } as const
const swapped = <T>(record: Partial<Record<LimbKey, T>> | undefined, change: (one: T) => T) =>
  record &&
  Object.fromEntries(
    Object.entries(record).flatMap(([key, one]) => (one ? [[OTHER[key as LimbKey], change(one)]] : [])),
  )

/** The same from the side, with near and far limbs exchanged. */
export const exchanged = (pose: Pose): Pose => ({
  ...pose,
  ...(pose.twist && { twist: -pose.twist }),
  ...(pose.roll && { roll: -pose.roll }),
  an: pose.af,
  af: pose.an,
  ln: pose.lf,
  lf: pose.ln,
  ...(pose.ik && { ik: swapped(pose.ik, target => target) }),
  ...(pose.kt && { kt: swapped(pose.kt, point => point) }),
  ...(pose.sc && { sc: swapped(pose.sc, shown => shown) }),
})

/** The same from the front, to the other side. */
export function mirrored(pose: Pose): Pose {
  const turned = ([a, b]: Point): Point => [-a, -b]
  return {
    ...pose,
    t: 360 - pose.t,
    h: -pose.h,
    an: turned(pose.af),
    af: turned(pose.an),
    ln: pose.lf.map(angle => -angle),
    lf: pose.ln.map(angle => -angle),
    ...(pose.p && { p: [-pose.p[0], pose.p[1]] }),
    ...(pose.dx && { dx: -pose.dx }),
    ...(pose.ik && { ik: swapped(pose.ik, ([x, y, side]): Target => [-x, y, -side]) }),
    ...(pose.sc && { sc: swapped(pose.sc, shown => shown) }),
  }
}
