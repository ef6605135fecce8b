import type { DayMark } from '../../engine/calendar.ts'
import type { LevelKey } from '../../engine/levels.ts'
import { onlyModerate } from '../../engine/moderate.ts'
import type { ProgrammeRecord } from '../../engine/programme-engine.ts'
import type { Region } from '../../engine/regions.ts'
import type { AgeBand } from '../data/ages.ts'
import { DATA } from '../data/content.ts'
import type { PushVariant } from '../data/level-tests.ts'
import { configFromIntake, type HomeConfig, type HomeIntake } from './intake.ts'
import { evaluateSafety, type Screening } from './screening.ts'
import type { SportFocus } from './sport-focus.ts'

/** Raw answers of a test day, with the scores that `scoreTests` adds. */
export interface TestRecord {
  /** Somebody is there to count. */
  helper?: boolean
  T1?: number | null
  T2?: number | null
  T2variant?: PushVariant
  T3?: number | null
  /** Seconds on the right and on the left leg. */
  T4?: readonly (number | null)[] | null
  T5last?: number | null
  T5err?: number | null
  T6squat?: number | null
  T6last?: number | null
  T6err?: number | null
  T5?: number | null
  T6correct?: number | null
  /** How much moving loses to counting at the same time, in per cent; and counting to moving. */
  DTE_m?: number | null
  DTE_c?: number | null
  dteReliable?: boolean
}

export interface SessionEntry {
  day: number
  date: string
  /** Effort times minutes. */
  load: number | null
  effort: number | null
  brain?: 'easy' | 'ok' | 'hard'
  brainRpe: number | null
  fun?: number
  formBreak: boolean
  pain: Region[]
  recall?: number
  complete: boolean
  round2: boolean
  durationSec: number | null
  cogOffset: number
  doseFactor: number
}

/** What is kept of 30 finished days. */
export interface LevelArchive {
  sessions: SessionEntry[]
  tests: HomeRecord['tests']
  doneDays: Record<number, DayMark>
  lastDoneDay: number
  finishedAt: string
  cogOffset: number
  doseFactor: number
}

export interface CycleRecord extends LevelArchive {
  level: LevelKey
  cycle: number
  startedAt: string | null
  hard: boolean
}

export interface HomeRecord extends ProgrammeRecord {
  v: 2
  engine: string
  bandId: AgeBand['id'] | null
  cfg: HomeConfig
  literacy: boolean
  lowImpact: boolean
  /** Regions whose exercises come with a simpler version, and those whose exercises are left out. */
  excludedRegions: Region[]
  removedRegions: Region[]
  /** Sessions in a row with pain in a region. */
  painStreak: Partial<Record<Region, number>>
  /** Moves the level of all challenges, −2 to 2. */
  cogOffset: number
  /** Factor of every dose, 0.5 to 1.3. */
  doseFactor: number
  /** The next session takes other challenges. */
  swapNext: boolean
  suggestRound2: boolean
  /** The first of the sessions that the rules still look at. */
  adjustFrom: number
  lastSessionDate: string | null
  /** The last session whose break was already handled. */
  gapHandledFor: string | null
  sessions: SessionEntry[]
  tests: { d1: TestRecord | null; d30: TestRecord | null }
  safety: { status: Screening['status']; reasons: string[]; cleared: boolean; guardianOk: boolean }
  unlockedIntermediate: boolean
  formChecklist: boolean
  placedFrom?: LevelKey | null
  placedAt?: string
  archive?: Partial<Record<LevelKey, LevelArchive>>
  cycles?: CycleRecord[]
  sportFocus?: SportFocus | null
  /** Whether the device has a Persian voice; null: not known yet. */
  voice?: boolean | null
  aerobic?: { day: number; date: string; durationSec: number | null }[]
}

export function newProgress(intake: HomeIntake | null | undefined, now: string): HomeRecord {
  const screening = evaluateSafety(intake)
  return {
    v: 2,
    engine: DATA.version,
    level: 'beginner',
    startedAt: now,
    bandId: screening.band?.id ?? null,
    cfg: configFromIntake(intake),
    literacy: intake?.literacy !== false,
    lowImpact: screening.lowImpact ?? false,
    excludedRegions: [...(screening.excludedRegions ?? [])],
    removedRegions: [],
    painStreak: {},
    cogOffset: 0,
    doseFactor: 1,
    swapNext: false,
    suggestRound2: false,
    adjustFrom: 0,
    lastDoneDay: 0,
    lastSessionDate: null,
    gapHandledFor: null,
    doneDays: {},
    sessions: [],
    tests: { d1: null, d30: null },
    safety: {
      status: screening.status,
      reasons: screening.reasons,
      cleared: screening.status !== 'red',
      guardianOk: !screening.needsGuardian,
    },
    stopped: false,
    unlockedIntermediate: false,
    formChecklist: false,
  }
}

/** Brings a record of the earlier format, which had no configuration, to this one. */
export function migrate<R extends Partial<HomeRecord> | null | undefined>(
  record: R,
  intake?: HomeIntake | null,
): R {
  if (!record) return record
  if (!record.cfg || intake) record.cfg = configFromIntake(intake)
  record.v = 2
  record.engine = DATA.version
  return record
}

/** The configuration of a record; without one, that of an adult of 20. */
export const cfgOf = (record?: { cfg?: HomeConfig } | null): HomeConfig => record?.cfg ?? configFromIntake()

/** Nobody is asked to jump who can't, or whose doctor has agreed to moderate training only. */
export const neverJumps = (record: Pick<HomeRecord, 'lowImpact' | 'safety'>): boolean =>
  record.lowImpact || onlyModerate(record)

export const isLocked = (record?: HomeRecord | null): boolean =>
  !record || record.stopped || !record.safety?.cleared || !record.safety.guardianOk

export function setVoice(record: HomeRecord, available: unknown): HomeRecord {
  record.voice = typeof available === 'boolean' ? available : null
  return record
}
