/*
 * Pins down the older questionnaire: item order, scale scores, quality flags, and the limits of
 * age for forms and bands. Most cases start from a full set of answers built from the form's own
 * order and change one answer or time, then compare the flags as an ordered list. Expected orders
 * and numbers are written out, so a change to the items, keying or thresholds shows up here.
 */
import { describe, expect, test } from 'vitest'
import { PsychEngine } from './psych-engine.ts'

const { FORMS, score } = PsychEngine

/**
 * Covers the control question as well, so 5 throughout also passes the attention check. It serves
 * for times too, as those are keyed by the same ids.
 */
const every = <T>(form: 'self' | 'parent', value: T, changes: Record<string, unknown> = {}) => ({
  ...Object.fromEntries(FORMS[form].order.map(id => [id, value])),
  ...changes,
})
/** Attentive answers that agree and disagree in turn, so that no check fires. */
const mixed = (form: 'self' | 'parent', changes: Record<string, unknown> = {}) => ({
  ...Object.fromEntries(FORMS[form].order.map((id, i) => [id, id === 'Q0' ? 5 : 1 + (i % 5)])),
  ...changes,
})

test('the forms keep their order, and no two items of a scale meet', () => {
  // The control question goes in at floor(0.55 * 49) = 26, so after 26 items. Scales run out at
  // different lengths, which is why only P and M are left at the end.
  expect(FORMS.self.order.join(' ')).toBe(
    'E1 F1 C1 P1 S1 A1 G1 N1 M1 R1 O1 T1 E2 F2 C2 P2 S2 A2 G2 N2 M2 R2 O2 T2 E3 F3 Q0 C3 P3 S3 A3 G3 N3 M3 R3 O3 T3 E4 F4 C4 P4 S4 A4 N4 M4 R4 O4 P5 M5 P6',
  )
  // Items not asked of parents are removed before the rounds are dealt, so F2 stands in the first
  // round. Here Q0 follows floor(0.55 * 35) = 19 items.
  expect(FORMS.parent.order.join(' ')).toBe(
    'E1 F2 C1 P1 S1 A1 N1 M1 R1 O1 E2 C2 P5 S2 A2 N2 M2 R4 O2 Q0 E3 C3 P6 S3 A3 N3 M3 O3 E4 C4 S4 A4 N4 M4 O4 M5',
  )
})

