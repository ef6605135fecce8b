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
  /** How often more than that has to go after very hard sessions. */
  less: number
}

/**
 * What the sessions of these 30 days so far hold back. After a hard or painful one the doses stay in their week, and go on
 * by a week for each that was neither. The first very hard one takes a set away by its flag, every other one `less`.
 */
function heldBack(
  day: number,
  { sessions, level, levelStartedAt }: CorrectiveRecord,
): { week: Week; less: number } {
  let held = Number.POSITIVE_INFINITY
  let less = 0
  let flagged = false
  for (const entry of sessions) {
    const now = entry.level === level && entry.date >= levelStartedAt && entry.day < day
    if (entry.kind === 'micro' || !now) continue
    const effort = entry.srpe ?? 0
    if (effort >= 7 || entry.pain >= 4) held = Math.min(held, weekOf(entry.day))
    else held++
    // Easy ones give back, as they do in the flags.
    if (effort <= 3) {
      flagged = less > 0
      less = Math.max(0, less - 1)
    }
    if (effort < 8 || entry.pain >= 4) continue
    if (flagged) less++
    flagged = true
  }
  return { week: Math.min(held, weekOf(day)) as Week, less }
}

export function contextOf(day: number, prog: CorrectiveRecord, checkin?: CheckIn | null): SessionContext {
  const { setDelta = 0, holdDelta = 0, gapEase = 0 } = prog.flags
  const eased = gapEase > 0 || checkin === 'worse'
  const light = isLightWeek(day, prog)
  const modifiers = { setDelta: -Number(eased) - Number(light), holdDelta: light ? -5 : 0, ease: eased }
  const { week: doseWeek, less } = heldBack(day, prog)
  return {
    day,
    prog,
    profile: profileOf(prog.cfg),
    level: levelIndex(prog.level),
    week: weekOf(day),
    doseWeek,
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
    less,
  }
}
