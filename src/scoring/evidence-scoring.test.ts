/*
 * Checks the scoring core with small tables whose results can be worked out by hand. The tests of
 * single and mass scoring share one set of cells, while display and grouping get rows of their
 * own. The catalogue tables are merged in place once, while the suite is being set up; the checks
 * after it read the changed tables, so none of them may alter these.
 */
import { describe, expect, test } from 'vitest'
import { createFitCore, groupEquivalents, scorePeers, scoreSport, shownTop } from './evidence-scoring.ts'
import { SPORTS } from './sports.ts'
import { CATALOG_IDS } from './sports-rated-as-one.ts'
import type { CellSet, EvidenceTables, RawEvidenceCell } from './types.ts'

/**
 * The weights 3, 1 and 2 add up to a `declared` of 6, whether or not a signal is measured.
 */
const cells: CellSet = {
  p: { t: 0.5, tier: 'quant', src: 'P' },
  q: { t: 0.2, tier: 'extrap', src: 'Q' },
  r: { t: 1, s: 0.5, tier: 'qual', src: 'R' },
}

describe('scoreSport', () => {
  // In the first case p gives -0.5·0.5² + 0.5·1² = 0.375 and q gives -0.12·0.35 = -0.042, together
  // 0.333 and so 58 %. A driver's `contrib` is counted from the population mean instead: 0.375 +
  // 0.125 = 0.5 for p. The 99 of the last case is the upper clamp.
  test.each([
    { z: { p: 1, q: -0.5 }, evidence: 4, score: 0.333, pct: 58, drivers: { p: 0.5, q: -0.035 } },
    {
      z: { p: 1, q: -0.5, r: 1.2 },
      evidence: 6,
      score: 1.133,
      pct: 76,
      drivers: { r: 2.484, p: 0.5, q: -0.035 },
    },
    { z: { p: 40, r: null, q: 0 }, evidence: 4, score: 19.868, pct: 99, drivers: { p: 20, q: 0 } },
  ])('$z gives $pct %', ({ z, drivers, ...expected }) => {
    // Evidence of exactly 4, as in the first case, is enough.
    const got = scoreSport(cells, z, 4)
    if (!got.assessable) throw new Error('not assessable')
    expect(got).toMatchObject({ evidence: expected.evidence, pct: expected.pct, declared: 6 })
    expect(got.score).toBeCloseTo(expected.score, 3)
    expect(got.drivers.map(d => d.sig)).toEqual(Object.keys(drivers))
    got.drivers.forEach((d, i) => {
      expect(d.contrib).toBeCloseTo(Object.values(drivers)[i]!, 3)
    })
  })

  test('too little evidence, unknown signals and values that are no numbers are no score', () => {
    const none = { assessable: false, evidence: 0, declared: 6 }
    expect(scoreSport(cells, {})).toEqual(none)
    expect(scoreSport(cells, { p: Number.NaN, q: Number.POSITIVE_INFINITY, other: 2 })).toEqual(none)
    expect(scoreSport(cells, { p: 3 }, 4)).toEqual({ ...none, evidence: 3 })
    expect(scoreSport({}, { p: 3 })).toEqual({ assessable: false, evidence: 0, declared: 0 })
  })

  test('scorePeers agrees to the last bit', () => {
    // There is no column for q, just as `one` passes no q, so both paths leave that cell out.
    const columns = { p: Float64Array.of(0.3, -2.1), r: Float64Array.of(1.7, 0.9) }
    const one = (p: number, r: number) => scoreSport(cells, { p, r })
    expect([...scorePeers(cells, columns)]).toEqual(
      [one(0.3, 1.7), one(-2.1, 0.9)].map(got => got.assessable && got.score),
    )
  })
})

// With fewer than three rows at 3 % the first three are shown whatever their value, but not more
// than n; an n of 0 counts as not given and means 10.
test.each([
  { pcts: [50, 40, 30, 2], n: undefined, shown: 3 },
  { pcts: [2, 1, 0, 0], n: undefined, shown: 3 },
  { pcts: [50, null, 2, 2], n: 2, shown: 2 },
  { pcts: Array(12).fill(9), n: 0, shown: 10 },
  { pcts: [], n: 5, shown: 0 },
])('of $pcts at most $n: $shown rows are shown', ({ pcts, n, shown }) => {
  const rows = pcts.map(pct => ({ pct }))
  expect(shownTop(rows, undefined, n)).toEqual(rows.slice(0, shown))
})

