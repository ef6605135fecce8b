import { LEVELS } from '../data/levels.ts'
import { ATTEMPTS_KEY, nextAttempt, RESEARCH_ATTEMPTS } from './attempts.ts'
import { TESTS } from './games.ts'
import { evaluate, levelConfig, mastery, masteryText, NLEVELS, ruleText, VERSION } from './level-run.ts'
import {
  canPlay,
  LEGACY_PROGRESS_KEY,
  levelState,
  loadProgress,
  PROGRESS_KEY,
  recordRun,
} from './saved-progress.ts'

/** Six games of ten levels: their rules, and how far each person has come. */
export const MindTraining = {
  VERSION,
  NLEVELS,
  RESEARCH_ATTEMPTS,
  TESTS,
  LEVELS,
  PROGRESS_KEY,
  LEGACY_PROGRESS_KEY,
  ATTEMPTS_KEY,
  levelConfig,
  evaluate,
  ruleText,
  mastery,
  masteryText,
  loadProgress,
  canPlay,
  levelState,
  recordRun,
  nextAttempt,
}
