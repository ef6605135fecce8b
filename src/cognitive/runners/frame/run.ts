import { CONFIG } from '../../data/test-parameters.ts'
import type { TestId } from '../../engine/protocol.ts'
import type { RunMeta } from '../../engine/test-description.ts'
import { levelConfig } from '../../games/engine/level-run.ts'

/** What a test hands over when it is done; it stores nothing itself. */
export interface RunnerOutput {
  /** Practice included, in the order of the run. */
  trials: Record<string, unknown>[]
  meta?: RunMeta
}

/** The test that is running. Whoever starts a test sets all of it before the stage opens. */
export const run = {
  id: null as TestId | null,
  /** Level of a mind game; null for an assessment. */
  level: null as number | null,
  /** The one reminder card of a higher level has been shown. */
  briefShown: false,
  /** Age of the person; small children get one of the tests in another form. */
  participant: { ageYears: null as number | null, ageMonths: 0 },
}

/** Levels above the first show a reminder in place of instructions and practice. */
export const brief = (): boolean => run.level !== null && run.level > 1

export type Config<Id extends TestId> = (typeof CONFIG)[Id]

/** The parameters that a test runs with: its own, or those of the level. */
export const cfgOf = <Id extends TestId>(id: Id): Config<Id> =>
  run.level === null ? CONFIG[id] : levelConfig(id, run.level, CONFIG[id])

/** Thrown to end a run that the person left; told from a real failure by identity. */
export const ABORT = { abort: true } as const

export const ctl = {
  /** The person pressed the exit. */
  aborted: false,
  /** The page was hidden or the window changed its size in the main part. The run goes on, its result counts less. */
  interrupted: false,
  /** Ends the wait that is pending, so that the exit works at once. */
  _cancel: undefined as (() => void) | undefined,
  check(): void {
    if (ctl.aborted) throw ABORT
  },
}
