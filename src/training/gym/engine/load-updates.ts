// What a logged set says about the next loads.
import { clamp, round } from '../../../lib/number.ts'
import type { ExerciseId } from '../data/cues.ts'
import { EX, type Exercise, isExercise } from '../data/exercises.ts'
import { USUAL_MOST } from '../data/usual-strength.ts'
import { e1rm, isLoaded, loadAbove, loadBelow, nearestLoad, pctForRF } from './load-model.ts'
import type { GymRecord, LoadState, SetLog } from './progress-record.ts'
import type { LiftItem } from './session/items.ts'

const KEPT = 12
/** Most that an estimate rises at once, as a share; strong legs gain faster. */
const LOWER_BODY = ['squat', 'hinge', 'lunge', 'glute']
const mostRise = (pat: string): number => (LOWER_BODY.includes(pat) ? 0.075 : 0.05)
/** Nobody gets so many times stronger or weaker from one session to the next: then the old estimate was wrong. */
const WRONG = 1.3

/** What the plan wanted of each set. */
export type Asked = Pick<LiftItem, 'kg' | 'reps' | 'repsTarget' | 'rir' | 'powerTempo'>

/** The last mark of the slider means "so many or more". */
const SLIDER_END = 4

/** Estimated maximum of a set. At the end of the slider at least as much was left as was asked for. */
const estimateOf = ({ kg, reps, rir }: SetLog, asked?: Pick<Asked, 'rir'>): number | null =>
  e1rm(kg, reps, rir === SLIDER_END ? Math.max(rir, asked?.rir ?? 0) : rir)

const remember = (state: LoadState, entry: LoadState['hist'][number]): void => {
  state.hist = [...state.hist, entry].slice(-KEPT)
}

/** How the sets of an exercise went beside what was asked for. */
function compared(logs: readonly SetLog[], { kg: planned, reps, repsTarget, rir }: Asked) {
  const [target, reserve] = [repsTarget!, rir!]
  const asAsked = logs.filter(
    log => (log.reps ?? 0) >= target && (log.rir ?? 0) >= Math.min(reserve, SLIDER_END),
  )
  const easier = asAsked.filter(
    log => log.rir! > reserve || log.reps! > (log.rir === SLIDER_END ? target : reps![1]),
  )
  const heaviest = Math.max(0, ...asAsked.map(log => log.kg ?? 0))
  const kept = heaviest > 0 && heaviest >= (planned ?? 0)
  const { kg, reps: done, rir: left } = logs[0]!
  const nothingLeft = !left && ((done ?? 0) < reps![0] || (left === 0 && reserve > 1))
  return {
    /** Heaviest load that was lifted as asked for, and the share of the maximum that it should be. */
    heaviest,
    share: pctForRF(target + reserve),
    /** The planned load was. */
    kept,
    /** All sets went as asked for. */
    steady: kept && asAsked.length === logs.length,
    /** All sets left more than they should. */
    tooEasy: easier.length === logs.length,
    /** The load that was too much already when the muscles were fresh. */
    tooHeavy: (!kept && nothingLeft && kg) || null,
  }
}

/** Rises are capped, falls are smoothed. After a breakdown of form nothing rises. */
function nextEstimate(old: number | undefined, top: number, pat: string, formBroke: boolean): number {
  if (!old || top < old / WRONG) return top
  if (top < old) return 0.6 * old + 0.4 * top
  return formBroke ? old : Math.min(top, old * (1 + mostRise(pat)))
}

/** Sessions that leave out a load that was too heavy. */
const LEFT_OUT = 4

/** Who keeps doing just what is asked gains about this share from one session to the next. */
const GAIN = 0.025

/** Whether an estimate has been right for so long that the person must have outgrown it; a big step takes longer. */
function outgrown({ e1rm: old, hist }: LoadState, stepUp: number): boolean {
  const before = [...hist].reverse().findIndex(({ e1rm }) => e1rm !== old)
  const sessions = 1 + (before < 0 ? hist.length : before)
  return !!old && sessions >= 3 && stepUp <= old * (1 + GAIN * sessions)
}

/** The same when the plan of the sets is known: nobody lifts less for having done what was asked. */
function estimateAfter(
  state: LoadState,
  top: number,
  ex: Exercise,
  formBroke: boolean,
  sets: ReturnType<typeof compared>,
): number {
  const { e1rm: old, tooMuch } = state
  const { heaviest, share, kept, steady, tooEasy, tooHeavy } = sets
  const next = Math.max(nextEstimate(old, top, ex.pat, formBroke), (kept && old) || 0)
  // Rounded, a smoothed fall would often be the same load again. This is just little enough for the next lower one.
  if (tooHeavy) return Math.min(next, ((tooHeavy + loadBelow(tooHeavy, ex)) / 2 - 0.1) / share)
  if (formBroke) return next
  const stepUp = loadAbove(heaviest, ex) / share
  const ready = tooEasy || (steady && outgrown(state, stepUp))
  // The same load is another share of the maximum on another day.
  if (ready && !(tooMuch && stepUp > 0.95 * tooMuch.e1rm)) return Math.max(next, stepUp)
  return old && heaviest / share > old * WRONG ? heaviest / share : next
}