describe('scoring', () => {
  test('nothing answered is incomplete and nothing else', () => {
    const { scales, quality, flags } = score('self')
    expect(Object.keys(scales)).toHaveLength(12)
    expect(scales.ext).toMatchObject({ mean: null, sum: null, pomp: null, n: 0, complete: false })
    expect(quality).toEqual({
      answered: 0,
      total: 50,
      attention: null,
      longest_run: 0,
      mode_share: 0,
      acquiescence: null,
      median_item_ms: null,
      total_ms: null,
      timing_coverage: 0,
      valid: false,
      review_required: false,
      norm_eligible: false,
    })
    // An open control question leaves `attention` null, which is not a failure, and no time is
    // missing where nothing was answered.
    expect(flags).toEqual(['incomplete'])
  })

  test('agreeing with everything is valid and asks for a review', () => {
    const { scales, quality, flags } = score('self', every('self', 5), every('self', 1500))
    const means = Object.values(scales).map(scale => scale.mean)
    // Reversed items turn a 5 into a 1. Scales with half their items reversed come to 3, one with
    // three of four reversed to 2, one with a single reversed item of four to 4, and of five to 21
    // / 5 = 4.2.
    expect(means).toEqual([3, 3, 3, 3, 2, 4, 4.2, 5, 5, 5, 5, 5])
    // The run leaves out the control question, the total time does not: 50 * 1500 = 75000.
    // Acquiescence uses the answers before reversal, so it is 5.
    expect(quality).toMatchObject({ longest_run: 49, mode_share: 1, acquiescence: 5, total_ms: 75000 })
    expect(quality).toMatchObject({ valid: true, review_required: true, norm_eligible: false })
    expect(flags).toEqual(['straightlining', 'acquiescence'])
  })

  test('the parent form asks part of some scales', () => {
    const { scales } = score('parent', mixed('parent'))
    expect(Object.keys(scales)).toHaveLength(10)
    // One item makes one answer step worth 25 / 1 per cent of the range. `complete` refers to the
    // items asked, `partial` to those in the bank.
    expect(scales.fnd).toMatchObject({ nItems: 1, fullItems: 4, partial: true, resolution: 25 })
    expect(scales.perf).toMatchObject({ nItems: 3, fullItems: 6, complete: true })
  })

  const times = every('self', 1500)
  // Columns are answers, times, flags, `valid` and `norm_eligible`. Flags come in a fixed order,
  // not the order of discovery. Undefined means open, while a stored null is an invalid answer. A
  // 7 on the control question raises three flags: it is off the scale, so not counted as answered,
  // yet still a number other than the expected one.
  test.each([
    ['sound answers', mixed('self'), times, [], true, true],
    ['a median of exactly 900 ms', mixed('self'), every('self', 900), [], true, true],
    ['a hurried person', mixed('self'), every('self', 899), ['too_fast'], true, false],
    ['a missing time', mixed('self'), { ...times, E1: 0 }, ['timing_missing'], true, false],
    ['a failed control question', mixed('self', { Q0: 4 }), times, ['attention_failed'], true, false],
    ['an open control question', mixed('self', { Q0: undefined }), times, ['incomplete'], false, false],
    [
      'a control answer off the scale',
      mixed('self', { Q0: 7 }),
      times,
      ['invalid_response', 'incomplete', 'attention_failed'],
      false,
      false,
    ],
    ['a stored text', mixed('self', { E1: '3' }), times, ['invalid_response', 'incomplete'], false, false],
    ['a stored null', mixed('self', { E1: null }), times, ['invalid_response', 'incomplete'], false, false],
  ])('%s', (_, responses, rts, flags, valid, eligible) => {
    const result = score('self', responses, rts)
    expect(result.flags).toEqual(flags)
    expect(result.quality).toMatchObject({ valid, norm_eligible: eligible })
  })

  test('equal answers count from twenty on, and a run goes over open items', () => {
    // Leaves out the control question, which does not count towards uniformity, and leaves all
    // items after the first n open.
    const first = (n: number, value: (i: number) => unknown) =>
      Object.fromEntries(
        FORMS.self.order
          .filter(id => id !== 'Q0')
          .slice(0, n)
          .map((id, i) => [id, value(i)]),
      )
    const flagged = (answers: Record<string, unknown>) =>
      score('self', answers).flags.includes('straightlining')
    expect(flagged(first(19, () => 2))).toBe(false)
    expect(flagged(first(20, () => 2))).toBe(true)
    // Four of twenty differ, a share of 0.8 and runs of 4, so neither limit is reached. In the
    // next case three differ, and 17 / 20 = 0.85 is just enough.
    expect(flagged(first(20, i => (i % 5 === 4 ? 1 : 2)))).toBe(false)
    expect(flagged(first(20, i => (i % 6 === 5 ? 1 : 2)))).toBe(true)
    // Twelve equal answers around an open item, then varied ones starting with 4. The share is
    // only 15 / 29, so it is the run that raises the flag.
    const runOf12 = first(30, i => (i < 13 ? (i === 5 ? undefined : 2) : 1 + (i % 5)))
    expect(score('self', runOf12).quality.longest_run).toBe(12)
    expect(flagged(runOf12)).toBe(true)
  })

  test('an unknown form is an error', () => {
    expect(() => score('v2')).toThrow('unknown form v2')
  })
})

test('ages choose form and band', () => {
  // Both ends, 7 and 90, are included, and an age given as text has no form.
  const ages = [6, 7, 9.9, 10, 90, 91, '12']
  expect(ages.map(PsychEngine.formForAge)).toEqual([null, 'parent', 'parent', 'self', 'self', null, null])
  // Bands have whole-year limits, so 11.5 lies between [10, 11] and [12, 14] and gets none.
  expect([6, 10.5, 11.5, 18].map(PsychEngine.bandOf)).toEqual([null, [10, 11], null, [18, 99]])
})

test('published values of two levels of athletes are pooled', () => {
  expect(PsychEngine.LIT.fnd).toMatchObject({ mean: 16.46, metric: 'sum' })
  expect(PsychEngine.LIT.fnd.sd).toBeCloseTo(1.9696, 4)
  const elite = Object.values(PsychEngine.ELITE_MENTAL).map(z => Number(z.toFixed(4)))
  expect(elite).toEqual([0.2285, 0.2063, 0.1478, 0.1604, 0.1805])
})
