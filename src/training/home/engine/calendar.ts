import { isLightDay, trainDays as trainDaysOf, weekPosition } from '../../engine/calendar.ts'
import { type LevelKey, levelOf, nextLevel } from '../../engine/levels.ts'
import { LEVELS, type LevelTables, type Phase } from '../data/levels.ts'
import { SCHED_TYPES, type ScheduleGroup, type SessionType, WEEK_PATTERN } from '../data/session-types.ts'
import type { HomeConfig } from './intake.ts'
import { cfgOf, type HomeRecord } from './progress-record.ts'

type Configured = { cfg?: HomeConfig } | null | undefined

export const LEVEL_FA: Record<LevelKey, string> = {
  beginner: 'مقدماتی',
  intermediate: 'متوسط',
  advanced: 'پیشرفته',
}

/** From the second cycle on, the last week takes about 40 % less work. */
export const CYCLE = { lightWk: 0.65, lightFrom: 23, lightTo: 29 }

/** The tables of a level, those of the first level for anything that is none. */
export const tablesOf = (level: unknown): LevelTables => LEVELS[levelOf({ level })]

export function phaseOf(day: number, level?: LevelKey): Phase {
  const phases = tablesOf(level).PHASES
  return phases.find(({ days: [first, last] }) => day >= first && day <= last) ?? phases.at(-1)!
}

export const isTrainDay = (day: number, record?: Configured): boolean =>
  day > 1 && day < 30 && !!WEEK_PATTERN[cfgOf(record).days]?.includes(weekPosition(day))

export const dayKind = (day: number, record?: Configured): 'test' | 'train' | 'rest' =>
  day === 1 || day === 30 ? 'test' : isTrainDay(day, record) ? 'train' : 'rest'

export const trainDays = (record?: Configured): number[] => trainDaysOf(day => dayKind(day, record))

/** Number of the training session that a day holds or comes after. */
export const sessionIndex = (day: number, record?: Configured): number =>
  trainDays(record).filter(d => d <= day).length

export const totalSessions = (record?: Configured): number => sessionIndex(29, record)

function scheduleGroup({ age, goals }: HomeConfig): ScheduleGroup {
  if (age < 14) return 'youth'
  if (age >= 65) return 'older'
  return goals[0] === 'muscle' ? 'muscle' : 'adult'
}

/** The session types of a week, in rotation. */
export function weekTypes(record?: Configured): SessionType[] {
  const cfg = cfgOf(record)
  return [...SCHED_TYPES[scheduleGroup(cfg)][cfg.days]!]
}

/** Type of the k-th training session. */
export function sessionType(k: number, record?: Configured): SessionType {
  const types = weekTypes(record)
  return types[(k - 1) % types.length]!
}

export const isLightWeek = (day: number, record?: HomeRecord | null): boolean =>
  isLightDay(day, record, CYCLE.lightFrom)

export const levelAvailable = (level: unknown): boolean => Object.hasOwn(LEVELS, String(level))

/** Whether the next 30 days stay at the same level. */
export const canContinue = (record?: HomeRecord | null): boolean => nextLevel(levelOf(record)) === null
