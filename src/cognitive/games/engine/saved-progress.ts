/*
 * Loads, repairs and updates what a person has reached in each game. loadProgress reads the whole
 * record and rebuilds the person's games so that the open levels follow from the mastered ones;
 * canPlay and levelState answer from that loaded copy. recordRun loads afresh, changes the copy
 * and writes the whole record back, with other people and unknown games carried along. Loading
 * never writes, so repairs reach the store only with the next recorded run.
 */
import { KEYS } from '../../../frame/stored-keys.ts'
import { clamp, isNum } from '../../../lib/number.ts'
import { isRecord } from '../../../lib/record.ts'
import type { Metrics } from '../../engine/test-description.ts'
import { MASTERY } from '../data/levels.ts'
import { type GameId, isGame, TESTS } from './games.ts'
import { type KeyValueStore, readRecord, writeRecord } from './key-value-store.ts'
import { type LevelEvaluation, NLEVELS } from './level-run.ts'

export const PROGRESS_KEY = KEYS.mindTraining
/** It is left alone; its unlocks do not carry over. */
export const LEGACY_PROGRESS_KEY = KEYS.mindTrainingBefore

export interface LevelCounters {
  runs: number
  passes: number
  /** Passes in a row. */
  streak: number
  fails: number
  /**
   * The first number among errors, false alarms and misses of the latest run; null when it had
   * none of them.
   */
  last_errors: number | null
}

export interface GameProgress {
  /** Levels up to this one are open. */
  highest_unlocked: number
  /** The level that the game offers next. */
  current_level: number
  /** Mastered levels. */
  completed: number[]
  plays: number
  levels: Record<string, LevelCounters>
  /**
   * By level: the latest passed run, or the first failed one as long as there is no pass.
   */
  best: Record<string, { passed: boolean; metrics: Metrics }>
  last: { level: number; passed: boolean; mastered: boolean; at: string } | null
}

export interface UserProgress {
  tests: Record<GameId, GameProgress>
}

export interface MindTrainingProgress {
  v: number
  /**
   * Left unknown because only the loaded person's part is checked; the others pass through as they
   * were stored.
   */
  users: Record<string, unknown>
}

export interface LevelState {
  runs: number
  passes: number
  streak: number
  required: number
  consecutive: boolean
  mastered: boolean
  /** Passes still needed. */
  remaining: number
}

export type RecordRunResult =
  | { ok: false; reason: 'locked' }
  | {
      /** Whether the store took the progress. */
      ok: boolean
      /**
       * Tells the two kinds of ok: false apart: a locked level has a reason, a refused write has
       * none and still brings the progress.
       */
      reason?: undefined
      progress: GameProgress
      level_state: LevelState
      /** This run opened the next level. */
      unlocked: boolean
      /**
       * Also true when a pass meets the requirement on a level mastered before.
       */
      mastered_now: boolean
    }

const isLevel = (level: unknown): level is number =>
  Number.isInteger(level) && clamp(level as number, 1, NLEVELS) === level
/**
 * Unlike count, this converts texts: '2.9' gives 2, while 'x' and 0 give 1, and a level above the
 * highest is cut down to it.
 */
const levelFrom = (stored: unknown, highest: number): number =>
  clamp(Math.floor(Number(stored)) || 1, 1, highest)
const count = (stored: unknown): number => (isNum(stored) && stored > 0 ? Math.floor(stored) : 0)
/**
 * Checks only that the value is a record; the cast promises nothing about its fields, so callers
 * check those themselves.
 */
const recordOr = <T>(stored: unknown, otherwise: T): T => (isRecord(stored) ? (stored as T) : otherwise)

/**
 * Returns a new object that is not yet part of the game; recordRun has to put it there. Unknown
 * stored fields are kept.
 */
function countersOf(game: GameProgress, level: number): LevelCounters {
  const stored: Partial<LevelCounters> = recordOr(game.levels[level], {})
  const { runs, passes, streak, fails, last_errors } = stored
  return {
    ...stored,
    runs: count(runs),
    passes: count(passes),
    streak: count(streak),
    fails: count(fails),
    last_errors: isNum(last_errors) ? last_errors : null,
  }
}

