/*
 * Checks the way from exported sessions to a candidate norm, and the fitting beneath it. The first
 * tests build sessions around sample runs and compare what collectSessions and buildBundle return,
 * including the report on what was set aside. The fitting tests make people with known averages
 * and noise, fit them through model and ask z where a value stands. A fixed date and seeded noise
 * keep the results the same on each run.
 */
import { describe, expect, test } from 'vitest'
import { mulberry32, type Random } from '../../lib/random.ts'
import { setNorms } from '../engine/local-norms.ts'
import { protocolId, type TestId } from '../engine/protocol.ts'
import { sampleRun } from '../engine/sample-runs.fixture.ts'
import type { NormRecord } from './candidate-norm.ts'
import { CogNorms } from './cog-norms.ts'

const { buildBundle, collectSessions, fit: fitNorm, z, _polyFit, _boxcox } = CogNorms
const NOW = new Date('2026-05-04T10:00:00Z')

/**
 * Shared by all tests, so each call gives a new session_id and a session is a duplicate only when
 * the same object is passed twice.
 */
let sessions = 0
function session(code: string, tests: TestId[], more: object = {}) {
  return {
    session_id: `s${++sessions}`,
    participant: { code, ageYears: 9, ageMonths: 6, sex: 'F' },
    tests: Object.fromEntries(tests.map(id => [id, sampleRun(id)])) as Record<string, unknown>,
    ...more,
  }
}

test('sessions are found in every kind of export', () => {
  const [a, b, c] = [session('a', []), session('b', []), session('c', [])]
  const research = { format: 'tarnovel-cog-research', sessions: [a, null, 'x', [b]] }
  const main = { cognitive: { current: b, archive: [c, 7] }, tests: {} }
  // The session a appears twice on purpose: collecting keeps repeats, and buildBundle counts them
  // as duplicates.
  expect(collectSessions([research, [main, null], a, 'text', { tests: [] }, {}])).toEqual([a, b, c, a])
  expect(collectSessions({ cognitive: { current: null, archive: 'none' } })).toEqual([])
  expect(collectSessions(null)).toEqual([])
})

test('every person counts once a test, and what is set aside is counted', () => {
  const first = session('P1', ['C05'])
  const other = sampleRun('C05')
  // A run filed under C05 that carries the protocol of another test must not count for C05.
  other.meta.protocol_id = protocolId('C08')
  const oldRun = session('P2', [])
  // C08 has no proper trials, and C99 and constructor are no tests at all, so these two do not
  // show up in the report.
  oldRun.tests = { C05: other, C08: { trials: 'x', meta: {} }, C99: sampleRun('C01'), constructor: {} }
  const interrupted = sampleRun('C05')
  interrupted.meta.interrupted = true
  const cut = session('P3', [])
  cut.tests = { C05: interrupted, C14: null }
  const { bundle, report } = buildBundle(
    [
      first,
      first,
      session('P1', ['C05', 'C14']),
      oldRun,
      cut,
      session('', ['C05']),
      session('', ['C05'], { code: ' ', participant_id: 12 }),
      session('P4', ['C05'], { participant: { code: 'P4', ageYears: 9, ageMonths: 12, sex: 'F' } }),
      session('P5', ['C05'], { participant: { code: 'P5', ageYears: 9 } }),
    ],
    NOW,
  )
  // C05 uses one run of P1 and that of the person known only by participant_id 12. The runs of P2
  // and P3 fail on quality, and the other one of P1 is a repeated person. P4 has an impossible 12
  // months and P5 no sex.
  expect(report).toEqual({
    sessions_in: 9,
    duplicates: 1,
    no_identity: 1,
    no_age_sex: 2,
    tests: {
      C05: { used: 2, excluded_quality: 2, duplicate_person: 1, error: 'too_few' },
      C08: { used: 0, excluded_quality: 1, duplicate_person: 0 },
      C14: { used: 1, excluded_quality: 1, duplicate_person: 0, error: 'too_few' },
    },
  })
  expect(bundle).toEqual({
    format: 'tarnovel-cog-norms',
    version: 2,
    status: 'candidate',
    builder: '2.0.0',
    built_at: NOW.toISOString(),
    n_sessions: 7,
    norms: {},
  })
})

