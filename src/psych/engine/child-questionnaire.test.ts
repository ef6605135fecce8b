/*
 * Checks the child questionnaire along its whole path: an age selects a form, answers to that form
 * are scored into a record, and the record is turned into a ranking of play families and their
 * sports. Scoring comes first because the fit accepts only a sound record.
 */
import { describe, expect, test } from 'vitest'
import { CH } from './child-questionnaire.ts'

const forms = CH.GROUPS.map(({ id }) => id)
/**
 * Takes its ids from the first form and serves the other forms too, which works because they share
 * ids. Q0 gets 5, since another answer makes the record invalid. A change to undefined overwrites
 * the filled value and so stands for an open question.
 */
const answers = (value: number, changes: Record<string, unknown> = {}) => ({
  ...Object.fromEntries(CH.GROUPS[0]!.items.map(({ id }) => [id, id === 'Q0' ? 5 : value])),
  ...changes,
})

test('every age has its form', () => {
  // Forms cover whole years from 4 to 11; 5.5 falls between two of them and gets null, as does a
  // missing age.
  const expected = [null, forms[0], forms[0], null, forms[1], forms[1], forms[2], forms[2], null, null]
  expect([3, 4, 5, 5.5, 6, 8, 9, 11, 12, undefined].map(CH.formFor)).toEqual(expected)
})

describe('scoring', () => {
  test('at four and five, competition and long effort may stay open', () => {
    const open = { P2: undefined, P5: undefined }
    const young = CH.score('c:parent4_5', answers(3, open))!
    // Two of 21 answers are open, hence 19, yet neither is reported as missing. Leaving P1 open is
    // not excused in the same way.
    expect(young.quality).toMatchObject({ valid: true, answered: 19, total: 21, missing: [] })
    expect(Object.keys(young.preferences)).toHaveLength(6)
    expect(CH.fit(young)!.all).toHaveLength(34)
    expect(CH.score('c:parent6_8', answers(3, open))!.quality.missing).toEqual(['P2', 'P5'])
    expect(CH.score('c:parent4_5', answers(3, { P1: undefined }))).toMatchObject({
      quality: { missing: ['P1'] },
      flags: ['child_incomplete'],
    })
  })

  test('the share of equal answers counts those that were given', () => {
    const three = { B1: 2, B2: 2, B3: 2 }
    const four = { ...three, A1: 2 }
    const open = { P2: undefined, P5: undefined }
    // Without Q0 there are 20 answers. Four deviations leave 16 of 20 equal, 80%, which is
    // flagged; five leave 15 of 20, 75%, which is not. With P2 and P5 open and three deviations it
    // is again 15, but of 18, about 83%, and flagged. This pair shows that open questions leave
    // the divisor.
    const cases = [
      [answers(4, four), true],
      [answers(4, { ...four, A2: 2 }), false],
      [answers(4, { ...three, P2: undefined }), true],
      [answers(4, { ...four, P2: undefined }), false],
      [answers(4, { ...three, ...open }), true],
      [answers(4, { ...four, ...open }), false],
    ] as const
    for (const [responses, flagged] of cases)
      expect(CH.score('c:parent4_5', responses)!.flags).toEqual(flagged ? ['uniform_answers'] : [])
  })

  test('an unknown form is no form', () => {
    expect(CH.score('v2', answers(3))).toBeNull()
    expect(CH.estimateMinutes('v2')).toBe(0)
  })
})

describe.each(forms)('family fit of %s', form => {
  test('equal answers speak for no kind of play', () => {
    const fit = CH.fit(CH.score(form, answers(3)))!
    for (const family of fit.families) expect(family.pct).toBeLessThan(2)
    expect(fit.top).toEqual(fit.families.slice(0, 3))
    expect(fit.lean).toBeNull()
  })

  test('company, competition and variety lead to ball games; sports follow their best family', () => {
    const fit = CH.fit(CH.score(form, answers(3, { P1: 5, P2: 5, P3: 5, P8: 1 })))!
    expect(fit.lean).toBe('گروهی')
    // The top list is not cut at three: here four families lead and the other four stand at 0.
    expect(fit.top.map(family => family.id)).toEqual(['ball', 'racket', 'paired', 'water'])
    expect(fit.families.slice(4).map(family => family.pct)).toEqual([0, 0, 0, 0])
    // Sports found in two families appear once, under the better one: SP-031 goes to ball rather
    // than water.
    expect(new Set(fit.all.map(row => row.id)).size).toBe(34)
    const familyOf = (id: string) => fit.all.find(row => row.id === id)!.familyId
    expect([familyOf('SP-031'), familyOf('SP-055')]).toEqual(['ball', 'paired'])
    expect(fit.all.slice(0, 8).map(row => row.id)).toEqual(CH.FAMILIES[0]!.sports)
  })
})

test('invalid and foreign records get no fit', () => {
  const sound = CH.score('c:child9_11', answers(3))!
  // Three separate reasons: no record, a wrong control answer, and a sound record whose form is
  // unknown.
  const damaged = [null, CH.score('c:child9_11', answers(3, { Q0: 2 })), { ...sound, form: 'gone' }]
  for (const record of damaged) expect(CH.fit(record)).toBeNull()
})
