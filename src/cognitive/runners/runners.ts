import type { TestId } from '../engine/protocol.ts'
import { runC08 } from './assessment/block-span.ts'
import { runC16 } from './assessment/card-sort.ts'
import { runC05 } from './assessment/flanker.ts'
import { runC15 } from './assessment/time-wall.ts'
import { runC14 } from './assessment/trail-making.ts'
import type { RunnerOutput } from './frame/run.ts'
import { runC10 } from './games/aimed-tapping.ts'
import { runC13 } from './games/arrival-timing.ts'
import { runC02 } from './games/cued-choice.ts'
import { runC03 } from './games/go-no-go.ts'
import { runC09 } from './games/object-tracking.ts'
import { runC11 } from './games/rule-switching.ts'
import { runC01 } from './games/simple-reaction.ts'

/** Gives each test on the open stage. Stored tests without a runner are dropped. */
export const RUNNERS: Record<TestId, () => Promise<RunnerOutput>> = {
  C01: runC01,
  C02: runC02,
  C03: runC03,
  C05: runC05,
  C08: runC08,
  C10: runC10,
  C13: runC13,
  C09: runC09,
  C11: runC11,
  C14: runC14,
  C15: runC15,
  C16: runC16,
}
