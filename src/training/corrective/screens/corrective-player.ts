import type { Player } from '../../frame/programme.ts'
import type { ExerciseId } from '../data/exercises.ts'
import type { SessionItem } from '../engine/session/items.ts'
import type { CorrectiveSession } from '../engine/session/session.ts'

/** A running session of corrective exercises, and the steps that it is played in. */

export type CorrectiveStep =
  | { kind: 'item'; sec: string; it: SessionItem; setNo: number }
  | { kind: 'rest'; sec2: number; next: SessionItem }
  | { kind: 'post' }

export interface CorrectivePlayer extends Player<CorrectiveSession, CorrectiveStep> {
  /** Exercises of which at least one set was finished. */
  done: ExerciseId[]
  skipped: ExerciseId[]
  /** Skipped because they hurt. */
  painItems: ExerciseId[]
}

declare module '../../frame/session/player-state.ts' {
  interface Players {
    cx: CorrectivePlayer
  }
}
