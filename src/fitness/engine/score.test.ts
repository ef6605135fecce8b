/*
 * Runs records through score and checks percentiles, bounds, flags and reasons, first against the
 * built-in references and then against tables given to setNorms. The expected numbers of the first
 * part come from the built-in data, so an edit of a table can change them. Local norms are state
 * of the norm-lookup.ts module that outlives a call, so they are cleared after each test.
 */
import { afterEach, describe, expect, test } from 'vitest'
import type { Anchor, FitnessNorm } from './norm.ts'
import { normStatus, setNorms } from './norm-lookup.ts'
import { type FitnessPerson, type ScoredTest, score } from './score.ts'

afterEach(() => {
  // Without this, a table set in one test would answer before the built-in ones in the next.
  setNorms(null)
})

/**
 * Scores one record by itself, so that no other test can influence the row.
 */
const rowOf = (id: string, record: unknown, who: FitnessPerson) => score({ [id]: record }, who).tests[id]

describe('a record against the built-in references', () => {
  // For times the span is mirrored: 17 s is faster than the last known centile, so its span of 0
  // to 5 becomes 95 to 100, with 97.5 in the middle.
  test.each([
    // Rows by completed years, and the open ends beyond their outermost centiles.
    ['boy', 12, 'FT03', 159.8, 50, 50, 50],
    ['boy', 12.9, 'FT03', 159.8, 50, 50, 50],
    ['girl', 12.9, 'FT03', 147.8, 50, 50, 50],
    ['boy', 12, 'FT03', 80, 0.5, 0, 1],
    ['boy', 12, 'FT03', 300, 99.5, 99, 100],
    // Times: the fastest stand highest.
    ['boy', 9, 'FT07', 22.94, 50, 50, 50],
    ['boy', 9, 'FT07', 18.87, 95, 95, 95],
    ['boy', 9, 'FT07', 17, 97.5, 95, 100],
    ['boy', 9, 'FT07', 40, 2.5, 0, 5],
    // Centimetres from the toe line; 15 is the toe line of the table.
    ['boy', 9, 'FT02', 1, 50, 50, 50],
    ['boy', 27, 'FT02', -1.5, 50, 50, 50],
    ['boy', 13, 'FT02', -8.9, 5, 5, 5],
    // Between the rows of exact ages, and beyond the last of them.
    ['boy', 13.5, 'FT04', 12, 50, 50, 50],
    ['boy', 17.5, 'FT04', 18, 50, 50, 50],
    // The youth and the adult reference mixed.
    ['boy', 18.5, 'FT03', 210.9, 38.13, 38.13, 38.13],
    ['boy', 64.99, 'FT03', 174.4, 50, 50, 50],
  ])('%s of %s, %s %s: percentile %s', (sex, age, id, record, pct, pctLow, pctHigh) => {
    const row = rowOf(id, record, { sex, age }) as ScoredTest
    expect(row.pct).toBeCloseTo(pct, 2)
    expect(row.pctLow).toBeCloseTo(pctLow, 2)
    expect(row.pctHigh).toBeCloseTo(pctHigh, 2)
    // The flag is expected just where the bounds differ. This holds because none of these rows is
    // widened by a measurement error.
    expect(row.flags.includes('outside_tabulated_centiles')).toBe(pctHigh > pctLow)
  })

  // A test without any table says `norm_pending` even when age and sex are missing, and a faulty
  // record is named before its reference matters.
  test.each([
    ['FT03', 150, { sex: 'boy', age: 5.9 }, 'age_or_reference_unavailable'],
    ['FT03', 150, { sex: 'boy', age: 65 }, 'age_or_reference_unavailable'],
    ['FT02', 5, { sex: 'girl', age: 70 }, 'age_or_reference_unavailable'],
    ['FT07', 20, { sex: 'boy', age: 18 }, 'age_or_reference_unavailable'],
    ['FT04', 9, { sex: 'boy', age: 11.9 }, 'age_or_reference_unavailable'],
    ['FT03', 150, { sex: 'other', age: 12 }, 'age_or_reference_unavailable'],
    ['FT03', 150, { sex: 'boy' }, 'age_or_reference_unavailable'],
    ['FT03', 150, { sex: 'boy', age: Number.NaN }, 'age_or_reference_unavailable'],
    ['FT03', 150, { sex: 'boy', age: -4 }, 'age_or_reference_unavailable'],
    ['FT01', 20, { sex: 'boy', age: 12 }, 'norm_pending'],
    ['FT08', 5, {}, 'norm_pending'],
    ['FT07', 0, { sex: 'boy', age: 12 }, 'check_value'],
    ['FT06', '  ', { sex: 'boy', age: 12 }, 'empty'],
  ])('%s %j of %j has no percentile: %s', (id, record, who, reason) => {
    // The record comes back as it was given, even when it is blank or out of range.
    expect(rowOf(id, record, who)).toMatchObject({ value: record, normed: false, reason })
  })

  test('the reference changes gradually between 17.5 and 19.5 years', () => {
    const at = (age: number) => rowOf('FT03', 210.9, { sex: 'boy', age }) as ScoredTest
    const [youth, adult] = ['FitBack 2023 Table 3', 'Japan Sports Agency 体力・運動能力調査 FY2024']
    // Both ends belong to the blend, with weights 0 and 1. At 17.75 the weight is 0.25 / 2 =
    // 0.125, which the row shows rounded to 0.13.
    expect([17.49, 17.5, 17.75, 18.5, 19.5, 19.51].map(age => at(age).blend?.weightAdult)).toEqual([
      undefined,
      0,
      0.13,
      0.5,
      1,
      undefined,
    ])
    expect(at(18.5).blend?.sources).toEqual([youth, adult])
    // At 18.49 the weight is 0.495, so the youth reference is still named. The choice rests on the
    // unrounded weight; rounded to 0.5 it would already name the adult one.
    expect([17.5, 18.49, 18.5].map(age => at(age).reference.source)).toEqual([youth, youth, adult])
    // This test has no adult side to mix with, so the property is absent rather than empty.
    expect(rowOf('FT07', 20, { sex: 'boy', age: 17.9 })).not.toHaveProperty('blend')
  })

  test('the flags tell what a percentile rests on', () => {
    // Joined into one string, so the order of the flags is checked too.
    const flags = (id: string, record: number, who: FitnessPerson) =>
      (rowOf(id, record, who) as ScoredTest).flags.join(' ')
    const boy = { sex: 'boy', age: 13 }
    expect(flags('FT03', 170, boy)).toBe('measurement_error_unknown')
    expect(flags('FT02', 0, { sex: 'girl', age: 40 })).toBe('measurement_error_unknown')
    expect(flags('FT04', 10, boy)).toBe('numeric_table_audit_pending measurement_error_unknown')
    expect(flags('FT09', 300, boy)).toBe(
      'numeric_table_audit_pending outside_tabulated_centiles beep_schedule_audit_pending measurement_error_unknown',
    )
  })

  test('a usable biological age counts for jump, agility and sprint', () => {
    // The sit-ups are the control: they stay at the calendar age.
    const records = { FT03: 150, FT06: 20, FT08: 5 }
    const late = score(records, { sex: 'boy', age: 13, bioAge: 11 })
    // Only the percentile is compared, because the adjusted row need not have the same flags as
    // that of a real 11-year-old.
    expect(late.tests.FT03).toMatchObject({
      pct: (rowOf('FT03', 150, { sex: 'boy', age: 11 }) as ScoredTest).pct,
    })
    expect(late.tests.FT06).toEqual(rowOf('FT06', 20, { sex: 'boy', age: 13 }))
    // The flag is set even though the sprint has no reference to read at that age.
    expect(late.tests.FT08).toEqual({
      value: 5,
      normed: false,
      flags: ['normed_at_biological_age'],
      reason: 'norm_pending',
    })
    expect(late.warnings[1]).toBe('maturity_adjusted_bioage')
    const odd = score(records, { sex: 'boy', age: 13, bioAge: 21 })
    // A biological age eight years above the calendar age is left aside, and the rows equal those
    // scored without one.
    expect(odd.tests).toEqual(score(records, { sex: 'boy', age: 13 }).tests)
    expect(odd.warnings[1]).toBe('maturity_not_adjusted')
  })
})