test('sports with the same measured evidence are equivalents, whatever else they declare', () => {
  // `b` matches `a` because 0.5001 rounds to the same thousandth, an s and k of 1 are the
  // defaults, and y has no number in `z`. `c` differs by its tier.
  const sets: Record<string, CellSet> = {
    a: { x: { t: 0.5, tier: 'book', src: '1' }, y: { t: 1, tier: 'quant', src: '1' } },
    b: { x: { t: 0.5001, s: 1, k: 1, tier: 'book', src: '2' } },
    c: { x: { t: 0.5, tier: 'qual', src: '1' } },
  }
  const ranked = [{ id: 'b' }, { id: 'c' }, { id: 'a' }]
  const z = { x: 1, y: Number.NaN }
  expect(groupEquivalents(ranked, id => sets[id]!, z)).toEqual([
    { id: 'b', equivalents: ['a'] },
    { id: 'c', equivalents: [] },
    { id: 'a', equivalents: ['b'] },
  ])
})

describe('mergeCatalog', () => {
  const sport = (family: string, more: Record<string, RawEvidenceCell>) => ({ family, cells: more })
  const cell = (z: number, tier: RawEvidenceCell['tier'] = 'qual', src = 's'): RawEvidenceCell => ({
    z,
    tier,
    src,
  })
  const tables: EvidenceTables = {
    CELLS: {
      'SP-003': sport('snow', { a: cell(1) }),
      'SP-013': sport('road', { a: cell(0.5, 'extrap', 'one'), b: { ...cell(0.4), dir: -1 } }),
      'SP-014': sport('track', { a: cell(0, 'book', 'two') }),
      'SP-015': sport('track', {}),
      'SP-034': sport('paddle', { a: cell(0.3) }),
      'SP-036': sport('oar', { a: cell(0.3) }),
      'SP-042': sport('team', { a: cell(0, 'quant', 'three') }),
    },
    NAMES: { 'SP-003': 'x', 'SP-013': 'x', 'SP-014': 'x', 'SP-042': 'x' },
    FAMILY: {
      team: { name: '', sports: ['SP-003'] },
      track: { name: '', sports: [] },
      road: { name: '', sports: [] },
    },
  }
  createFitCore(tables).mergeCatalog()

  test('the catalogue ids are those of the sport table', () => {
    expect(CATALOG_IDS).toEqual(SPORTS.map(s => s.id))
  })

  test('a merged sport mixes its members; the others keep their cells or go', () => {
    expect(Object.keys(tables.CELLS)).toEqual(['SP-013', 'SP-036', 'SP-042'])
    // A target of 0 counts as 0.2, so a becomes (0.5 + 0.2) / 3 = 0.233. The member without cells
    // still counts in the divisor, hence 0.4 / 3 = 0.133 for b. The family track wins by two votes
    // to one.
    expect(tables.CELLS['SP-013']).toEqual({
      family: 'track',
      cells: {
        a: {
          z: 0.233,
          tier: 'book',
          src: 'merged (2/3 sub-sports; target = mixture mean, 0 for sub-sports without this cell): one || two',
        },
        b: {
          z: 0.133,
          dir: -1,
          tier: 'qual',
          src: 'merged (1/3 sub-sports; target = mixture mean, 0 for sub-sports without this cell): s',
        },
      },
    })
    expect(tables.CELLS['SP-036']!.family).toBe('oar')
    // With a single member present the cell stays as it is; mixing would have turned its target of
    // 0 into 0.2.
    expect(tables.CELLS['SP-042']!.cells).toEqual({ a: cell(0, 'quant', 'three') })
    expect(tables.NAMES).toMatchObject({ 'SP-013': 'دوچرخه‌سواری', 'SP-042': 'هاکی' })
    expect(tables.NAMES).not.toHaveProperty('SP-003')
    // The lists are rebuilt from the merged cells: road stays empty because SP-013 now belongs to
    // track.
    expect(tables.FAMILY).toMatchObject({
      team: { sports: ['SP-042'] },
      track: { sports: ['SP-013'] },
      road: { sports: [] },
    })
  })
})
