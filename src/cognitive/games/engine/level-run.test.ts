/*
 * Runs hand-made trial lists through the evaluation and checks the decision, the metrics and the
 * rule text. Small builders make records with just the fields a judge reads, and a table combines
 * them into runs that lie on or next to a limit. The remaining tests cover the stored rule, the
 * merging of a level into the parameters of a test, and the errors for ids and levels that do not
 * exist.
 */
import { expect, test } from 'vitest'
import { CONFIG } from '../../data/test-parameters.ts'
import { TRAINING } from '../../engine/protocol.ts'
import { type GameId, TESTS } from './games.ts'
import { evaluate, levelConfig, ruleText } from './level-run.ts'

type Trials = Record<string, unknown>[]
/**
 * Spreads the trial anew for each record, so no two records are the same object.
 */
const many = (count: number, trial: Record<string, unknown>): Trials =>
  Array.from({ length: count }, () => ({ ...trial }))

/**
 * A null rt stands for a time-out, which is judged as a slow answer.
 */
const fast = (rt: unknown, count: number) => many(count, { rt })
/**
 * One record that comes on top of the answers and does not replace one.
 */
const early = many(1, { rt: null, anticipation: true })
/**
 * A null rt makes a go trial without a response, which lowers the hit rate.
 */
const go = (rt: number | null, count: number) => many(count, { type: 'go', responded: rt !== null, rt })
const noGo = (responded: boolean, count: number) => many(count, { type: 'nogo', responded, rt: null })
/**
 * The first hit comes one step after 1000, so together with `onset` 15 hits give 15 intervals, all
 * equal to `step`.
 */
const taps = (hits: number, step: number): Trials =>
  Array.from({ length: hits }, (_, i) => ({ hit: true, t: 1000 + step * (i + 1) }))
/**
 * The time lies before the first hit in the runs below; it must not matter, as the judge takes
 * times from hits alone.
 */
const missed = (count: number) => many(count, { hit: false, t: 1100 })
/**
 * A null error is a trial without a tap, that is, a miss.
 */
const arrivals = (error: number | null, count: number) => many(count, { error })
const mixed = (correct: boolean, rt: number | null, count: number) =>
  many(count, { block: 'mixed', correct, rt })
/**
 * Two targets fit level 1; at level 3, which has three, the same rounds must not count.
 */
const rounds = (allCorrect: boolean, count: number, nTargets = 2) => many(count, { allCorrect, nTargets })
const onset = { firstOnset: 1000 }

