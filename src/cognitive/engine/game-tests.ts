import { isNum } from '../../lib/number.ts'
import { CONFIG } from '../data/test-parameters.ts'
import {
  below,
  difference,
  dprimeLoglinear,
  geomean,
  mean,
  median,
  ratio,
  rounded,
  sd,
} from './statistics.ts'
import {
  accuracy,
  anything,
  bool,
  defineTest,
  oneOf,
  optional,
  orNull,
  positive,
  usableTimes,
  whole,
  within,
} from './test-description.ts'

const { C01, C02, C03, C09, C10, C11, C13 } = CONFIG

/** Simple reaction: touch as soon as the dot turns green. */
const simpleReaction = defineTest(
  { rt: orNull(within(0, C01.timeout)), anticipation: optional(bool) },
  {
    measure(main) {
      const onTime = main.filter(t => !t.anticipation)
      const valid = onTime.map(t => t.rt).filter(within(C01.minRt, C01.timeout))
      const middle = median(valid)
      return {
        n_trials: main.length,
        n_valid: valid.length,
        median_rt_ms: rounded(middle),
        mean_rt_ms: rounded(mean(valid)),
        sd_rt_ms: rounded(sd(valid)),
        lapses: valid.filter(rt => rt > C01.lapseMs).length,
        misses: onTime.filter(t => t.rt === null).length,
        anticipations: main.length - onTime.length,
        speed_index: rounded(ratio(1000, middle), 3),
      }
    },
    primary: ['median_rt_ms', 'lower'],
    remarks: m => ({
      low_valid_trials: m.n_valid < Math.ceil(0.67 * C01.trials),
      many_anticipations: m.anticipations > 0.2 * m.n_trials,
      many_lapses: m.lapses > 0.2 * m.n_valid,
      device_latency_sensitive: true,
    }),
    complete: main => main.filter(t => !t.anticipation).length === C01.trials,
  },
)

/** Choice reaction: touch the square that lights up, with or without a hint where it will be. */
const cuedReaction = defineTest(
  { cue: anything, correct: bool, rt: orNull(within(0, C02.timeout)) },
  {
    measure(main) {
      const overall = median(usableTimes(C02, main))
      const byCue = (cue: string) => {
        const cued = main.filter(t => t.cue === cue)
        return median(usableTimes(C02, cued))
      }
      const [none, valid, invalid] = [byCue('none'), byCue('valid'), byCue('invalid')]
      return {
        n_trials: main.length,
        accuracy: rounded(accuracy(main), 3),
        median_rt_correct_ms: rounded(overall),
        ies_ms: rounded(ratio(overall, accuracy(main))),
        median_rt_nocue_ms: rounded(none),
        median_rt_valid_ms: rounded(valid),
        median_rt_invalid_ms: rounded(invalid),
        cue_benefit_ms: rounded(difference(none, valid)),
        cue_cost_ms: rounded(difference(invalid, valid)),
      }
    },
    primary: ['ies_ms', 'lower'],
    remarks: (_, main) => ({ low_accuracy: below(accuracy(main), 0.6) }),
    complete: main => main.length === C02.nNoCue + C02.nValid + C02.nInvalid,
  },
)

/** Go / no-go: touch green circles, leave red squares alone. */
const goNoGo = defineTest(
  { type: oneOf('go', 'nogo'), responded: bool, rt: orNull(within(0, C03.window)) },
  {
    agrees: t => t.responded === (t.rt !== null),
    measure(main) {
      const go = main.filter(t => t.type === 'go')
      const noGo = main.filter(t => t.type === 'nogo')
      const hits = go.filter(t => t.responded).length
      const falseAlarms = noGo.filter(t => t.responded).length
      const { dprime, c } = dprimeLoglinear(hits, go.length - hits, falseAlarms, noGo.length - falseAlarms)
      return {
        n_go: go.length,
        n_nogo: noGo.length,
        hits,
        misses: go.length - hits,
        false_alarms: falseAlarms,
        correct_rejections: noGo.length - falseAlarms,
        hit_rate: rounded(ratio(hits, go.length), 3),
        commission_rate: rounded(ratio(falseAlarms, noGo.length), 3),
        dprime: rounded(dprime, 3),
        criterion_c: rounded(c, 3),
        go_median_rt_ms: rounded(median(go.map(t => t.rt))),
      }
    },
    primary: ['dprime', 'higher'],
    remarks: m => ({
      low_go_responding: below(m.hit_rate, 0.6),
      rule_not_followed: (m.commission_rate ?? 0) > 0.6,
    }),
    complete: main =>
      main.filter(t => t.type === 'go').length === C03.nGo &&
      main.filter(t => t.type === 'nogo').length === C03.nNoGo,
  },
)

