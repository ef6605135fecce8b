import { isNum, sum } from '../../lib/number.ts'
import { CONFIG } from '../data/test-parameters.ts'
import { protocolId } from './protocol.ts'
import { below, difference, mean, median, ratio, rounded, times } from './statistics.ts'
import {
  accuracy,
  anything,
  bool,
  defineTest,
  list,
  oneOf,
  optional,
  orNull,
  positive,
  usableTimes,
  whole,
  within,
} from './test-description.ts'

const { C05, C08, C14, C15, C16 } = CONFIG

/** Flanker: name the middle of five arrows. */
const flanker = defineTest(
  { congruent: bool, correct: bool, rt: orNull(within(0, C05.timeout)) },
  {
    measure(main) {
      const congruent = main.filter(t => t.congruent)
      const incongruent = main.filter(t => !t.congruent)
      const [timesC, timesI] = [usableTimes(C05, congruent), usableTimes(C05, incongruent)]
      const [medianC, medianI] = [median(timesC), median(timesI)]
      const [accuracyC, accuracyI] = [accuracy(congruent), accuracy(incongruent)]
      return {
        n_trials: main.length,
        accuracy: accuracy(main),
        accuracy_congruent: accuracyC,
        accuracy_incongruent: accuracyI,
        median_rt_congruent_ms: rounded(medianC),
        median_rt_incongruent_ms: rounded(medianI),
        interference_ms: rounded(difference(medianI, medianC)),
        ies_incongruent_ms: rounded(ratio(medianI, accuracyI)),
        error_interference: rounded(difference(accuracyC, accuracyI), 3),
        n_valid_condition_1: timesC.length,
        n_valid_condition_2: timesI.length,
      }
    },
    primary: ['interference_ms', 'lower'],
    remarks: m => ({ low_accuracy: below(m.accuracy, 0.7) }),
    complete: main => main.length === C05.trials && main.filter(t => t.congruent).length === C05.trials / 2,
    comparable: m => Math.min(m.n_valid_condition_1, m.n_valid_condition_2) >= 2,
  },
)

interface SpanTrial {
  direction: 'fwd' | 'bwd'
  length: number
  correct: boolean
}
const isForward = (t: SpanTrial) => t.direction === 'fwd'

function corsiDir(trials: SpanTrial[]) {
  const correct = trials.filter(t => t.correct)
  if (!trials.length) return { span: null, correct: 0, total: null }
  const span = Math.max(0, ...correct.map(t => t.length))
  return { span, correct: correct.length, total: span * correct.length }
}

/** A correct answer leads to the next length; the run ends with the last length or when every attempt at one failed. */
function advancedOnSuccess(trials: SpanTrial[]): boolean {
  let length = C08.startLen
  let attempts = 0
  let ended = false
  for (const trial of trials) {
    if (ended || trial.length !== length) return false
    attempts++
    if (trial.correct) {
      length++
      attempts = 0
      ended = length > C08.maxLenFwd
    } else ended = attempts >= C08.trialsPerLen
  }
  return ended
}

/** The rule of older runs: every length was given twice, whatever the answers. */
function gaveEachLengthTwice(trials: SpanTrial[]): boolean {
  const [last, before] = [trials.at(-1), trials.at(-2)]
  return (
    trials.length % C08.trialsPerLen === 0 &&
    trials.every((t, i) => t.length === C08.startLen + Math.floor(i / C08.trialsPerLen)) &&
    last?.length === before?.length &&
    (last?.length === C08.maxLenFwd || (last?.correct === false && before?.correct === false))
  )
}

/** Corsi block span: repeat the order in which blocks lit up. */
const blockSpan = defineTest(
  {
    direction: oneOf('fwd', 'bwd'),
    length: whole(1, 9),
    correct: bool,
    sequence: optional(list),
    response: anything,
  },
  {
    agrees({ direction, length, correct, sequence, response }) {
      if (!sequence) return true
      if (sequence.length !== length || !list(response)) return false
      const wanted = direction === 'fwd' ? sequence : [...sequence].reverse()
      return correct === (response.length === length && wanted.every((block, i) => block === response[i]))
    },
    measure(main) {
      const forwardTrials = main.filter(isForward)
      const backwardTrials = main.filter(t => !isForward(t))
      const [forward, backward] = [corsiDir(forwardTrials), corsiDir(backwardTrials)]
      return {
        span_forward: forward.span,
        span_backward: backward.span,
        total_score_forward: forward.total,
        total_score_backward: backward.total,
        n_trials_forward: forwardTrials.length,
        n_trials_backward: backwardTrials.length,
        correct_trials_forward: forward.correct,
        accuracy_forward: accuracy(forwardTrials),
      }
    },
    primary: ['span_forward', 'higher'],
    remarks: m => ({
      no_correct_forward: m.span_forward === 0,
      span_ceiling: m.span_forward === C08.maxLenFwd,
      span_floor: m.span_forward === 0,
    }),
    complete(main, meta) {
      const trials = main.filter(isForward)
      return meta.protocol_id === protocolId('C08') ? advancedOnSuccess(trials) : gaveEachLengthTwice(trials)
    },
  },
)

