// Exercises with their doses. Work is always counted in seconds; repetitions are seconds divided by their tempo.
// Copies stand last in the objects made here: adding many fields to a copy is a hundred times slower.
import { clamp, persianDigits, round } from '../../../../lib/number.ts'
import type { TaskFields } from '../../../engine/dual-task.ts'
import {
  type CoreExercise,
  DIFF_FA,
  type Difficulty,
  EX,
  type ExerciseId,
  FOCUS_FA,
  type Focus,
} from '../../data/exercises.ts'
import type { FamilyKey } from '../../data/families.ts'
import type { Amount } from '../../data/levels.ts'
import { type AgeProfile, profileFor } from '../age-profile.ts'
import { easierOf, famOf } from '../exercise-choice.ts'
import type { CoreRecord } from '../progress-record.ts'

/** One of them, by the unit of the exercise; repetitions may each be held for some seconds. */
interface Dose {
  sec?: number
  min?: number
  reps?: number
  hold?: number
}

export interface CoreItem extends Dose, Partial<TaskFields> {
  id: ExerciseId
  fam: FamilyKey | null
  name: string
  cue: string
  video: string
  unit: CoreExercise['unit']
  /** The dose is done on each side. */
  ps: boolean
  diff: Difficulty
  diffFa: string
  focus: Focus
  focusFa: string
  /** Slow or still enough for a mental task beside it. */
  b: boolean
  mo: string | null
  doseText: string
  /** In the circuit: the family that was planned, and the place on the ladder that the exercise comes from. */
  slotFam?: FamilyKey
  rung?: number
  rungs?: number
  /** The planned family, when another one stepped in. */
  swapFrom?: FamilyKey | null
  /** The next easier exercise. */
  easier?: ExerciseId | null
  /** The exercise that this one replaced because it was too hard. */
  fromHarder?: ExerciseId
}

type Dosed = Pick<CoreItem, 'id' | 'unit' | 'ps'> & Dose

const sidesOf = ({ ps }: Pick<CoreItem, 'ps'>): number => (ps ? 2 : 1)

/** Seconds that one set takes, with both sides. */
export function itemSeconds(item: Dosed): number {
  const { unit, sec = 0, min = 0, reps = 0, hold = 0 } = item
  if (unit === 'min') return min * 60
  return (unit === 'sec' ? sec : reps * ((EX[item.id].tempo ?? 0) + hold)) * sidesOf(item)
}

export function doseText({ unit, ps, sec, min, reps, hold }: Dosed): string {
  if (unit === 'min') return persianDigits(`${min} دقیقه`)
  const side = ps ? ' هر طرف' : ''
  if (unit === 'sec') return persianDigits(`${sec} ثانیه${side}`)
  const held = hold ? ` (هر تکرار ${hold} ثانیه نگه‌داشتن)` : ''
  return persianDigits(`${reps} تکرار${side}${held}`)
}

/** An exercise with a dose. `change` sets what differs from the exercise's own row. */
export function itemOf(
  id: ExerciseId,
  dose: Dose,
  change: Partial<Pick<CoreItem, 'unit' | 'ps'>> = {},
): CoreItem {
  const { fa, cue, video, unit, ps = false, diff, focus, b = false, mo = null } = EX[id]
  const dosed = { id, unit, ps, ...dose, ...change }
  return {
    fam: famOf(id),
    name: fa,
    cue,
    video,
    diff,
    diffFa: DIFF_FA[diff],
    focus,
    focusFa: FOCUS_FA[focus],
    b,
    mo,
    doseText: doseText(dosed),
    ...dosed,
  }
}

interface Fitting {
  /** Factor of the work. */
  times?: number
  /** Rungs that the ladder was too short for. */
  extra?: number
  /** Most seconds at a time. */
  longest?: number
}

/** An exercise for some seconds of work (minutes for walking), fitted to the person. */
export function workItem(
  id: ExerciseId,
  work: number,
  ap: AgeProfile,
  { times = 1, extra = 0, longest = 90 }: Fitting = {},
): CoreItem {
  const { unit, tempo = 1, hold } = EX[id]
  const w = work * times * (1 + 0.12 * clamp(extra, -2, 3))
  if (unit === 'sec')
    return itemOf(id, { sec: w < 12 ? Math.max(8, round(w)) : clamp(round(w / 5) * 5, 10, longest) })
  if (unit === 'min') return itemOf(id, { min: Math.max(5, round(w * (ap.kid ? 0.6 : ap.older ? 0.9 : 1))) })
  const reps = clamp(round(w / (tempo + (hold ?? 0))), ap.kid ? 3 : 4, 30)
  return itemOf(id, { reps, ...(hold && { hold: ap.kid ? Math.min(5, hold) : hold }) })
}

/** An item of warm-up, cool-down or active recovery: the same for everybody. */
export const plainItem = ([id, amount]: Amount, ap: AgeProfile): CoreItem =>
  workItem(id, amount * (EX[id].unit === 'reps' ? (EX[id].tempo ?? 1) : 1), ap, { longest: 180 })

/** What takes the place of an item that is too hard, with a little less work; null when there is nothing easier. */
export function easierItem(item: CoreItem, record: CoreRecord): CoreItem | null {
  if (!item.easier) return null
  const ap = profileFor(record.cfg.age)
  return {
    slotFam: item.slotFam,
    rung: Math.max(0, (item.rung ?? 0) - 1),
    rungs: item.rungs,
    easier: easierOf(item.easier, record, ap),
    fromHarder: item.id,
    ...workItem(item.easier, itemSeconds(item) / sidesOf(item), ap, { times: 0.85 }),
  }
}
