/*
 * Turns recorded test values into percentiles and averages these by component. Each record passes
 * validation, the choice of an age, the reference lookup and the widening of its bounds. When
 * validation, the lookup or the percentile fails, the row ends there with a reason and no
 * percentile. Such rows stay in the result but do not reach a component, so the component count
 * rests on normed rows alone.
 */
import { isNum, mean, round } from '../../lib/number.ts'
import { COMPONENTS, type ComponentId } from '../data/components.ts'
import { type FitnessTest, TESTS } from '../data/tests.ts'
import type { Reference } from './norm.ts'
import { blendedPercentile, normAt, normFor } from './norm-lookup.ts'
import { inversePhi } from './normal.ts'
import { type Percentile, percentileAt } from './percentile.ts'
import { type RecordFault, validate } from './record.ts'

/**
 * From recorded tests to percentiles by test and by component. The field names and codes are stored and sent.
 */

export const VERSION = '5.4.0'
/** Components that must have a score before sports are suggested. */
export const MIN_COMPONENTS = 3

/** Tests whose results depend much on how far a child has matured. */
const MATURITY_SENSITIVE = new Set(['FT03', 'FT07', 'FT08'])

export interface FitnessPerson {
  /** Decimal years. */
  age?: number | null
  sex?: string | null
  /** Decimal biological years. */
  bioAge?: number | null
}

/**
 * Cautions that do not stop a row from being normed; several can stand on one row. A row that
 * fails after validation can carry only the first, which is set before the lookup.
 */
export type RowFlag =
  | 'normed_at_biological_age'
  | 'numeric_table_audit_pending'
  | 'outside_tabulated_centiles'
  | 'beep_schedule_audit_pending'
  | 'measurement_error_unknown'

export interface ScoredTest {
  /**
   * The validated number before any conversion by `toNorm`; the percentiles belong to the
   * converted one.
   */
  value: number
  normed: true
  flags: RowFlag[]
  blend?: { weightAdult: number; sources: [youth: string, adult: string] }
  pct: number
  pctLow: number
  pctHigh: number
  z: number
  zq: number
  q: 1
  range: 'in'
  norm: Reference['status']
  reference: {
    source: string
    url: string | null
    verified: boolean
    population: string
    ageMode: string
    method: Reference['method']
  }
  measurementErrorKnown: boolean
}

/**
 * `normed` tells the forms apart. A record that fails validation is returned as it came, so its
 * value can have any type and it has no flags.
 */
export type TestScore =
  | ScoredTest
  | { value: unknown; normed: false; reason: RecordFault['msg'] }
  | {
      value: number
      normed: false
      flags: RowFlag[]
      reason: 'norm_pending' | 'age_or_reference_unavailable' | 'reference_scale_mismatch'
    }

export interface ComponentScore {
  z: number
  pct: number
  pctLow: number
  pctHigh: number
  tests: string[]
  verified: boolean
  measurementErrorKnown: boolean
  interpretation: 'mean_test_percentile_index' | 'test_percentile'
}

export interface FitnessScore {
  version: string
  tests: Record<string, TestScore>
  components: Partial<Record<ComponentId, ComponentScore>>
  nComponents: number
  /** Enough components for suggesting sports. */
  enough: boolean
  /**
   * The biological age is not repeated here; the second warning tells whether a usable one was
   * given.
   */
  who: Pick<FitnessPerson, 'age' | 'sex'>
  warnings: string[]
  calibration: 'exploratory_not_outcome_validated'
}

/** The bounds of a row's percentile, widened by the measurement error where it is known. */
function withError(
  test: FitnessTest,
  ref: Reference,
  value: number,
  { low, high }: Percentile,
): Pick<ScoredTest, 'pctLow' | 'pctHigh' | 'measurementErrorKnown'> {
  const error = ref.measurement
  // A missing measurement yields undefined, which differs from the test's id, so it leaves here
  // too, and the percentile's own bounds stand.
  if (error?.protocol !== test.id || !error.sourceUrl || !isNum(error.sem) || error.sem <= 0)
    return { pctLow: low, pctHigh: high, measurementErrorKnown: false }
  // 1.96 standard errors to each side cover 95 percent of a normal error: a `sem` of 2 around 30
  // looks up 26.08 and 33.92. The value is already converted, so `sem` must be in the reference's
  // unit.
  const below = percentileAt(ref, value - 1.96 * error.sem, test.dir)
  const above = percentileAt(ref, value + 1.96 * error.sem, test.dir)
  // An error that reaches beyond the reference's scale leaves everything possible.
  if (!below || !above) return { pctLow: 0, pctHigh: 100, measurementErrorKnown: false }
  // Both ends enter both bounds because either may have the higher percentile, depending on the
  // test's direction. Including the row's own bounds keeps the range from getting narrower.
  return {
    pctLow: Math.min(low, below.low, above.low),
    pctHigh: Math.max(high, below.high, above.high),
    measurementErrorKnown: true,
  }
}

