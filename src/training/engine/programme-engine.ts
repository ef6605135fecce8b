// What the four training programmes offer under the same names. Their frame knows them only through this.
import type { AssessmentPerson } from '../../person/person.ts'
import type { IntakeDraft } from '../intake/engine/draft.ts'
import type { DayMark, DayRecord } from './calendar.ts'
import type { ChainRecord } from './level-chain.ts'
import type { LevelKey } from './levels.ts'

/** What a calendar day is for. Beside tests, training and rest: the gym's cardio, short and active days. */
export type DayKind = 'test' | 'train' | 'rest' | 'cardio' | 'micro' | 'active'

export interface ProgrammeRecord extends ChainRecord, DayRecord {
  /** For whom it was made; older records do not tell. */
  person?: AssessmentPerson
  cfg: { age: number; sex: string | null; days: number; minutes: number | 'auto' | null }
  safety: {
    status: string
    reasons: string[]
    cleared: boolean
    guardianOk: boolean
    /** What a doctor had agreed to before more was ticked; it counts again when that was a slip. */
    agreed?: string[]
  }
  /** The answers of the health card that it has been brought in line with. */
  heeds?: Partial<IntakeDraft>
  startedAt: string
  doneDays: Record<number, DayMark>
  sessions: object[]
  tests: { d1?: object | null; d30?: object | null }
  stopped: boolean
  /** Which of the kept stops `stopped` tells of. */
  stoppedBy?: string
}

export interface ProgrammeSession {
  day: number
  kind: string
  week: number
  level: LevelKey
  levelFa: string
  /** Why the session looks as it does, line by line. */
  why: string[]
}

/** What a rule changed after a session, told to the person. */
export interface ChangeNote {
  rule: string
  text: string
}

export interface UnlockVerdict {
  ok: boolean
  hard: boolean
  /** What still keeps the next level closed. */
  reasons: string[]
  /** Advice that closes nothing. */
  notes: string[]
  /** Training days that the level has. */
  total: number
}

// Methods, not fields that hold functions: so engines with records of their own fit one list.
export interface ProgrammeEngine<R extends ProgrammeRecord = ProgrammeRecord> {
  VERSION: string
  LEVEL_ORDER: readonly LevelKey[]
  LEVEL_FA: Record<LevelKey, string>
  fa(value: unknown): string
  nextLevel(level?: LevelKey): LevelKey | null
  configFromIntake(intake: object): R['cfg']
  evaluateSafety(intake: object): { status: string; reasons: string[] }
  newProgress(intake: object, now: string): R
  isLocked(record: R): boolean
  stop(record: R): unknown
  dayKind(day: number, record: R): DayKind
  weekOf(day: number): number
  totalSessions(record: R): number
  nextDay(record: R): number
  resolveCurrentDay(record: R, now: string): { day: number; notice: string | null }
  buildSession(day: number, record: R, options?: object): ProgrammeSession
  itemSeconds(item: object, profile?: object): number
  recordSession(record: R, day: number, answers: object, now: string): ChangeNote[]
  compareTests(first: object | null, last: object | null): { rows: object[] }
  checkUnlock(record: R): UnlockVerdict
  startLevel(record: R, level: LevelKey, now: string): boolean
  continueCycle(record: R, now: string): boolean
  canContinue(record: R): boolean
  repeatLastWeeks(record: R): unknown
  cycleOf(record: R): number
  isLightWeek(day: number, record: R): boolean
  planSummary(record: R): { days: number; rules: string[] }
}
