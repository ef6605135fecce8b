/*
 * Checks which norm files and rows are accepted, how a score is compared with them, and how
 * research sessions become candidate norms and reliabilities. The helpers build a valid row, file
 * or session and let a test spoil one field at a time, so a refusal can be traced to that field.
 * Accepted norms are state of the module that outlives a test; a test that compares scores
 * therefore calls `setNorms` first, which replaces whatever an earlier one left.
 */
import { describe, expect, test } from 'vitest'
import { PsychEngine } from './psych-engine.ts'

const { FORMS, INSTRUMENT_ID, alphas, buildNorms, score, setNorms, standardize, standardizeAll } = PsychEngine

/**
 * These ten add up to 34.75, hence the mean of 3.475; the squared deviations add up to 7.05625,
 * and divided by 9 they give an sd of about 0.8855. Changing a value means changing `mean` and
 * `sd` in `row` as well, or the row is refused. The three equal 3.5 are there for the mid-rank.
 */
const VALUES = [2, 2.5, 3, 3.25, 3.5, 3.5, 3.5, 4, 4.5, 5]
/**
 * Passes every check of a reviewed row as it stands. `changes` comes last, so even an explicit
 * undefined overrides a field.
 */
const row = (changes: Record<string, unknown> = {}) => ({
  form: 'self',
  scale: 'ext',
  ageMin: 12,
  ageMax: 14,
  sex: 'M',
  mean: 3.475,
  sd: 0.8855,
  n: 10,
  provisional: false,
  validated: true,
  metric: 'item_mean',
  population: 'tarnovel-fa',
  values: VALUES,
  validationRef: 'review 1',
  samplingRef: 'schools',
  ...changes,
})
/**
 * A row for both sexes is accepted only with both of these proofs.
 */
const pooled = { sex: 'all', sexPoolingValidated: true, invarianceRef: 'review 2' }
const file = (norms: unknown, changes: Record<string, unknown> = {}) => ({
  format: 'tarnovel-psych-norms',
  v: 2,
  instrument: INSTRUMENT_ID,
  norms,
  ...changes,
})

describe('a norm file', () => {
  test.each([
    ['another format', { format: 'norms' }],
    ['another version', { v: '2' }],
    ['another wording of the items', { instrument: 'tarnovel-psych-fa-items-v1' }],
    ['no list', { norms: {} }],
  ])('with %s is refused and drops what was accepted', (_, changes) => {
    // A good file goes in first, so that the null below shows the old rows being dropped and not
    // merely never set.
    expect(setNorms(file([row()]))).toBe(true)
    expect(setNorms(file([row()], changes))).toBe(false)
    expect(PsychEngine.getLocalNorms()).toBeNull()
  })

  test('keeps only reviewed rows that belong to their sample', () => {
    // The less obvious ones: a blank reference counts as none, 3.477 and 0.8866 miss the sample's
    // own numbers by more than 0.001, n of 11 disagrees with ten values, and 1 is not `true`. The
    // last row keeps ten values but one of them is text.
    const bad = [
      null,
      row({ validated: 'true' }),
      row({ provisional: undefined }),
      row({ validationRef: ' ' }),
      row({ scale: 'iq' }),
      row({ mean: 3.477 }),
      row({ sd: 0.8866 }),
      row({ n: 11 }),
      row({ ageMin: 6 }),
      row({ sex: 'all' }),
      row({ ...pooled, sexPoolingValidated: 1 }),
      row({ values: [...VALUES.slice(1), '2'] }),
    ]
    expect(setNorms(file(bad))).toBe(false)
    // The file itself was well formed, so an empty list is stored here, whereas a refused file
    // leaves null.
    expect(PsychEngine.getLocalNorms()).toEqual({ built_at: null, norms: [] })
    const good = row(pooled)
    expect(setNorms(file([...bad, good]))).toBe(true)
    // Accepted rows are copies, so changing the caller's object afterwards must not reach them.
    good.values = []
    expect(PsychEngine.getLocalNorms()!.norms[0]!.values).toEqual(VALUES)
  })
})

describe('a comparison', () => {
  // An unanswered form yields an incomplete entry without a mean; both are overridden because
  // `standardize` returns null for such an entry.
  const entry = (mean: number) => ({ ...score('self').scales.ext!, complete: true, mean })
  const compare = (participant: object, mean = 3.5) => standardize('self', 'ext', entry(mean), participant)

  test('gives z, mid-rank and the range of the true score', () => {
    setNorms(file([row({ reliability: 0.75, reliabilityRef: 'retest' })]))
    const result = compare({ ageYears: 13, sex: 'M' })!
    // Four values lie below 3.5 and three equal it: 100 * (4 + 3 / 2) / 10 = 55.
    expect(result).toMatchObject({ pct: 55, n: 10, ref: 'review 1', parent_report: false })
    expect(result.z).toBeCloseTo(0.025 / 0.8855, 10)
    // 0.8855 * sqrt(1 - 0.75) is half the sd.
    expect(result.uncertainty!.sem).toBeCloseTo(0.44275, 10)
    // 4.9 + 1.96 * 0.44275 is about 5.77, which is cut to the top of the answer scale.
    expect(compare({ ageYears: 13, sex: 'M' }, 4.9)!.uncertainty!.mean95[1]).toBe(5)
  })

  test('needs exactly one row, and takes one of the own sex first', () => {
    // Without a known sex only a pooled row can fit. In the sixth case two rows of the own sex
    // cover age 13; that ambiguity gives no comparison and does not fall back to the pooled row.
    const cases: [norms: object[], participant: object, fits: boolean][] = [
      [[row(pooled)], { ageYears: 13, sex: 'M' }, true],
      [[row(pooled)], { ageYears: 13 }, true],
      [[row(pooled)], { ageYears: 15, sex: 'M' }, false],
      [[row()], { ageYears: 13, sex: 'F' }, false],
      [[row(), row(pooled)], { ageYears: 13, sex: 'M' }, true],
      [[row(), row({ ageMin: 13 }), row(pooled)], { ageYears: 13, sex: 'M' }, false],
      [[row()], { ageYears: '13', sex: 'M' }, false],
    ]
    for (const [norms, participant, fits] of cases) {
      setNorms(file(norms))
      expect(compare(participant) !== null).toBe(fits)
    }
  })
})