/** What was too heavy is left alone for some sessions. */
function restrain(state: LoadState, { tooHeavy, share }: ReturnType<typeof compared>): void {
  const { tooMuch } = state
  if (tooHeavy) state.tooMuch = { e1rm: round(tooHeavy / share, 1), sessions: LEFT_OUT }
  else if (tooMuch)
    state.tooMuch = tooMuch.sessions > 1 ? { ...tooMuch, sessions: tooMuch.sessions - 1 } : null
}

/**
 * Learns from the sets of one exercise; `asked` is what the plan wanted of them. Gives the estimate before and after,
 * when there is a new one.
 */
export function updateE1rm(
  record: GymRecord,
  id: string,
  logs: readonly SetLog[],
  formBroke = false,
  asked?: Asked,
): { old: number | null; nw: number } | null {
  const last = logs.at(-1)
  if (!isExercise(id) || !last) return null
  const ex = EX[id]
  const state: LoadState = record.ex[id] ?? { hist: [] }
  record.ex[id] = state
  const { lastDoneDay: d } = record
  const sets = asked?.repsTarget ? compared(logs, asked) : null
  // Lighter sessions prove little, and a very hard one is no time for more.
  if (sets && (record.flags.deload || (record.sessions.at(-1)?.srpe ?? 0) >= 8)) sets.steady = false
  if (ex.load === 'bwplus') {
    const reps = Math.max(...logs.map(log => log.reps ?? 0))
    const kg = last.kg || 0
    // Without an added load there may have been help, which no log tells.
    const addKg = kg && sets?.tooEasy && !formBroke ? loadAbove(kg, ex) : kg
    Object.assign(state, { lastReps: reps, lastKg: kg, addKg })
    remember(state, { d, reps, kg })
    return null
  }
  if (ex.power || !isLoaded(ex)) {
    if (logs[0]!.kg) state.lastKg = logs[0]!.kg
    return null
  }
  // Half of what would go, lifted fast, says nothing about strength.
  if (asked?.powerTempo) {
    if (!state.e1rm) state.lastKg = last.kg ?? null
    return null
  }
  const estimates = logs.flatMap(log => estimateOf(log, asked) ?? [])
  if (!estimates.length) return null
  const old = state.e1rm
  const top = Math.max(...estimates)
  const next = sets
    ? estimateAfter(state, top, ex, formBroke, sets)
    : nextEstimate(old, top, ex.pat, formBroke)
  if (sets) restrain(state, sets)
  const nw = round(next, 1)
  const { kg = null, reps = null, rir = null } = last
  Object.assign(state, { e1rm: nw, lastKg: kg, lastReps: reps, lastRir: rir })
  remember(state, { d, kg, reps, rir, e1rm: nw })
  return { old: old ?? null, nw }
}

/** Nobody is so many times stronger in one exercise than in all others of the day: a load was mistyped. */
const SLIP = 3
/** Nor in one set so many times stronger than in all others of the exercise. */
const ODD = 1.5

/** The sets of a day without those whose load cannot be true. */
export function withoutSlips(
  logs: Partial<Record<ExerciseId, readonly SetLog[]>>,
  { ex }: GymRecord,
): [ExerciseId, readonly SetLog[]][] {
  /** A maximum beside what is usual, so that exercises can be compared. */
  const strength = (id: ExerciseId, most: number | null | undefined) =>
    (most ?? 0) / (USUAL_MOST[EX[id].pat]?.[EX[id].load] ?? Number.POSITIVE_INFINITY)
  const done = Object.keys(logs).filter(isExercise)
  const best = new Map(
    done.map(id => [id, Math.max(0, ...logs[id]!.map(set => strength(id, estimateOf(set))))]),
  )
  return done.map(id => {
    const others = Math.max(0, ...done.filter(other => other !== id).map(other => best.get(other)!))
    const known = WRONG * strength(id, ex[id]?.e1rm)
    const most = others ? Math.max(SLIP * others, known) : Number.POSITIVE_INFINITY
    const said = (set: SetLog) => strength(id, estimateOf(set))
    const sets = logs[id]!.filter(set => said(set) <= most)
    const [, second = Number.POSITIVE_INFINITY] = sets.map(said).sort((a, b) => b - a)
    return [id, sets.filter(set => said(set) <= Math.max(ODD * second, known))]
  })
}

/** The load for the next set, by how the last one went. */
export function nextSetKg(
  item: Pick<LiftItem, 'exercise' | 'kg' | 'repsTarget' | 'rir'>,
  logs: readonly SetLog[],
): number | null {
  const ex = isExercise(item.exercise) ? EX[item.exercise] : undefined
  const last = logs.at(-1)
  const estimate = last ? estimateOf(last, item) : null
  if (!ex || ex.power || !isLoaded(ex) || !last?.kg || estimate === null) return item.kg
  const { kg } = last
  const nearest = (load: number) => nearestLoad(load, ex, kg)!
  const wanted = nearest(estimate * pctForRF((item.repsTarget ?? 10) + (item.rir ?? 2)))
  const within = clamp(wanted, 0.8 * kg, 1.15 * kg)
  return within === wanted ? wanted : nearest(within)
}
