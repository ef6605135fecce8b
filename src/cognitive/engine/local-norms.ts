import { isNum } from '../../lib/number.ts'
import { isRecord } from '../../lib/record.ts'
import { DOMAINS } from '../data/domains.ts'
import { isTestId, protocolId, type TestId, VERSION } from './protocol.ts'
import type { CognitiveTestResult } from './score.ts'
import { invNorm } from './statistics.ts'
import type { Better } from './test-description.ts'

/** Reference values of one group of people, on one class of devices. */
export interface NormBand {
  /** Years; the band ends just before `ageMax`. */
  ageMin: number
  ageMax: number
  sex: 'M' | 'F' | 'X'
  deviceClass: string
  values: number[]
}

/** A norm that a reviewer has approved for one test, its protocol and the version of the scoring. */
export interface ReviewedTestNorm {
  model: 'empirical'
  protocol_id: string
  scoring_version: string
  metric: string
  better: Better
  review: { approved: true; reference: string; population: string; validationReport: string }
  bands: NormBand[]
}

export interface Participant {
  ageYears?: number | null
  sex?: string | null
  deviceClass?: string | null
}

export interface LocalStandardization {
  /** Share of the reference sample that the person does better than, 0 to 100. */
  score: number
  percentile: number
  z: number | null
  source: 'reviewed_local'
  method: 'empirical_midrank'
  n: number
  ref: string
  provisional: false
  extrapolated: false
  predictiveReady: false
}

/** The norms in force. */
export const NORMS: Partial<Record<TestId, ReviewedTestNorm>> = {}

/** Puts the norms of a reviewed bundle in force, in place of all earlier ones; answers for how many tests. */
export function setNorms(bundle: unknown): number {
  for (const test of Object.keys(NORMS)) delete NORMS[test as TestId]
  if (!isRecord(bundle) || bundle.format !== 'tarnovel-cog-norms' || bundle.version !== 2) return 0
  if (bundle.status !== 'reviewed' || !isRecord(bundle.norms)) return 0
  for (const [test, norm] of Object.entries(bundle.norms)) {
    // Object tracking adapts its speed to the person: values of one metric cannot be compared across runs.
    if (!isTestId(test) || test === 'C09' || !isReviewed(test, norm)) continue
    NORMS[test] = JSON.parse(JSON.stringify(norm))
  }
  return Object.keys(NORMS).length
}

function isReviewed(test: TestId, norm: unknown): norm is ReviewedTestNorm {
  if (!isRecord(norm) || !isRecord(norm.review)) return false
  const { approved, reference, population, validationReport } = norm.review
  return (
    norm.model === 'empirical' &&
    norm.protocol_id === protocolId(test) &&
    norm.scoring_version === VERSION &&
    approved === true &&
    Boolean(reference && population && validationReport && norm.metric) &&
    (norm.better === 'higher' || norm.better === 'lower') &&
    Array.isArray(norm.bands) &&
    norm.bands.length > 0 &&
    norm.bands.every(isBand)
  )
}

const isBand = (band: unknown): band is NormBand =>
  isRecord(band) &&
  isNum(band.ageMin) &&
  isNum(band.ageMax) &&
  band.ageMax > band.ageMin &&
  ['M', 'F', 'X'].includes(band.sex as string) &&
  typeof band.deviceClass === 'string' &&
  band.deviceClass !== '' &&
  Array.isArray(band.values) &&
  band.values.length >= 2 &&
  band.values.every(isNum)

/** Where a result stands in the reviewed sample of the person's age, sex and device; null without such a sample. */
export function standardize(
  testId: string,
  result: CognitiveTestResult | null | undefined,
  participant: Participant | null | undefined,
): LocalStandardization | null {
  const norm = isTestId(testId) ? NORMS[testId] : undefined
  const age = participant?.ageYears
  const sex = participant?.sex
  if (!norm || !isNum(age) || (sex !== 'M' && sex !== 'F')) return null
  if (result?.engine !== VERSION || result.quality?.eligibleForNorms !== true) return null
  if (result.primary?.key !== norm.metric || result.primary.better !== norm.better) return null
  const value = result.metrics?.[norm.metric]
  if (!isNum(value)) return null

  const bands = norm.bands.filter(
    band =>
      band.ageMin <= age &&
      age < band.ageMax &&
      (band.sex === sex || band.sex === 'X') &&
      band.deviceClass === participant?.deviceClass,
  )
  // Overlapping groups are for the review to resolve, not for us to guess.
  if (bands.length !== 1) return null
  const { values } = bands[0]!
  const less = values.filter(v => v < value).length
  const equal = values.filter(v => v === value).length
  const midrank = (less + equal / 2) / values.length
  const share = norm.better === 'lower' ? 1 - midrank : midrank
  return {
    score: 100 * share,
    percentile: 100 * share,
    z: share > 0 && share < 1 ? invNorm(share) : null,
    source: 'reviewed_local',
    method: 'empirical_midrank',
    n: values.length,
    ref: norm.review.reference,
    provisional: false,
    extrapolated: false,
    predictiveReady: false,
  }
}

export interface CognitiveDomainSummary {
  id: string
  name: string
  tests: readonly TestId[]
  completed: TestId[]
  /** Completed share of the domain's tests. */
  coverage: number
  /** No score is formed across tests. */
  score: null
  individual: Partial<Record<TestId, LocalStandardization | null>>
  status: 'descriptive' | 'not_tested'
}

/** The results grouped by cognitive domain. */
export function summarize(
  results: Partial<Record<string, CognitiveTestResult | null>> | null | undefined,
  participant: Participant | null | undefined,
): CognitiveDomainSummary[] {
  return DOMAINS.map(domain => {
    const completed = domain.tests.filter(test => results?.[test])
    return {
      ...domain,
      completed,
      coverage: completed.length / domain.tests.length,
      score: null,
      individual: Object.fromEntries(
        completed.map(test => [test, standardize(test, results?.[test], participant)]),
      ),
      status: completed.length ? 'descriptive' : 'not_tested',
    }
  })
}
