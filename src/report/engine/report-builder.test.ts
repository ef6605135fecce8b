/*
 * Checks the comprehensive report from finished sections to ranked sports, along with the helpers
 * that explain, label and compare results. Small made-up sections are combined with real catalogue
 * entries, so the expected totals can be worked out by hand. The first group shares one set of
 * sections among its tests, while the later tests set up their own input.
 */
import { describe, expect, test } from 'vitest'
import type { SectionKey } from '../../frame/sections.ts'
import { SPORTS } from '../../scoring/sports.ts'
import { type ReportModules, TalentReport } from './report-builder.ts'

const { build, fitModule, fitnessModule, formula, agreement, band } = TalentReport

/**
 * An empty map gives a section without rows, which the report treats as unfinished.
 */
const section = (module: SectionKey, pcts: Record<string, number>) => ({
  module,
  all: Object.entries(pcts).map(([id, pct]) => ({ id, name: id, pct, drivers: [] })),
})
/**
 * The result follows the order of SPORTS, not of the arguments, and an unknown id drops out
 * silently.
 */
const catalogue = (...ids: string[]) => SPORTS.filter(sport => ids.includes(sport.id))

describe('two finished sections', () => {
  // An empty ranking, a null and an absent key are three ways of being unfinished; all three must
  // end up among the missing.
  const modules: ReportModules = {
    body: section('body', { 'SP-004': 60, 'SP-005': 30 }),
    cog: section('cog', { 'SP-004': 40, 'SP-010': 80, 'SP-005': 20 }),
    psy: section('psy', {}),
    fit: null,
  }
  const sports = catalogue('SP-004', 'SP-005', 'SP-010', 'SP-011')
  const report = build(modules, sports, { ageYears: 10 })

  test('rank the sports that both of them rate', () => {
    // Each finished section weighs 0.2 / 0.4 = 0.5. SP-004 gets 0.5 · 60 + 0.5 · 40 = 50 and
    // SP-005 gets 15 + 10 = 25. The means are 90 / 2 = 45 and 140 / 3 = 46.7, rounded to 47.
    // SP-010 is rated by one section, fewer than the two needed, so it stays unranked despite its
    // 80.
    expect(report).toMatchObject({
      ready: true,
      done: ['body', 'cog'],
      missing: ['interest', 'psy', 'fit'],
      weights: { interest: 0, body: 0.5, cog: 0.5, psy: 0, fit: 0 },
      fill: { body: 45, cog: 47 },
      ranked: [
        { id: 'SP-004', rank: 1, final: 50, exact: 50, coverage: 2, band: { key: 'high' }, ties: [] },
        { id: 'SP-005', rank: 2, final: 25, coverage: 2, band: { key: 'mid' } },
      ],
      unranked: [
        { id: 'SP-010', coverage: 1 },
        { id: 'SP-011', coverage: 0 },
      ],
      spread: 25,
      sampling: [{ id: 'SP-004' }, { id: 'SP-005' }],
      moduleTop: {
        body: { id: 'SP-004', pct: 60, assessable: 2 },
        cog: { id: 'SP-010', pct: 80, assessable: 3 },
      },
    })
    expect(report.top).toEqual(report.ranked)
  })

  test('a section that does not rate a sport enters with its own mean', () => {
    // Lowering the coverage lets SP-010 in: 0.5 · 45 + 0.5 · 80 = 62.5, shown as 63. SP-011 has no
    // rating at all and still stays out.
    const { ranked } = build(modules, sports, { minCoverage: 1 })
    expect(ranked.map(row => row.id)).toEqual(['SP-010', 'SP-004', 'SP-005'])
    expect(formula(ranked[0]!, ['body', 'cog'])).toEqual({
      terms: [
        { module: 'body', value: 45, neutral: true, weight: 0.5 },
        { module: 'cog', value: 80, neutral: false, weight: 0.5 },
      ],
      equalWeights: true,
      weight: 0.5,
      result: 63,
      exact: 62.5,
    })
  })

  // The limit of 12 covers the whole year of life up to the 13th birthday. Two entries are the
  // most possible here, because only two sports are ranked.
  test.each([
    [12.9, 2],
    [13, 0],
    [null, 0],
    [Number.NaN, 0],
  ])('at the age of %s, %i sports to try', (ageYears, n) => {
    expect(build(modules, sports, { ageYears }).sampling).toHaveLength(n)
  })
})

