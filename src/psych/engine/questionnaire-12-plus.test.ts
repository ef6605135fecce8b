/*
 * Pins how the questionnaire turns answers into scale means, flags and validity, and how `V2.fit`
 * turns such a record into a ranking of sports. The fit cases start from records made by
 * `V2.score`, mostly neutral ones with a few changed answers, so that each effect can be traced to
 * its cause. Records that are invalid or lack values must end in null.
 */
import { describe, expect, test } from 'vitest'
import { V2 } from './questionnaire-12-plus.ts'

/** Every item on one value, the attention item right, and what the case changes. */
const answers = (value: unknown, changes: Record<string, unknown> = {}) => ({
  ...Object.fromEntries(V2.FORM.order.map(id => [id, id === 'Q0' ? 5 : value])),
  ...changes,
})

describe('scoring', () => {
  test.each([
    ['all neutral', answers(3), { mot: 3, img: 3 }, ['uniform_answers'], []],
    ['all agree; one item counts the other way', answers(5), { mot: 4.2, img: 5 }, ['uniform_answers'], []],
    ['wrong attention answer', answers(5, { Q0: 4 }), { mot: 4.2 }, ['v2_attention', 'uniform_answers'], []],
    ['no attention answer', answers(3, { Q0: undefined }), { mot: 3 }, ['v2_incomplete'], ['Q0']],
    ['one open item', answers(3, { M2: null }), { mot: null, fnd: 3 }, ['v2_incomplete'], ['M2']],
    [
      'values that are no answers',
      answers(3, { M1: 2.5, F1: 0, P1: 6, R1: '4' }),
      { mot: null, fnd: null, perf: null, ipr: null, slf: 3 },
      ['v2_incomplete'],
      ['M1', 'F1', 'P1', 'R1'],
    ],
  ])('%s', (_, responses, means, flags, missing) => {
    // The all-agree case gives mot 4.2 because one of its five items is reversed: (4 × 5 + 1) / 5.
    const { scales, quality, flags: raised } = V2.score(responses)
    for (const [id, mean] of Object.entries(means)) {
      expect(scales[id]).toMatchObject({ mean, complete: mean !== null })
      // Maps 1 to 5 onto 0 to 100, so 4.2 becomes 80; an incomplete scale stays null.
      expect(scales[id]!.pomp).toBe(mean === null ? null : 25 * (mean - 1))
    }
    // A form with gaps raises only `v2_incomplete`, even when the rest of its answers are all
    // equal.
    expect(raised).toEqual(flags)
    expect(quality.missing).toEqual(missing)
    // Uniform answers are flagged but leave the form valid; a gap or a wrong Q0 does not.
    expect(quality.valid).toBe(!missing.length && responses.Q0 === 5)
    expect(quality.answered).toBe(34 - missing.length)
  })

  test('27 equal answers of 33 are flagged, 26 are not', () => {
    // Sets the first n items to 2 and leaves the others at 4, so 6 changes leave 27 equal answers
    // and 7 leave 26. This works only while Q0 is not among the first seven.
    const others = (n: number) => Object.fromEntries(V2.FORM.order.slice(0, n).map(id => [id, 2]))
    expect(V2.score(answers(4, others(6))).flags).toEqual(['uniform_answers'])
    expect(V2.score(answers(4, others(7))).flags).toEqual([])
  })

  test('nothing at all is an empty form', () => {
    expect(V2.score(null, { ageYears: '14' })).toMatchObject({ ageYears: null, quality: { answered: 0 } })
  })
})

describe('sport fit', () => {
  test('the reference respondents answer around the middle of every sport', () => {
    const { mu, sd } = V2._reference().mom
    expect(Object.keys(mu)).toHaveLength(34)
    for (const id of Object.keys(mu)) {
      expect(mu[id]).toBeGreaterThan(0.496)
      expect(mu[id]).toBeLessThan(0.502)
      expect(sd[id]).toBeGreaterThan(0.097)
      expect(sd[id]).toBeLessThan(0.103)
    }
  })

  test('equal answers speak for no sport', () => {
    const fit = V2.fit(V2.score(answers(3)))!
    expect(fit.all).toHaveLength(34)
    for (const row of fit.all) {
      expect(row.pct).toBeLessThan(2)
      // Equal preferences all sit on the person's own mean, so nothing pulls towards a sport; the
      // tolerance allows for rounding.
      for (const driver of row.drivers) expect(driver.contrib).toBeCloseTo(0, 15)
    }
    expect(fit.top).toEqual(fit.all.slice(0, 3))
    expect(fit.lean).toBeNull()
  })

  test('company, competition and variety lead to team sports', () => {
    const scored = V2.score(answers(3, { D1: 5, D2: 5, D3: 5, D8: 1 }), { ageYears: 15 })
    const fit = V2.fit(scored)!
    expect(fit).toMatchObject({ lean: 'تیمی', age: 15, assessableCount: 34 })
    expect(fit.top.map(row => row.id).join(' ')).toBe(
      'SP-005 SP-032 SP-041 SP-042 SP-054 SP-033 SP-031 SP-039 SP-004 SP-012',
    )
    // Three preferences at 1, four at 0.5 and one at 0 have a mean of 5 / 8 = 0.625, so the lowest
    // lies 0.625 below it.
    for (const row of fit.top) expect(row.drivers[0]).toMatchObject({ sig: 'selfPace', z: -0.625 })
    // An age passed to `fit` wins over the one stored with the answers.
    expect(V2.fit(scored, { age: 16.5 })!.age).toBe(16.5)
  })

  test('the parts of a raw score add up, linked skills included', () => {
    const psych01 = { mot: 1, fnd: 0.25, perf: 0.5, ipr: 0.75, slf: 0, img: 0.5 }
    const pref = Object.fromEntries(V2.PREFS.map(({ id }, j) => [id, (j % 5) / 4]))
    const parts = V2.components(psych01, pref)
    const football = parts[V2.SPORTS.findIndex(({ id }) => id === 'SP-033')]!
    // The six levels average 0.5 and the linked skill is at 1, so the linked half is 0.5 + 0.5 ×
    // (1 - 0.5) = 0.75.
    expect(football.psy).toBe(0.75)
    expect(football.total).toBeCloseTo(0.8 * football.pref + 0.2 * 0.75, 12)
    expect(football.pref).toBeCloseTo(0.5 + football.terms.reduce((a, b) => a + b) / 2, 12)
    expect(parts[V2.SPORTS.findIndex(({ id }) => id === 'SP-030')]!.psy).toBe(0.5)
  })

  test('invalid, foreign and damaged records get no fit', () => {
    // This record does get a fit, so each null below is due to the one change made to it.
    const sound = V2.score(answers(3))
    const damaged = [
      null,
      V2.score(answers(3, { Q0: 1 })),
      V2.score(answers(3, { D4: undefined })),
      { ...sound, model: 'another' },
      { ...sound, quality: undefined },
      { ...sound, scales: {} },
      { ...sound, preferences: { social: 1 } },
    ]
    for (const record of damaged) expect(V2.fit(record as typeof sound)).toBeNull()
  })
})
