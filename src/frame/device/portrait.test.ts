import { expect, test } from 'vitest'
import { isPhone, isSideways, type Reading } from './portrait.ts'

const reading = (width: number, height: number, more: Partial<Reading> = {}): Reading => ({
  screen: { width, height },
  window: { width, height },
  wide: width > height,
  ...more,
})

test.each<[string, Reading, boolean]>([
  ['upright phone', reading(390, 844, { orientation: 'portrait-primary' }), false],
  ['sideways phone', reading(844, 390, { orientation: 'landscape-primary' }), true],
  [
    'a tall window wins over the reported orientation',
    reading(390, 844, { orientation: 'landscape-primary' }),
    false,
  ],
  [
    'the open keyboard makes the window wide, not the phone',
    {
      ...reading(390, 844, { orientation: 'portrait-primary', wide: true }),
      window: { width: 390, height: 380 },
    },
    false,
  ],
  ['only the angle is known', reading(844, 390, { angle: -90 }), true],
  ['only the angle is known, upright', reading(844, 390, { angle: 0 }), false],
  ['only the shape is known', reading(844, 390), true],
  ['the window has no size yet', { ...reading(0, 0), wide: true }, true],
])('sideways: %s', (_, now, expected) => {
  expect(isSideways(now)).toBe(expected)
})

test('tablets and computers may lie as they like; a screen side of 0 is taken from the window', () => {
  expect(isPhone(reading(844, 390))).toBe(true)
  expect(isPhone(reading(1024, 600))).toBe(false)
  expect(isPhone({ ...reading(1024, 768), screen: { width: 0, height: 0 } })).toBe(false)
})
