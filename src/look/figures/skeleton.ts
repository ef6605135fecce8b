/**
 * The small person who shows how a movement is done. Figure units: x runs forward, y down, and the ground is y = 0. An
 * angle is absolute, in degrees: 0 points straight down, 90 forward, 180 up. From the side the figure faces right.
 */

export type Point = readonly [x: number, y: number]
export type View = 'side' | 'front'
export type ArmKey = 'an' | 'af'
export type LegKey = 'ln' | 'lf'
export type LimbKey = ArmKey | LegKey
/** Where a wrist or an ankle is, and to which side elbow or knee bend: 1 towards growing angles, or −1. */
export type Target = readonly [x: number, y: number, side: number]

export interface Pose {
  /** Angle of the trunk, from pelvis to neck. */
  t: number
  /** A point that the trunk aims at, in place of `t`. */
  to?: Point
  /** Tilt of the neck against the trunk, and turn of the face against the neck. */
  h: number
  nod?: number
  /** Curve of the trunk: positive rounds the back. */
  bend: number
  /** How far the shoulders are drawn forward and down, seen from the side. */
  shoulders?: Point
  /** How far the trunk turns its near shoulder back and its far one forward, seen from the side. */
  twist?: number
  /** How far the pelvis turns its near hip down and its far one up, seen from the side. */
  roll?: number
  /** Near and far arm: upper arm and forearm. */
  an: Point
  af: Point
  /** Near and far leg: thigh, shin and foot. */
  ln: readonly number[]
  lf: readonly number[]
  /** Pelvis. A figure without one is set on the ground. */
  p?: Point
  ik?: Partial<Record<LimbKey, Target>>
  /** Points that a thigh aims at. */
  kt?: Partial<Record<LegKey, Point>>
  /** How much of their length the two parts of a limb show. */
  sc?: Partial<Record<LimbKey, Point>>
  /** How much of its length the trunk shows: less while it leans towards whoever looks on. */
  trunk?: number
  /** How high over the ground, and how far to the right, a figure without a pelvis of its own is. */
  lift?: number
  dx?: number
  /** How far has come, from 0 to 1, what is drawn beside the body: a measure that is taken, a ball that flies. */
  beside?: number
}
export type PoseChange = Partial<Pose>

/** The ankle that stays at x = 0, or the middle of both. */
export type Anchor = LegKey | 'mid'

export interface Arm {
  /** Shoulder, elbow, wrist. */
  s: Point
  e: Point
  w: Point
}
export interface Leg {
  /** Hip, knee, ankle, toe. */
  h: Point
  k: Point
  a: Point
  t: Point
}
export interface Joints {
  pel: Point
  neck: Point
  head: Point
  t: number
  h: number
  nod: number
  bend: number
  beside: number
  an: Arm
  af: Arm
  ln: Leg
  lf: Leg
}

const TRUNK = 30
const HEAD = 12
const UPPER_ARM = 15
const FOREARM = 14
const THIGH = 20
const SHIN = 19
const FOOT = { side: 6, front: 4 }
const SHOULDER = { side: 0, front: 8 }
const HIP = { side: 0, front: 5 }

const SIDE: Pose = { t: 180, h: 0, bend: 0, an: [8, 6], af: [-8, -6], ln: [3, 0, 90], lf: [-3, 0, 90] }
const FRONT: Pose = { t: 180, h: 0, bend: 0, an: [14, 6], af: [-14, -6], ln: [3, 0, 80], lf: [-3, 0, -80] }

/** Somebody standing, seen from the side or from the front, with what is different. */
export const S = (change: PoseChange = {}): Pose => ({ ...SIDE, ...change })
export const F = (change: PoseChange = {}): Pose => ({ ...FRONT, ...change })

export const along = ([x, y]: Point, angle: number, length: number): Point => {
  const a = (angle * Math.PI) / 180
  return [x + length * Math.sin(a), y + length * Math.cos(a)]
}
export const between = (a: Point, b: Point, share = 0.5): Point => [
  a[0] + (b[0] - a[0]) * share,
  a[1] + (b[1] - a[1]) * share,
]
export const angleTo = (from: Point, to: Point): number =>
  (Math.atan2(to[0] - from[0], to[1] - from[1]) * 180) / Math.PI

export const neckOf = (pelvis: Point, trunk: number): Point => along(pelvis, trunk, TRUNK)

