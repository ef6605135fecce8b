import { describe, expect, test } from 'vitest'
import { FLAG_TEXT } from '../data/flag-text.ts'
import { CONFIG } from '../data/test-parameters.ts'
import type { TestId } from './protocol.ts'
import { sampleRun, spanTrial } from './sample-runs.fixture.ts'
import { score } from './score.ts'

type Trial = Record<string, unknown>
const repeat = (count: number, trial: Trial) => Array.from({ length: count }, () => ({ ...trial }))

/** The sample run of a test with some trials or meta fields changed. */
function changed(id: TestId, trials: Record<number, Trial>, meta: object = {}) {
  const run = sampleRun(id)
  for (const [i, change] of Object.entries(trials)) Object.assign(run.trials[Number(i)]!, change)
  return score(id, run.trials, { ...run.meta, ...meta })
}

// biome-ignore format: table
const WHOLE_RUNS: [TestId, key: string, value: number, better: string, flags: string[]][] = [
  ['C01', 'median_rt_ms', 307, 'lower', ['device_latency_sensitive']],
  ['C02', 'ies_ms', 425, 'lower', []],
  ['C03', 'dprime', 1.823, 'higher', []],
  ['C05', 'interference_ms', 60, 'lower', []],
  ['C08', 'span_forward', 4, 'higher', []],
  ['C09', 'mean_targets_correct_prop', 0.857, 'higher', ['short_staircase', 'screen_size_normalized']],
  ['C10', 'total_time_ms', 15000, 'lower', []],
  ['C11', 'switch_cost_ms', 200, 'lower', []],
  ['C13', 'ae_ms', 23.3, 'lower', ['ce_device_latency_sensitive']],
  ['C14', 'part_b_time_s', 300, 'lower', []],
  ['C15', 'inaccuracy_pct', 10, 'lower', []],
  ['C16', 'pe_pct', 9.78, 'lower', []],
]

test.each(WHOLE_RUNS)('a whole run of %s is fit for norms', (id, key, value, better, flags) => {
  const { trials, meta } = sampleRun(id)
  const result = score(id, trials, meta)
  expect(result.primary).toEqual({ key, value, better })
  expect(result.metrics[key]).toBe(value)
  expect(result).toMatchObject({ flags, testId: id, engine: '3.1.0' })
  expect(result.quality).toEqual({
    status: 'descriptive',
    eligibleForNorms: true,
    rejectedRecords: 0,
    issues: [],
    reliability: 'not_established',
  })
  expect(score(id, trials, meta)).toEqual(result)
})

test('every test survives an empty run and says so', () => {
  for (const id of Object.keys(CONFIG)) {
    const { primary, quality, flags } = score(id, [])
    expect(primary.value, id).toBeNull()
    expect(quality.issues.slice(0, 1), id).toEqual(['no_observations'])
    expect(quality.issues, id).toContain('protocol_incomplete')
    expect(flags.filter(flag => !(flag in FLAG_TEXT))).toEqual([])
  }
  const issues = ['no_observations', 'protocol_incomplete', 'insufficient_condition_data']
  expect(score('C05', []).flags).toEqual(issues)
  expect(score('C05', { 0: {} }, 'meta').quality).toMatchObject({
    issues: ['invalid_records', ...issues],
    rejectedRecords: 0,
  })
})

test.each(['C04', 'constructor', ''])('the unknown test "%s" is an error', id => {
  expect(() => score(id, [], {})).toThrow(`Unknown cognitive test: ${id}`)
})

