import { writeRecord } from '../../frame/device/storage-notice.ts'
import { KEYS } from '../../frame/stored-keys.ts'
import { readJson } from '../../lib/store.ts'
import type { Metrics } from '../engine/test-description.ts'

/** What stays of a run beyond the first two, which alone are research data. It never leaves the account. */
export type PracticeLogEntry =
  | {
      context: 'talent_id'
      test_id: string
      attempt_no: number
      finished_at: string
      metrics: Metrics
      interrupted: boolean
    }
  | {
      context: 'mind_training'
      test_id: string
      level: number
      attempt_no: number
      passed: boolean
      finished_at: string
      metrics: Metrics
      interrupted: boolean
    }

const KEPT = 200

export function logPractice(entry: PracticeLogEntry): void {
  const log = readJson<PracticeLogEntry[]>(KEYS.cognitivePractice, [])
  writeRecord(KEYS.cognitivePractice, [...log, entry].slice(-KEPT))
}