/** The two angles with which a limb ends at its target, or as near to it as it reaches. */
function reach(from: Point, [x, y, side]: Target, upper: number, lower: number): Point {
  const least = Math.abs(upper - lower) + 0.01
  const distance = Math.min(Math.max(Math.hypot(x - from[0], y - from[1]), least), upper + lower - 0.01)
  const cosine = (upper ** 2 + distance ** 2 - lower ** 2) / (2 * upper * distance)
  const turn = (Math.acos(Math.min(1, Math.max(-1, cosine))) * 180) / Math.PI
  const first = angleTo(from, [x, y]) + (side || 1) * turn
  return [first, angleTo(along(from, first, upper), [x, y])]
}

function armOf(pose: Pose, key: ArmKey, s: Point): Arm {
  const [f1, f2] = pose.sc?.[key] ?? [1, 1]
  const target = pose.ik?.[key]
  const [upper, fore] = target ? reach(s, target, UPPER_ARM * f1, FOREARM * f2) : pose[key]
  const e = along(s, upper, UPPER_ARM * f1)
  return { s, e, w: along(e, fore, FOREARM * f2) }
}

function legOf(pose: Pose, key: LegKey, h: Point, foot: number): Leg {
  const [f1, f2] = pose.sc?.[key] ?? [1, 1]
  const [target, knee] = [pose.ik?.[key], pose.kt?.[key]]
  let [thigh = 0, shin = 0] = pose[key]
  if (knee) thigh = angleTo(h, knee)
  if (target) [thigh, shin] = reach(h, target, THIGH * f1, SHIN * f2)
  const k = along(h, thigh, THIGH * f1)
  const a = along(k, shin, SHIN * f2)
  return { h, k, a, t: along(a, pose[key][2] ?? 90, foot) }
}

/** Where every joint is while the pelvis is at a point. */
function jointsAt(pose: Pose, view: View, pel: Point): Joints {
  const t = pose.to ? angleTo(pel, pose.to) : pose.t
  const trunk = pose.trunk ?? 1
  const neck = along(pel, t, TRUNK * trunk)
  const [forward, down] = pose.shoulders ?? [0, 0]
  const twist = pose.twist ?? 0
  const shoulder = (side: number): Point =>
    along([neck[0] + side * SHOULDER[view] + forward, neck[1] + down], t + 90, side * twist)
  const hip = (side: number): Point => [pel[0] + side * HIP[view], pel[1] + side * (pose.roll ?? 0)]
  return {
    pel,
    neck,
    head: along(neck, t + pose.h, HEAD * trunk),
    t,
    h: pose.h,
    nod: pose.nod ?? 0,
    bend: pose.bend,
    beside: pose.beside ?? 0,
    an: armOf(pose, 'an', shoulder(1)),
    af: armOf(pose, 'af', shoulder(-1)),
    ln: legOf(pose, 'ln', hip(1), FOOT[view]),
    lf: legOf(pose, 'lf', hip(-1), FOOT[view]),
  }
}

/** How far down the figure reaches. */
function lowest({ head, neck, pel, an, af, ln, lf }: Joints): number {
  const arm = ({ e, w }: Arm) => Math.max(e[1], w[1]) + 3
  const leg = ({ k, a, t }: Leg) => Math.max(k[1] + 3.5, a[1] + 3, t[1] + 2.5)
  return Math.max(head[1] + 8, neck[1] + 6, pel[1] + 6, arm(an), arm(af), leg(ln), leg(lf))
}

function moved(joints: Joints, dx: number, dy: number): Joints {
  const point = ([x, y]: Point): Point => [x + dx, y + dy]
  const arm = ({ s, e, w }: Arm): Arm => ({ s: point(s), e: point(e), w: point(w) })
  const leg = ({ h, k, a, t }: Leg): Leg => ({ h: point(h), k: point(k), a: point(a), t: point(t) })
  return {
    ...joints,
    pel: point(joints.pel),
    neck: point(joints.neck),
    head: point(joints.head),
    an: arm(joints.an),
    af: arm(joints.af),
    ln: leg(joints.ln),
    lf: leg(joints.lf),
  }
}

/** Where every joint is. A pose without a pelvis stands on the ground, with its anchor at x = 0. */
export function solve(pose: Pose, view: View, anchor?: Anchor): Joints {
  if (pose.p) return jointsAt(pose, view, pose.p)
  const joints = jointsAt(pose, view, [0, 0])
  const [near, far] = [joints.ln.a[0], joints.lf.a[0]]
  const fixed = { ln: near, lf: far, mid: (near + far) / 2, none: 0 }[anchor ?? 'none']
  return moved(joints, (pose.dx ?? 0) - fixed, -lowest(joints) - (pose.lift ?? 0))
}
