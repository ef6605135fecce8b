import { ops } from '../../../frame/ops.ts'
import type { Player } from '../../frame/programme.ts'
import type { ExerciseId } from '../data/exercises.ts'
import type { CoreItem } from '../engine/session/items.ts'
import type { CoreSession } from '../engine/session/session.ts'

/** One exercise of a session. */
export interface ItemStep {
  kind: 'item'
  sec: string
  it: CoreItem
  /** Place in the circuit, from 0, and the round, from 1. */
  slot?: number
  round?: number
  /** An interval at the end of the session. */
  fin?: true
}

export interface RestStep {
  kind: 'rest'
  sec: string
  sec2: number
  /** What it leads to: a place in the circuit, or an item of the intervals. */
  nextSlot?: number
  nextFin?: number
}

export type CoreStep = ItemStep | RestStep | { kind: 'post' }

export interface CorePlayer extends Player<CoreSession, CoreStep> {
  done: ExerciseId[]
  skipped: ExerciseId[]
  /** Skipped because they hurt. */
  painItems: ExerciseId[]
  /** Exercises that were too hard, as the session had planned them. */
  easier: ExerciseId[]
}

declare module '../../frame/session/player-state.ts' {
  interface Players {
    ab: CorePlayer
  }
}

export const player = (): CorePlayer => ops.state.abPlay!

/** The exercises of one round as they are now; none on a day of active recovery. */
export const circuitOf = ({ S }: Pick<CorePlayer, 'S'>): CoreItem[] => (S.kind === 'train' ? S.main : [])