/** Trail Making: touch circles in order, numbers only (A) or two alternating rows (B). */
const trailMaking = defineTest(
  {
    part: oneOf('A', 'B'),
    variant: anything,
    time_ms: positive,
    hits: whole(0),
    clicks: whole(0),
  },
  {
    agrees: t => t.hits <= t.clicks,
    measure(main) {
      const partA = main.filter(t => t.part === 'A')
      const partB = main.filter(t => t.part === 'B')
      const seconds = (forms: typeof main) => (forms.length ? sum(forms.map(t => t.time_ms)) / 1000 : null)
      const [a, b] = [seconds(partA), seconds(partB)]
      // Published norms hold for the sum over all forms of the full test.
      const toFullTest = C14.fullForms / Math.max(1, C14.formsPerPart)
      const [hits, clicks] = [sum(main.map(t => t.hits)), sum(main.map(t => t.clicks))]
      return {
        n_forms_a: partA.length,
        n_forms_b: partB.length,
        part_a_form_s: rounded(a, 2),
        part_b_form_s: rounded(b, 2),
        part_a_time_s: rounded(times(a, toFullTest), 2),
        part_b_time_s: rounded(times(b, toFullTest), 2),
        b_variant: partB.some(t => t.variant === 'colors') ? 'colors' : 'letters',
        ba_ratio: rounded(ratio(b, a), 3),
        accuracy: rounded(ratio(hits, clicks), 3),
        errors: clicks - hits,
      }
    },
    primary: ['part_b_time_s', 'lower'],
    remarks: m => ({ many_error_taps: below(m.accuracy, 0.8) }),
    complete: main =>
      ['A', 'B'].every(part => main.filter(t => t.part === part).length === C14.formsPerPart) &&
      main.every(t => t.hits === C14.targets),
    wholeRunOnly: ['part_a_time_s', 'part_b_time_s', 'ba_ratio'],
  },
)

/** Time-Wall: touch when the mover behind the wall must have arrived. */
const timeWall = defineTest(
  { target_ms: positive, resp_ms: orNull(within(0)) },
  {
    measure(main) {
      const answered = main.filter(t => t.resp_ms !== null)
      const late = answered.filter(t => t.resp_ms! > t.target_ms).length
      const inaccuracy = answered.map(t => Math.abs(t.resp_ms! - t.target_ms) / t.target_ms)
      return {
        n_trials: main.length,
        n_responses: answered.length,
        inaccuracy_pct: rounded(times(mean(inaccuracy), 100), 2),
        median_inaccuracy_pct: rounded(times(median(inaccuracy), 100), 2),
        pct_late: rounded(ratio(100 * late, answered.length), 1),
      }
    },
    primary: ['inaccuracy_pct', 'lower'],
    remarks: m => ({ many_no_response: m.n_trials - m.n_responses > 2 }),
    complete: main => main.length === C15.seeds.length - C15.practice,
    comparable: m => m.n_trials - m.n_responses <= 2,
  },
)

/** Categories completed after each card. */
const categoriesDone = (cards: { categoriesDone: unknown }[]) =>
  cards.map(t => (isNum(t.categoriesDone) ? t.categoriesDone : 0))

/** Card sort: find out by right and wrong which rule is in force, and notice when it changes. */
const cardSort = defineTest(
  { correct: bool, perseverative: bool, choice: whole(0, 3), categoriesDone: anything },
  {
    agrees: t => !(t.correct && t.perseverative),
    measure(main, meta) {
      const done = categoriesDone(main)
      const first = done.findIndex(n => n >= 1) + 1
      // Before the first category is complete, no rule has been left that one could cling to.
      const afterFirst = first ? main.slice(first) : []
      const perseverative = (cards: typeof main) => cards.filter(t => t.perseverative).length
      const percent = (count: number, cards: typeof main) => ratio(100 * count, cards.length)
      return {
        n_trials: main.length,
        categories: Math.max(0, ...done),
        trials_first_category: first || null,
        pct_errors: rounded(percent(main.filter(t => !t.correct).length, main), 2),
        perseverative_errors: perseverative(main),
        pe_pct_raw: rounded(percent(perseverative(main), main), 2),
        pe_pct: rounded(times(percent(perseverative(afterFirst), afterFirst), C16.peExposure), 2),
        timed_out: meta.timedOut === true,
      }
    },
    primary: ['pe_pct', 'lower'],
    remarks: m => ({ no_category: m.categories === 0 }),
    complete: (main, meta) =>
      main.length === C16.cards ||
      meta.timedOut === true ||
      Math.max(0, ...categoriesDone(main)) === C16.maxCategories,
    comparable: m => m.categories > 0,
  },
)

export const TALENT_TESTS = {
  C05: flanker,
  C08: blockSpan,
  C14: trailMaking,
  C15: timeWall,
  C16: cardSort,
}
