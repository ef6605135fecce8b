import { storageFailure } from '../../frame/device/storage-notice.ts'
import { recordStore } from '../../lib/store.ts'
import { CONFIG } from '../data/test-parameters.ts'
import { protocolId, VERSION } from '../engine/protocol.ts'
import { type AttemptInfo, nextAttempt } from '../games/engine/attempts.ts'
import type { GameId } from '../games/engine/games.ts'
import {
  evaluate,
  type LevelEvaluation,
  levelConfig,
  VERSION as TRAINING_VERSION,
} from '../games/engine/level-run.ts'
import { type GameProgress, type LevelState, recordRun } from '../games/engine/saved-progress.ts'
import { MODULE_VERSION } from '../session/cognitive-session.ts'
import { session, userId } from '../session/current-session.ts'
import { completion, type FinishedRun, sendRun } from './finished-run.ts'
import { logPractice } from './practice-log.ts'

/** A level run of a mind game, judged and recorded. */
export interface LevelResult {
  id: GameId
  level: number
  ev: LevelEvaluation
  progress: GameProgress
  attempt: AttemptInfo
  ls: LevelState
  /** The page was hidden or resized, so the run does not count, whatever its numbers say. */
  interrupted: boolean
  /** This run opened the next level. */
  unlocked: boolean
  /** The store took the progress; if not, none of it holds beyond this visit. */
  stored: boolean
}

/** The last finished level of this visit. */
export let lastTrain: LevelResult | null = null
export const forgetLastLevel = (): void => {
  lastTrain = null
}

/** Judges and records a level run; false when the level was not open. */
export function finishTraining(id: GameId, level: number, run: FinishedRun, started: string): boolean {
  const user = userId()
  const ev = evaluate(id, level, run.trials, run.meta)
  const recorded = recordRun(recordStore, user, id, level, ev)
  if (recorded.reason) return false
  const { ok, progress, level_state: ls, unlocked } = recorded
  if (!ok) storageFailure()

  const attempt = nextAttempt(recordStore, user, id)
  const finished_at = new Date().toISOString()
  const { passed, metrics } = ev
  const { attempt_no, research_eligible } = attempt
  const { interrupted } = run.meta
  if (research_eligible)
    sendRun({
      context: 'mind_training',
      test_id: id,
      level,
      level_config: levelConfig(id, level, CONFIG[id]),
      pass_rule: ev.rule,
      passed,
      metrics,
      level_state: ls,
      level_mastered: ls.mastered,
      unlocked_next: unlocked,
      attempt_no,
      research_eligible,
      test_version: `${protocolId(id)}|mt${TRAINING_VERSION}`,
      completion: completion(run),
      module_version: MODULE_VERSION,
      engine_version: VERSION,
      training_version: TRAINING_VERSION,
      started_at: started,
      finished_at,
      device: session.device,
      meta: run.meta,
      trials: run.trials,
    })
  else
    logPractice({
      context: 'mind_training',
      test_id: id,
      level,
      attempt_no,
      passed,
      finished_at,
      metrics,
      interrupted,
    })
  lastTrain = { id, level, ev, progress, attempt, ls, interrupted, unlocked, stored: ok }
  return true
}
