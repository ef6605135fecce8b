// The 30 days of a level. Its weeks begin on days 1, 8, 15 and 22.
import { isLightDay, trainDays as trainDaysOf, weekPosition } from '../../engine/calendar.ts'
import { type LevelKey, levelOf, nextLevel } from '../../engine/levels.ts'
import type { CorrectiveRecord } from './progress-record.ts'

export const LEVEL_FA: Record<LevelKey, string> = {
  beginner: 'مقدماتی',
  intermediate: 'متوسط',
  advanced: 'پیشرفته',
}

/** Lengths of a session that a person can be offered, up to the longest for the age. */
export const MINUTE_OPTIONS = [15, 20, 25, 30, 40]

export type Week = 1 | 2 | 3 | 4

export const WEEK_FA: Record<Week, string> = {
  1: 'یادگیری و آگاهی بدنی: دامنه حرکتی و فعال‌سازی سبک',
  2: 'حجم بیشتر فعال‌سازی و آغاز چالش ذهنی ساده',
  3: 'نسخه دشوارتر حرکات و استقامت عضلات وضعیتی',
  4: 'یکپارچه‌سازی در حرکات روزمره و تعادل همراه با چالش ذهنی',
}

/** Places of the main sessions in seven days from day 2 on, by sessions a week. */
const PATTERN: Record<number, readonly number[]> = {
  2: [1, 4],
  3: [0, 2, 4],
  4: [0, 1, 3, 4],
  5: [0, 1, 2, 4, 5],
}

type Configured = Pick<CorrectiveRecord, 'cfg'>

export function dayKind(day: number, { cfg }: Configured): 'test' | 'train' | 'micro' | 'rest' {
  if (day === 1 || day === 30) return 'test'
  if (PATTERN[cfg.days]?.includes(weekPosition(day))) return 'train'
  return cfg.micro ? 'micro' : 'rest'
}

export const trainDays = (record: Configured): number[] => trainDaysOf(day => dayKind(day, record))

export const totalSessions = (record: Configured): number => trainDays(record).length

export const weekOf = (day: number): Week => Math.min(4, Math.floor((day - 1) / 7) + 1) as Week

export const isLightWeek = (day: number, record: { cycle?: number }): boolean => isLightDay(day, record, 22)

/** Whether the next 30 days stay at the same level. */
export const canContinue = (record: { level?: LevelKey }): boolean => nextLevel(levelOf(record)) === null
