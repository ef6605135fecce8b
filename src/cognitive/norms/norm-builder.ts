/*
 * Turns exported sessions into one candidate norm for each test that allows it, together with a
 * report of what was set aside. gather scores the stored trials anew and keeps at most one sample
 * per person and test; normOf then fits the samples of one test or returns a code for why it
 * cannot. The report is shared state: gather creates the counts of a test, and buildBundle later
 * adds either the error or the flags of the norm to the same object.
 */
import { isNum } from '../../lib/number.ts'
import { isRecord } from '../../lib/record.ts'
import { isTestId, protocolId, VERSION as SCORING_VERSION, type TestId } from '../engine/protocol.ts'
import { score } from '../engine/score.ts'
import type { Better } from '../engine/test-description.ts'
import { type CandidateNorm, fitNorm, type NormRecord, VERSION } from './candidate-norm.ts'
import { collectSessions, type StoredSession } from './collect-sessions.ts'

/** Metrics that can be neither 0 nor negative, so their values may be transformed. */
const POSITIVE = ['median_rt_ms', 'ies_ms', 'total_time_ms', 've_ms', 'span_forward', 'speed_threshold']

/**
 * Each run of a test in an accepted session raises exactly one of the three counts, so their sum
 * is the number of runs looked at. The optional fields are filled in only after fitting.
 */
export interface TestReport {
  used: number
  /** Runs that are not sound, or not of today's protocol. */
  excluded_quality: number
  /** Further runs of people whose first one is used. */
  duplicate_person: number
  error?: 'adaptive_path_requires_joint_model' | 'mixed_devices' | 'too_few'
  provisional?: true
  cohortsBelowTarget?: string[]
  pooledSexes?: boolean
}

export interface NormBuildReport {
  sessions_in: number
  duplicates: number
  no_identity: number
  no_age_sex: number
  tests: Partial<Record<TestId, TestReport>>
}

export interface BundledNorm extends CandidateNorm {
  protocol_id: string
  scoring_version: string
  deviceClass: string
  review: { approved: false }
}

export interface CandidateBundle {
  format: 'tarnovel-cog-norms'
  version: 2
  status: 'candidate'
  builder: string
  built_at: string
  n_sessions: number
  norms: Partial<Record<TestId, BundledNorm>>
}

/** Ids and codes as text; '' when there is none. */
const codeOf = (value: unknown): string =>
  typeof value === 'string' || isNum(value) ? String(value).trim() : ''

/**
 * The first code that is not blank wins. codeOf turns missing values and bare spaces into '',
 * which is falsy, so the next field gets its turn.
 */
const personOf = ({ participant, code, participant_id }: StoredSession): string =>
  codeOf(isRecord(participant) ? participant.code : null) || codeOf(code) || codeOf(participant_id)

/**
 * Gives the age as a fraction of years: 8 years and 3 months become 8.25. Missing months count as
 * 0, but 12 or more are rejected, since they would belong to the years.
 */
function ageAndSex({ participant }: StoredSession): { age: number; sex: 'M' | 'F' } | null {
  const { ageYears, ageMonths, sex } = isRecord(participant) ? participant : {}
  const months = ageMonths ?? 0
  if (!isNum(ageYears) || !isNum(months) || months < 0 || months >= 12) return null
  return sex === 'M' || sex === 'F' ? { age: ageYears + months / 12, sex } : null
}

interface Sample extends NormRecord {
  metric: string
  better: Better
  deviceClass: string
}

/** The value of one stored run under today's scoring, when it may stand in a norm. */
function measured(test: TestId, entry: unknown): Omit<Sample, 'age' | 'sex'> | null {
  if (!isRecord(entry) || !Array.isArray(entry.trials) || !isRecord(entry.meta)) return null
  const { protocol_id, device } = entry.meta
  const deviceClass = isRecord(device) ? device.device_class : null
  if (protocol_id !== protocolId(test) || typeof deviceClass !== 'string' || !deviceClass) return null
  // The score is worked out from the raw trials instead of being read from the session, so all
  // samples of a test rest on the same scoring.
  const { quality, primary } = score(test, entry.trials, entry.meta)
  const { key: metric, value, better } = primary
  return quality.eligibleForNorms && isNum(value) ? { value, metric, better, deviceClass } : null
}

