import type { ExerciseId } from '../../data/cues.ts'
import { EX } from '../../data/exercises.ts'
import type { SessionItem } from '../session-item.ts'

/** An exercise that is done once, without a load. */
export function plainItem(id: ExerciseId, how: Partial<SessionItem>): SessionItem {
  const { fa: name, cue, unit } = EX[id]
  return { exercise: id, id, name, cue, unit, sets: 1, rest: 0, ...how }
}

/** A stretch for the end. */
export const cool = (id: ExerciseId, seconds: number): SessionItem =>
  plainItem(id, { dose: seconds, perSide: !!EX[id].per_side, tpr: 1 })
