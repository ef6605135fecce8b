import { isRecord } from '../../lib/record.ts'
import { isTestId, protocolId, type TestId, VERSION } from '../engine/protocol.ts'
import { type CognitiveTestResult, score } from '../engine/score.ts'
import type { Participant, TestEntry } from './cognitive-session.ts'
import { session } from './current-session.ts'

export type Results = Partial<Record<TestId, CognitiveTestResult>>

/** The result of a stored run with the scoring of now. */
function resultOf(id: TestId, entry: TestEntry): CognitiveTestResult | null {
  const { trials, meta, result: before } = entry
  if (Array.isArray(trials)) {
    if (before && before.engine !== VERSION) entry.legacy_result ??= before
    const result = score(id, trials, meta)
    if (meta?.protocol_id !== protocolId(id)) {
      result.flags.push('legacy_protocol')
      result.quality.eligibleForNorms = false
    }
    return result
  }
  if (!isRecord(before) || !before.metrics || !before.primary) return null
  // The first versions kept no trials: what they said stands, but no norms hold for it.
  const quality = { status: 'review_required', eligibleForNorms: false } as CognitiveTestResult['quality']
  return { ...before, flags: ['legacy_no_raw'], quality, engine: 'legacy' }
}

/** Scores every stored test anew, so that better engines reach older sessions. */
export function currentResults(): Results {
  const results: Results = {}
  for (const [id, entry] of Object.entries(session.tests)) {
    const result = isTestId(id) && resultOf(id, entry)
    if (result) results[id as TestId] = entry.result = result
  }
  return results
}

/** Whom a result is compared with: the person of that very run, as far as it is known. */
export function personOf(id?: string): { ageYears: number; sex: Participant['sex'] } {
  const { ageYears, ageMonths, sex } = (id && session.tests[id]?.participant) || session.participant
  return { ageYears: (ageYears ?? 0) + (ageMonths ?? 0) / 12, sex }
}
