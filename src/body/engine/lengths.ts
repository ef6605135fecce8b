import { isNum, mean } from '../../lib/number.ts'
import { HND, P } from '../data/pose-landmarks.ts'
import { dist, handPoint, SIDES, seen } from './points.ts'
import type { ImagePoint, PhotoAnalysis } from './types.ts'

/** Lengths of the body in cm; null where the photo does not show what they need. */
export interface RawLengths {
  /** cm a pixel, and the height of the silhouette in pixels. */
  s: number
  Hpx: number
  /** Means of both sides, or the one side that could be measured. */
  legLen: number | null
  kneeH: number | null
  thigh: number | null
  shank: number | null
  upperArm: number | null
  forearm: number | null
  totalArm: number | null
  handLen: number | null
  handWidth: number | null
  biShoulder: number | null
  biHip: number | null
  /** Lower segment: from the soles to the crotch. */
  ls: number | null
  span: number | null
}

type Point = ImagePoint | null

/**
 * Measures the photo. The silhouette from crown to soles is taken to be as tall as the person stands, which
 * gives the scale. Null without a silhouette or a height.
 */
export function measure(
  photo: PhotoAnalysis | null | undefined,
  heightCm: number | null | undefined,
): RawLengths | null {
  const sil = photo?.sil
  if (!photo || !sil || !(sil.bottom > sil.top) || !isNum(heightCm) || heightCm <= 0) return null
  const Hpx = sil.bottom - sil.top
  const s = heightCm / Hpx

  const between = (p: Point, q: Point) => (p && q ? s * dist(p, q) : null)
  const aboveFloor = (p: Point) => (p ? s * (sil.bottom - p.y) : null)
  const sides = SIDES.map(side => {
    const joint = (name: 'shoulder' | 'elbow' | 'wrist' | 'hip' | 'knee' | 'ankle') => seen(photo, side[name])
    const hand = (index: number) => handPoint(photo, side.hand, index)
    return {
      legLen: aboveFloor(joint('hip')),
      kneeH: aboveFloor(joint('knee')),
      thigh: between(joint('hip'), joint('knee')),
      shank: between(joint('knee'), joint('ankle')),
      upperArm: between(joint('shoulder'), joint('elbow')),
      forearm: between(joint('elbow'), joint('wrist')),
      totalArm: between(joint('shoulder'), hand(HND.MIDDLE_TIP)),
      handLen: between(hand(HND.WRIST), hand(HND.MIDDLE_TIP)),
      handWidth: between(hand(HND.INDEX_MCP), hand(HND.PINKY_MCP)),
    }
  })
  const both = (name: keyof (typeof sides)[number]) => mean(sides.map(side => side[name]).filter(isNum))

  return {
    s,
    Hpx,
    legLen: both('legLen'),
    kneeH: both('kneeH'),
    thigh: both('thigh'),
    shank: both('shank'),
    upperArm: both('upperArm'),
    forearm: both('forearm'),
    totalArm: both('totalArm'),
    handLen: both('handLen'),
    handWidth: both('handWidth'),
    biShoulder: between(seen(photo, P.L_SH), seen(photo, P.R_SH)),
    biHip: between(seen(photo, P.L_HIP), seen(photo, P.R_HIP)),
    ls: isNum(sil.crotchY) ? s * (sil.bottom - sil.crotchY) : null,
    span: between(handPoint(photo, 'L', HND.MIDDLE_TIP), handPoint(photo, 'R', HND.MIDDLE_TIP)),
  }
}
