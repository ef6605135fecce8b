/*
 * Connects the level tables with the judges of the games. Before a run it supplies the merged
 * parameters and the rule text; afterwards it cleans the raw trials, has the game judge them and
 * packs the decision, metrics and rule into one result. Ids and levels without a row throw, except
 * that the rule text of an unknown id is empty.
 */
import { isNum, round } from '../../../lib/number.ts'
import { isRecord } from '../../../lib/record.ts'
import type { Metrics, RunMeta } from '../../engine/test-description.ts'
import { LEVELS, MASTERY } from '../data/levels.ts'
import { GAMES, type GameId, isGame, type Level } from './games.ts'

/**
 * Goes into every evaluation as `engine`, and the tests expect this exact value.
 */
export const VERSION = '2.1.0'
/**
 * levelOf goes by the length of the tables, not by this number, so both have to change together.
 */
export const NLEVELS = 10

export interface LevelEvaluation {
  test_id: GameId
  level: number
  passed: boolean
  metrics: Metrics
  rule: Record<string, unknown>
  rule_text: string
  engine: string
}

function levelOf<Id extends GameId>(id: Id, level: number): Level<Id> {
  // Levels count from 1, rows from 0. Level 0, 11 or 1.5 finds nothing and ends in the error
  // below.
  const found = (LEVELS[id] as Level<Id>[])[level - 1]
  if (!found) throw new Error(`invalid level ${id}:${level}`)
  return found
}

/** The parameters under which a level runs: those of the test, with what the level changes. */
export function levelConfig<Config extends object>(id: string, level: number, base?: Config): Config {
  if (!isGame(id)) throw new Error(`invalid level ${id}:${level}`)
  // The level wins over the base, one top-level key at a time, so a nested object such as travelMs
  // is replaced whole. The deep copy lets callers change the result without touching LEVELS or the
  // base; it also means the base must hold plain data, as structuredClone throws on functions.
  return structuredClone({ ...base, ...levelOf(id, level).cfg }) as Config
}

const textOf = <Id extends GameId>(id: Id, level: number): string => GAMES[id].rule(levelOf(id, level))

/** What a run must reach, as people read it before they start. */
export const ruleText = (id: string, level: number): string => (isGame(id) ? textOf(id, level) : '')

export const mastery = (_level: number): typeof MASTERY => MASTERY
/**
 * The wording, one completion, has to agree with `required` in MASTERY.
 */
export const masteryText = (_level: number): string => 'یک بار تکمیل این مرحله'

function judge<Id extends GameId>(id: Id, level: number, trials: unknown, meta: unknown): LevelEvaluation {
  const rules = levelOf(id, level)
  // Anything but an array counts as an empty run, which fails because its number of trials is
  // wrong.
  const records = Array.isArray(trials) ? trials.filter(isRecord) : []
  // Only an exact true marks practice; a record without the field is a main trial.
  const main = records.filter(trial => trial.practice !== true)
  const run: RunMeta = isRecord(meta) ? meta : {}
  const { metrics, passed } = GAMES[id].judge(main, rules, run)
  // Rounding comes after the decision, so 0.8125 is stored as 0.813 but was judged unrounded. An
  // interrupted run fails even if its trials would pass.
  return {
    test_id: id,
    level,
    passed: passed && run.interrupted !== true,
    metrics: Object.fromEntries(Object.entries(metrics).map(([key, x]) => [key, isNum(x) ? round(x, 3) : x])),
    rule: { ...rules.pass, mastery: rules.mastery },
    rule_text: textOf(id, level),
    engine: VERSION,
  }
}

/** Judges a finished run of a game against the rule of its level. */
export function evaluate(id: string, level: number, trials: unknown, meta?: unknown): LevelEvaluation {
  // Besides rejecting unknown ids, this narrows the string to a GameId, which judge needs to pair
  // a game with its own rows.
  if (!isGame(id)) throw new Error(`not a training test: ${id}`)
  return judge(id, level, trials, meta)
}