test('a candidate bundle holds the models and never comes into force by itself', () => {
  // Forty is just enough for a fit, so an error below cannot come from too few people.
  const people = Array.from({ length: 40 }, (_, i) => {
    const own = session(`P${i}`, ['C08', 'C09', 'C10'])
    const device = { device_class: 'pointer:1280x720:1' }
    // One different screen among forty is enough to keep C10 out of the norms.
    if (i === 20) Object.assign((own.tests.C10 as ReturnType<typeof sampleRun>).meta, { device })
    // Ten people for each year from 8 to 11, far below the target of 100, so all four years are
    // reported as thin.
    own.participant.ageYears = 8 + (i % 4)
    return own
  })
  const { bundle, report } = buildBundle(people, NOW)
  expect(Object.keys(bundle.norms)).toEqual(['C08'])
  expect(bundle.norms.C08).toMatchObject({
    metric: 'span_forward',
    better: 'higher',
    n: 40,
    pooledSexes: true,
    protocol_id: protocolId('C08'),
    scoring_version: '3.1.0',
    deviceClass: 'touch:390x844:3',
    review: { approved: false },
  })
  expect(report.tests).toMatchObject({
    C08: {
      used: 40,
      provisional: true,
      pooledSexes: true,
      cohortsBelowTarget: ['X:8', 'X:9', 'X:10', 'X:11'],
    },
    C09: { used: 40, error: 'adaptive_path_requires_joint_model' },
    C10: { used: 40, error: 'mixed_devices' },
  })
  // None of the models is taken up, as the bundle's review is not approved.
  expect(setNorms(bundle)).toBe(0)
})

/** A standard normal value. */
const normal = (random: Random) => Math.sqrt(-2 * Math.log(1 - random())) * Math.cos(2 * Math.PI * random())

/**
 * Ages are spread evenly, both ends included: four people over [6, 9] are 6, 7, 8 and 9 years old.
 * The count must be at least 2, or the step divides by zero.
 */
function people(
  count: number,
  sex: string,
  value: (age: number, noise: number) => number,
  ages = [6.2, 9.8],
) {
  // The count is the seed, so two groups of equal size get the same noise.
  const random = mulberry32(count)
  return Array.from({ length: count }, (_, i): NormRecord => {
    const age = ages[0]! + ((ages[1]! - ages[0]!) * i) / (count - 1)
    return { age, sex, value: value(age, normal(random)) }
  })
}
const options = { metric: 'median_rt_ms', better: 'lower', testId: 'C01', positive: true } as const
/**
 * Throws on a refused fit, which also narrows the result to a norm for the callers.
 */
const model = (records: NormRecord[], more: object = {}) => {
  const norm = fitNorm(records, { ...options, ...more }, NOW)
  if ('error' in norm) throw new Error(norm.error)
  return norm
}

