/*
 * Judges the recorded trials of a run against one row of the level tables and words the same row
 * as a rule in Persian. Each game pairs the two, so the text and the decision draw on the same
 * limits and must be changed together. The caller looks a game up by its id and hands over the
 * main trials, with practice already taken out. The judges keep no state, return unrounded
 * metrics, and pass a run only if it has the full number of trials, answers or hits its level asks
 * for.
 */
import { isNum, persianDigits, round } from '../../../lib/number.ts'
import { mean, median } from '../../engine/statistics.ts'
import type { Metrics, RunMeta } from '../../engine/test-description.ts'
import { LEVELS } from '../data/levels.ts'

/**
 * Taken from the keys of the tables, so a game added there fails to compile until GAMES has an
 * entry for it.
 */
export type GameId = keyof typeof LEVELS
/**
 * The type of one row of a game's table; without an argument it is the union over all games.
 */
export type Level<Id extends GameId = GameId> = (typeof LEVELS)[Id][number]

/** Six tests of the battery that are only played. They have no norms and say nothing about talent. */
export const TESTS = Object.keys(LEVELS) as GameId[]
/**
 * Looks at own keys only: a plain `in` would also accept inherited names such as 'constructor'.
 */
export const isGame = (id: unknown): id is GameId => typeof id === 'string' && Object.hasOwn(LEVELS, id)

/**
 * The fields are unknown because records come from outside, so numbers are tested before anyone
 * calculates with them.
 */
type Trial = Record<string, unknown>

/** How a game judges the main trials of a run, and how it says so beforehand. */
interface Game<Rules> {
  /**
   * `passed` covers the trials only; whether the run was interrupted is left to the caller.
   */
  judge(main: Trial[], level: Rules, meta: RunMeta): { metrics: Metrics; passed: boolean }
  rule(level: Rules): string
}

/** Room for the rounding of shares such as 0.85 × 20. */
const EPSILON = 1e-9
const percent = (share: number): string => `${persianDigits(round(100 * share))}٪`
/**
 * `ofNone` replaces the NaN of 0 / 0. Callers choose the value that counts as worst for them: 0
 * for hits, 1 for false alarms.
 */
const share = (part: number, whole: number, ofNone = 0): number => (whole ? part / whole : ofNone)
/**
 * The limit itself still passes. The null test is needed because JavaScript takes null <= 500 as
 * true, which would let a run without a single measured time pass.
 */
const atMost = (x: number | null, limit: number): boolean => x !== null && x <= limit

const simpleReaction: Game<Level<'C01'>> = {
  judge(main, { cfg, pass }) {
    // An early touch is no answer and has to come on top of the full number: at level 1, 15
    // answers and 1 early touch can pass, 14 and 1 cannot.
    const answers = main.filter(t => !t.anticipation)
    // A time-out has no numeric rt; it stays among the answers and counts as too slow. At level 4
    // the share asks for 0.85 × 18 = 15.3, so 16 fast answers are needed.
    const fast = answers.filter(t => isNum(t.rt) && t.rt <= pass.deadlineMs).length
    const anticipations = main.length - answers.length
    return {
      metrics: {
        n: answers.length,
        within_deadline: fast,
        share_within: share(fast, answers.length),
        anticipations,
        median_rt_ms: median(answers.map(t => t.rt)),
      },
      passed:
        answers.length === cfg.trials &&
        fast >= pass.minShare * cfg.trials - EPSILON &&
        anticipations <= pass.maxAnticipations,
    }
  },
  rule: ({ cfg, pass }) =>
    `دست‌کم ${percent(pass.minShare)} از ${persianDigits(cfg.trials)} پاسخ کمتر از ${persianDigits(pass.deadlineMs)} میلی‌ثانیه و ` +
    (pass.maxAnticipations
      ? `حداکثر ${persianDigits(pass.maxAnticipations)} لمس زودهنگام`
      : 'بدون لمس زودهنگام'),
}

const goNoGo: Game<Level<'C03'>> = {
  judge(main, { cfg, pass }) {
    const go = main.filter(t => t.type === 'go')
    const noGo = main.filter(t => t.type === 'nogo')
    const hits = go.filter(t => t.responded)
    const falseAlarms = noGo.filter(t => t.responded).length
    const hitRate = share(hits.length, go.length)
    // Without any no-go trial the rate is 1, the worst value, rather than a perfect 0.
    const falseRate = share(falseAlarms, noGo.length, 1)
    // Go trials without a response have no part in the median. If there are no hits it is null,
    // which fails every level that has a time limit.
    const time = median(hits.map(t => t.rt))
    return {
      metrics: {
        n_go: go.length,
        n_nogo: noGo.length,
        hit_rate: hitRate,
        fa_rate: falseRate,
        go_median_rt_ms: time,
        false_alarms: falseAlarms,
      },
      passed:
        go.length === cfg.nGo &&
        noGo.length === cfg.nNoGo &&
        hitRate >= pass.minHit - EPSILON &&
        falseRate <= pass.maxFA + EPSILON &&
        (pass.maxGoMedianMs === null || atMost(time, pass.maxGoMedianMs)),
    }
  },
  rule({ cfg, pass }) {
    // Turns the share into whole touches, just as many as the judge lets through: 0.23 × 9 = 2.07
    // gives 2, and 2 / 9 = 0.222 passes while 3 / 9 does not. EPSILON keeps a product a hair below
    // a whole number from losing one.
    const allowed = Math.floor(pass.maxFA * cfg.nNoGo + EPSILON)
    return (
      `پاسخ به دست‌کم ${percent(pass.minHit)} محرک‌های سبز و لمس حداکثر ${persianDigits(allowed)} محرک قرمز از ${persianDigits(cfg.nNoGo)}` +
      (pass.maxGoMedianMs === null
        ? ''
        : ` و میانه زمان پاسخ کمتر از ${persianDigits(pass.maxGoMedianMs)} میلی‌ثانیه`)
    )
  },
}