// biome-ignore format: table
const RECORDS: [TestId, change: Trial, sound: boolean][] = [
  ['C01', { rt: 1500 }, true],
  ['C01', { rt: 1600 }, false],
  ['C01', { rt: -1 }, false],
  ['C01', { rt: undefined }, false],
  ['C01', { rt: null, anticipation: undefined }, true],
  ['C01', { practice: undefined }, true],
  ['C01', { practice: null }, false],
  ['C01', { practice: true, rt: Number.NaN }, false],
  ['C02', { correct: 1 }, false],
  ['C03', { type: 'stop' }, false],
  ['C03', { responded: false }, false],
  ['C03', { rt: 801 }, false],
  ['C05', { congruent: undefined }, false],
  ['C08', { sequence: undefined, response: undefined }, true],
  ['C08', { correct: false }, false],
  ['C08', { direction: 'bwd' }, false],
  ['C08', { direction: 'bwd', response: [0, 7, 4] }, true],
  ['C08', { response: [4, 7, 0, 2] }, false],
  ['C08', { length: 4 }, false],
  ['C08', { response: 'none' }, false],
  ['C09', { nTargets: 3, nCorrect: 3 }, false],
  ['C09', { allCorrect: false }, false],
  ['C09', { speed: 0 }, false],
  ['C10', { targetIndex: 0.5 }, false],
  ['C11', { transition: null }, true],
  ['C11', { transition: undefined }, false],
  ['C13', { speed: 'fast', error: -900 }, true],
  ['C13', { speed: 'fast', error: -901 }, false],
  ['C13', { speed: 'constructor' }, false],
  ['C13', { error: 701 }, false],
  ['C14', { clicks: 25 }, false],
  ['C14', { time_ms: 0 }, false],
  ['C15', { resp_ms: undefined }, false],
  ['C16', { choice: 4 }, false],
  ['C16', { correct: true, perseverative: true }, false],
]
test.each(RECORDS)('a record of %s with %o: sound %s', (id, change, sound) => {
  const { quality } = changed(id, { 0: change })
  expect(quality.rejectedRecords).toBe(sound ? 0 : 1)
  expect(quality.issues.includes('invalid_records')).toBe(!sound)
})

test('what is no record at all is set aside, and the rest is scored', () => {
  const { trials, meta } = sampleRun('C01')
  const result = score('C01', [null, 7, [], ...trials], meta)
  expect(result.quality).toMatchObject({ rejectedRecords: 3, issues: ['invalid_records'] })
  expect(result.primary.value).toBe(307)
})

const CURRENT = sampleRun('C08').meta
const span = (...attempts: [length: number, correct: boolean][]) => attempts.map(a => spanTrial(...a))
const upTo9 = span(...[3, 4, 5, 6, 7, 8, 9].map((n): [number, boolean] => [n, true]))
// biome-ignore format: table
const SPANS: [what: string, trials: Trial[], meta: object, complete: boolean][] = [
  ['two failures at a length', span([3, true], [4, false], [4, true], [5, false], [5, false]), CURRENT, true],
  ['one failure', span([3, true], [4, false], [4, true], [5, false]), CURRENT, false],
  ['a skipped length', span([3, true], [5, false], [5, false]), CURRENT, false],
  ['trials after the end', span([3, false], [3, false], [3, true]), CURRENT, false],
  ['length 9 solved', upTo9, CURRENT, true],
  ['older run: each length twice', span([3, true], [3, true], [4, false], [4, false]), {}, true],
  ['older run: under the current rule', span([3, true], [3, true], [4, false], [4, false]), CURRENT, false],
  ['older run: last length half failed', span([3, true], [3, true], [4, false], [4, true]), {}, false],
  ['older run: half a length', span([3, true], [3, true], [4, false]), {}, false],
]
test.each(SPANS)('block span, %s', (_, trials, meta, complete) => {
  expect(score('C08', trials, meta).quality.issues).toEqual(complete ? [] : ['protocol_incomplete'])
})