describe('fitting', () => {
  const flat = (_: number, noise: number) => 500 + 50 * noise

  test('needs 40 people of the right age', () => {
    expect(fitNorm(people(39, 'M', flat), options)).toEqual({ error: 'too_few', n: 39, needed: 40 })
    // These are above the upper age limit of 40 and are dropped before counting, so n stays 39.
    const old = people(20, 'M', flat, [41, 50])
    expect(fitNorm([...people(39, 'M', flat), ...old], options)).toMatchObject({ n: 39 })
    expect(model(people(40, 'M', flat)).cohortsBelowTarget).toEqual(['X:6', 'X:7', 'X:8', 'X:9'])
  })

  test('gives each sex a curve of its own from 60 people on', () => {
    // The smaller group decides: 59 girls pool the sexes however many boys there are.
    expect(Object.keys(model([...people(59, 'F', flat), ...people(200, 'M', flat)]).groups)).toEqual(['X'])
    const apart = model([...people(60, 'F', flat), ...people(60, 'M', flat)])
    expect(Object.keys(apart.groups)).toEqual(['M', 'F'])
    // Each sex covers the years 6 to 9, so the fourth entry is the last of M and the fifth the
    // first of F.
    expect(apart.cohortsBelowTarget.slice(3, 5)).toEqual(['M:9', 'F:6'])
  })

  test('finds the growth, the spread and the transform that made the values', () => {
    // Logarithms that fall by 0.05 a year with a standard deviation of 0.2.
    const norm = model(people(4000, 'M', (age, noise) => Math.exp(7 - 0.05 * age + 0.2 * noise), [6, 16]))
    const { lambda, mid, span, mu, sigma } = norm.groups.X!
    // An exponent of 0 is the logarithm. The ages 6 to 16 have their middle at 11 and reach 5
    // years to each side.
    expect([lambda, mid, span]).toEqual([0, 11, 5])
    // At age 11 the mean logarithm is 7 − 0.05 · 11 = 6.45. One unit of t is 5 years, so the slope
    // is 5 · −0.05 = −0.25.
    expect(mu[0]).toBeCloseTo(6.45, 1)
    expect(mu[1]).toBeCloseTo(-0.25, 1)
    expect(sigma[0]).toBeCloseTo(0.2, 1)
    // One standard deviation below the mean logarithm at age 8. Lower is better here, so z turns
    // the sign and gives about +1.
    const faster = Math.exp(7 - 0.05 * 8 - 0.2)
    expect(z(norm, faster, 8, 'M')).toBeCloseTo(1, 1)
    // The pooled curve answers for both sexes.
    expect(z(norm, faster, 8, 'F')).toBe(z(norm, faster, 8, 'M'))
    // In turn: older than anyone fitted, a value without a logarithm, and no number.
    for (const [value, age] of [
      [faster, 17],
      [0, 8],
      [Number.NaN, 8],
    ] as const)
      expect(z(norm, value, age, 'M')).toBeNull()
  })

  test('keeps the values as they are when one of them is not positive', () => {
    const records = people(50, 'M', (_, noise) => Math.exp(6 + noise))
    expect(model(records).groups.X!.lambda).not.toBe(1)
    // A single 0 switches the transform off for the whole group.
    expect(model([...records, { ...records[0]!, value: 0 }]).groups.X!.lambda).toBe(1)
    expect(model(records, { positive: false }).groups.X!.lambda).toBe(1)
  })

  test('is flat within one year of age, and survives equal values', () => {
    // Everyone falls into one whole year, which limits both the mean and the spread to a constant.
    const year = model(people(50, 'M', flat, [9, 9.9])).groups.X!
    expect([year.mu, year.sigma].map(curve => curve.length)).toEqual([1, 1])
    const equal = model(people(50, 'M', () => 500))
    // Equal values leave practically no spread; the smallest deviation that curveZ allows keeps
    // this from becoming 0 / 0.
    expect(z(equal, 500, 8, 'M')).toBeCloseTo(0)
  })
})

test('polynomials by least squares', () => {
  const t = [-1, -0.5, 0, 0.5, 1]
  const curve = _polyFit(
    t,
    t.map(x => 3 - 2 * x + x ** 3),
    3,
  )!
  // Rounding removes the floating-point remainder, and adding 0 turns −0 into 0, which toEqual
  // would tell apart.
  expect(curve.map(c => Number(c.toFixed(9)) + 0)).toEqual([3, -2, 0, 1])
  // With all points at the same t no slope can be determined.
  expect(_polyFit([1, 1, 1], [1, 2, 3], 1)).toBeNull()
  // A polynomial of degree 0 is the weighted mean: (3 · 1 + 1 · 5) / 4 = 2.
  expect(_polyFit([0, 1], [1, 5], 0, [3, 1])).toEqual([2])
  // The logarithm of e is 1, (3² − 1) / 2 = 4, and (√4 − 1) / 0.5 = 2.
  expect([_boxcox(Math.E, 0), _boxcox(3, 2), _boxcox(4, 0.5)]).toEqual([1, 4, 2])
})