const aimedTapping: Game<Level<'C10'>> = {
  judge(main, { cfg, pass }, { firstOnset }) {
    const hits = main.filter(t => t.hit)
    // The onset of the first target stands in front as the start of the first interval; if it is
    // missing, the filter drops it and there is one interval less.
    const times = [firstOnset, ...hits.map(t => t.t)].filter(isNum)
    // After slice(1) the index i points to the time before t. Onset 1000 and hits at 1900 and 2800
    // give 900 and 900. Time lost on wrong taps stays in the interval up to the next hit.
    const interval = median(times.slice(1).map((t, i) => t - times[i]!))
    const errors = main.length - hits.length
    return {
      metrics: { hits: hits.length, errors, median_interval_ms: interval },
      passed:
        hits.length === cfg.targets && atMost(interval, pass.maxMedianIntervalMs) && errors <= pass.maxErrors,
    }
  },
  rule: ({ cfg, pass }) =>
    `رسیدن به ${persianDigits(cfg.targets)} هدف با میانه فاصله حداکثر ${persianDigits(pass.maxMedianIntervalMs)} میلی‌ثانیه و حداکثر ${persianDigits(pass.maxErrors)} لمس نادرست`,
}

const arrivalTiming: Game<Level<'C13'>> = {
  judge(main, { cfg, pass }) {
    // The errors keep their sign; a trial without a numeric error is a miss.
    const errors = main.map(t => t.error).filter(isNum)
    const misses = main.length - errors.length
    // Absolute values keep early and late taps from cancelling out: six of -150 and five of 150
    // give 150 here, but -13.6 as the signed mean in ce_ms.
    const error = mean(errors.map(Math.abs))
    return {
      metrics: { n: main.length, misses, ae_ms: error, ce_ms: mean(errors) },
      passed: main.length === 3 * cfg.perSpeed && misses <= pass.maxMisses && atMost(error, pass.maxAEms),
    }
  },
  rule: ({ cfg, pass }) =>
    `میانگین خطای زمانی حداکثر ${persianDigits(pass.maxAEms)} میلی‌ثانیه در ${persianDigits(3 * cfg.perSpeed)} پرتاب و ` +
    (pass.maxMisses ? `حداکثر ${persianDigits(pass.maxMisses)} بدون پاسخ` : 'بدون پاسخِ ازدست‌رفته'),
}

const taskSwitching: Game<Level<'C11'>> = {
  judge(main, { cfg, pass }) {
    // Only the mixed block is judged; mistakes in other blocks change nothing.
    const mixed = main.filter(t => t.block === 'mixed')
    const correct = mixed.filter(t => t.correct)
    const accuracy = share(correct.length, mixed.length)
    // Times of correct answers only, so quick wrong answers cannot pull the median down.
    const time = median(correct.map(t => t.rt))
    return {
      metrics: { n: mixed.length, accuracy, median_rt_ms: time, errors: mixed.length - correct.length },
      passed:
        mixed.length === cfg.mixed &&
        accuracy >= pass.minAccuracy - EPSILON &&
        (pass.maxMedianRtMs === null || atMost(time, pass.maxMedianRtMs)),
    }
  },
  rule: ({ cfg, pass }) =>
    `دقت دست‌کم ${percent(pass.minAccuracy)} در ${persianDigits(cfg.mixed)} کارت` +
    (pass.maxMedianRtMs === null
      ? ''
      : ` و میانه زمان پاسخ کمتر از ${persianDigits(pass.maxMedianRtMs)} میلی‌ثانیه`),
}

const objectTracking: Game<Level<'C09'>> = {
  judge(main, { cfg, pass }) {
    // A round must also have had as many targets as the level asks for. Six perfect rounds with 2
    // targets count as 0 at level 3, which has 3, though they still count towards the number of
    // rounds.
    const allCorrect = main.filter(t => t.allCorrect === true && t.nTargets === cfg.nTargets).length
    return {
      metrics: {
        n: main.length,
        all_correct: allCorrect,
        targets: cfg.nTargets,
        speed: cfg.startSpeed,
      },
      passed: main.length === cfg.trials && allCorrect >= pass.minAllCorrect,
    }
  },
  rule: ({ cfg, pass }) =>
    `دنبال‌کردن درست هر ${persianDigits(cfg.nTargets)} توپ در دست‌کم ${persianDigits(pass.minAllCorrect)} از ${persianDigits(cfg.trials)} دور`,
}

/**
 * The mapped type ties each id to a game that reads the rows of that id, and asks for an entry for
 * every one.
 */
export const GAMES: { [Id in GameId]: Game<Level<Id>> } = {
  C01: simpleReaction,
  C03: goNoGo,
  C10: aimedTapping,
  C13: arrivalTiming,
  C11: taskSwitching,
  C09: objectTracking,
}