// Ages just below a birthday show that a row holds until the next year begins. Balance and speed
// are in no line, because FT01 and FT08 have no built-in norms.
test.each([
  [5.9, ''],
  [8.9, 'power endurance'],
  [11.9, 'flexibility power trunk agility endurance'],
  [17.9, 'flexibility power upper trunk agility endurance'],
  [64.9, 'flexibility power trunk endurance'],
  [69.9, 'flexibility'],
  [70, ''],
])('at %s years the built-in references cover: %s', (age, components) => {
  // Every test has a valid record, so a component can be missing only for want of a reference.
  const all = { FT01: 9, FT02: 0, FT03: 150, FT04: 9, FT05: 2, FT06: 15, FT07: 21, FT08: 6, FT09: 40 }
  const got = score(all, { sex: 'girl', age })
  expect(Object.keys(got.components).join(' ')).toBe(components)
  // At 8.9 years two components are too few; at 64.9 four are enough.
  expect(got.enough).toBe(got.nComponents >= 3)
})

test('nothing recorded, nothing scored', () => {
  // An empty string, null and an unknown id leave no row at all, unlike a record of blanks, which
  // keeps a row with the reason `empty`.
  const { tests, components, enough } = score({ FT01: '', FT02: null, FT99: 4 }, null)
  expect([tests, components, enough]).toEqual([{}, {}, false])
  expect(score(null, undefined).nComponents).toBe(0)
})

