import type { Pose } from '../../look/figures/skeleton.ts'

/** A movement is written as its key poses; this finds what lies between them. */
export type KeyPose = readonly [moment: number, pose: Pose]

/** Smooth through the values at their moments, and never beyond them: a foot that stands stays where it is. */
function through(values: readonly number[], moments: readonly number[], at: number): number {
  const next = Math.max(
    1,
    moments.findIndex(moment => moment >= at),
  )
  const slope = (i: number) => (values[i]! - values[i - 1]!) / (moments[i]! - moments[i - 1]!)
  const speed = (i: number) => {
    if (i === 0 || i === values.length - 1) return 0
    const [before, after] = [slope(i), slope(i + 1)]
    return before * after > 0 ? (2 * before * after) / (before + after) : 0
  }
  const length = moments[next]! - moments[next - 1]!
  const t = (at - moments[next - 1]!) / length
  return (
    values[next - 1]! * (1 + 2 * t) * (1 - t) ** 2 +
    values[next]! * t * t * (3 - 2 * t) +
    length * (speed(next - 1) * t * (1 - t) ** 2 - speed(next) * t * t * (1 - t))
  )
}

/** Does the same to every number of values that are built alike. */
function blend<T>(alike: readonly T[], join: (numbers: readonly number[]) => number): T {
  const [first] = alike
  if (typeof first === 'number') return join(alike as readonly number[]) as T
  if (typeof first !== 'object' || first === null) return first as T
  const parts = Object.keys(first).map(key => [
    key,
    blend(
      alike.map(each => each[key as keyof T]),
      join,
    ),
  ])
  return (Array.isArray(first) ? parts.map(([, part]) => part) : Object.fromEntries(parts)) as T
}

/** The pose at a moment; the keys run from moment 0 to 1. */
export const poseAt = (keys: readonly KeyPose[], at: number): Pose => {
  const moments = keys.map(([moment]) => moment)
  return blend(
    keys.map(([, pose]) => pose),
    values => through(values, moments, at),
  )
}
