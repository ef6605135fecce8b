import type { Config } from '../frame/run.ts'

export type Point = readonly [x: number, y: number]

/** Where the circles stand on this screen; an upright screen gets the field turned. */
export function fitForm(
  points: readonly Point[],
  { fieldW, fieldH, radius }: Config<'C14'>,
  [width, height]: Point,
) {
  const upright = height > width
  const [w, h] = upright ? [fieldH, fieldW] : [fieldW, fieldH]
  const scale = Math.min(width / w, height / h)
  const circle = Math.max(15, radius * scale)
  return {
    width: w * scale,
    height: h * scale,
    scale,
    radius: circle,
    reach: Math.max(22, circle),
    points: points.map(([x, y]): Point => (upright ? [y * scale, x * scale] : [x * scale, y * scale])),
  }
}

export function nearest(points: readonly Point[], x: number, y: number): { index: number; distance: number } {
  const distances = points.map(([px, py]) => Math.hypot(px - x, py - y))
  const distance = Math.min(...distances)
  return { index: distances.indexOf(distance), distance }
}
