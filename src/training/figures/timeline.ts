import { angleTo, type LimbKey, type Pose, solve, type View } from '../../look/figures/skeleton.ts'

/**
 * A pose, and the milliseconds from it to the next; the last one leads back to the first. The next pose can be written
 * in another way here than at its own place.
 */
export type Keyframe = readonly [pose: Pose, ms: number, next?: Pose]

/** Key poses of a movement: how far it has come, and the time until the next. */
export const play = (at: (d: number) => Pose, ...steps: (readonly [d: number, ms: number])[]): Keyframe[] =>
  steps.map(([d, ms]) => [at(d), ms])

/** A steady turn: what its poses leave out is little enough to be gone through at one speed. */
export const turn = (at: (phase: number) => Pose, ms: number, steps = 16): Keyframe[] =>
  Array.from({ length: steps }, (_, i) => [at(i / steps), ms / steps])

export const loopLength = (frames: readonly Keyframe[]): number => frames.reduce((sum, [, ms]) => sum + ms, 0)

const ease = (share: number) => 0.5 - 0.5 * Math.cos(Math.PI * share)

/** A movement from rest to rest by many poses, for a steady animation whose joints don't turn evenly. */
export const sweep = (
  at: (d: number) => Pose,
  from: number,
  to: number,
  ms: number,
  steps = 10,
): Keyframe[] =>
  Array.from({ length: steps }, (_, i) => [at(from + (to - from) * ease(i / steps)), ms / steps])

/** What lies between two values that are built alike; what only one of them has stays as it is. */
function blend(a: unknown, b: unknown, share: number): unknown {
  if (typeof a === 'number' && typeof b === 'number') return a + (b - a) * share
  if (a === undefined || b === undefined) return a ?? b
  if (Array.isArray(a) && Array.isArray(b)) return a.map((each, i) => blend(each, b[i], share))
  if (typeof a !== 'object' || typeof b !== 'object') return share < 0.5 ? a : b
  const [from, to] = [a as Record<string, unknown>, b as Record<string, unknown>]
  const mixed: Record<string, unknown> = {}
  for (const key in from) mixed[key] = blend(from[key], to[key], share)
  for (const key in to) if (!(key in from)) mixed[key] = to[key]
  return mixed
}

/** The pose at a time of the loop, in milliseconds; every change begins and ends at rest, unless it is steady. */
export function poseAt(frames: readonly Keyframe[], time: number, steady = false): Pose {
  const length = loopLength(frames)
  let left = ((time % length) + length) % length
  let i = 0
  while (left > frames[i]![1]) {
    left -= frames[i]![1]
    i++
  }
  const [pose, ms, next = frames[(i + 1) % frames.length]![0]] = frames[i]!
  if (left === 0) return pose
  if (left === ms) return next
  const share = steady ? left / ms : ease(left / ms)
  const between = blend(pose, next, share) as Pose
  return pose.p && next.p && between.ik && !steady
    ? { ...between, ik: { ...between.ik, ...lifted(pose, next, between.ik, share) } }
    : between
}

const FLOOR = -10

/** A foot that leaves its place on the floor for another one is lifted on the way. */
function lifted(from: Pose, to: Pose, now: NonNullable<Pose['ik']>, share: number): Pose['ik'] {
  const feet: Pose['ik'] = {}
  for (const key of ['ln', 'lf'] as const) {
    const [a, b, foot] = [from.ik?.[key], to.ik?.[key], now[key]]
    if (!a || !b || !foot || Math.max(a[1], b[1]) < FLOOR) continue
    const way = Math.abs(b[0] - a[0])
    if (way > 3) feet[key] = [foot[0], foot[1] - Math.min(7, way / 3) * Math.sin(Math.PI * share), foot[2]]
  }
  return feet
}

const LIMBS = ['an', 'af', 'ln', 'lf'] as const
/** What a pose means that leaves these out. */
const AT_REST: Partial<Pose> = {
  lift: 0,
  dx: 0,
  trunk: 1,
  nod: 0,
  shoulders: [0, 0],
  twist: 0,
  roll: 0,
  beside: 0,
}

/** The same angle, a number of turns further, as near to another as it comes. */
const near = (angle: number, other: number): number => angle - 360 * Math.round((angle - other) / 360)

/** The pose with a limb by its angles, where it had a target; they are written like those of another pose. */
function byAngles(pose: Pose, key: LimbKey, other: Pose, view: View): Pose {
  const limb = solve({ ...pose, p: pose.p ?? [0, 0] }, view)[key]
  const [from, joint, end] = 'w' in limb ? [limb.s, limb.e, limb.w] : [limb.h, limb.k, limb.a]
  const angles = [angleTo(from, joint), angleTo(joint, end)].map((angle, i) => near(angle, other[key][i]!))
  return { ...pose, [key]: [...angles, ...pose[key].slice(2)], ik: { ...pose.ik, [key]: undefined } }
}

/** The pose with the angle of its trunk in place of the point that it aims at. */
const leaning = (pose: Pose, other: Pose): Pose => ({
  ...pose,
  t: near(angleTo(pose.p ?? [0, 0], pose.to!), other.t),
  to: undefined,
})

/**
 * Lets every change run smoothly: what one key pose gives and another leaves out gets its resting value there. A limb
 * that is held in one pose and free in the next turns in its joints on the way, as it does in a body.
 */
export function smooth(frames: readonly Keyframe[], view: View): Keyframe[] {
  const some = (has: (pose: Pose) => unknown) => frames.some(([pose]) => has(pose) !== undefined)
  const scaled = LIMBS.filter(key => some(pose => pose.sc?.[key]))
  const rest = Object.fromEntries(
    Object.entries(AT_REST).filter(([key]) => some(pose => pose[key as keyof Pose])),
  )
  const full = frames.map(([pose]): Pose => {
    const whole = scaled.map(key => [key, [1, 1]] as const)
    return { ...rest, ...pose, ...(whole.length && { sc: { ...Object.fromEntries(whole), ...pose.sc } }) }
  })
  return frames.map(([, ms], i) => {
    let [from, to] = [full[i]!, full[(i + 1) % full.length]!]
    if (from.to && !to.to) from = leaning(from, to)
    if (to.to && !from.to) to = leaning(to, from)
    for (const key of LIMBS) {
      const [a, b] = [from.ik?.[key], to.ik?.[key]]
      if (a && !b) from = byAngles(from, key, to, view)
      if (b && !a) to = byAngles(to, key, from, view)
    }
    return [from, ms, to]
  })
}
