import { clamp, isNum } from '../../lib/number.ts'
import { CFG } from '../data/photo-limits.ts'
import { P } from '../data/pose-landmarks.ts'
import type { ImagePoint, PhotoAnalysis, PosePoint } from './types.ts'

/** The joints of each side, left first. */
export const SIDES = [
  {
    shoulder: P.L_SH,
    elbow: P.L_EL,
    wrist: P.L_WR,
    hip: P.L_HIP,
    knee: P.L_KNEE,
    ankle: P.L_ANK,
    hand: 'L',
  },
  {
    shoulder: P.R_SH,
    elbow: P.R_EL,
    wrist: P.R_WR,
    hip: P.R_HIP,
    knee: P.R_KNEE,
    ankle: P.R_ANK,
    hand: 'R',
  },
] as const

export const dist = (p: ImagePoint, q: ImagePoint): number => Math.hypot(p.x - q.x, p.y - q.y)

export const midpoint = (p: ImagePoint, q: ImagePoint): ImagePoint => ({
  x: (p.x + q.x) / 2,
  y: (p.y + q.y) / 2,
})

const vector = (from: ImagePoint, to: ImagePoint): ImagePoint => ({
  x: to.x - from.x,
  y: to.y - from.y,
})

/** Degrees between two vectors, 0 to 180; null when one has no length. */
function angleBetween(u: ImagePoint, v: ImagePoint): number | null {
  const lengths = Math.hypot(u.x, u.y) * Math.hypot(v.x, v.y)
  if (!(lengths > 0)) return null
  return (Math.acos(clamp((u.x * v.x + u.y * v.y) / lengths, -1, 1)) * 180) / Math.PI
}

const isPoint = (p: ImagePoint | null | undefined): p is ImagePoint => !!p && isNum(p.x) && isNum(p.y)

/** A landmark of the body, when the model saw it. */
export function seen(photo: PhotoAnalysis, index: number): PosePoint | null {
  const point = photo.lm?.[index]
  return isPoint(point) && (point as PosePoint).v! >= CFG.minVis ? point : null
}

export function handPoint(photo: PhotoAnalysis, hand: 'L' | 'R', index: number): ImagePoint | null {
  const point = photo.hands?.[hand]?.[index]
  return isPoint(point) ? point : null
}

/** How far the line from the feet to the shoulders leans from upright, degrees. */
export const lean = (shoulders: ImagePoint, ankles: ImagePoint): number | null =>
  angleBetween(vector(ankles, shoulders), { x: 0, y: -1 })

/** How far a straight line from shoulder to wrist is from horizontal, degrees. */
export const armSlope = (shoulder: ImagePoint, wrist: ImagePoint): number | null =>
  angleBetween(vector(shoulder, wrist), { x: wrist.x >= shoulder.x ? 1 : -1, y: 0 })

/** The inner angle at `joint`, degrees; 180 is straight. */
export const jointAngle = (from: ImagePoint, joint: ImagePoint, to: ImagePoint): number | null =>
  angleBetween(vector(joint, from), vector(joint, to))
