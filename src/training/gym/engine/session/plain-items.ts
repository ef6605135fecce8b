import type { ExerciseId } from '../../data/cues.ts'
import { EX } from '../../data/exercises.ts'
import { loadsAny, regionsOf } from '../exercise-choice.ts'
import type { GymRecord } from '../progress-record.ts'
import type { SessionItem } from './items.ts'

/** An exercise that is done once, without a load. */
export function plainItem(id: ExerciseId, how: Partial<SessionItem>): SessionItem {
  const { fa: name, cue, unit } = EX[id]
  return { exercise: id, id, name, cue, unit, sets: 1, rest: 0, ...how }
}

/** The stretches at the end, without those that strain a sore region. */
export const cooldownOf = (record: GymRecord, ...ids: ExerciseId[]): SessionItem[] =>
  ids
    .filter(id => !loadsAny(EX[id], regionsOf(record)))
    .map(id => plainItem(id, { dose: 30, perSide: !!EX[id].per_side, tpr: 1 }))
