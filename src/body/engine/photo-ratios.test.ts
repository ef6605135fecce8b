/*
 * Pins the references, ratios, z-scores and correlations of photo-ratios.ts to worked numbers. The
 * table runs each case through both refFor and refPhoto, so a row holds the caliper mean first and
 * the mean in a photo second. The tests read the real reference tables, so a changed table value
 * can break them.
 */
import { expect, it } from 'vitest'
import { round } from '../../lib/number.ts'
import { ratiosFromRows, refFor, refPhoto, rho, zScores } from './photo-ratios.ts'
import type { BodyFitOptions, ComponentId, PhotoSignal } from './types.ts'

const row = (value: number | null, ...extras: number[]) => ({
  value,
  extras: extras.map(extra => ({ label: '', value: extra, unit: 'cm' as const })),
})

// A height of 215 cm is clamped to 200, and its span share, about 1.032, is then capped at 1.03.
// Leg shares at 60 and 30 months differ by 0.008 only, since the trend of 0.8 points a year stops
// at 4 years.
it.each<[PhotoSignal, BodyFitOptions, number, number]>([
  ['armspan', { sex: 'M', ageMonths: 144, heightCm: 150 }, 1.0074, 0.9238],
  ['armspan', { sex: 'M', ageMonths: 300, heightCm: 180 }, 1.0239, 0.939],
  ['armspan', { sex: 'M', ageMonths: 300, heightCm: 215 }, 1.03, 0.9445],
  ['armspan', {}, 1, 0.917],
  ['legh', { sex: 'M', ageMonths: 120 }, 0.4864, 0.4864],
  ['legh', { sex: 'M', ageMonths: 60 }, 0.4531, 0.4531],
  ['legh', { sex: 'M', ageMonths: 30 }, 0.4451, 0.4451],
  ['legh', { sex: 'F', ageMonths: 150 }, 0.49005, 0.49005],
  ['legh', { sex: 'F', ageMonths: 216 }, 0.485, 0.485],
  ['hipsh', { sex: 'F', ageMonths: 156 }, 0.7155, 0.5502],
  ['hipsh', { sex: 'M', ageMonths: 400 }, 0.648, 0.4983],
  ['reach', {}, 0.44, 0.36388],
])('expects a %s of people like %j', (signal, options, caliper, photo) => {
  // Rounds to as many decimals as the expected number is written with: 1.0074 gives 4, while a
  // plain 1 gives -1, which is raised to 0.
  const digits = String(caliper).length - 2
  expect(round(refFor(signal, options)!.mean, Math.max(digits, 0))).toBe(caliper)
  expect(refPhoto(signal, options)!.mean).toBeCloseTo(photo, 4)
})

it('gives photo ratios at least the spread that photos have', () => {
  expect(refPhoto('armspan', { sex: 'M', ageMonths: 144, heightCm: 150 })!.sd).toBeCloseTo(0.02476, 5)
  // Calipers alone would give 0.0475 / 0.7155, about 6.6 % of the mean; the larger share for
  // photos wins.
  expect(refPhoto('hipsh', { sex: 'F', ageMonths: 156 })!.sd).toBeCloseTo(0.0429, 4)
  expect(refPhoto('reach', {})!.sd).toBeCloseTo(0.01654, 5)
  expect(refPhoto('nothing' as PhotoSignal, {})).toBeNull()
})

it('keeps plausible ratios only', () => {
  const rows = (forearm: number | null, more = {}) => ({ forearm: row(forearm), upper_arm: row(10), ...more })
  expect(ratiosFromRows(rows(13), 180)).toEqual({ brachial: 1.3 })
  expect(ratiosFromRows(rows(13.5), 180)).toEqual({})
  expect(ratiosFromRows(rows(null), 180)).toEqual({})
  const others: Partial<Record<ComponentId, ReturnType<typeof row>>> = {
    us_ls: row(1.1, 90),
    arm_span: row(180),
    thigh: row(0),
    shank: row(40),
  }
  // The leg share comes from the first extra, 90 / 180, not from the value 1.1. A thigh of 0
  // yields no crural ratio.
  expect(ratiosFromRows(others, 180)).toEqual({ armspan: 1, legh: 0.5 })
  expect(ratiosFromRows(others, null)).toEqual({})
  expect(zScores({ handw: 0.65, armspan: 0.917 }, {})).toEqual({ handw: 3.5, armspan: 0 })
})

it('knows the correlation of a pair in either order', () => {
  expect([rho('legh', 'intermem'), rho('intermem', 'legh'), rho('handw', 'hz')]).toEqual([-0.5, -0.5, 0])
})