/**
 * The speed at which a staircase settles: the geometric mean of the speeds at which it turned, or of the last
 * speeds when it hardly turned.
 */
export function motThreshold(records: readonly { practice?: boolean; speed: number }[]) {
  const speeds = records.filter(t => !t.practice).map(t => t.speed)
  const step = (i: number) => (i > 0 ? Math.sign(speeds[i]! - speeds[i - 1]!) : 0)
  const turns = speeds.filter((_, i) => i + 1 < speeds.length && step(i) * step(i + 1) < 0)
  const settled = turns.length >= 3
  return {
    threshold: geomean(settled ? turns.slice(1).slice(-6) : speeds.slice(-4)),
    reversals: turns.length,
    method: settled ? 'reversals' : 'last_trials',
  }
}

/** Object tracking: keep an eye on several balls among others that look the same. */
const objectTracking = defineTest(
  {
    speed: positive,
    nTargets: within(C09.nTargets, C09.nTargets),
    nCorrect: whole(0, C09.nTargets),
    allCorrect: bool,
  },
  {
    agrees: t => t.allCorrect === (t.nCorrect === t.nTargets),
    measure(main) {
      const { reversals, method } = motThreshold(main)
      return {
        n_trials: main.length,
        // So short a staircase sets no valid threshold.
        speed_threshold: null,
        observed_speed_geomean: geomean(main.map(t => t.speed)),
        reversals,
        threshold_method: method,
        mean_targets_correct_prop: rounded(mean(main.map(t => t.nCorrect / t.nTargets)), 3),
      }
    },
    primary: ['mean_targets_correct_prop', 'higher'],
    remarks: m => ({
      short_staircase: true,
      threshold_unstable: m.threshold_method !== 'reversals',
      screen_size_normalized: true,
    }),
    complete: main => main.length === C09.trials,
  },
)

/** Eye and finger: touch targets that jump from place to place. */
const aimedTapping = defineTest(
  { t: isNum, targetIndex: whole(0), hit: bool, distNorm: within(0) },
  {
    measure(main, { firstOnset }) {
      const hits = main.filter(t => t.hit)
      const last = hits.at(-1)
      const total = last && isNum(firstOnset) ? last.t - firstOnset : null
      return {
        targets_hit: hits.length,
        error_taps: main.length - hits.length,
        total_time_ms: rounded(total),
        median_interval_ms: rounded(median(hits.slice(1).map((hit, i) => hit.t - hits[i]!.t))),
        mean_error_radius: rounded(mean(hits.map(t => t.distNorm)), 3),
        throughput_per_s: rounded(ratio(hits.length, ratio(total, 1000)), 3),
      }
    },
    primary: ['total_time_ms', 'lower'],
    remarks: (m, _, { nTargets }) => ({
      incomplete: isNum(nTargets) && m.targets_hit < nTargets,
      many_error_taps: m.targets_hit > 0 && m.error_taps > 0.25 * m.targets_hit,
    }),
    inOrder(main, { firstOnset }) {
      if (!isNum(firstOnset)) return false
      const hits = main.filter(t => t.hit)
      return (
        main.every((tap, i) => tap.t >= (main[i - 1]?.t ?? firstOnset)) &&
        hits.every((hit, i) => hit.targetIndex === i && hit.t > (hits[i - 1]?.t ?? firstOnset))
      )
    },
    complete: (main, meta) => main.filter(t => t.hit).length === C10.targets && meta.nTargets === C10.targets,
    wholeRunOnly: ['total_time_ms', 'throughput_per_s'],
  },
)

