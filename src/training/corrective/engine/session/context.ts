import { cycleOf } from '../../../engine/calendar.ts'
import { levelIndex } from '../../../engine/levels.ts'
import { type CorrectiveAgeProfile, profileOf } from '../age-profile.ts'
import { isLightWeek, type Week, weekOf } from '../calendar.ts'
import type { DoseModifiers } from '../dosing.ts'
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
  /** The week whose doses are due: after a hard or painful session none that asks for more. */
  doseWeek: Week
  cycle: number
  checkin?: CheckIn | null
  /** Lighter after a break, at the start after a hard level, or because of more pain. */
  eased: boolean
  /** The last week of a further cycle. */
  light: boolean
  /** For the exercises that are there to correct something. */
  modifiers: DoseModifiers
  /** The same with what the person's last sessions changed. */
  changed: DoseModifiers
}

function doseWeekOf(day: number, { sessions, level }: CorrectiveRecord): Week {
  const last = sessions.filter(({ kind }) => kind !== 'micro').at(-1)
  const hard = last && last.level === level && last.day < day && ((last.srpe ?? 0) >= 8 || last.pain >= 4)
  return weekOf(hard ? last.day : day)
}

export function contextOf(day: number, prog: CorrectiveRecord, checkin?: CheckIn | null): SessionContext {
  const { setDelta = 0, holdDelta = 0, gapEase = 0 } = prog.flags
  const eased = gapEase > 0 || checkin === 'worse'
  const light = isLightWeek(day, prog)
  const modifiers = { setDelta: -Number(eased) - Number(light), holdDelta: light ? -5 : 0, ease: eased }
  return {
    day,
    prog,
    profile: profileOf(prog.cfg),
    level: levelIndex(prog.level),
    week: weekOf(day),
    doseWeek: doseWeekOf(day, prog),
    cycle: cycleOf(prog),
    checkin,
    eased,
    light,
    modifiers,
    changed: {
      ...modifiers,
      setDelta: modifiers.setDelta + setDelta,
      holdDelta: modifiers.holdDelta + holdDelta,
    },
  }
}
