// How much of an exercise: sets, repetitions and seconds by age and week.
import { clamp, persianDigits, round } from '../../../lib/number.ts'
import { EX, type ExerciseId, type Role } from '../data/exercises.ts'
import type { CorrectiveAgeProfile } from './age-profile.ts'

export interface CorrectiveDose {
  /** Repetitions in sets, held positions, or one stretch of time. */
  unit: 'reps' | 'hold' | 'time'
  sets: number
  /** Repetitions of a set, or how often a position is held. */
  reps: number | null
  /** Seconds of one hold. */
  hold: number | null
  /** Seconds of a timed exercise. */
  sec: number | null
  /** On each side. */
  ps: boolean
  /** Seconds between sets or holds. */
  rest: number
}

export interface DoseModifiers {
  setDelta?: number
  holdDelta?: number
  /** Much as in the first week. */
  ease?: boolean
}

/** A child does three quarters of a fixed dose. */
const childShare = (amount: number, { kid }: CorrectiveAgeProfile) => (kid ? round(amount * 0.75) : amount)

export function dose(
  id: ExerciseId,
  role: Role,
  profile: CorrectiveAgeProfile,
  week: number,
  { setDelta = 0, holdDelta = 0, ease = false }: DoseModifiers = {},
): CorrectiveDose {
  const { kind, ps = false, reps = 0, sec = 0 } = EX[id]
  const asWeek = ease ? 1 : week
  const secondHalf = asWeek > 2 ? 1 : 0
  const start = { sets: 1, reps: null, hold: null, sec: null, ps, rest: profile.rest }
  const held = (times: number, seconds: number, rest: number): CorrectiveDose => ({
    ...start,
    unit: 'hold',
    reps: times,
    hold: seconds,
    rest,
  })
  switch (kind) {
    case 'time': {
      const seconds = id === 'C60' ? (profile.kid ? 300 : 600) : childShare(sec, profile)
      return { ...start, unit: 'time', sec: seconds, rest: 0 }
    }
    case 'dyn':
      return { ...start, unit: 'reps', reps: Math.max(5, childShare(reps, profile)), rest: 0 }
    case 'stretch':
      return held(profile.stretchReps, profile.stretchHold, 10)
    case 'iso': {
      // To integrate a posture means to hold it for long; that follows the real week.
      if (role === 'int' || id === 'C49') return held(2, Math.max(20, profile.balSec + 10 * (week - 1)), 15)
      const share = [0.6, 0.8, 1, 1][asWeek - 1]!
      const times = round(profile.isoReps * (asWeek === 1 ? 0.8 : 1))
      return held(Math.max(4, times), Math.max(3, round(profile.isoHold * share) + holdDelta), 5)
    }
    case 'long': {
      const seconds = profile.longHold + 5 * (asWeek - 1) + holdDelta
      return held(clamp(2 + secondHalf + setDelta, 1, 4), Math.max(8, seconds), profile.rest)
    }
    case 'bal':
      return held(2 + secondHalf, Math.max(10, profile.balSec + 5 * (asWeek - 1) + holdDelta), 10)
    default: {
      const [low, high] = profile.reps
      const target = asWeek === 1 ? low : asWeek === 2 ? round((low + high) / 2) : high
      return {
        ...start,
        unit: 'reps',
        sets: clamp(profile.sets[asWeek - 1]! + setDelta, 1, 4),
        reps: kind === 'func' && ps ? Math.max(6, target - 2) : target,
      }
    }
  }
}

export function doseText({ unit, sets, reps, hold, sec, ps }: CorrectiveDose): string {
  if (unit === 'time') return persianDigits(sec! < 120 ? `${sec} ثانیه` : `${round(sec! / 60)} دقیقه`)
  const amount =
    unit === 'hold'
      ? `${reps} بار × ${hold} ثانیه نگه‌داشتن`
      : `${sets > 1 ? `${sets} نوبت × ` : ''}${reps} تکرار`
  return persianDigits(amount) + (ps ? ' (هر طرف)' : '')
}