describe('locally built norms', () => {
  // A table that setNorms accepts for any test but FT02, which also needs its offset. `more` goes
  // last, so a case can replace one property. Centiles 40 and 50 share the value 20 on purpose.
  const table = (protocol: string, more: Partial<FitnessNorm> = {}): FitnessNorm => ({
    source: 'Own norms',
    sourceUrl: 'https://example.org/norms',
    population: 'Schools of one town',
    verified: true,
    protocol,
    boy: [{ age: 10, p: { 10: 10, 40: 20, 50: 20, 90: 30 } }],
    ...more,
  })
  const boy = { sex: 'boy', age: 10 }

  test('they answer before the built-in ones, for the sexes that they hold', () => {
    const girl = [{ age: 12, p: { 5: 100, 50: 150, 95: 200 } }]
    // Values that fall as the centile rises.
    const crossed = [{ age: 12, p: { 5: 200, 50: 150 } }]
    // The crossed rows cost the table only its boys; the girls are enough for it to be accepted.
    expect(setNorms({ tests: { FT03: table('FT03', { boy: crossed, girl }) } })).toBe(true)
    expect(normStatus('FT03')).toBe('native')
    expect(rowOf('FT03', 150, { sex: 'girl', age: 12 })).toMatchObject({ norm: 'native', pct: 50 })
    // The local table has no boys left, so the built-in one answers for them.
    expect(rowOf('FT03', 159.8, { sex: 'boy', age: 12 })).toMatchObject({ norm: 'published', pct: 50 })
    // Each call replaces the whole set, so a file without tables also removes the earlier ones.
    expect(setNorms({ tests: {} })).toBe(false)
    expect(normStatus('FT03')).toBe('published')
  })

  // Each case breaks one rule. The one with another protocol states the offset 15, so that only
  // the protocol can refuse it.
  test.each([
    ['no tables', null],
    ['an unknown test', { FT10: table('FT10') }],
    ['another protocol', { FT02: table('FT03', { offset: 15 }) }],
    ['a sit-and-reach scale that is not stated', { FT02: table('FT02') }],
    ['no source', { FT05: table('FT05', { source: '' }) }],
    ['no rows', { FT05: table('FT05', { boy: [] }) }],
    ['no median', { FT05: table('FT05', { boy: [{ age: 9, p: { 5: 1, 95: 9 } }] }) }],
    ['two rows of one age', { FT05: table('FT05', { boy: Array(2).fill({ age: 9, p: { 50: 3, 95: 9 } }) }) }],
    ['an impossible spread', { FT05: table('FT05', { method: 'lms', boy: [{ age: 9, L: 1, M: 5, S: 0 }] }) }],
  ])('refuses a file with %s', (_, tests) => {
    expect(setNorms({ tests })).toBe(false)
    // FT05 has no built-in table, so `pending` shows that nothing of the refused file was kept.
    expect(normStatus('FT05')).toBe('pending')
  })

  test('equal centiles give a range, a median alone no reference', () => {
    setNorms({ tests: { FT05: table('FT05'), FT01: table('FT01', { boy: [{ age: 10, p: { 50: 9 } }] }) } })
    // 20 stands on centiles 40 and 50, so these are the bounds and 45 is the middle.
    expect(rowOf('FT05', 20, boy)).toMatchObject({ pct: 45, pctLow: 40, pctHigh: 50 })
    // A lone median passes the check of the file, but a reference needs at least two points. The
    // reason is therefore not `norm_pending`.
    expect(rowOf('FT01', 9, boy)).toMatchObject({ reason: 'age_or_reference_unavailable' })
  })

  test('rows that report fewer centiles still carry the median', () => {
    const rows: Anchor[] = [
      { age: 10, p: { 10: 10, 50: 20, 90: 30 } },
      { age: 12, p: { 50: 30 } },
    ]
    setNorms({ tests: { FT05: table('FT05', { boy: rows }) } })
    // At 11 the median is 25, halfway between 20 and 30. Centile 10 keeps its distance of −10 from
    // the only row that has it, which gives 15.
    expect(rowOf('FT05', 15, { sex: 'boy', age: 11 })).toMatchObject({ pct: 10 })
    // The last row serves for one more year: 12.9 is read at 12, and 13 is outside.
    expect(rowOf('FT05', 30, { sex: 'boy', age: 12.9 })).toMatchObject({ pct: 50 })
    expect(rowOf('FT05', 30, { sex: 'boy', age: 13 })).toMatchObject({ normed: false })
  })

  test('a known measurement error widens the bounds', () => {
    const measurement = { protocol: 'FT05', sourceUrl: 'https://example.org/error', sem: 2 }
    const rows = [{ age: 10, p: { 10: 10, 50: 20, 90: 30 } }]
    setNorms({ tests: { FT05: table('FT05', { boy: rows, measurement }) } })
    const row = rowOf('FT05', 20, boy) as ScoredTest
    expect([row.pct, row.measurementErrorKnown, row.flags]).toEqual([50, true, []])
    // The margin is 1.96 × 2 = 3.92 units. Around the median 10 units span 40 centiles, so each
    // unit moves the bound by 4, to about 34.3 and 65.7.
    expect(row.pctLow).toBeCloseTo(50 - 4 * 3.92)
    expect(row.pctHigh).toBeCloseTo(50 + 4 * 3.92)

    const lms = [{ age: 10, L: 1, M: 5, S: 0.2 }]
    setNorms({ tests: { FT05: table('FT05', { method: 'lms', boy: lms, measurement }) } })
    // LMS takes the logarithm or a power of value / M, so 0 has no percentile there, although it
    // is a valid count.
    expect(rowOf('FT05', 0, boy)).toMatchObject({ reason: 'reference_scale_mismatch' })
    expect(rowOf('FT05', 6, boy)).toMatchObject({ measurementErrorKnown: true })
    // 3 − 3.92 lies outside the table's scale.
    expect(rowOf('FT05', 3, boy)).toMatchObject({ measurementErrorKnown: false, pctLow: 0, pctHigh: 100 })
  })

  test('two tests of one component count equally', () => {
    const rows = [{ age: 12, p: { 30: 5, 50: 7, 70: 9 } }]
    const norm = (id: string) => table(id, { boy: rows })
    setNorms({ tests: { FT04: norm('FT04'), FT05: norm('FT05') } })
    // 5 stands on centile 30 and 9 on centile 70, so the mean is 50.
    const { upper } = score({ FT04: 5, FT05: 9 }, { sex: 'boy', age: 12 }).components
    expect(upper).toMatchObject({
      pct: 50,
      tests: ['FT04', 'FT05'],
      interpretation: 'mean_test_percentile_index',
    })
    // The z values of 30 and 70 are equal with opposite signs and cancel, up to rounding.
    expect(upper!.z).toBeCloseTo(0)
  })
})
