/*
 * Checks the evidence cells against the real data tables, so a changed table entry can fail a test
 * as well as changed logic. Single cases pin exact targets, spreads and tiers, a sweep over all
 * ranked sports checks that cells stay usable, and the last group covers sports merged from
 * several parts. Cells are reduced to short strings for comparison, which leaves their source
 * texts unchecked.
 */
import { describe, expect, it } from 'vitest'
import { round } from '../../lib/number.ts'
import type { CellSet } from '../../scoring/types.ts'
import { ELITE_BODY } from '../data/athlete-bodies.ts'
import { RATIO_CELLS } from '../data/ratio-cells.ts'
import { ALL_SPORTS, cellsFor, cellsForOne } from './body-cells.ts'
import type { BodyFitOptions } from './types.ts'

/**
 * With both parents known his adult stature can be predicted, so he gets a pah cell in place of hz
 * and mphz. At 150 cm he is still below the growth-spurt window, although his age alone would put
 * him in it.
 */
const boy: BodyFitOptions = {
  sex: 'M',
  ageMonths: 144,
  heightCm: 150,
  weightKg: 40,
  fatherCm: 178,
  motherCm: 164,
}
/**
 * Without parents there is no prediction and age decides. At 12 years r is 0.68, so the hz target
 * for SP-033 is 0.41 × 0.68 = 0.279, while mphz keeps 0.41.
 */
const boyWithoutParents = { ...boy, fatherCm: null, motherCm: null }

/** Target, spread, tier and weight of each cell, to three decimals. */
const short = (cells: CellSet) =>
  Object.fromEntries(
    Object.entries(cells).map(([signal, { t, s, tier, k }]) => [
      signal,
      [round(t, 3), round(s ?? 1, 3), tier, ...(k ? [k] : [])].join(' '),
    ]),
  )

it('has evidence on all sports of the catalogue', () => {
  expect(ALL_SPORTS).toHaveLength(34)
  expect(Object.keys(RATIO_CELLS)).toHaveLength(38)
  expect(Object.keys(ELITE_BODY)).toHaveLength(37)
  expect(Object.values(ELITE_BODY).filter(rows => rows.M)).toHaveLength(36)
})

describe('evidence cells', () => {
  it.each<[string, string, BodyFitOptions, Record<string, string>]>([
    [
      'a man, basketball',
      'SP-005',
      { sex: 'M', ageMonths: 240 },
      {
        armspan: '0.8 1 qual',
        brachial: '0.12 1 extrap',
        legh: '0.14 1 extrap',
        handl: '0.165 1 extrap',
        hz: '3.279 1.285 quant',
        bz: '0.438 0.486 qual',
        reach: '0.298 1 extrap',
      },
    ],
    [
      'somebody of unknown sex',
      'SP-005',
      { ageMonths: 240 },
      { armspan: '0.8 1 qual', brachial: '0.12 1 extrap', legh: '0.14 1 extrap', handl: '0.165 1 extrap' },
    ],
    [
      'a boy with a predicted adult stature',
      'SP-033',
      boy,
      { legh: '0.14 1 extrap', pah: '0.345 0.965 quant', bz: '-0.032 0.48 qual', reach: '0.037 1 extrap' },
    ],
    [
      'the same boy without it',
      'SP-033',
      boyWithoutParents,
      {
        legh: '0.14 1 extrap',
        hz: '0.279 0.977 qual',
        mphz: '0.41 0.95 qual 0.5',
        bz: '-0.032 0.48 extrap',
        reach: '0.037 1 extrap',
      },
    ],
    [
      'a woman, from a study of men',
      'SP-043',
      { sex: 'F', ageMonths: 300 },
      { hipsh: '-0.1 1 extrap', hz: '0.245 1.042 extrap', bz: '0.113 0.549 extrap', reach: '0.022 1 extrap' },
    ],
    ['a girl, from a comparison of men', 'SP-054', { sex: 'F', ageMonths: 144 }, { hipsh: '-0.1 1 extrap' }],
    ['an unknown sport', 'SP-099', boy, {}],
  ])('of %s', (_, id, options, expected) => {
    const cells = short(cellsFor(id, options))
    expect(cells).toEqual(expected)
    // toEqual ignores the order of keys, so it is compared separately: photo ratios from the table
    // come first, then the cells derived from body size.
    expect(Object.keys(cells)).toEqual(Object.keys(expected))
  })

  it('of a borrowed body speak softly', () => {
    expect(short(cellsForOne('SP-051', { sex: 'M', ageMonths: 240 }))).toMatchObject({
      hz: '0.345 0.932 extrap',
      bz: '-0.045 0.52 extrap',
    })
  })

  it('doubt the body-mass index around the growth spurt', () => {
    const tier = (options: BodyFitOptions) => cellsFor('SP-033', options).bz!.tier
    const at = (ageMonths: number) => tier({ ...boyWithoutParents, ageMonths })
    // The age range includes 120 months and excludes 192.
    expect([at(119), at(120), at(191), at(192)]).toEqual(['qual', 'extrap', 'extrap', 'qual'])
    // 155 cm are 87 % of his adult stature.
    expect(tier({ ...boy, heightCm: 155 })).toBe('extrap')
  })

  it('never turn round, however uncertain the person is', () => {
    // The stature of 1e6 cm is refused by the prediction while the boy stays eligible, which
    // exercises the fallback to the error for his age.
    for (const id of ALL_SPORTS)
      for (const options of [boy, boyWithoutParents, { sex: 'F' as const }, { ...boy, heightCm: 1e6 }])
        for (const { t, s } of Object.values(cellsFor(id, options))) {
          expect(Number.isFinite(t)).toBe(true)
          expect(s).toBeGreaterThan(0)
        }
  })
})

describe('merged sports', () => {
  it('mix the athletes of all parts', () => {
    // Blocked in one part, opposite in the other two.
    expect(cellsFor('SP-020', { sex: 'F', ageMonths: 144 }).legh).toMatchObject({ t: 0, s: 1 })
    // One of the three parts has no data and counts as everybody.
    expect(short(cellsFor('SP-025', { sex: 'M', ageMonths: 300 })).hz).toBe('0.221 1 quant')
  })

  it('leave out a part that only the other sex competes in', () => {
    const man: BodyFitOptions = { sex: 'M', ageMonths: 300 }
    const parts = ['SP-020', 'SP-023'].map(id => cellsForOne(id, man).hz!.t)
    // Dividing by two shows that the dropped part does not count as general population. Three
    // digits suffice because merged targets are rounded to three decimals.
    expect(cellsFor('SP-020', man).hz!.t).toBeCloseTo((parts[0]! + parts[1]!) / 2, 3)
  })
})
