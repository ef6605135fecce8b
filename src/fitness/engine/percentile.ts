import { isNum } from '../../lib/number.ts'
import type { Point, Reference } from './norm.ts'
import { Phi } from './normal.ts'

/** `low` and `high` bound the percentile, `pct` lies in the middle; a tail is beyond the last known centile. */
export interface Percentile {
  pct: number
  low: number
  high: number
  tail: boolean
}

/** The span of centiles that a raw value lies in. */
function centileSpan(pts: readonly Point[], v: number): [low: number, high: number, tail: boolean] {
  const hits = pts.filter(point => point[1] === v)
  if (hits.length) return [hits[0]![2], hits.at(-1)![2], false]
  const next = pts.findIndex(point => v < point[1])
  if (next === 0) return [0, pts[0]![2], true]
  if (next < 0) return [pts.at(-1)![2], 100, true]
  const [, v0, c0] = pts[next - 1]!
  const [, v1, c1] = pts[next]!
  const centile = c0 + ((c1 - c0) * (v - v0)) / (v1 - v0)
  return [centile, centile, false]
}

/** The percentile of a value on the reference's scale; `dir` is −1 when a lower value is better. */
export function percentileAt(ref: Reference | null, v: number, dir: number): Percentile | null {
  if (!ref || !isNum(v)) return null
  let [low, high, tail] = [0, 0, false]
  if (ref.method === 'lms') {
    if (v <= 0) return null
    const { L, M, S } = ref
    low = high = 100 * Phi(L === 0 ? Math.log(v / M) / S : ((v / M) ** L - 1) / (L * S))
  } else [low, high, tail] = centileSpan(ref.pts, v)
  if (dir < 0) [low, high] = [100 - high, 100 - low]
  return { pct: (low + high) / 2, low, high, tail }
}

/** The z of a raw value on straight lines through the points, the outer ones prolonged. */
export function rawZ(pts: readonly Point[], v: number): number {
  const at = pts.findIndex((point, i) => i > 0 && point[1] >= v)
  const upper = at < 0 ? pts.length - 1 : at
  const [z0, v0] = pts[upper - 1]!
  const [z1, v1] = pts[upper]!
  return v1 === v0 ? z0 : z0 + ((z1 - z0) * (v - v0)) / (v1 - v0)
}
