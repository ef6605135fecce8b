// What is kept of 30 finished days where a record lists the sessions of all levels together.
import { cycleOf, type DayMark } from './calendar.ts'
import type { ChainRecord } from './level-chain.ts'
import { type LevelKey, levelOf } from './levels.ts'

interface KeptDays<Tests> {
  tests: Tests
  doneDays: Record<number, DayMark>
  lastDoneDay: number
}

/** The last run of a level. */
export interface KeptLevel<Tests> extends KeptDays<Tests> {
  /** Sessions recorded until then, of all levels. */
  sessions: number
  endedAt: string
}

/** One of the cycles of a level. */
export interface KeptCycle<Tests> extends KeptDays<Tests> {
  level: LevelKey
  cycle: number
  /** Sessions recorded at this level, in all its cycles. */
  sessions: number
  startedAt: string | null
  finishedAt: string
  hard: boolean
}

interface Kept<Tests> extends ChainRecord {
  tests: Tests
  sessions: readonly { level: LevelKey }[]
}

const daysOf = <T>({ tests, doneDays, lastDoneDay }: Kept<T>): KeptDays<T> => ({
  tests,
  doneDays: { ...doneDays },
  lastDoneDay,
})

export const keptLevel = <T>(record: Kept<T>, now: string): KeptLevel<T> => ({
  ...daysOf(record),
  sessions: record.sessions.length,
  endedAt: now,
})

export const keptCycle = <T>(record: Kept<T>, now: string, hard: boolean): KeptCycle<T> => ({
  ...daysOf(record),
  level: levelOf(record),
  cycle: cycleOf(record),
  sessions: record.sessions.filter(({ level }) => level === levelOf(record)).length,
  startedAt: record.levelStartedAt ?? null,
  finishedAt: now,
  hard,
})
