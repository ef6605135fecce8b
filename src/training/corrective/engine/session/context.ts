import { cycleOf } from '../../../engine/calendar.ts'
import { levelIndex } from '../../../engine/levels.ts'
import { type CorrectiveAgeProfile, profileOf } from '../age-profile.ts'
import { isLightWeek, type Week, weekOf } from '../calendar.ts'
import type { CorrectiveRecord } from '../progress-record.ts'

/** How today's pain compares with that before the last session. */
export type CheckIn = 'better' | 'same' | 'worse'

/** What every step of building a day's session knows about the person and the day. */
export interface SessionContext {
  day: number
  prog: CorrectiveRecord
  profile: CorrectiveAgeProfile
  /** Index of the level, from 0. */
  level: number
  week: Week
  cycle: number
  checkin?: CheckIn | null
  /** Lighter after a break, at the start after a hard level, or because of more pain. */
  eased: boolean
  /** The last week of a further cycle. */
  light: boolean
}

export function contextOf(day: number, prog: CorrectiveRecord, checkin?: CheckIn | null): SessionContext {
  return {
    day,
    prog,
    profile: profileOf(prog.cfg),
    level: levelIndex(prog.level),
    week: weekOf(day),
    cycle: cycleOf(prog),
    checkin,
    eased: (prog.flags.gapEase ?? 0) > 0 || checkin === 'worse',
    light: isLightWeek(day, prog),
  }
}
