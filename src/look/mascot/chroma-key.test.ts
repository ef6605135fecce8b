import { expect, test } from 'vitest'
import { keyPixels } from './chroma-key.ts'

const keyed = (...rgb: [number, number, number]) => {
  const pixel = new Uint8ClampedArray([...rgb, 255])
  keyPixels(pixel)
  return [...pixel]
}

test.each([
  ['the green itself', [27, 203, 36], [27, 32, 36, 0]],
  ['just inside the clear range', [27, 203, 131], [27, 79, 131, 0]],
  ['half-way, with green light taken out', [27, 203, 186], [27, 107, 186, 127]],
  ['solid, but still lit green', [217, 203, 36], [217, 127, 36, 255]],
  ['white', [255, 255, 255], [255, 255, 255, 255]],
  ['skin', [255, 217, 179], [255, 217, 179, 255]],
] as const)('%s', (_, from, to) => {
  expect(keyed(...(from as unknown as [number, number, number]))).toEqual(to)
})
