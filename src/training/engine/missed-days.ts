import { type DayRecord, nextDay } from './calendar.ts'

const DAY_MS = 86_400_000

const midnight = (time: string): number => new Date(time).setHours(0, 0, 0, 0)

/** Days from one time to another by the dates on this device's calendar; a clock change doesn't count. */
export const datesBetween = (from: string, to: string): number =>
  Math.round((midnight(to) - midnight(from)) / DAY_MS)

/** Lets missed days use up the rest days that are due, and gives the missed days that are left. */
export function passRestDays(record: DayRecord, missed: number, kindOf: (day: number) => string): number {
  let left = missed
  while (left >= 1 && record.lastDoneDay < 29 && kindOf(nextDay(record)) === 'rest') {
    record.lastDoneDay = nextDay(record)
    record.doneDays[record.lastDoneDay] = 'skipped'
    left--
  }
  return left
}

export interface BreakFlags {
  /** The last session whose break was already noticed. */
  gapFor?: string | null
  /** Lighter sessions still to come after a break. */
  gapEase?: number
}

/**
 * After seven times 24 hours without a session the next two are lighter, or more when more were due already. Each
 * break is noticed once.
 */
export function easeAfterBreak(
  record: DayRecord & { flags: BreakFlags },
  now: string,
  notice: string,
): { day: number; notice: string | null } {
  const { flags, lastSessionDate: last } = record
  const day = nextDay(record)
  const days = last ? Math.floor((Date.parse(now) - Date.parse(last)) / DAY_MS) : 0
  if (!(days >= 7) || flags.gapFor === last) return { day, notice: null }
  flags.gapFor = last
  flags.gapEase = Math.max(2, flags.gapEase ?? 0)
  return { day, notice }
}
