import { install, ops } from '../../frame/ops.ts'
import { state } from '../../frame/state.ts'
import { KEYS } from '../../frame/stored-keys.ts'
import { round } from '../../lib/number.ts'
import { fieldCount, isRecord } from '../../lib/record.ts'
import { readJson, writeJson } from '../../lib/store.ts'
import { timedId } from '../../lib/timed-id.ts'
import type { AssessmentPerson, CentralProfile } from '../../person/person.ts'
import { type ResearchRecord, toApiRecord } from '../../research/uploaded-records.ts'
import { ENGINE, type InterestAnswers, type InterestResult } from '../engine/interest-scoring.ts'

/** What a finished interest test leaves behind: the answers. Results are computed anew whenever they are shown. */
export interface InterestRecord {
  v: 1
  answers: InterestAnswers
  finished_at: string
  ageYears?: number
  gender?: CentralProfile['gender']
  /** Whom the answers belong to. */
  assessmentPerson?: AssessmentPerson
  engine?: string
  /** Set when the answers come from the research records of an older version. */
  source?: 'dataset'
}

/** The best sport of an earlier test. */
export interface InterestHistoryEntry {
  date: string
  sportId: string
  sportName: string
}

declare module '../../frame/ops.ts' {
  interface Ops {
    /** The answers of the last finished test. */
    interestCurrent(): InterestRecord | null
    saveInterestCurrent(): void
    /** Newest first. */
    getHistory(): InterestHistoryEntry[]
    addHistory(entry: InterestHistoryEntry): void
  }
}

const HISTORY_MAX = 10

const answered = (record: unknown): boolean => isRecord(record) && fieldCount(record.answers) > 0

install({
  interestCurrent() {
    const stored = readJson(KEYS.interest)
    if (stored?.v === 1 && answered(stored)) return stored as unknown as InterestRecord
    const last = ops.getDataset().at(-1)
    if (!last || !answered(last)) return null
    return { v: 1, answers: last.answers, finished_at: last.ts, source: 'dataset' }
  },

  saveInterestCurrent() {
    const { answers, profile } = state
    const record: InterestRecord = {
      v: 1,
      answers: { ...answers },
      finished_at: new Date().toISOString(),
      ageYears: profile.age,
      gender: profile.gender,
      assessmentPerson: ops.TarnovelDC.assessmentPerson(profile),
      engine: ENGINE.version,
    }
    ops.writeJSON(KEYS.interest, record)
  },

  getHistory: () => readJson<InterestHistoryEntry[]>(KEYS.history, []),

  // Nobody would miss an entry, so a full store is not worth a word.
  addHistory: entry => void writeJson(KEYS.history, [entry, ...ops.getHistory()].slice(0, HISTORY_MAX)),
})

/** Gives the answers to research, for people who agreed to that. */
export function shareWithResearch({ top }: InterestResult): void {
  if (!ops.consentGiven()) return
  const record: ResearchRecord = {
    recordId: timedId('r', 4),
    childId: ops.ensureChildId(),
    ts: new Date().toISOString(),
    ageYears: state.profile.age,
    gender: state.profile.gender,
    answers: { ...state.answers },
    engine: ENGINE,
    top: top.map(({ id, fit }) => ({ id, total: round(0.5 + 0.5 * fit, 4) })),
  }
  ops.saveRecord(record)
  ops.enqueue('records', record.childId, toApiRecord(record))
  ops.dcSubmit('interest', { answers: record.answers, top: record.top, engine: ENGINE.version })
}
