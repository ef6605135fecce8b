import type { ProgrammeSession } from '../../engine/programme-engine.ts'
import { own } from '../glue.ts'
import type { Programme } from '../programme.ts'
import type { Player } from './player-state.ts'

/** What every step begins with. */
export const READY = { phase: 'ready', remain: 0, side: 1, rep: 0, countedAt: null }

/** A session at its first step. */
export const newPlayer = (programme: Programme, S: ProgrammeSession): Player => ({
  S,
  steps: own(programme, 'BuildSteps')(S),
  i: 0,
  ...READY,
  of: own(programme, 'Prog')()!.startedAt,
  startedAt: Date.now(),
  ans: {},
  complete: true,
  ...programme.play.fresh?.(),
})