/** A participant whose answers pass every check; `turn` makes people differ. */
const session = (code: string, changes: Record<string, unknown> = {}, turn = 0) => {
  // An unknown form such as 'v2' keeps its name in the session but borrows the items of the self
  // form.
  const form = changes.form === 'parent' ? 'parent' : 'self'
  const { order } = FORMS[form]
  return {
    form,
    code,
    participant: { ageYears: form === 'parent' ? 8 : 13, sex: 'M' },
    responses: Object.fromEntries(order.map((id, i) => [id, id === 'Q0' ? 5 : 1 + ((i + turn) % 5)])),
    rts: Object.fromEntries(order.map(id => [id, 1500])),
    scored: {},
    ...changes,
  }
}
/**
 * The codes differ, so nobody counts as doubled; the answer patterns repeat after five people.
 */
const people = (n: number) => Array.from({ length: n }, (_, i) => session(`p${i}`, {}, i))

test('only sound results are compared', () => {
  setNorms(file([row()]))
  const { responses, rts } = session('a')
  const person = { ageYears: 13, sex: 'M' }
  const all = standardizeAll(score('self', responses, rts), person)
  expect(Object.keys(all)).toHaveLength(12)
  // Scales without a fitting row stay in the record as null; only an unsound result empties it.
  expect([all.ext?.source, all.agr]).toEqual(['local', null])
  // Without times the result is valid but not eligible for norms.
  expect(standardizeAll(score('self', responses), person)).toEqual({})
  expect(standardizeAll({ ...score('self', responses, rts), engine: '2.0.0' }, person)).toEqual({})
})

describe('research sessions', () => {
  test('unsound, doubled and misplaced ones are skipped', () => {
    const { responses } = session('x')
    // Used are the first 'a', the parent form of 'a', 'e' and the second 'f'. A code may thus
    // occur once per form, and a skipped session does not use up its code. Age 11.5 falls between
    // two bands, and age 9 belongs to the parent form.
    const list = [
      session('a'),
      session('a'),
      session('a', { form: 'parent' }),
      session(''),
      session('b', { scored: null }),
      session('c', { participant: { ageYears: 11.5 } }),
      session('d', { participant: { ageYears: 9 } }),
      session('e', { participant: { ageYears: 10.5 } }),
      session('f', { responses: { ...responses, Q0: 1 } }),
      session('f'),
      session('g', { form: 'v2' }),
      null,
    ]
    expect(buildNorms(list)).toMatchObject({ used: 4, skipped: 8, minN: 30, norms: [] })
    expect(buildNorms(undefined)).toMatchObject({ used: 0, skipped: 0 })
  })

  test('enough of them make candidates, which nobody can use unreviewed', () => {
    const built = buildNorms(people(30), null, new Date('2026-05-01T00:00:00Z'))
    expect(built.built_at).toBe('2026-05-01T00:00:00.000Z')
    // Twelve scales, each with a row for the boys and a pooled one, all in the single band of age
    // 13.
    expect(built.norms).toHaveLength(24)
    expect(built.norms.slice(0, 2).map(norm => norm.sex)).toEqual(['M', 'all'])
    expect(built.norms[0]).toMatchObject({ scale: 'ext', ageMin: 12, n: 30, provisional: true })
    expect(setNorms(built)).toBe(false)
    const reviewed = {
      ...built.norms[0]!,
      provisional: false,
      validated: true,
      validationRef: 'r',
      samplingRef: 's',
    }
    expect(setNorms({ ...built, norms: [reviewed] })).toBe(true)
    expect(buildNorms(people(29)).norms).toEqual([])
    // A minimum of 1 or 2.5 falls back to 30, while 2 is taken.
    expect([1, 2.5, 2].map(minN => buildNorms([], { minN }).minN)).toEqual([30, 30, 2])
  })

  test('reliability needs ten people who differ', () => {
    expect(alphas(people(9), 'self').ext).toEqual({ n: 9, alpha: null })
    const alike = Array.from({ length: 10 }, (_, i) => session(`p${i}`))
    expect(alphas(alike, 'self').ext).toEqual({ n: 10, alpha: null })
    expect(alphas(people(10), 'v2')).toEqual({})
    // The parent form asks ten scales, but one of them has a single item, for which k / (k - 1)
    // has no value.
    expect(Object.keys(alphas([], 'parent'))).toHaveLength(9)

    // Three items that always agree, but for one person and one item: k / (k - 1) * (1 - 6.322 / 18.767) by hand.
    const graded = alike.map((one, i) => {
      // Each value from 1 to 5 occurs twice. The item variances are 2.222, 2.222 and 1.878,
      // together 6.322. Without the one deviating answer alpha would be exactly 1.
      const value = 1 + (i % 5)
      const slf = { T1: value, T2: value, T3: i === 0 ? 2 : value }
      return { ...one, responses: { ...one.responses, ...slf } }
    })
    expect(alphas(graded, 'self').slf).toEqual({ n: 10, alpha: 0.99 })
  })
})
