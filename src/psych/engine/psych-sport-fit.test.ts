/*
 * Follows the sport fit from its evidence table to a stored session. The first test pins the
 * merged evidence of each sport, the next group feeds bare trait values to `computeFit` and
 * `axes`, and the last one sends scored questionnaires through `fitFromScored`, which picks the
 * model and looks up the age. The age sources are state shared by the whole module, so the tests
 * that connect them depend on the reset after each test.
 */
import { afterEach, describe, expect, test } from 'vitest'
import type { RawEvidenceCell } from '../../scoring/types.ts'
import { connectAge } from './person-age.ts'
import { PsychEngine } from './psych-engine.ts'
import { PsychSportFit } from './psych-sport-fit.ts'
import { consistency } from './trait-profile.ts'

const { CELLS, computeFit, axes, fitFromScored, lrCells } = PsychSportFit

// Sports with their family, and target and tier of ext / agr / con / est / opn / ss / img.
// biome-ignore format: table
const EVIDENCE = [
  ['001', 'highrisk', '0.2 qual / 0.2 qual / 0.2 qual / 0.25 qual / 0.2 qual / 0.3 quant / 0.2 extrap'],
  ['004 011 016 018 019 028 040 051', 'individual', '0.2 qual / 0.2 qual / 0.2 qual / 0.2 qual / 0.2 qual / 0.2 qual / 0.2 extrap'],
  ['010', 'individual', '0.2 qual / 0.2 qual / 0.2 qual / 0.2 qual / 0.2 qual / 0.2 qual / 0.2 quant'],
  ['008 030', 'individual', '0.2 qual / 0.2 qual / 0.2 qual / 0.3 qual / 0.2 qual / 0.2 qual / 0.2 extrap'],
  ['013', 'individual', '0.2 qual / 0.2 qual / 0.2 qual / 0.233 qual / 0.2 qual / 0.3 qual / 0.2 extrap'],
  ['017', 'individual', '0.2 qual / 0.2 qual / 0.3 qual / 0.3 qual / 0.2 qual / 0.2 qual / 0.2 extrap'],
  ['020', 'individual', '0.2 qual / 0.2 qual / 0.233 qual / 0.2 qual / 0.2 qual / 0.2 qual / 0.2 extrap'],
  ['025', 'individual', '0.2 qual / 0.2 qual / 0.2 qual / 0.2 qual / 0.2 qual / 0.3 qual / 0.2 extrap'],
  ['036', 'individual', '0.3 quant / 0.2 qual / 0.2 qual / 0.3 qual / 0.2 qual / 0.2 qual / 0.2 extrap'],
  ['047', 'individual', '0.2 qual / 0.2 qual / 0.2 qual / 0.2 qual / 0.2 qual / 0.35 qual / 0.2 extrap'],
  ['005', 'team', '0.3 qual / 0.3 qual / 0.3 qual / 0.2 qual / 0.3 qual / 0.2 qual / 0.2 extrap'],
  ['031 032 041 042', 'team', '0.3 qual / 0.3 qual / 0.3 qual / 0.2 qual / 0.1 extrap / 0.2 qual / 0.2 extrap'],
  ['033 039', 'team', '0.3 qual / 0.3 qual / 0.3 qual / 0.3 qual / 0.1 extrap / 0.2 qual / 0.2 extrap'],
  ['054', 'team', '0.3 extrap / 0.3 extrap / 0.3 extrap / 0.2 qual / 0.1 extrap / 0.2 qual / 0.2 extrap'],
  ['006 007 012 037', 'combat', '0.3 qual / 0.2 qual / 0.4 extrap / 0.3 extrap / 0.2 qual / 0.25 qual / 0.2 extrap'],
  ['043', 'combat', '0.3 qual / 0.2 qual / 0.4 extrap / 0.3 extrap / 0.2 qual / 0.25 qual / 0.2 quant'],
  ['055', 'combat', '0.25 qual / 0.2 qual / 0.3 qual / 0.3 extrap / 0.2 qual / 0.225 qual / 0.2 extrap'],
  ['057', 'combat', '0.25 qual / 0.2 qual / 0.3 qual / 0.25 qual / 0.2 qual / 0.225 qual / 0.2 extrap'],
  ['044', 'highrisk', '0.2 qual / 0.2 qual / 0.2 qual / 0.2 qual / 0.2 qual / 0.4 qual / 0.2 extrap'],
] as const

