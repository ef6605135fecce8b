import { cycleOf, type DayRecord } from './calendar.ts'
import { type LevelKey, levelOf, nextLevel } from './levels.ts'

export interface ChainRecord extends DayRecord {
  level: LevelKey
  levelStartedAt?: string
  /** Whether the level or cycle began lighter, because the one before was hard. */
  easedStart?: boolean
  unlockedNext?: boolean
  cycle?: number
  /** The last finished run of each level. */
  archive?: Partial<Record<LevelKey, object>>
  /** Every finished cycle, oldest first. */
  cycles?: object[]
}

export interface Beginning {
  level: LevelKey
  eased: boolean
  now: string
  /** A further cycle of the same level, not another level. */
  again: boolean
}

interface ChainRules<R extends ChainRecord> {
  mayStart(record: R, level: LevelKey): boolean
  /** Whether the 30 days are complete. */
  finished(record: R): boolean
  /** Whether they were hard, so that the next ones begin lighter. Asked before anything changes. */
  hard(record: R): boolean
  /** Whether there is anything to archive before another level; without this rule there always is. */
  worthKeeping?(record: R): boolean
  /** What the archive keeps of the 30 days. */
  archive(record: R, now: string): object
  /** What the list of cycles keeps of them. */
  cycleRecord(record: R, now: string, hard: boolean): object
  /** Sets the record to the first day again; the old 30 days are kept by then. */
  begin(record: R, how: Beginning): void
}

/** How one stretch of 30 days follows the other: the next level, or after the last one the same level again. */
export function levelChain<R extends ChainRecord>(rules: ChainRules<R>) {
  const keep = (record: R, now: string): void => {
    record.archive = { ...record.archive, [levelOf(record)]: rules.archive(record, now) }
  }
  const continueCycle = (record: R | null | undefined, now: string): boolean => {
    if (!record || !rules.finished(record)) return false
    const eased = rules.hard(record)
    record.cycles = [...(record.cycles ?? []), rules.cycleRecord(record, now, eased)]
    keep(record, now)
    record.cycle = cycleOf(record) + 1
    rules.begin(record, { level: levelOf(record), eased, now, again: true })
    return true
  }
  const startLevel = (record: R, level: LevelKey, now: string): boolean => {
    if (!rules.mayStart(record, level)) return false
    const finished = rules.finished(record)
    if (level === levelOf(record) && finished) return continueCycle(record, now)
    const eased = level === nextLevel(levelOf(record)) && finished && rules.hard(record)
    if (rules.worthKeeping?.(record) ?? true) keep(record, now)
    rules.begin(record, { level, eased, now, again: false })
    return true
  }
  return { startLevel, continueCycle }
}

/** The part of a new beginning that is the same everywhere. */
export function beginDays(record: ChainRecord, level: LevelKey, eased: boolean, now: string): void {
  record.level = level
  record.levelStartedAt = now
  record.doneDays = {}
  record.lastDoneDay = 0
  record.unlockedNext = false
  record.easedStart = eased
}
