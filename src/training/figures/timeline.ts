import { type Arm, angleTo, type Leg, type Pose, solve, type Target, type View } from './skeleton.ts'

/** A pose, and the milliseconds from it to the next; the last one leads back to the first. */
export type Keyframe = readonly [pose: Pose, ms: number]

/** Key poses of a movement: how far it has come, and the time until the next. */
export const play = (at: (d: number) => Pose, ...steps: (readonly [d: number, ms: number])[]): Keyframe[] =>
  steps.map(([d, ms]) => [at(d), ms])

/** A steady turn: what its poses leave out is little enough to be gone through at one speed. */
export const turn = (at: (phase: number) => Pose, ms: number, steps = 16): Keyframe[] =>
  Array.from({ length: steps }, (_, i) => [at(i / steps), ms / steps])

export const loopLength = (frames: readonly Keyframe[]): number => frames.reduce((sum, [, ms]) => sum + ms, 0)

const ease = (share: number) => 0.5 - 0.5 * Math.cos(Math.PI * share)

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
  const [pose, ms] = frames[i]!
  const [next] = frames[(i + 1) % frames.length]!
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

/** Where a limb ends, as a target. A nearly straight one bends like the target given. */
function targetOf(limb: Arm | Leg, like: Target): Target {
  const [from, joint, end] = 'w' in limb ? [limb.s, limb.e, limb.w] : [limb.h, limb.k, limb.a]
  const turn = ((angleTo(from, joint) - angleTo(from, end) + 540) % 360) - 180
  return [end[0], end[1], Math.abs(turn) < 8 ? like[2] : Math.sign(turn)]
}

/**
 * Lets every change run smoothly: what one key pose gives and another leaves out gets its resting value there. A hand
 * that lies on the floor in one pose and points up in the next so travels, and doesn't jump.
 */
export function smooth(frames: readonly Keyframe[], view: View): Keyframe[] {
  const some = (has: (pose: Pose) => unknown) => frames.some(([pose]) => has(pose) !== undefined)
  const targets = LIMBS.flatMap(key => {
    const target = frames.map(([pose]) => pose.ik?.[key]).find(Boolean)
    return target ? [[key, target] as const] : []
  })
  const scaled = LIMBS.filter(key => some(pose => pose.sc?.[key]))
  return frames.map(([pose, ms]) => {
    const full: Pose = { ...pose }
    if (some(({ lift }) => lift)) full.lift ??= 0
    if (some(({ dx }) => dx)) full.dx ??= 0
    if (some(({ trunk }) => trunk)) full.trunk ??= 1
    if (scaled.length) full.sc = { ...Object.fromEntries(scaled.map(key => [key, [1, 1]])), ...pose.sc }
    if (targets.length) {
      const joints = solve({ ...pose, p: pose.p ?? [0, 0] }, view)
      full.ik = Object.fromEntries(
        targets.map(([key, like]) => [key, pose.ik?.[key] ?? targetOf(joints[key], like)]),
      )
    }
    return [full, ms]
  })
}
