// What a logged set says about the next loads.
import { clamp, round } from '../../../lib/number.ts'
import { EX, isExercise } from '../data/exercises.ts'
import { e1rm, isLoaded, nearestLoad, pctForRF } from './load-model.ts'
import type { GymRecord, LoadState, SetLog } from './progress-record.ts'
import type { LiftItem } from './session-item.ts'

const KEPT = 12
/** Most that an estimate rises at once, as a share; strong legs gain faster. */
const LOWER_BODY = ['squat', 'hinge', 'lunge', 'glute']
const mostRise = (pat: string): number => (LOWER_BODY.includes(pat) ? 0.075 : 0.05)

const remember = (state: LoadState, entry: LoadState['hist'][number]): void => {
  state.hist = [...state.hist, entry].slice(-KEPT)
}

/** Rises are capped, falls are smoothed. After a breakdown of form nothing rises. */
function nextEstimate(old: number | undefined, top: number, pat: string, formBroke: boolean): number {
  if (!old) return top
  if (top < old) return 0.6 * old + 0.4 * top
  return formBroke ? old : Math.min(top, old * (1 + mostRise(pat)))
}

/** Learns from the sets of one exercise. Gives the estimate before and after, when there is a new one. */
export function updateE1rm(
  record: GymRecord,
  id: string,
  logs: readonly SetLog[],
  formBroke?: boolean,
): { old: number | null; nw: number } | null {
  const last = logs.at(-1)
  if (!isExercise(id) || !last) return null
  const ex = EX[id]
  const state: LoadState = record.ex[id] ?? { hist: [] }
  record.ex[id] = state
  const { lastDoneDay: d } = record
  if (ex.load === 'bwplus') {
    const reps = Math.max(...logs.map(log => log.reps ?? 0))
    const kg = last.kg || 0
    Object.assign(state, { lastReps: reps, lastKg: kg, addKg: kg })
    remember(state, { d, reps, kg })
    return null
  }
  if (ex.power || !isLoaded(ex)) {
    if (logs[0]!.kg) state.lastKg = logs[0]!.kg
    return null
  }
  const estimates = logs.flatMap(({ kg, reps, rir }) => e1rm(kg, reps, rir) ?? [])
  if (!estimates.length) return null
  const old = state.e1rm
  const nw = round(nextEstimate(old, Math.max(...estimates), ex.pat, !!formBroke), 1)
  const { kg = null, reps = null, rir = null } = last
  Object.assign(state, { e1rm: nw, lastKg: kg, lastReps: reps, lastRir: rir })
  remember(state, { d, kg, reps, rir, e1rm: nw })
  return { old: old ?? null, nw }
}

/** The load for the next set, by how the last one went. */
export function nextSetKg(
  item: Pick<LiftItem, 'exercise' | 'kg' | 'repsTarget' | 'rir'>,
  logs: readonly SetLog[],
): number | null {
  const ex = isExercise(item.exercise) ? EX[item.exercise] : undefined
  const last = logs.at(-1)
  const estimate = last ? e1rm(last.kg, last.reps, last.rir) : null
  if (!ex || ex.power || !isLoaded(ex) || !last?.kg || estimate === null) return item.kg
  const { kg } = last
  const nearest = (load: number) => nearestLoad(load, ex, kg)!
  const wanted = nearest(estimate * pctForRF((item.repsTarget ?? 10) + (item.rir ?? 2)))
  const within = clamp(wanted, 0.8 * kg, 1.15 * kg)
  return within === wanted ? wanted : nearest(within)
}
