import { KEYS } from '../../../frame/stored-keys.ts'
import { isRecord } from '../../../lib/record.ts'
import { type KeyValueStore, readRecord, writeRecord } from './key-value-store.ts'

export const ATTEMPTS_KEY = KEYS.cognitiveAttempts
/** Later runs of a test are practice. */
export const RESEARCH_ATTEMPTS = 2

export interface AttemptInfo {
  attempt_no: number
  research_eligible: boolean
  data_use: 'research' | 'practice'
}

/** Counts one more finished run of a test, whether it was played or taken for talent identification. */
export function nextAttempt(st: KeyValueStore, uid: string, id: string): AttemptInfo {
  const counters = readRecord(st, ATTEMPTS_KEY)
  const own = isRecord(counters[uid]) ? counters[uid] : {}
  const before = own[id]
  const attempt = (Number.isInteger(before) ? Math.max(0, before as number) : 0) + 1
  writeRecord(st, ATTEMPTS_KEY, { ...counters, [uid]: { ...own, [id]: attempt } })
  const research = attempt <= RESEARCH_ATTEMPTS
  return {
    attempt_no: attempt,
    research_eligible: research,
    data_use: research ? 'research' : 'practice',
  }
}
