/**
 * A small person of joints and thick round lines. Poses are written facing right, in units of which an upright person
 * has a hundred: x runs forward, y down, and the ground is at y = 0. Angles are degrees from upright, forward positive.
 */

export type Point = readonly [x: number, y: number]

/** One line of a drawing. */
export interface Stroke {
  points: readonly Point[]
  colour: string
  width: number
}

export const TRUNK = 30
const THIGH = 21
const SHIN = 21
const UPPER_ARM = 17
const FOREARM = 16
const HEAD = 15

export const towards = ([x, y]: Point, angle: number, length: number): Point => {
  const a = (angle * Math.PI) / 180
  return [x + length * Math.sin(a), y - length * Math.cos(a)]
}

/** A limb of two parts that ends at `to`, or as near to it as it reaches. `side` tells which way its joint bends. */
function bent(from: Point, to: Point, upper: number, lower: number, side: number): [Point, Point, Point] {
  const [dx, dy] = [to[0] - from[0], to[1] - from[1]]
  const distance = Math.max(Math.hypot(dx, dy), 0.01)
  const reach = Math.min(distance, upper + lower - 0.002)
  const along = (upper ** 2 - lower ** 2 + reach ** 2) / (2 * reach)
  const out = side * Math.sqrt(Math.max(0, upper ** 2 - along ** 2))
  const [ux, uy] = [dx / distance, dy / distance]
  return [
    from,
    [from[0] + ux * along - uy * out, from[1] + uy * along + ux * out],
    [from[0] + ux * reach, from[1] + uy * reach],
  ]
}

/** A hand or an ankle, and the way the elbow or knee bends: 1 or −1. */
export interface Limb {
  end: Point
  side: number
}
export interface Leg extends Limb {
  /** Where the foot points: 90 lies flat. */
  foot: number
}

export interface Pose {
  hip: Point
  /** Of the trunk, and of head and neck. */
  lean: number
  head?: number
  /** The near one first. */
  arms: readonly [Limb, Limb]
  legs: readonly [Leg, Leg]
  /** Half the width of the shoulders when the person is seen from the front. */
  front?: number
}

export const shoulderOf = ({ hip, lean }: Pick<Pose, 'hip' | 'lean'>): Point => towards(hip, lean, TRUNK)

/** A foot that stands flat. */
export const flat = (x: number, y = -4, foot = 90): Leg => ({ end: [x, y], foot, side: -1 })
export const both = <T>(one: T): readonly [T, T] => [one, one]
export const hand = (end: Point, side = 1): Limb => ({ end, side })

/** A pose with both hands at a place seen from the shoulder. */
export const reaching = (pose: Omit<Pose, 'arms'>, x: number, y: number, side = 1): Pose => {
  const [sx, sy] = shoulderOf(pose)
  return { ...pose, arms: both(hand([sx + x, sy + y], side)) }
}

export interface Clothes {
  shirt: string
  shirtFar: string
  /** Stands out from the trunk that it lies on. */
  sleeve: string
  trousers: string
  trousersFar: string
  ponytail: boolean
}

const SKIN = '#F2B48C'
const SKIN_FAR = '#DB9A72'
const HAIR = '#3A2A25'
const SHOE = '#E4572E'
const SHOE_FAR = '#B8431F'

export function person(pose: Pose, clothes: Clothes): Stroke[] {
  const { hip, lean, front = 0, arms, legs } = pose
  const shoulder = shoulderOf(pose)
  const nod = pose.head ?? lean
  const head = towards(shoulder, nod, HEAD)
  const beside = ([x, y]: Point, by: number): Point => [x + by, y]

  const arm = (i: 0 | 1): Stroke[] => {
    const from = beside(shoulder, i ? -front : front)
    const [top, elbow, hand] = bent(from, arms[i].end, UPPER_ARM, FOREARM, arms[i].side)
    const far = i === 1 && !front
    const sleeve: Point = [top[0] + (elbow[0] - top[0]) * 0.4, top[1] + (elbow[1] - top[1]) * 0.4]
    return [
      { points: [top, elbow, hand], colour: far ? SKIN_FAR : SKIN, width: 6 },
      { points: [top, sleeve], colour: far ? clothes.shirtFar : clothes.sleeve, width: 9 },
    ]
  }
  const leg = (i: 0 | 1): Stroke[] => {
    const { end, side, foot } = legs[i]
    const joints = bent(beside(hip, (i ? -front : front) / 2), end, THIGH, SHIN, side)
    const ankle = joints[2]
    const far = i === 1 && !front
    return [
      { points: [ankle, towards(ankle, foot, 8)], colour: far ? SHOE_FAR : SHOE, width: 6 },
      { points: joints, colour: far ? clothes.trousersFar : clothes.trousers, width: 9 },
    ]
  }
  const around = (angle: number, radius: number) => towards(head, nod + angle, radius)
  const hair = front ? [-95, -60, -25, 0, 25, 60, 95] : [38, 15, -10, -35, -60, -85, -112]
  const eyes = front ? [-110, 110] : [78]
  /** It hangs, however the head is held, and lies on the ground at the lowest. */
  const [tailX, tailY] = around(-75, 9)
  const tail = [0, 7, 14].map((drop): Point => [tailX - drop / 4, Math.min(-2.5, tailY + drop)])
  return [
    ...arm(1),
    ...leg(1),
    ...leg(0),
    { points: [shoulder, head], colour: SKIN_FAR, width: 6 },
    front
      ? {
          points: [
            beside(shoulder, -front / 2),
            beside(shoulder, front / 2),
            hip,
            beside(shoulder, -front / 2),
          ],
          colour: clothes.shirt,
          width: 12,
        }
      : { points: [towards(shoulder, lean, -2), hip], colour: clothes.shirt, width: 14 },
    ...(clothes.ponytail ? [{ points: tail, colour: HAIR, width: 5 }] : []),
    { points: [head, head], colour: SKIN, width: 18 },
    { points: hair.map(angle => around(angle, 7.5)), colour: HAIR, width: 5 },
    ...eyes.map(angle => ({
      points: [around(angle, 4), around(angle, 4)],
      colour: HAIR,
      width: 2.4,
    })),
    ...arm(0),
  ]
}