test('general, group and own evidence come together in every catalogue sport', () => {
  let sports = 0
  for (const [numbers, family, cells] of EVIDENCE)
    for (const number of numbers.split(' ')) {
      const sport = CELLS[`SP-${number}`]!
      const shown = ['ext', 'agr', 'con', 'est', 'opn', 'ss', 'img'].map(trait => {
        const { z, tier } = sport.cells[trait] as RawEvidenceCell
        return `${z} ${tier}`
      })
      expect([number, sport.family, shown.join(' / ')]).toEqual([number, family, cells])
      sports++
    }
  // The first count comes from the table and the second from the catalogue, so a sport added to
  // `CELLS` alone fails here although no row of the table mentions it.
  expect([sports, Object.keys(CELLS).length]).toEqual([34, 34])
  expect(lrCells('SP-054').opn).toMatchObject({ t: 0.1, s: 1, tier: 'extrap' })
  expect(CELLS['SP-054']!.cells.ext!.src).toMatch(/ \[membership extrapolated → downgraded\]$/)
})

const everyTrait = (z: number) => ({ ext: z, agr: z, con: z, est: z, opn: z, ss: z, img: z })
/**
 * Factors for two traits, in the option that `traitFit` fills from `weakBasisWeights`.
 */
const k = { ss: 0.5, img: 0.5 }

describe('fit from traits', () => {
  // With every z at 0 each row gets a pct of 0, so the order of the top three cannot come from the
  // fit itself.
  test('an average profile speaks for no sport, so the best documented ones come first', () => {
    const fit = computeFit(everyTrait(0), { k })
    for (const row of fit.all) expect(row.pct).toBe(0)
    expect(fit.top.map(row => row.id)).toEqual(['SP-010', 'SP-001', 'SP-036'])
    expect(axes(everyTrait(0)).teamVsIndividual).toEqual({ diff: 0, label: 'متعادل (هر دو)' })
  })

  test('one trait is too little for a sport, yet enough for a lean', () => {
    expect(computeFit({ ext: 1 })).toMatchObject({ all: [], top: [], assessableCount: 0 })
    // 84 and 16 are the rounded percentages of a normal distribution below +1 and below -1, and
    // `diff` is their difference, 68.
    expect(axes({ ext: 1 })).toMatchObject({
      team: { pct: 84 },
      individual: { pct: 16 },
      teamVsIndividual: { diff: 68, label: 'تیمی' },
    })
  })

  test('two traits rate the sports that reach the smallest evidence', () => {
    const fit = computeFit({ est: 1, con: 1 })
    expect(fit.assessableCount).toBe(27)
    // These seven are the sports whose con or est cell is extrapolated in the table above; the
    // other 27 have qual for both. SP-057 stays in for that reason, while SP-055 drops out over
    // est alone.
    expect(fit.excluded).toEqual(['SP-054', 'SP-006', 'SP-007', 'SP-012', 'SP-037', 'SP-043', 'SP-055'])
    // Only the two traits given count for equality: all three sports have 0.3 qual for con and for
    // est, so they tie across families even though their other cells differ.
    expect(fit.all.find(row => row.id === 'SP-017')!.equivalents).toEqual(['SP-033', 'SP-039'])
    expect(axes({ est: 1, con: 1 }).teamVsIndividual).toBeNull()
  })

  test('equal sports share two places of the list and name those left out', () => {
    const fit = computeFit({ ext: 2, agr: -1, con: 2, est: 2, opn: -1, ss: 1, img: -1 }, { k, age: 30 })
    // Narrows the list to one group of combat sports with equal evidence, which may fill no more
    // than two of the ten places.
    const shown = fit.top.filter(row => row.family === 'combat' && row.groupKey?.includes('con8'))
    expect(shown).toHaveLength(2)
    expect(fit.top).toHaveLength(10)
    const [first] = shown
    // `sameAs` and `tiedShown` must together name each equivalent exactly once. Both sides are
    // sorted because only membership matters here.
    expect([...first!.sameAs!, ...first!.tiedShown!].sort()).toEqual([...first!.equivalents].sort())
    // Without this check the test would also pass if the group had just two members and nobody was
    // left out.
    expect(first!.sameAs!.length).toBeGreaterThan(0)
  })

  test('age draws the fit together and leaves the order', () => {
    const profile = { ...everyTrait(0.5), ss: 2, agr: -1 }
    const [young, grown] = [8, 40].map(age => computeFit(profile, { k, age }))
    expect(young!.all.map(row => row.id)).toEqual(grown!.all.map(row => row.id))
    // Age enters as one common factor, 0.31 at 8 and 0.64 at 40, so the ratio of two fits is the
    // ratio of the factors, about 0.484, and the ranking cannot change.
    expect(young!.all[0]!.fitZ / grown!.all[0]!.fitZ).toBeCloseTo(0.31 / 0.64, 10)
    // An unknown age has a factor of its own, 0.45, and 30 and 80 share the same upper value.
    // Rounding to three decimals keeps floating-point remainders out of the comparison.
    const factors = [undefined, 11, 15, 24, 30, 80].map(age => Number(consistency(age).toFixed(3)))
    expect(factors).toEqual([0.45, 0.31, 0.425, 0.59, 0.64, 0.64])
  })
})

