import { isLightDay, trainDays, weekPosition } from '../../engine/calendar.ts'
import { type LevelKey, levelOf, nextLevel } from '../../engine/levels.ts'
import { REPS } from '../data/doses.ts'
import {
  type DayLabel,
  LIFT_DAYS_CAP,
  type LiftDays,
  SPLITS,
  type Split,
  WEEK_PATTERN,
} from '../data/splits.ts'
import type { TemplateId } from '../data/templates.ts'
import { bandOf } from './age-profile.ts'
import { levelAllowed } from './placement.ts'
import { type GymRecord, goalOf } from './progress-record.ts'

export const LEVEL_FA: Record<LevelKey, string> = {
  beginner: 'مقدماتی',
  intermediate: 'متوسط',
  advanced: 'پیشرفته',
}

/** Lifting days a week. */
export const liftDays = (record: GymRecord): LiftDays =>
  Math.min(record.cfg.days, LIFT_DAYS_CAP[levelOf(record)], bandOf(record).maxDays) as LiftDays

/** Days between two places in a week that goes round. */
const apart = (a: number, b: number): number => Math.min(Math.abs(a - b), 7 - Math.abs(a - b))

/** Places of lifting and cardio days in a week. Cardio days stand as far from the lifting days as possible. */
export function weekPositions(record: GymRecord): { lift: number[]; cardio: number[] } {
  const days = liftDays(record)
  const lift = [...WEEK_PATTERN[days]]
  const distance = (place: number) => Math.min(...lift.map(other => apart(place, other)))
  const free = [0, 1, 2, 3, 4, 5, 6].filter(place => !lift.includes(place))
  const cardio = free.sort((a, b) => distance(b) - distance(a)).slice(0, Math.max(0, record.cfg.days - days))
  return { lift, cardio }
}

export function dayKind(day: number, record: GymRecord): 'test' | 'train' | 'cardio' | 'rest' {
  if (day === 1 || day === 30) return 'test'
  if (!(day > 1 && day < 30)) return 'rest'
  const { lift, cardio } = weekPositions(record)
  const place = weekPosition(day)
  return lift.includes(place) ? 'train' : cardio.includes(place) ? 'cardio' : 'rest'
}

export function liftingDays(record: GymRecord): number[] {
  const { lift } = weekPositions(record)
  return trainDays(day => (lift.includes(weekPosition(day)) ? 'train' : 'other'))
}

/** Number of the lifting session that a day holds or comes after. */
export const sessionIndex = (day: number, record: GymRecord): number =>
  liftingDays(record).filter(d => d <= day).length

export const totalSessions = (record: GymRecord): number => sessionIndex(29, record)

/** From the second cycle on, the last week has about 40 % fewer sets. */
export const isLightWeek = (day: number, record?: GymRecord | null): boolean => isLightDay(day, record, 23)

export const splitOf = (record: GymRecord): Split => SPLITS[liftDays(record)]

/** Template and intensity of the k-th lifting session. */
export function sessionType(k: number, record: GymRecord): { tpl: TemplateId; dup: DayLabel } {
  const split = splitOf(record)
  const beginner = levelOf(record) === 'beginner'
  const seq = (beginner && split.beginner) || split.seq
  const steady = beginner || !REPS[goalOf(record)].dup
  return { tpl: seq[(k - 1) % seq.length]!, dup: steady ? 'M' : split.dup[(k - 1) % split.dup.length]! }
}

/** The lifting sessions of one week. */
export const weekPlan = (record: GymRecord): ReturnType<typeof sessionType>[] =>
  Array.from({ length: liftDays(record) }, (_, i) => sessionType(i + 1, record))

/** Whether the next 30 days stay at the same level. */
export function canContinue(record: GymRecord): boolean {
  const next = nextLevel(levelOf(record))
  return !next || !levelAllowed(record, next)
}
