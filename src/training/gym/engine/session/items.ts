import { onlyModerate } from '../../../engine/moderate.ts'
import type { ExerciseId } from '../../data/cues.ts'
import type { Range } from '../../data/doses.ts'
import { EX, type Exercise, type LoadType } from '../../data/exercises.ts'
import type { Pattern } from '../../data/patterns.ts'
import type { DayLabel } from '../../data/splits.ts'
import type { Role } from '../../data/templates.ts'
import { bandOf } from '../age-profile.ts'
import { hurts } from '../exercise-choice.ts'
import type { GymRecord } from '../progress-record.ts'

/** One exercise of a session as it is shown and done. Warm-up, cardio and stretches have no more than this. */
export interface SessionItem {
  exercise: ExerciseId
  id: ExerciseId
  name: string
  cue: string
  unit: Exercise['unit']
  sets: number
  /** Seconds after each set. */
  rest: number
  perSide?: boolean
  /** Seconds of one repetition. */
  tpr?: number
  reps?: Range | null
  repsTarget?: number | null
  /** Repetitions in reserve. */
  rir?: number | null
  /** Seconds of one set. */
  dose?: number
  minutes?: number
  /** How hard the minutes are. */
  protocol?: string
}

/** A warm-up set of a main lift; `pct` is its share of the load in per cent. */
export interface RampSet {
  kg: number | null
  pct: number | null
  reps: number
}

/** What the session gives an item besides its dose. */
interface Place {
  dup?: DayLabel
  order?: number
  /** What is less important has a higher number. */
  priority?: number
  tag?: SlotTag
  tip?: string
  /** The main lift that older people lift fast. */
  powerTempo?: boolean
  /** Letter of a pair that is done in turn, and whether the item is its first. */
  superset?: string
  supersetLead?: boolean
  /** The exercise that stood here at first. */
  swappedFrom?: ExerciseId
}

export type SlotTag = 'power' | 'sport' | 'balance' | 'fill'

/** An exercise with sets, repetitions and load. */
export interface LiftItem extends SessionItem, Place {
  en: string
  pat: Pattern
  role: Role
  roleFa: string
  power: boolean
  iso: boolean
  spot: boolean
  load: LoadType
  inc: number | null
  muscles: Exercise['m']
  alts: { id: ExerciseId; name: string }[]
  /** Kilograms; null when the person chooses them or there are none. */
  kg: number | null
  /** Share of the one-repetition maximum in per cent. */
  pct: number | null
  loadSrc: 'power' | 'e1rm' | 'self' | 'bwplus' | null
  ramp: RampSet[]
}

/** An exercise that is done once, without a load. */
export function plainItem(id: ExerciseId, how: Partial<SessionItem>): SessionItem {
  const { fa: name, cue, unit } = EX[id]
  return { exercise: id, id, name, cue, unit, sets: 1, rest: 0, ...how }
}

/** The stretches at the end, without those that strain a sore region. */
export const cooldownOf = (record: GymRecord, ...ids: ExerciseId[]): SessionItem[] =>
  ids
    .filter(id => !hurts(id, record))
    .map(id => plainItem(id, { dose: 30, perSide: !!EX[id].per_side, tpr: 1 }))

const WALK = { name: 'پیاده‌روی تند', cue: 'تند راه بروید؛ کفش مناسب بپوشید و روی سطحی صاف تمرین کنید.' }

/** How an exercise is told; nobody hears of a skipping rope who should not jump. */
export function cardioWords(id: ExerciseId, record: GymRecord): Pick<SessionItem, 'name' | 'cue'> {
  const walks =
    record.cfg.lowImpact || onlyModerate(record) || bandOf(record).id === 'OA' || hurts('G62', record)
  return id === 'G64' && walks ? WALK : { name: EX[id].fa, cue: EX[id].cue }
}