/** The samples of every test, one for each person, and what was set aside. */
function gather(objects: unknown) {
  const sessions = collectSessions(objects)
  const report: NormBuildReport = {
    sessions_in: sessions.length,
    duplicates: 0,
    no_identity: 0,
    no_age_sex: 0,
    tests: {},
  }
  const seen = new Set<string>()
  const samples = new Map<TestId, Map<string, Sample>>()
  for (const session of sessions) {
    const id = codeOf(session.session_id)
    const person = personOf(session)
    if (!id || !person) {
      report.no_identity++
      continue
    }
    if (seen.has(id)) {
      report.duplicates++
      continue
    }
    // The id is noted before age and sex are checked, so a second copy of a session counts as a
    // duplicate even when the first one was set aside.
    seen.add(id)
    const who = ageAndSex(session)
    if (!who) {
      report.no_age_sex++
      continue
    }
    for (const [test, entry] of Object.entries(isRecord(session.tests) ? session.tests : {})) {
      if (!isTestId(test)) continue
      report.tests[test] ??= { used: 0, excluded_quality: 0, duplicate_person: 0 }
      const counts = report.tests[test]
      const people = samples.get(test) ?? new Map<string, Sample>()
      samples.set(test, people)
      const value = measured(test, entry)
      // A run that is set aside does not claim the person: a later sound run of theirs is still
      // used. Which run is first depends on the order of the input, not on a date.
      if (!value) counts.excluded_quality++
      else if (people.has(person)) counts.duplicate_person++
      else {
        people.set(person, { ...who, ...value })
        counts.used++
      }
    }
  }
  return { report, samples, sessions: seen.size }
}

function normOf(test: TestId, samples: Sample[], now: Date): BundledNorm | NonNullable<TestReport['error']> {
  // Object tracking adapts its speed to the person, so accuracy alone compares nobody.
  if (test === 'C09') return 'adaptive_path_requires_joint_model'
  // buildBundle passes over empty maps, so there is a first sample. Its device class is the
  // yardstick: one sample from another class is enough to refuse the whole test.
  const { metric, better, deviceClass } = samples[0]!
  if (samples.some(sample => sample.deviceClass !== deviceClass)) return 'mixed_devices'
  const norm = fitNorm(samples, { metric, better, testId: test, positive: POSITIVE.includes(metric) }, now)
  if ('error' in norm) return norm.error
  return {
    ...norm,
    protocol_id: protocolId(test),
    scoring_version: SCORING_VERSION,
    deviceClass,
    review: { approved: false },
  }
}

/** Candidate norms from exported sessions. No page uses them before somebody has reviewed them. */
export function buildBundle(
  objects: unknown,
  now = new Date(),
): { bundle: CandidateBundle; report: NormBuildReport } {
  const { report, samples, sessions } = gather(objects)
  const norms: CandidateBundle['norms'] = {}
  for (const [test, people] of samples) {
    // gather makes the map before it measures a run, so it is empty when every run was set aside.
    // Such a test keeps its counts but gets neither norm nor error.
    if (!people.size) continue
    const norm = normOf(test, [...people.values()], now)
    const counts = report.tests[test]!
    if (typeof norm === 'string') {
      counts.error = norm
      continue
    }
    norms[test] = norm
    const { provisional, cohortsBelowTarget, pooledSexes } = norm
    Object.assign(counts, { provisional, cohortsBelowTarget, pooledSexes })
  }
  return {
    bundle: {
      format: 'tarnovel-cog-norms',
      version: 2,
      status: 'candidate',
      builder: VERSION,
      built_at: now.toISOString(),
      n_sessions: sessions,
      norms,
    },
    report,
  }
}
