import { clamp, mean, round } from '../../lib/number.ts'
import type { Silhouette } from './types.ts'

/** A photo, row by row: red, green, blue and opacity of each pixel. */
interface Photo {
  data: ArrayLike<number>
  width: number
}

type Colour = readonly [red: number, green: number, blue: number]

const apart = (a: Colour, b: Colour) => Math.abs(a[0] - b[0]) + Math.abs(a[1] - b[1]) + Math.abs(a[2] - b[2])

/** Up to here the mask is sure to show no body, or is not. */
const [EMPTY, OPEN] = [16, 128]
/** A pixel of the gap is this many times closer to the background than to the legs. */
const CLEARLY = 1.5
/** Legs that differ less from the background cannot be told from it. */
const LEAST_CONTRAST = 12
/** So many pixels of the background are enough to know its colours. */
const SAMPLES = 60

/**
 * Legs part in a point, close below the hips. Where the gap ends this wide and this far below them, cloth ends it. In per
 * cent of the body's height.
 */
const [HEM_WIDTH, HEM_DEPTH] = [1.2, 10]

/**
 * The row where the legs really part. The outline of a body is coarse and closes the narrow top of the gap between them,
 * often by more than ten centimetres. So the gap is followed on the photo itself, upwards from the row where the outline
 * ends it, for as long as it shows what is behind the person and not the legs beside it. Where the two look alike, the
 * outline's row stays. Null when a skirt or a long shirt closes the gap: its hem says nothing about the legs.
 * `yMinAllowed` itself is never looked at.
 */
export function topOfLegGap(
  photo: Photo,
  mask: ArrayLike<number>,
  sil: Pick<Silhouette, 'top' | 'bottom'>,
  crotchY: number,
  xMid: number,
  yMinAllowed: number,
): number | null {
  const { data, width: W } = photo
  /** One per cent of the body's height. */
  const unit = (sil.bottom - sil.top) / 100
  const slack = Math.max(2, round(unit / 2))
  const column = (x: number) => clamp(round(x), 0, W - 1)
  // Three pixels one above the other, which takes out most of the grain.
  const colour = (x: number, y: number): Colour => {
    const i = 4 * (y * W + column(x))
    const channel = (j: number) => (data[j - 4 * W]! + data[j]! + data[j + 4 * W]!) / 3
    return [channel(i), channel(i + 1), channel(i + 2)]
  }

  const start = round(crotchY + unit)
  let left = column(xMid)
  let right = left
  if (mask[start * W + left]! >= OPEN) return crotchY
  while (left > 0 && mask[start * W + left - 1]! < OPEN) left--
  while (right < W - 1 && mask[start * W + right + 1]! < OPEN) right++

  // What can be seen of the background just below; it may have more than one colour.
  const below: Colour[] = []
  const step = Math.max(1, round(unit / 3))
  const floor = Math.min(sil.bottom, start + 7 * unit)
  for (let y = start; y < floor; y += step)
    for (let x = column(left - unit); x <= right + unit; x += step)
      if (mask[y * W + x]! < EMPTY) below.push(colour(x, y))
  const every = Math.ceil(below.length / SAMPLES)
  const background = below.filter((_, i) => i % every === 0)
  // The outline is coarse: some of them belong to the legs.
  const few = Math.floor(background.length / 10)
  const fromBackground = (seen: Colour) =>
    background.map(known => apart(known, seen)).sort((a, b) => a - b)[few]!

  const widths: number[] = []
  let y = start
  for (; y > yMinAllowed; y--) {
    const legs: Colour[] = []
    for (let away = slack + unit; away < slack + 3.5 * unit; away++)
      legs.push(colour(left - away, y), colour(right + away, y))
    const channel = (i: 0 | 1 | 2) => mean(legs.map(seen => seen[i]))!
    const leg: Colour = [channel(0), channel(1), channel(2)]
    if (!(fromBackground(leg) >= LEAST_CONTRAST)) break

    // The longest open stretch that hangs together with the one below.
    let [from, to] = [0, -1]
    for (let x = left - slack, open = x; x <= right + slack + 1; x++) {
      const seen = colour(x, y)
      if (x <= right + slack && CLEARLY * fromBackground(seen) < apart(seen, leg)) continue
      if (x - 1 - open > to - from && x > left && open <= right) [from, to] = [open, x - 1]
      open = x + 1
    }
    if (to < from) {
      // The last rows show a little of the cloth above them.
      const width = Math.max(...widths.slice(-3))
      if (width >= HEM_WIDTH * unit && y - yMinAllowed >= HEM_DEPTH * unit) return null
      break
    }
    ;[left, right] = [from, to]
    widths.push(to - from + 1)
  }
  return Math.min(crotchY, y + 1)
}
