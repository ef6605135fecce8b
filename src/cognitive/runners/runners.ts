import type { TestId } from '../engine/protocol.ts'
import type { RunnerOutput } from './frame/run.ts'
import { runC05 } from './tests/flanker.ts'

/** Gives each test on the open stage. Stored tests without a runner are dropped. */
export const RUNNERS: Partial<Record<TestId, () => Promise<RunnerOutput>>> = {
  C05: runC05,
}