/** A stored game as one can rely on it: open levels follow from mastered ones. */
function repaired(stored: unknown): GameProgress {
  const raw: Partial<Record<keyof GameProgress, unknown>> = recordOr(stored, {})
  const completed = new Set(Array.isArray(raw.completed) ? raw.completed.filter(isLevel) : [])
  let highest = levelFrom(raw.highest_unlocked, NLEVELS)
  const game: GameProgress = {
    ...raw,
    highest_unlocked: highest,
    current_level: levelFrom(raw.current_level, highest),
    completed: [],
    plays: count(raw.plays),
    levels: recordOr(raw.levels, {}),
    best: recordOr(raw.best, {}),
    last: recordOr(raw.last, null),
  }

  // Older rules asked for several passes; one is enough now, also for levels that were passed back then.
  while (countersOf(game, highest).passes >= MASTERY.required) {
    completed.add(highest)
    // Without this stop, ten passed levels would push the highest level to 11.
    if (highest === NLEVELS) break
    game.current_level = ++highest
  }
  // The first level not mastered, counted from 1, caps the stored unlock: with levels 1 and 2
  // mastered, a stored 7 becomes 3.
  let reachable = 1
  while (reachable < NLEVELS && completed.has(reachable)) reachable++
  game.highest_unlocked = Math.min(highest, reachable)
  game.current_level = Math.min(game.current_level, game.highest_unlocked)
  game.completed = [...completed]
  return game
}

/** The whole stored record and the person's part of it, in good order. Writes nothing. */
export function loadProgress(
  st: KeyValueStore,
  uid: string,
): { all: MindTrainingProgress; user: UserProgress } {
  const stored = readRecord(st, PROGRESS_KEY)
  // A stored v replaces the 2 here, which is why recordRun sets it again when writing.
  const all: MindTrainingProgress = { v: 2, ...stored, users: recordOr(stored.users, {}) }
  const user = recordOr<{ tests?: unknown }>(all.users[uid], {})
  const tests = recordOr<Record<string, unknown>>(user.tests, {})
  const games = Object.fromEntries(TESTS.map(id => [id, repaired(tests[id])]))
  // The repaired games come last and replace their stored forms, while entries for unknown ids
  // stay.
  return { all, user: { ...user, tests: { ...tests, ...games } as UserProgress['tests'] } }
}

/**
 * The id is checked first, since the lookup of an unknown game would have no highest level to
 * read.
 */
export const canPlay = (user: UserProgress, id: string, level: number): boolean =>
  isGame(id) && isLevel(level) && level <= user.tests[id].highest_unlocked

function stateOf(game: GameProgress, level: number): LevelState {
  const { runs, passes, streak } = countersOf(game, level)
  const { required, consecutive } = MASTERY
  return {
    runs,
    passes,
    streak,
    required,
    consecutive,
    mastered: game.completed.includes(level),
    remaining: Math.max(0, required - (consecutive ? streak : passes)),
  }
}

export const levelState = (user: UserProgress, id: GameId, level: number): LevelState =>
  stateOf(user.tests[id], level)

/** Takes a judged run into the person's progress; a level that is not open changes nothing. */
export function recordRun(
  st: KeyValueStore,
  uid: string,
  id: string,
  level: number,
  evaluation: Pick<LevelEvaluation, 'passed' | 'metrics'>,
  now = new Date(),
): RecordRunResult {
  const { all, user } = loadProgress(st, uid)
  if (!isGame(id) || !canPlay(user, id, level)) return { ok: false, reason: 'locked' }
  const { passed, metrics } = evaluation
  const game = user.tests[id]

  const counters = countersOf(game, level)
  // Must come before stateOf is called, which reads the counters from the game.
  game.levels[level] = counters
  game.plays++
  // A failed run leaves the offer here, even when higher levels are open.
  game.current_level = level
  counters.runs++
  if (passed) {
    counters.passes++
    counters.streak++
  } else {
    counters.fails++
    counters.streak = 0
  }
  counters.last_errors = [metrics.errors, metrics.false_alarms, metrics.misses].find(isNum) ?? null

  const masteredNow = passed && stateOf(game, level).remaining === 0
  if (masteredNow && !game.completed.includes(level)) game.completed.push(level)
  // The default sort compares texts and would put 10 before 2.
  game.completed.sort((a, b) => a - b)
  // Only the topmost open level can open another, so repeating a lower one never does.
  const unlocked = masteredNow && level === game.highest_unlocked && level < NLEVELS
  if (unlocked) game.highest_unlocked++
  // Taken again because completed may have grown since the first look.
  const state = stateOf(game, level)
  if (passed && state.mastered && level < NLEVELS)
    game.current_level = Math.min(level + 1, game.highest_unlocked)

  game.last = { level, passed, mastered: state.mastered, at: now.toISOString() }
  if (passed || !game.best[level]) game.best[level] = { passed, metrics }

  const ok = writeRecord(st, PROGRESS_KEY, { ...all, v: 2, users: { ...all.users, [uid]: user } })
  return { ok, progress: game, level_state: state, unlocked, mastered_now: masteredNow }
}
