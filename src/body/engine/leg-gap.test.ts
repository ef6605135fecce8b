import { expect, test } from 'vitest'
import { topOfLegGap } from './leg-gap.ts'

const [W, H] = [240, 640]
const sil = { top: 20, bottom: 620 }
/** Where the legs part, where the outline says so, and the hips. */
const [APEX, OUTLINE, HIPS] = [330, 400, 290]

type Colour = [number, number, number]
const WALL: Colour = [214, 216, 214]
const DOOR: Colour = [132, 107, 85]
const TROUSERS: Colour = [60, 66, 90]

interface Scene {
  wall?(x: number, y: number): Colour
  trousers?: Colour
  /** Down to this row, a skirt hangs between the legs. */
  hem?: number
  /** How far the gap moves to the side on each row, as on a phone that is held at an angle. */
  tilt?: number
}

/** Legs with a gap that opens downwards, a coarse outline of them, and a little grain. */
function topOf({ wall = () => WALL, trousers = TROUSERS, hem = 0, tilt = 0 }: Scene): number | null {
  const data = new Uint8ClampedArray(4 * W * H)
  const mask = new Uint8Array(W * H)
  for (let y = 0; y < H; y++)
    for (let x = 0; x < W; x++) {
      const side = Math.abs(x - 120 - tilt * (y - sil.bottom))
      const gap = (y - APEX) * 0.08
      const body = side < 50 && (side > gap || y < hem)
      const grain = ((x * 7 + y * 13) % 5) - 2
      data.set(
        (body ? trousers : wall(x, y)).map(channel => channel + grain),
        4 * (y * W + x),
      )
      mask[y * W + x] = side < 50 && (side > gap || y <= Math.max(OUTLINE, hem)) ? 255 : 0
    }
  const crotch = Math.max(OUTLINE, hem)
  return topOfLegGap({ data, width: W }, mask, sil, crotch, 120 + tilt * (crotch - sil.bottom), HIPS)
}

test('the gap between the legs is followed up to where they part', () => {
  const cases: [string, Scene][] = [
    ['a plain wall', {}],
    ['white trousers before it', { trousers: [190, 190, 188] }],
    ['the edge of a door between the legs', { wall: x => (x < 120 ? WALL : DOOR) }],
    ['striped paper', { wall: x => (x % 8 < 4 ? WALL : [180, 176, 190]) }],
    ['a shadow that grows upwards', { wall: (_, y) => WALL.map(c => c - (450 - y) / 3) as Colour }],
    ['a phone held at an angle', { tilt: 0.07 }],
    ['held at an angle the other way', { tilt: -0.07 }],
  ]
  // The very top is narrower than two pixels, which may cost three hundredths of the height.
  for (const [name, scene] of cases) {
    expect(topOf(scene), name).toBeGreaterThanOrEqual(APEX)
    expect(topOf(scene), name).toBeLessThan(APEX + 20)
  }
})

test('a hem is not taken for the place where the legs part', () => {
  expect(topOf({ hem: 420 })).toBeNull()
  expect(topOf({ hem: 385, wall: x => (x < 120 ? WALL : DOOR) }), 'a tunic').toBeNull()
})

test('where legs and background look alike, the row of the outline stays', () => {
  expect(topOf({ trousers: WALL }), 'trousers of the wall’s colour').toBe(OUTLINE)
  expect(topOf({ wall: () => [50, 52, 60], trousers: [47, 50, 58] }), 'dark before dark').toBe(OUTLINE)
})
