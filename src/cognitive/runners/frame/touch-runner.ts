import { sum } from '../../../lib/number.ts'
import type { TestId } from '../../engine/protocol.ts'
import type { RunMeta } from '../../engine/test-description.ts'
import { onEveryFrame, show } from './display.ts'
import { type Introduction, instructions, readyForMain } from './instructions.ts'
import { brief, type Config, cfgOf, ctl, type RunnerOutput } from './run.ts'
import {
  area,
  type Comment,
  clearArea,
  countEveryTap,
  feedback,
  ignoreInterruptions,
  pause,
  progress,
  watchForInterruptions,
} from './stage.ts'
import { type TapResult, waitTap } from './touch.ts'

/**
 * What one test is to the frame that runs it: its blocks of trials, and how one trial looks and is answered. The
 * frame does the rest: instructions, practice, the way to the main part, records, progress, comments and exit.
 */
export interface TouchTest<Id extends TestId, Trial, Answer extends object> {
  blocks(cfg: Config<Id>): Block<Trial>[]
  /** Builds what a block shows, once, so that a trial only has to switch it; then gives the trials. */
  scene(cfg: Config<Id>, practice: boolean): Scene<Trial, Answer>
}

export interface Block<Trial> {
  practice?: boolean
  /** Shown before the block. A main block without one is announced by a banner after the practice. */
  introduction?: Introduction
  /** The main part follows the practice without a banner. */
  unannounced?: boolean
  trials: readonly Trial[]
}

export interface Scene<Trial, Answer> {
  /** Runs one trial; null when the block is over before its list. */
  trial(trial: Trial): Promise<Outcome<Answer> | null>
  /** The test moves the progress bar itself. */
  ownProgress?: boolean
  /** Runs at the end of the block, whatever ended it; what it gives is stored beside the trials. */
  end?(): RunMeta | undefined
}

export interface Outcome<Answer> {
  /** Usually one; a trial with several attempts has one for each. */
  records: readonly Answer[]
  /** Said to the person afterwards. */
  comment?: Comment | false
  /** Milliseconds of rest afterwards. */
  rest?: number
}

/** Makes the runner of a test. */
export const runnerOf =
  <Id extends TestId, Trial, Answer extends object>(id: Id, test: TouchTest<Id, Trial, Answer>) =>
  async (): Promise<RunnerOutput> => {
    const cfg = cfgOf(id)
    const blocks = test.blocks(cfg)
    const mainTrials = sum(blocks.map(({ practice, trials }) => (practice ? 0 : trials.length)))
    const output = { trials: [] as Record<string, unknown>[], meta: {} as RunMeta }
    let done = 0

    for (const [i, { practice = false, introduction, unannounced, trials }] of blocks.entries()) {
      if (introduction) await instructions(introduction)
      else if (!practice && blocks[i - 1]?.practice && (!unannounced || document.hidden)) await readyForMain()
      if (practice && brief()) continue

      clearArea()
      const scene = test.scene(cfg, practice)
      countEveryTap(true)
      if (!practice) watchForInterruptions()
      try {
        for (const trial of trials) {
          ctl.check()
          const outcome = await scene.trial(trial)
          ctl.check()
          if (!outcome) break
          output.trials.push(...outcome.records.map(record => ({ practice, ...record })))
          if (!practice && !scene.ownProgress) progress(++done, mainTrials)
          if (outcome.comment) await feedback(...outcome.comment)
          if (outcome.rest) await pause(outcome.rest)
        }
        ctl.check()
      } finally {
        countEveryTap(false)
        ignoreInterruptions()
        Object.assign(output.meta, scene.end?.())
      }
      clearArea()
    }
    return output
  }

export interface Question {
  /** Where a touch counts; the whole area unless told otherwise. */
  on?: HTMLElement
  /** Which touches there count. */
  filter?(event: Event): boolean
  /** Milliseconds from the onset in which an answer counts. */
  within: number
  /** Draws a moving stimulus, with every frame. */
  move?(elapsed: number): void
}

export type Reply = { onset: number; rt: number; tap: TapResult } | { onset: number; rt: null; tap: null }

/** Waits for the answer to what has been on screen since the onset. One that comes too late is none. */
export async function answerSince(
  onset: number,
  { on = area(), filter, within, move }: Question,
): Promise<Reply> {
  const stop = move && onEveryFrame(() => move(performance.now() - onset))
  const tap = await waitTap(on, within - (performance.now() - onset), filter, onset)
  stop?.()
  ctl.check()
  const rt = tap && tap.t - onset
  return tap && rt !== null && rt <= within ? { onset, rt, tap } : { onset, rt: null, tap: null }
}

/** Shows a stimulus with the next frame and waits for the answer to it. */
export const answerTo = async (appear: () => void, question: Question): Promise<Reply> =>
  answerSince(await show(appear), question)
