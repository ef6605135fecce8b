/*
 * Checks the three mask readers against small masks drawn from rectangles, whose edges give the
 * expected rows and columns directly. The standing figure, a trunk with two separate legs, is
 * shared between tests, so it must be copied before it is changed.
 */
import { expect, it } from 'vitest'
import { crotchFromMask, silhouetteFromMask, waistFromMask } from './silhouette.ts'

const W = 40
const H = 60

/** A mask with filled rectangles [x0, y0, x1, y1], ends included. */
function maskOf(...boxes: [number, number, number, number][]): Uint8Array {
  // Pixels outside the boxes stay 0; the 200 inside lies above the default threshold of 128.
  const mask = new Uint8Array(W * H)
  for (const [x0, y0, x1, y1] of boxes)
    for (let y = y0; y <= y1; y++) mask.fill(200, y * W + x0, y * W + x1 + 1)
  return mask
}
const TRUNK: [number, number, number, number] = [12, 5, 27, 34]
const standing = maskOf(TRUNK, [12, 35, 16, 54], [23, 35, 27, 54])

it('finds the outline and leaves specks out', () => {
  const body = { top: 5, bottom: 54, left: 12, right: 27, crotchY: null }
  expect(silhouetteFromMask(standing, W, H)).toEqual(body)
  const speckled = standing.slice()
  speckled.fill(255, W * 2, W * 2 + 2)
  expect(silhouetteFromMask(speckled, W, H)).toEqual(body)
  expect(silhouetteFromMask(new Uint8Array(W * H), W, H)).toBeNull()
  // Six pixels fill row 3, but each column gets only one, below the minimum of 3.
  expect(silhouetteFromMask(maskOf([0, 3, 5, 3]), W, H)).toBeNull()
})

it('finds where the gap between the legs ends', () => {
  const sil = silhouetteFromMask(standing, W, H)!
  // The band covers columns 18 to 22 and starts at row 52; going up, row 34 is the first to touch
  // the body.
  expect(crotchFromMask(standing, W, H, sil, 19.6, 30)).toBe(34)
  // The last row allowed is never looked at.
  expect(crotchFromMask(standing, W, H, sil, 19.6, 34)).toBeNull()
  const together = maskOf(TRUNK, [12, 35, 27, 54])
  expect(crotchFromMask(together, W, H, sil, 19.6, 30)).toBeNull()
})

it('finds the narrowest place of the trunk, the upper of two', () => {
  const mask = maskOf([10, 10, 29, 14], [14, 15, 25, 16], [10, 17, 29, 20], [13, 21, 24, 21])
  // Rows 15 and 21 both hold runs of 12 pixels, and only a strictly narrower run replaces the
  // first.
  expect(waistFromMask(mask, W, H, 20.2, 10, 30)).toEqual({ y: 15, x0: 14, x1: 25, w: 12 })
  expect(waistFromMask(mask, W, H, 5, 10, 30)).toBeNull()
  expect(waistFromMask(mask, W, H, -3, 10, 30)).toBeNull()
  expect(waistFromMask(mask, W, H, 20, 12, 12)).toBeNull()
})