test('one finished section makes no report', () => {
  const one = { interest: section('interest', { 'SP-004': 60 }) }
  // The weights are shared out even when the report is not ready, so the single section carries
  // all of it.
  expect(build(one, SPORTS)).toMatchObject({
    ready: false,
    ranked: [],
    top: [],
    weights: { interest: 1, body: 0 },
  })
  // With nothing finished the nominal weights add up to 0; the result must be 0 and not a division
  // by zero.
  expect(build({}, [])).toMatchObject({ ready: false, doneCount: 0, weights: { interest: 0 } })
  const two = { ...one, body: section('body', { 'SP-004': 60 }) }
  // Being ready depends on the sections alone, so an empty catalogue still gives a ready report
  // with empty lists.
  expect(build(two, [])).toMatchObject({ ready: true, ranked: [], top: [], spread: 0, sampling: [] })
})

test('equal totals are ordered by id, although the sums differ in the last bits', () => {
  // 0.2 · (3, 1, 1, 1, 1) and 0.2 · (1, 1, 1, 1, 3) are not the same double.
  const low = { 'SP-004': 1, 'SP-010': 1, 'SP-011': 1 }
  const modules = {
    interest: section('interest', { ...low, 'SP-010': 3 }),
    body: section('body', low),
    cog: section('cog', low),
    psy: section('psy', low),
    fit: section('fit', { ...low, 'SP-004': 3, 'SP-011': 3 }),
  }
  const { ranked } = build(modules, SPORTS)
  // Secures the premise of the test: if both sums came out as the same double, the order below
  // would prove nothing about rounding.
  expect(new Set(ranked.map(row => row.exact)).size).toBe(2)
  // Ties compare the values section by section, not the totals. SP-010 reaches the same 1.4, but
  // its 3 lies in another section, so it is tied with neither neighbour.
  expect(ranked.map(row => [row.id, row.ties])).toEqual([
    ['SP-004', ['SP-011']],
    ['SP-010', []],
    ['SP-011', ['SP-004']],
  ])
})

test('the engines become sections', () => {
  const row = { id: 'SP-004', name: 'n', assessable: true, pct: 40, fitZ: 0.5, evidence: 6 }
  const drivers = [
    { sig: 'a', contrib: 0.1 },
    { sig: 'b', name: 'B', contrib: 0.4 },
  ]
  // Only the first row survives: the second has no percentage and the third is not assessable.
  const all = [
    { ...row, drivers },
    { ...row, pct: null, drivers },
    { ...row, assessable: false, drivers },
  ]
  // Contributions are multiplied by 10 and sorted downwards, so b comes before a. Without a name
  // the signal id serves as the label.
  expect(fitModule('cog', { all })).toMatchObject({
    module: 'cog',
    assessableCount: 1,
    all: [
      {
        id: 'SP-004',
        drivers: [
          { key: 'b', contrib: 4, label: 'B' },
          { key: 'a', contrib: 1, label: 'a' },
        ],
      },
    ],
  })
  // Fitness contributions keep their size, 7 stays 7, and a row that is not listed is dropped.
  const ranked = [
    { ...row, listed: true, drivers: [{ comp: 'speed', contrib: 7 }] },
    { ...row, listed: false, drivers: [] },
  ]
  expect(fitnessModule({ ranked }, driver => `${driver.comp}!`)).toMatchObject({
    module: 'fit',
    all: [{ id: 'SP-004', drivers: [{ key: 'speed', contrib: 7, label: 'speed!' }] }],
  })
  // No ranking at all gives null, not a section with zero rows.
  expect([fitModule('psy', null), fitModule('psy', { all: null }), fitnessModule(undefined)]).toEqual([
    null,
    null,
    null,
  ])
})

test('bands begin at 38, 50 and 70', () => {
  // Each lower bound belongs to its band: 37 is still mid, 38 is good. The last band is open
  // downwards and takes 0.
  expect([0, 37, 38, 50, 69, 70, 100].map(p => band(p).key)).toEqual([
    'mid',
    'mid',
    'good',
    'high',
    'high',
    'vhigh',
    'vhigh',
  ])
})

// Without k five sports are compared, and an empty other list does not lower that base. Three
// other ids lower it to 3, with a and c shared. With k = 2, a and b meet c and x, so nothing is
// shared.
test.each([
  { other: [], k: undefined, n: 0, of: 5 },
  { other: ['c', 'x', 'a'], k: 5, n: 2, of: 3 },
  { other: ['c', 'x', 'a'], k: 2, n: 0, of: 2 },
])('agreement with $other', ({ other, k, n, of }) => {
  const own = ['a', 'b', 'c', 'd', 'e', 'f'].map(id => ({ id }))
  expect(agreement(own, other, k)).toMatchObject({ n, of })
})
