import { timedId } from '../../lib/timed-id.ts'
import type { AssessmentPerson } from '../../person/person.ts'
import { VERSION } from '../engine/protocol.ts'
import type { CognitiveTestResult } from '../engine/score.ts'
import type { CognitiveRunMeta } from '../engine/test-description.ts'
import type { FamilyRow } from '../fit/engine/ability-fit.ts'
import type { Strength } from '../fit/engine/ability-signals.ts'
import type { DeviceInfo } from '../runners/frame/device.ts'

/** Version of this page; sessions and everything sent about them carry it. */
export const MODULE_VERSION = '3.1.0'

export interface Participant {
  /** Whole years, and months beyond them. */
  ageYears: number | null
  ageMonths: number
  sex: 'M' | 'F' | null
  hand: 'R' | 'L'
  source: 'birth_date' | 'manual' | null
  /** Names a participant of a data collection without a name. */
  code?: string
}

/** One finished run of a test. Stored ones may come from earlier versions and lack what those did not write. */
export interface TestEntry {
  started_at: string
  finished_at: string
  device_refresh_hz?: number | null
  trials: Record<string, unknown>[]
  participant: Participant
  meta: Partial<CognitiveRunMeta>
  result: CognitiveTestResult
  /** The result as an earlier version had scored it. */
  legacy_result?: CognitiveTestResult
  attempt_no: number | null
  data_use: 'research' | 'practice' | null
}

/** What a session keeps of the fit that its result screen showed; the report goes on from it. */
export interface SavedSportFit {
  engine: string
  kind: string
  predictiveReady: boolean
  computed_at: string
  z: Record<string, number | null>
  lambda?: Record<string, number> | null
  top: { id: string; name: string; pct: number }[]
  groups?: { ids: string[]; pct: number }[]
  method?: string | null
  families?: FamilyRow[]
  strengths?: Strength[]
}

/** The tests of one person. Other pages and the server read it too. */
export interface CognitiveSession {
  session_id: string
  module: 'cognitive'
  module_version: string
  engine_version: string
  created_at: string
  updated_at: string | null
  participant: Participant
  device: Partial<DeviceInfo> & { refresh_hz?: number | null }
  tests: Record<string, TestEntry>
  assessmentPerson?: AssessmentPerson
  assessment_started_at?: string
  sport_fit?: SavedSportFit | null
}

export const newParticipant = (): Participant => ({
  ageYears: null,
  ageMonths: 0,
  sex: null,
  hand: 'R',
  source: null,
})

export const newSession = (): CognitiveSession => ({
  session_id: timedId('cs-', 6, '-'),
  module: 'cognitive',
  module_version: MODULE_VERSION,
  engine_version: VERSION,
  created_at: new Date().toISOString(),
  updated_at: null,
  participant: newParticipant(),
  device: {},
  tests: {},
})
