import { ops } from '../../../frame/ops.ts'
import type { Player } from '../../frame/programme.ts'
import type { ExerciseId } from '../data/cues.ts'
import type { LoadType } from '../data/exercises.ts'
import type { GymRecord, SetLog } from '../engine/progress-record.ts'
import type { LiftItem, SessionItem } from '../engine/session/items.ts'
import type { GymSession } from '../engine/session/session.ts'

/** A running session at the gym, with the sets that were logged in it. */

/** One set as it was done; one by the clock has only seconds. */
export type LoggedSet = SetLog & { sec?: number }

export interface TimedStep {
  kind: 'timed'
  sec: string
  it: SessionItem
  optional: boolean
}

export interface SetStep {
  kind: 'set'
  sec: string
  it: LiftItem
  setNo: number
}

export interface RestStep {
  kind: 'rest'
  sec2: number
  /** Null where nothing follows but the end. */
  next: LiftItem | null
  roundBreak: boolean
}

export type GymStep = TimedStep | SetStep | RestStep | { kind: 'post' }

export interface GymPlayer extends Player<GymSession, GymStep> {
  /** By the exercise that was really done. */
  logs: Partial<Record<ExerciseId, LoggedSet[]>>
  /** What stands in the place of an exercise until the session is over. */
  swapped: Partial<Record<ExerciseId, LiftItem>>
  /** The set that is being logged; empty until its page was drawn. */
  cur: SetLog
  swapOpen?: boolean
  /** A logged set that is being put right, and the step and rest to go back to. */
  fixing?: { index: number; from: number; remain: number } | null
}

declare module '../../frame/session/player-state.ts' {
  interface Players {
    gy: GymPlayer
  }
}

export const player = (): GymPlayer => ops.state.gyPlay!
export const record = (): GymRecord => ops.gyProg() as GymRecord

/** An item of the session, or what was chosen in its place. */
export const shown = <I extends SessionItem>(it: I, { swapped }: Pick<GymPlayer, 'swapped'>): I =>
  (swapped[it.id] as unknown as I | undefined) ?? it

/** The exercise of the present set as it was planned, and as it is done. */
export function planned(): LiftItem {
  const step = ops.gyCur()
  if (step.kind !== 'set') throw new Error(`no set: ${step.kind}`)
  return step.it
}
export const current = (): LiftItem => shown(planned(), player())

export const runsByClock = ({ unit }: SessionItem): boolean => unit !== 'reps'

const WEIGHED: ReadonlySet<LoadType> = new Set(['bb', 'db1', 'db2', 'mach', 'cable', 'kb', 'mb', 'bwplus'])
/** Whether a load is entered with every set. */
export const isWeighed = ({ load }: LiftItem): boolean => WEIGHED.has(load)
