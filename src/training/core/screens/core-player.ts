import { ops } from '../../../frame/ops.ts'
import type { Player, Step } from '../../frame/programme.ts'
import type { ExerciseId } from '../data/exercises.ts'
import type { CoreItem } from '../engine/session/items.ts'
import type { ActiveDay, CircuitDay } from '../engine/session/session.ts'

/** One exercise of a session. */
export interface ItemStep extends Step {
  kind: 'item'
  it: CoreItem
  /** Place in the circuit, from 0, and the round, from 1. */
  slot?: number
  round?: number
  /** An interval at the end of the session. */
  fin?: true
}

export interface CorePlayer extends Player<CircuitDay | ActiveDay> {
  done: ExerciseId[]
  skipped: ExerciseId[]
  /** Skipped because they hurt. */
  painItems: ExerciseId[]
  /** Exercises that were too hard, as the session had planned them. */
  easier: ExerciseId[]
}

export const player = (): CorePlayer => ops.state.abPlay as CorePlayer

/** The exercises of one round as they are now; none on a day of active recovery. */
export const circuitOf = ({ S }: Pick<CorePlayer, 'S'>): CoreItem[] => (S.kind === 'train' ? S.main : [])

/** Adds an exercise to a list that holds each once. */
export function note(list: ExerciseId[], id: ExerciseId): void {
  if (!list.includes(id)) list.push(id)
}
