import type { Player } from '../../frame/programme.ts'
import type { SessionItem } from '../engine/session/items.ts'
import type { HomeSession } from '../engine/session/session.ts'

/** A running session at home, and the steps that it is played in. */

export type HomeStep =
  | { kind: 'item'; sec: string; it: SessionItem }
  | { kind: 'rest'; sec: string; sec2: number; next: SessionItem; roundBreak: boolean }
  /** Asks what was to be remembered. */
  | { kind: 'recall'; sec: string }
  /** The end of a rest day or of its active game; a training day ends with the form. */
  | { kind: 'restdone' }
  | { kind: 'post' }

export interface HomePlayer extends Player<HomeSession, HomeStep> {
  /** Shown before the exercise, to be asked for during it. */
  memo?: readonly string[] | null
}

declare module '../../frame/session/player-state.ts' {
  interface Players {
    tp: HomePlayer
  }
}