describe('worked examples', () => {
  const rt = (value: number | null, more: Trial = {}) => ({ rt: value, ...more })
  const flanker = (congruent: boolean, correct: boolean, time = 500) => ({ congruent, correct, rt: time })
  const go = { type: 'go', responded: true, rt: 400 }
  const noGo = { type: 'nogo', responded: false, rt: null }
  const tap = (targetIndex: number, hit: boolean, t: number) => ({
    targetIndex,
    hit,
    t,
    distNorm: hit ? 0.5 : 3,
  })
  const timing = (speed: string, error: number | null) => ({ speed, error })

  // biome-ignore format: table
  const CASES: [what: string, TestId, Trial[], metrics: object, flags?: string[], noFlags?: string[]][] = [
    ['4 early touches in 19', 'C01', [...repeat(15, rt(300)), ...repeat(4, rt(null, { anticipation: true }))], { n_trials: 19, n_valid: 15, anticipations: 4, misses: 0 }, ['many_anticipations'], ['protocol_incomplete']],
    ['3 early touches in 18', 'C01', [...repeat(15, rt(300)), ...repeat(3, rt(null, { anticipation: true }))], { anticipations: 3 }, [], ['many_anticipations']],
    ['bounds of valid times', 'C01', [rt(1500), rt(99), rt(null)], { n_valid: 1, lapses: 1, misses: 1, median_rt_ms: 1500, sd_rt_ms: null }, ['low_valid_trials', 'many_lapses']],
    ['11 valid answers are enough', 'C01', [...repeat(11, rt(400)), ...repeat(4, rt(null))], { speed_index: 2.5 }, [], ['low_valid_trials']],
    ['nothing right', 'C02', repeat(5, { cue: 'valid', correct: false, rt: 400 }), { accuracy: 0, ies_ms: null, median_rt_valid_ms: null }, ['low_accuracy']],
    ['cost and benefit of a cue', 'C02', sampleRun('C02').trials, { cue_benefit_ms: 50, cue_cost_ms: 120, median_rt_correct_ms: 425 }],
    ['a perfect run stays finite', 'C03', [...repeat(22, go), ...repeat(8, noGo)], { dprime: 3.612, hit_rate: 1 }],
    ['misses and false alarms', 'C03', sampleRun('C03').trials, { hits: 20, false_alarms: 2, criterion_c: -0.322, go_median_rt_ms: 400 }],
    ['no go trial', 'C03', repeat(8, noGo), { hit_rate: null, dprime: null, criterion_c: null }, [], ['low_go_responding']],
    ['medians are rounded last', 'C05', sampleRun('C05').trials, { median_rt_congruent_ms: 500, median_rt_incongruent_ms: 561, interference_ms: 60 }],
    ['bounds of usable times', 'C05', [flanker(true, true, 149), flanker(true, true, 1800), flanker(false, true, 150)], { accuracy: 1, n_valid_condition_1: 1, interference_ms: -1650 }],
    ['every incongruent one wrong', 'C05', [...repeat(12, flanker(true, true)), ...repeat(12, flanker(false, false))], { accuracy_incongruent: 0, interference_ms: null, ies_incongruent_ms: null, error_interference: 1 }, ['insufficient_condition_data', 'low_accuracy']],
    ['16 of 24 right', 'C05', [...repeat(16, flanker(true, true)), ...repeat(8, flanker(true, false))], {}, ['low_accuracy']],
    ['17 of 24 right', 'C05', [...repeat(17, flanker(true, true)), ...repeat(7, flanker(true, false))], {}, [], ['low_accuracy']],
    ['span and total', 'C08', sampleRun('C08').trials, { span_forward: 4, total_score_forward: 8, n_trials_forward: 4, correct_trials_forward: 2, accuracy_forward: 0.5, span_backward: null, total_score_backward: null, n_trials_backward: 0 }, [], ['span_floor']],
    ['no sequence right', 'C08', span([3, false], [3, false]), { span_forward: 0, total_score_forward: 0 }, ['no_correct_forward', 'span_floor']],
    ['longest sequence right', 'C08', upTo9, { span_forward: 9 }, ['span_ceiling']],
    ['staircase that turns', 'C09', sampleRun('C09').trials, { reversals: 3, threshold_method: 'reversals', speed_threshold: null }, [], ['threshold_unstable']],
    ['staircase that only rises', 'C09', [1, 2, 3, 4, 5].map(speed => ({ speed, nTargets: 4, nCorrect: 4, allCorrect: true })), { reversals: 0, threshold_method: 'last_trials' }, ['short_staircase', 'threshold_unstable', 'screen_size_normalized']],
    ['8 error taps on 30 hits', 'C10', [...sampleRun('C10').trials, ...repeat(8, tap(30, false, 17_000))], { targets_hit: 30, error_taps: 8, median_interval_ms: 500, mean_error_radius: 0.4, throughput_per_s: 2 }, ['many_error_taps']],
    ['cost of switching', 'C11', sampleRun('C11').trials, { median_rt_pure_ms: null, mixing_cost_ms: null, switch_cost_accuracy: 0, n_valid_condition_1: 9, n_valid_condition_2: 10 }],
    ['answers after a mistake do not count', 'C11', sampleRun('C11').trials.map(t => ({ ...t, prevCorrect: false })), { switch_cost_ms: null, accuracy: 1 }, ['insufficient_condition_data']],
    ['three kinds of error', 'C13', [timing('slow', -20), timing('slow', 10), timing('slow', 40), timing('fast', 15), timing('med', null)], { ce_slow_ms: 10, ae_slow_ms: 23.3, ve_slow_ms: 30, ce_fast_ms: 15, ve_fast_ms: null, n_med: 0, no_response: 1 }, [], ['many_no_response']],
    ['times of the full test', 'C14', sampleRun('C14').trials, { part_a_form_s: 30, part_a_time_s: 150, ba_ratio: 2, b_variant: 'letters', errors: 2 }],
    ['26 hits in 33 clicks', 'C14', [{ part: 'B', variant: 'colors', time_ms: 9000, hits: 26, clicks: 33 }], { accuracy: 0.788, errors: 7, b_variant: 'colors', part_b_form_s: 9, part_b_time_s: null }, ['many_error_taps']],
    ['early and late by a tenth', 'C15', [{ target_ms: 5200, resp_ms: 4680 }, { target_ms: 5200, resp_ms: 5720 }], { inaccuracy_pct: 10, median_inaccuracy_pct: 10, pct_late: 50 }],
    ['no answer', 'C15', repeat(6, { target_ms: 5200, resp_ms: null }), { n_responses: 0, inaccuracy_pct: null, pct_late: null }, ['many_no_response', 'insufficient_condition_data'], ['protocol_incomplete']],
    ['mistakes after the first category', 'C16', sampleRun('C16').trials, { categories: 1, trials_first_category: 12, perseverative_errors: 4, pe_pct_raw: 8.33, pct_errors: 8.33, timed_out: false }],
    ['first category on the last card', 'C16', [...repeat(9, { choice: 0, correct: true, perseverative: false, categoriesDone: 0 }), { choice: 0, correct: true, perseverative: false, categoriesDone: 1 }], { categories: 1, trials_first_category: 10, pe_pct: null }, [], ['insufficient_condition_data', 'no_category']],
    ['no category', 'C16', repeat(48, { choice: 0, correct: false, perseverative: false }), { categories: 0, trials_first_category: null, pe_pct: null }, ['no_category', 'insufficient_condition_data'], ['protocol_incomplete']],
  ]
  test.each(CASES)('%s (%s)', (_, id, trials, metrics, flags = [], noFlags = []) => {
    const result = score(id, trials, sampleRun(id).meta)
    expect(result.metrics).toMatchObject(metrics)
    expect(result.quality.rejectedRecords).toBe(0)
    expect(result.flags).toEqual(expect.arrayContaining(flags))
    for (const flag of noFlags) expect(result.flags).not.toContain(flag)
  })
})