// biome-ignore format: table
const RUNS: [what: string, GameId, level: number, Trials, passed: boolean, metrics?: object, meta?: object][] = [
  ['the deadline itself is in time', 'C01', 1, [...fast(500, 12), ...fast(501, 3)], true, { within_deadline: 12, share_within: 0.8, n: 15 }],
  ['one answer too slow', 'C01', 1, [...fast(500, 11), ...fast(501, 4)], false, { share_within: 0.733 }],
  ['a time-out is a slow answer', 'C01', 5, [...fast(300, 17), ...fast(null, 3)], true, { n: 20, median_rt_ms: 300 }],
  ['16 of 20 are too few', 'C01', 5, [...fast(300, 16), ...fast(400, 4)], false],
  ['16 of 18 are needed', 'C01', 4, [...fast(300, 15), ...fast(400, 3)], false],
  ['16 of 18 are enough', 'C01', 4, [...fast(300, 16), ...fast(400, 2)], true],
  ['one early touch may happen', 'C01', 1, [...fast(300, 15), ...early], true, { anticipations: 1, n: 15 }],
  ['from level 7 on none may', 'C01', 7, [...fast(300, 20), ...early], false],
  ['a run cut short', 'C01', 1, fast(300, 14), false],
  ['practice does not count', 'C01', 1, [...fast(300, 15), ...many(2, { rt: 900, practice: true })], true, { n: 15 }],
  ['interrupted', 'C01', 1, fast(300, 15), false, { share_within: 1 }, { interrupted: true }],
  ['17 of 20 and 3 of 10', 'C03', 1, [...go(900, 17), ...go(null, 3), ...noGo(true, 3), ...noGo(false, 7)], true, { hit_rate: 0.85, fa_rate: 0.3, false_alarms: 3 }],
  ['2 of 9 red ones', 'C03', 3, [...go(520, 26), ...noGo(true, 2), ...noGo(false, 7)], true, { fa_rate: 0.222, go_median_rt_ms: 520 }],
  ['3 of 9 red ones', 'C03', 3, [...go(500, 26), ...noGo(true, 3), ...noGo(false, 6)], false],
  ['too slow from level 3 on', 'C03', 3, [...go(521, 26), ...noGo(false, 9)], false],
  ['no answer at all', 'C03', 3, [...go(null, 26), ...noGo(false, 9)], false, { hit_rate: 0, go_median_rt_ms: null }],
  ['the first target counts from its onset', 'C10', 1, [...taps(15, 900), ...missed(3)], true, { hits: 15, errors: 3, median_interval_ms: 900 }, onset],
  ['one tap too many', 'C10', 1, [...taps(15, 900), ...missed(4)], false, {}, onset],
  ['without onset one interval less', 'C10', 1, [{ hit: true, t: 9000 }, { hit: true, t: 9700 }], false, { median_interval_ms: 700 }],
  ['early and late', 'C13', 1, [...arrivals(-150, 6), ...arrivals(150, 5), ...arrivals(null, 1)], true, { misses: 1, ae_ms: 150, ce_ms: -13.636 }],
  ['no tap at all', 'C13', 1, arrivals(null, 12), false, { ae_ms: null, ce_ms: null, misses: 12 }],
  ['one round too few', 'C13', 5, arrivals(10, 14), false],
  ['no limit for the time yet', 'C11', 1, [...mixed(true, 3900, 13), ...mixed(false, 500, 3), ...many(3, { block: 'pure', correct: false })], true, { n: 16, accuracy: 0.813, errors: 3, median_rt_ms: 3900 }],
  ['correct answers without a time', 'C11', 3, mixed(true, null, 20), false, { accuracy: 1, median_rt_ms: null }],
  ['17 of 20 cards', 'C11', 3, [...mixed(true, 1400, 17), ...mixed(false, 300, 3)], true, { accuracy: 0.85 }],
  ['5 of 6 rounds', 'C09', 1, [...rounds(true, 5), ...rounds(false, 1)], true, { all_correct: 5, targets: 2, speed: 0.15 }],
  ['rounds with fewer targets', 'C09', 3, rounds(true, 6), false, { all_correct: 0 }],
  ['nothing recorded', 'C09', 1, [], false, { n: 0, all_correct: 0 }],
]
// Rows without metrics compare with an empty object, which matches anything. Expected metrics are
// rounded to three places, so 11 of 15 is written 0.733.
test.each(RUNS)('%s (%s, level %i)', (_, id, level, trials, passed, metrics = {}, meta = {}) => {
  const evaluation = evaluate(id, level, trials, meta)
  expect(evaluation.metrics).toMatchObject(metrics)
  expect(evaluation).toMatchObject({ test_id: id, level, passed, engine: '2.1.0' })
  // The text in the result must be the one people could read before the run.
  expect(evaluation.rule_text).toBe(ruleText(id, level))
})

// An empty run is enough, because the rule comes from the level and not from the trials.
test('the rule travels with the result', () => {
  expect(evaluate('C10', 10, []).rule).toEqual({
    maxMedianIntervalMs: 440,
    maxErrors: 0,
    mastery: { required: 1, consecutive: false },
  })
})

test('people read the rule of a level before they start', () => {
  expect(ruleText('C01', 1)).toBe('دست‌کم ۸۰٪ از ۱۵ پاسخ کمتر از ۵۰۰ میلی‌ثانیه و حداکثر ۱ لمس زودهنگام')
  // An id that is not a game gives an empty text, where levelConfig and evaluate throw.
  expect(ruleText('C05', 1)).toBe('')
})

test('a level replaces only what it names', () => {
  // A copy taken beforehand, to show at the end that merging left the shared parameters alone.
  const base = structuredClone(CONFIG.C13)
  const config = levelConfig('C13', 4, CONFIG.C13)
  expect(config).toEqual({
    ...base,
    travelMs: { slow: 1800, med: 1200, fast: 800 },
    perSpeed: 4,
    travelJitter: 0.1,
  })
  // Writes into a nested object. Without a deep copy the 1 would land in the level table, and the
  // next call would no longer return 1800.
  config.travelMs.slow = 1
  expect(levelConfig('C13', 4, CONFIG.C13).travelMs.slow).toBe(1800)
  expect(CONFIG.C13).toEqual(base)
  // Without base parameters only the values of the level remain.
  expect(levelConfig('C10', 1)).toEqual({ targets: 15, cols: 3, rows: 4 })
  // Compares the order as well, so the keys of LEVELS have to stand in the same order as TRAINING.
  expect(TESTS).toEqual(TRAINING)
})

// 'constructor' is a name every object inherits. Levels 0, 11 and 1.5 lead to the indices -1, 10
// and 0.5, where no row stands.
test.each([
  ['C05', 1],
  ['constructor', 1],
  ['C01', 0],
  ['C01', 11],
  ['C01', 1.5],
])('there is no level %s:%s', (id, level) => {
  expect(() => levelConfig(id, level, {})).toThrow(`invalid level ${id}:${level}`)
  // evaluate checks the id before the level, so an unknown id gets a message of its own.
  expect(() => evaluate(id, level, [])).toThrow(id === 'C01' ? 'invalid level' : `not a training test: ${id}`)
})
