// How long a session takes, and what makes it fit the person's time.
import { sum } from '../../../../lib/number.ts'
import { stepWhile } from '../../../engine/step-while.ts'
import { EX } from '../../data/exercises.ts'
import { type Dosed, sidesOf } from '../dosing.ts'
import type { CircuitDay } from './session.ts'

export type SessionParts = Pick<
  CircuitDay,
  'rounds' | 'restEx' | 'restRound' | 'warmup' | 'main' | 'finisher' | 'cooldown'
>

/** Seconds that a session takes with all its rests. */
export function sessionSeconds(parts: SessionParts): number {
  const { rounds, restEx, restRound, warmup, main, finisher, cooldown } = parts
  return (
    sum(main.map(item => itemSeconds(item) + restEx)) * rounds +
    restRound * (rounds - 1) +
    (finisher ? (finisher.work + finisher.rest) * finisher.rounds + 30 : 0) +
    sum([...warmup, ...cooldown].map(item => itemSeconds(item) + 8))
  )
}

/** Shortens a session to the minutes asked for, as far as it stays a session. */
export function fitMinutes(parts: SessionParts, minutes: unknown): SessionParts {
  // "auto" and no answer leave the time to the programme.
  const most = Number(minutes) * 60
  const fitted = { ...parts, finisher: parts.finisher && { ...parts.finisher }, main: [...parts.main] }
  const fewerIntervals = () => {
    if (!fitted.finisher || fitted.finisher.rounds <= 3) return false
    fitted.finisher.rounds -= 2
    return true
  }
  const fewerRounds = () => {
    if (fitted.rounds <= 1) return false
    fitted.rounds--
    return true
  }
  const noFinisher = () => {
    if (!fitted.finisher) return false
    fitted.finisher = null
    return true
  }
  const fewerExercises = () => fitted.main.length > 4 && !!fitted.main.pop()
  const tooLong = () => most > 0 && sessionSeconds(fitted) > most
  stepWhile(tooLong, [fewerIntervals, fewerRounds, noFinisher, fewerExercises], 20)
  return fitted
}

/** Seconds that one set takes, with both sides. */
export function itemSeconds(item: Dosed): number {
  const { unit, sec = 0, min = 0, reps = 0, hold = 0 } = item
  if (unit === 'min') return min * 60
  return (unit === 'sec' ? sec : reps * ((EX[item.id].tempo ?? 0) + hold)) * sidesOf(item)
}
