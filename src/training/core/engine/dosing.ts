// How much of an exercise. Work is always counted in seconds; repetitions are seconds divided by their tempo.
import { clamp, persianDigits, round } from '../../../lib/number.ts'
import { EX, type ExerciseId } from '../data/exercises.ts'
import type { AgeProfile } from './age-profile.ts'
import type { CoreItem } from './session/items.ts'

/** One of them, by the unit of the exercise; repetitions may each be held for some seconds. */
export interface Dose {
  sec?: number
  min?: number
  reps?: number
  hold?: number
}

export type Dosed = Pick<CoreItem, 'id' | 'unit' | 'ps'> & Dose

export const sidesOf = ({ ps }: Pick<CoreItem, 'ps'>): number => (ps ? 2 : 1)

export function doseText({ unit, ps, sec, min, reps, hold }: Dosed): string {
  if (unit === 'min') return persianDigits(`${min} دقیقه`)
  const side = ps ? ' هر طرف' : ''
  if (unit === 'sec') return persianDigits(`${sec} ثانیه${side}`)
  const held = hold ? ` (هر تکرار ${hold} ثانیه نگه‌داشتن)` : ''
  return persianDigits(`${reps} تکرار${side}${held}`)
}

export interface Fitting {
  /** Factor of the work. */
  times?: number
  /** Rungs that the ladder was too short for. */
  extra?: number
  /** Most seconds at a time. */
  longest?: number
}

/** The dose for some seconds of work (minutes for walking), fitted to the person. */
export function doseFor(
  id: ExerciseId,
  work: number,
  ap: AgeProfile,
  { times = 1, extra = 0, longest = 90 }: Fitting = {},
): Dose {
  const { unit, tempo = 1, hold } = EX[id]
  const w = work * times * (1 + 0.12 * clamp(extra, -2, 3))
  if (unit === 'sec') return { sec: w < 12 ? Math.max(8, round(w)) : clamp(round(w / 5) * 5, 10, longest) }
  if (unit === 'min') return { min: Math.max(5, round(w * (ap.kid ? 0.6 : ap.older ? 0.9 : 1))) }
  const reps = clamp(round(w / (tempo + (hold ?? 0))), ap.kid ? 3 : 4, 30)
  return { reps, ...(hold && { hold: ap.kid ? Math.min(5, hold) : hold }) }
}
