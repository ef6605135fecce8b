import { isNum, round } from '../../lib/number.ts'
import type { Silhouette, Waist } from './types.ts'

/**
 * The segmentation mask of a photo: width × height bytes, row by row. A pixel belongs to the body from the
 * threshold on. The mask is never stored, so what is needed of it is taken while a photo is analysed.
 */
type Mask = ArrayLike<number>

/** The outermost rows and columns that hold at least `minCount` body pixels; null without a body. */
export function silhouetteFromMask(
  mask: Mask,
  W: number,
  H: number,
  thr = 128,
  minCount = 3,
): (Silhouette & { crotchY: null }) | null {
  const columns = new Uint32Array(W)
  let top = -1
  let bottom = -1
  for (let y = 0, i = 0; y < H; y++) {
    let count = 0
    for (let x = 0; x < W; x++, i++)
      if (mask[i]! >= thr) {
        count++
        columns[x]!++
      }
    if (count >= minCount) {
      if (top < 0) top = y
      bottom = y
    }
  }
  const left = columns.findIndex(count => count >= minCount)
  // Scattered specks can fill a row and still make no column.
  if (top < 0 || left < 0) return null
  let right = W - 1
  while (columns[right]! < minCount) right--
  return { top, bottom, left, right, crotchY: null }
}

/**
 * The row where the gap between the legs ends, seen from the floor upwards in a narrow band around `xMid`.
 * Null when the legs are together or the gap reaches `yMinAllowed`, which itself is never looked at.
 */
export function crotchFromMask(
  mask: Mask,
  W: number,
  H: number,
  sil: Pick<Silhouette, 'top' | 'bottom'>,
  xMid: number,
  yMinAllowed?: number | null,
  thr = 128,
): number | null {
  const half = Math.max(2, round(0.004 * W))
  const from = Math.max(0, round(xMid) - half)
  const to = Math.min(W - 1, round(xMid) + half)
  const onBody = (y: number) => {
    for (let x = from; x <= to; x++) if (mask[y * W + x]! >= thr) return true
    return false
  }
  const start = Math.min(H - 1, sil.bottom - round(0.04 * (sil.bottom - sil.top)))
  if (onBody(start)) return null
  const end = isNum(yMinAllowed) ? yMinAllowed : sil.top
  for (let y = start - 1; y > end; y--) if (onBody(y)) return y
  return null
}

/** The narrowest unbroken run of body pixels through column `xc` between two rows; the upper one of equals. */
export function waistFromMask(
  mask: Mask,
  W: number,
  H: number,
  xc: number,
  yTop: number,
  yBot: number,
  thr = 128,
): Waist | null {
  const x = round(xc)
  const from = Math.max(0, round(Math.min(yTop, yBot)))
  const to = Math.min(H - 1, round(Math.max(yTop, yBot)))
  if (!(x >= 0 && x < W && to > from)) return null
  let waist: Waist | null = null
  for (let y = from; y <= to; y++) {
    const row = y * W
    if (!(mask[row + x]! >= thr)) continue
    let x0 = x
    let x1 = x
    while (x0 > 0 && mask[row + x0 - 1]! >= thr) x0--
    while (x1 < W - 1 && mask[row + x1 + 1]! >= thr) x1++
    const w = x1 - x0 + 1
    if (!waist || w < waist.w) waist = { y, x0, x1, w }
  }
  return waist
}
