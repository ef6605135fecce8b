import { timedId } from '../../lib/timed-id.ts'
import type { AssessmentPerson } from '../../person/person.ts'
import type { Sessions } from '../../sub-page/session-store.ts'
import { PsychEngine } from '../engine/psych-engine.ts'
import type { QuestionnaireScore } from '../engine/psych-sport-fit.ts'

/** Version of this page; sessions and everything sent about them carry it. */
export const MODULE_VERSION = '2.1.0'

export type Respondent = 'self' | 'parent'

export interface Participant {
  /** Whole years. */
  ageYears: number | null
  sex: 'M' | 'F' | null
  source: 'birth_date' | 'manual' | null
  respondent: Respondent | null
  /** Names a participant of a data collection without a name; empty otherwise. */
  code: string
}

/** What a session keeps of the fit that its result screen showed. */
export interface SavedSportFit {
  engine: string
  kind: string
  computed_at: string
  valid: boolean
  review_required: boolean
  flags: string[]
  predictiveReady: boolean
  z: Record<string, number>
  basis: Record<string, string>
  top: { id: string; name: string; pct: number; family?: true }[]
  lean: string | null
}

/** One questionnaire of one person, from the first answer to the result. Other pages and the server read it too. */
export interface PsychSession {
  session_id: string
  module: 'psychological'
  module_version: string
  engine_version: string
  created_at: string
  updated_at: string | null
  participant: Participant
  form: string | null
  /** 1 to 5 by item id; an item without an entry is unanswered. */
  responses: Record<string, number>
  /** Milliseconds until the first answer to an item. */
  rts: Record<string, number>
  /** Place in the form of the item that comes next. */
  pos: number
  started_at: string | null
  finished_at: string | null
  scored: QuestionnaireScore | null
  sport_fit: SavedSportFit | null
  assessmentPerson?: AssessmentPerson
  /** What an earlier version of the older questionnaire made of the answers; written once. */
  legacy_evaluation?: { scored: QuestionnaireScore | null; sport_fit: SavedSportFit | null }
}

export type PsychStore = Sessions<PsychSession>

export const newParticipant = (): Participant => ({
  ageYears: null,
  sex: null,
  source: null,
  respondent: null,
  code: '',
})

export const newSession = (): PsychSession => ({
  session_id: timedId('ps-', 6, '-'),
  module: 'psychological',
  module_version: MODULE_VERSION,
  engine_version: PsychEngine.VERSION,
  created_at: new Date().toISOString(),
  updated_at: null,
  participant: newParticipant(),
  form: null,
  responses: {},
  rts: {},
  pos: 0,
  started_at: null,
  finished_at: null,
  scored: null,
  sport_fit: null,
})
