import { isLightDay, trainDays as trainDaysOf, weekPosition } from '../../engine/calendar.ts'
import { levelOf, nextLevel } from '../../engine/levels.ts'
import type { CoreRecord } from './progress-record.ts'

type Configured = Pick<CoreRecord, 'cfg'> | null | undefined

/** Places in the week (0 to 6) for training and active recovery, by sessions a week. All others are for rest. */
const PATTERN: Record<number, { train: readonly number[]; active: readonly number[] }> = {
  2: { train: [0, 3], active: [1, 5] },
  3: { train: [0, 2, 4], active: [5] },
  4: { train: [0, 1, 3, 4], active: [2, 5] },
  5: { train: [0, 1, 3, 4, 5], active: [2] },
  6: { train: [0, 1, 2, 3, 4, 5], active: [] },
}

/** Sessions a week; a record comes from storage, so it may hold anything. */
export const sessionsAWeek = (record: Configured): number => {
  const days = Number(record?.cfg?.days)
  return PATTERN[days] ? days : 4
}

export function dayKind(day: number, record?: Configured): 'test' | 'train' | 'active' | 'rest' {
  if (day === 1 || day === 30) return 'test'
  const { train, active } = PATTERN[sessionsAWeek(record)]!
  const place = weekPosition(day)
  return train.includes(place) ? 'train' : active.includes(place) ? 'active' : 'rest'
}

export const trainDays = (record?: Configured): number[] => trainDaysOf(day => dayKind(day, record))

export const totalSessions = (record?: Configured): number => trainDays(record).length

/** Number of the training session that a day holds; 0 for other days. */
export const sessionIndex = (day: number, record?: Configured): number => trainDays(record).indexOf(day) + 1

/** From the second cycle on, the last week takes about 40 % less work. */
export const isLightWeek = (day: number, record?: CoreRecord | null): boolean => isLightDay(day, record, 23)

/** Whether the next 30 days stay at the same level. */
export const canContinue = (record?: CoreRecord | null): boolean => nextLevel(levelOf(record)) === null