function scoreTest(test: FitnessTest, record: unknown, who: FitnessPerson, bioAge: number | null): TestScore {
  const check = validate(test.id, record)
  if (!check.ok) return { value: record, normed: false, reason: check.msg }
  const { value } = check
  // Other tests keep the calendar age even when a biological age is known.
  const biological = bioAge !== null && MATURITY_SENSITIVE.has(test.id)
  const age = biological ? bioAge : who.age
  const flags: RowFlag[] = biological ? ['normed_at_biological_age'] : []
  const scaled = test.toNorm ? test.toNorm(value) : value

  // The plain reference is needed even where a blend replaces it below: without one the row ends
  // here.
  const plain = normAt(test.id, who.sex, age)
  if (!plain) {
    // The second lookup leaves out the age. If it finds a norm for this test and sex, the age is
    // what failed; otherwise there is no norm yet.
    const reason = normFor(test.id, who.sex) ? 'age_or_reference_unavailable' : 'norm_pending'
    return { value, normed: false, flags, reason }
  }
  // A blend replaces the reference and the percentile together, so the flags, the error and the
  // reported source below belong to the reference that gave the percentile.
  const blend = blendedPercentile(test.id, who.sex, age, scaled, test.dir)
  const ref = blend?.reference ?? plain
  const percentile = blend?.percentile ?? percentileAt(plain, scaled, test.dir)
  if (!percentile) return { value, normed: false, flags, reason: 'reference_scale_mismatch' }

  if (!ref.verified) flags.push('numeric_table_audit_pending')
  if (percentile.tail) flags.push('outside_tabulated_centiles')
  if (test.id === 'FT09') flags.push('beep_schedule_audit_pending')
  const { pctLow, pctHigh, measurementErrorKnown } = withError(test, ref, scaled, percentile)
  if (!measurementErrorKnown) flags.push('measurement_error_unknown')
  const { pct } = percentile
  // The z is read back from the percentile, so it is on the normal scale whatever method the
  // reference uses: 50 gives 0, and 84.13 gives about 1.
  const z = inversePhi(pct / 100)
  return {
    value,
    normed: true,
    flags,
    ...(blend && { blend: { weightAdult: round(blend.weightAdult, 2), sources: blend.sources } }),
    pct,
    pctLow,
    pctHigh,
    z,
    zq: z,
    q: 1,
    range: 'in',
    norm: ref.status,
    reference: {
      source: ref.source,
      url: ref.sourceUrl,
      verified: ref.verified,
      population: ref.population,
      ageMode: ref.ageMode,
      method: ref.method,
    },
    measurementErrorKnown,
  }
}

/**
 * Needs at least one row, since the mean is taken as present. The z comes from the mean
 * percentile, not from the mean of the z values: 50 and 84.13 average to 67.07, a z of about 0.44
 * instead of 0.5. One unverified row makes the whole component unverified.
 */
function scoreComponent(rows: [id: string, row: ScoredTest][]): ComponentScore {
  const average = (key: 'pct' | 'pctLow' | 'pctHigh') => mean(rows.map(([, row]) => row[key]))!
  const pct = average('pct')
  return {
    z: inversePhi(pct / 100),
    pct,
    pctLow: average('pctLow'),
    pctHigh: average('pctHigh'),
    tests: rows.map(([id]) => id),
    verified: rows.every(([, row]) => row.reference.verified),
    measurementErrorKnown: rows.every(([, row]) => row.measurementErrorKnown),
    interpretation: rows.length > 1 ? 'mean_test_percentile_index' : 'test_percentile',
  }
}

/** Scores a person's records; a test without a record has no row and is never guessed. */
export function score(
  records: Record<string, unknown> | null | undefined,
  person: FitnessPerson | null | undefined,
): FitnessScore {
  const who = person ?? {}
  // A biological age outside 6 to 20 counts as unknown, not as the nearest limit: with 21, the
  // tests are normed at the calendar age.
  const bioAge = isNum(who.bioAge) && who.bioAge >= 6 && who.bioAge <= 20 ? who.bioAge : null
  const tests: FitnessScore['tests'] = {}
  const scored: [test: FitnessTest, row: ScoredTest][] = []
  for (const test of TESTS) {
    const record = records?.[test.id]
    // A recorded 0 must go on to validation, so a plain falsy check would lose it.
    if (record === undefined || record === null || record === '') continue
    const row = scoreTest(test, record, who, bioAge)
    tests[test.id] = row
    if (row.normed) scored.push([test, row])
  }

  const components: FitnessScore['components'] = {}
  for (const { id } of COMPONENTS) {
    const rows = scored.filter(([test]) => test.comp === id)
    // A component without a normed row gets no key, which keeps it out of the count below.
    if (rows.length) components[id] = scoreComponent(rows.map(([test, row]) => [test.id, row]))
  }
  const nComponents = Object.keys(components).length
  // The adjusted warning says that a usable biological age was given, not that a test was normed
  // at it; the row flags tell that.
  return {
    version: VERSION,
    tests,
    components,
    nComponents,
    enough: nComponents >= MIN_COMPONENTS,
    who: { age: who.age, sex: who.sex },
    warnings: [
      'not_a_success_probability',
      bioAge === null ? 'maturity_not_adjusted' : 'maturity_adjusted_bioage',
      'home_protocol_not_validated',
    ],
    calibration: 'exploratory_not_outcome_validated',
  }
}