describe('fit from a stored session', () => {
  // Scores a full older form with the same value for every item.
  const session = (form: 'self' | 'parent', value: number) =>
    PsychEngine.score(form, Object.fromEntries(PsychEngine.FORMS[form].order.map(id => [id, value])))

  // `connectAge` sets a variable of its module, so a page left connected would supply an age to
  // later tests that expect none.
  afterEach(() => connectAge(null))

  test('each questionnaire goes its own way', () => {
    const { V2, CH } = PsychSportFit
    const v2 = V2.score(Object.fromEntries(V2.FORM.order.map(id => [id, 5])))
    const child = CH.score('c:child9_11', Object.fromEntries(CH.GROUPS[0]!.items.map(({ id }) => [id, 5])))
    expect(fitFromScored(v2)).toMatchObject({ model: V2.MODEL, assessableCount: 34 })
    expect(fitFromScored(child)).toMatchObject({ model: CH.MODEL, assessableCount: 34 })
    // An older session carries neither of the two model names and therefore falls through to
    // `traitFit`; the engine version shows which way it went.
    expect(fitFromScored(session('self', 5))).toMatchObject({ engine: '9.5.0', assessableCount: 34 })
  })

  test('parents describe six traits of a child of about eight', () => {
    // No age is given and no page is connected, so `personAge` falls back to 8 for the parent
    // form, which brings the factor 0.31. The form yields no img, hence six traits.
    const fit = fitFromScored(session('parent', 4))!
    expect(fit).toMatchObject({
      age: 8,
      consistency: 0.31,
      valid: true,
      basis: { ext: 'published_reference' },
    })
    expect(Object.keys(fit.z)).toEqual(['ext', 'agr', 'con', 'est', 'opn', 'ss'])
  })

  test('local norms come before published references unless they are provisional', () => {
    const std = (provisional: boolean) => ({ ext: { source: 'local', provisional, z: 4 } }) as never
    // The local z of 4 comes back as 3, so extreme values are capped. In the provisional case
    // below, the local value is ignored and the same answers give -0.038.
    expect(fitFromScored(session('self', 3), std(false))).toMatchObject({
      z: { ext: 3 },
      basis: { ext: 'local' },
    })
    expect(fitFromScored(session('self', 3), std(true))).toMatchObject({ z: { ext: -0.038 } })
  })

  test('answers that are not valid give nothing', () => {
    // A single answer leaves the form incomplete. `explore` then returns an empty list, where the
    // other functions return null.
    const partial = PsychEngine.score('self', { E1: 3 })
    expect(fitFromScored(partial)).toBeNull()
    expect(fitFromScored(null)).toBeNull()
    expect(PsychSportFit.explore(partial)).toEqual([])
    expect(PsychSportFit.readiness(partial)).toBeNull()
  })

  test('the age comes from the first source that knows it', () => {
    // A fixed clock keeps the ages computed from birth dates the same on any day the tests run.
    const now = () => Date.parse('2026-07-01')
    const broken = () => {
      throw new Error('unreadable')
    }
    const ageWith = (dataCenter: () => unknown, profile: () => unknown, given?: number) => {
      connectAge({ dataCenter, profile, now })
      return fitFromScored(session('self', 3), null, { age: given })!.age
    }
    expect(ageWith(() => 13, broken, 20)).toBe(20)
    // The data center answers first, so the profile that would throw is never read.
    expect(ageWith(() => 13, broken)).toBe(13)
    // The failure of the first source is caught and the search goes on. A stored age wins over the
    // birth date, which would give about 26.5.
    expect(ageWith(broken, () => ({ age: 12, birth: '2000-01-01' }))).toBe(12)
    // From 2016-07-01 to 2026-07-01 there are 3652 days, which is 9.9986 years of 365.25 days, so
    // the result is only close to 10.
    expect(ageWith(broken, () => ({ birth: { iso: '2016-07-01' } }))).toBeCloseTo(10, 2)
    expect(
      ageWith(
        () => null,
        () => ({ birth: '2016-07-01' }),
      ),
    ).toBeCloseTo(10, 2)
    // An unreadable date parses to NaN, which fails the `age >= 0` check, and the self form has no
    // fallback age.
    expect(
      ageWith(
        () => null,
        () => ({ birth: 'gone' }),
      ),
    ).toBeNull()
    expect(ageWith(broken, broken)).toBeNull()
  })
})