/** Task switching: answer by colour or by shape, as the word above says. */
const taskSwitching = defineTest(
  {
    block: oneOf('pure', 'mixed'),
    transition: orNull(oneOf('first', 'repeat', 'switch', 'pure')),
    correct: bool,
    prevCorrect: anything,
    rt: orNull(within(0, C11.timeout)),
  },
  {
    measure(main) {
      const pure = main.filter(t => t.block === 'pure')
      const mixed = main.filter(t => t.block === 'mixed')
      const repeats = mixed.filter(t => t.transition === 'repeat')
      const switches = mixed.filter(t => t.transition === 'switch')
      // After a mistake it is unclear which rule the person was following.
      const afterCorrect = (trials: typeof main) => {
        const following = trials.filter(t => t.prevCorrect === true)
        return usableTimes(C11, following)
      }
      const [repeatTimes, switchTimes] = [afterCorrect(repeats), afterCorrect(switches)]
      const [medianRepeat, medianSwitch] = [median(repeatTimes), median(switchTimes)]
      const medianPure = median(usableTimes(C11, pure))
      return {
        n_trials: main.length,
        accuracy: rounded(accuracy(main), 3),
        median_rt_pure_ms: rounded(medianPure),
        median_rt_repeat_ms: rounded(medianRepeat),
        median_rt_switch_ms: rounded(medianSwitch),
        switch_cost_ms: rounded(difference(medianSwitch, medianRepeat)),
        mixing_cost_ms: rounded(difference(medianRepeat, medianPure)),
        switch_cost_accuracy: rounded(difference(accuracy(repeats), accuracy(switches)), 3),
        n_valid_condition_1: repeatTimes.length,
        n_valid_condition_2: switchTimes.length,
      }
    },
    primary: ['switch_cost_ms', 'lower'],
    remarks: m => ({ low_accuracy: below(m.accuracy, 0.7) }),
    complete: main => main.length === C11.mixed + 2 * C11.pureEach,
    comparable: m => Math.min(m.n_valid_condition_1, m.n_valid_condition_2) >= 2,
  },
)

/** Constant, absolute and variable error of the answered trials. */
function errStats(trials: { error: number | null }[]) {
  const errors = trials.map(t => t.error).filter(isNum)
  return {
    n: errors.length,
    ce: rounded(mean(errors), 1),
    ae: rounded(mean(errors.map(Math.abs)), 1),
    ve: rounded(sd(errors), 1),
  }
}

/** Anticipation: touch at the moment the ball reaches the line. */
const arrivalTiming = defineTest(
  {
    speed: oneOf('slow', 'med', 'fast'),
    error: orNull(within(-C13.travelMs.slow, C13.lateWindow)),
  },
  {
    agrees: t => t.error === null || t.error >= -C13.travelMs[t.speed],
    measure(main) {
      const all = errStats(main)
      const slow = errStats(main.filter(t => t.speed === 'slow'))
      const med = errStats(main.filter(t => t.speed === 'med'))
      const fast = errStats(main.filter(t => t.speed === 'fast'))
      return {
        n_trials: main.length,
        no_response: main.length - all.n,
        ce_ms: all.ce,
        ae_ms: all.ae,
        ve_ms: all.ve,
        n_slow: slow.n,
        n_med: med.n,
        n_fast: fast.n,
        ce_slow_ms: slow.ce,
        ce_med_ms: med.ce,
        ce_fast_ms: fast.ce,
        ve_slow_ms: slow.ve,
        ve_med_ms: med.ve,
        ve_fast_ms: fast.ve,
        ae_slow_ms: slow.ae,
        ae_med_ms: med.ae,
        ae_fast_ms: fast.ae,
      }
    },
    primary: ['ae_ms', 'lower'],
    remarks: m => ({
      ce_device_latency_sensitive: true,
      many_no_response: m.no_response > 0.2 * m.n_trials,
    }),
    complete: main =>
      Object.keys(C13.travelMs).every(speed => main.filter(t => t.speed === speed).length === C13.perSpeed),
  },
)

/** The tests that are played as games, and C02, which no screen offers. */
export const GAME_TESTS = {
  C01: simpleReaction,
  C02: cuedReaction,
  C03: goNoGo,
  C09: objectTracking,
  C10: aimedTapping,
  C11: taskSwitching,
  C13: arrivalTiming,
}