describe('a run that was not recorded soundly', () => {
  const swapped = { 3: { t: 3500 }, 4: { t: 3000 } }
  // biome-ignore format: table
  const CASES: [what: string, TestId, Record<number, Trial>, meta: object, issues: string[], value: number | null][] = [
    ['taps out of order', 'C10', swapped, {}, ['invalid_timing_sequence'], null],
    ['taps out of order and a target missed', 'C10', { ...swapped, 29: { hit: false } }, {}, ['invalid_timing_sequence', 'protocol_incomplete'], null],
    ['a target hit twice', 'C10', { 3: { targetIndex: 2 } }, {}, ['invalid_timing_sequence'], null],
    ['a tap at the onset', 'C10', { 0: { t: 1000 } }, {}, ['invalid_timing_sequence'], null],
    ['no onset', 'C10', {}, { firstOnset: null }, ['invalid_timing_sequence'], null],
    ['another number of targets', 'C10', {}, { nTargets: 20 }, ['protocol_incomplete'], null],
    ['only interrupted', 'C10', {}, { interrupted: true }, ['interrupted'], 15_000],
    ['only interrupted', 'C14', {}, { interrupted: true }, ['interrupted'], 300],
    ['a form never started', 'C14', { 0: { time_ms: 0 } }, {}, ['invalid_records', 'protocol_incomplete'], null],
    ['a form not finished', 'C14', { 1: { hits: 20 } }, {}, ['protocol_incomplete'], null],
  ]
  test.each(CASES)('%s (%s)', (_, id, trials, meta, issues, value) => {
    const result = changed(id, trials, meta)
    expect(result.quality).toMatchObject({ issues, eligibleForNorms: false, status: 'review_required' })
    expect(result.primary.value).toBe(value)
    expect(result.metrics[result.primary.key]).toBe(value)
  })

  test('a card sort may end early only by its time limit or its categories', () => {
    const cards = sampleRun('C16').trials.slice(0, 20)
    const issues = (trials: Trial[], meta: object) => score('C16', trials, meta).quality.issues
    expect(issues(cards, { timedOut: false })).toEqual(['protocol_incomplete'])
    expect(issues(cards, { timedOut: true })).toEqual([])
    expect(issues([...cards, { ...cards[0], categoriesDone: 3 }], {})).toEqual([])
  })
})
