// How much of an exercise: repetitions, effort, sets, rest and load.
import { clamp, persianNumber, round } from '../../../lib/number.ts'
import { levelOf } from '../../engine/levels.ts'
import { onlyModerate } from '../../engine/moderate.ts'
import type { ExerciseId } from '../data/cues.ts'
import { BASE_SETS, LEVEL_LETTER, RAMP, type Range, REPS, REST, RIR, WEEK_FA } from '../data/doses.ts'
import { EX, type Exercise } from '../data/exercises.ts'
import type { DayLabel } from '../data/splits.ts'
import { ROLE_FA, type Role } from '../data/templates.ts'
import { bandOf } from './age-profile.ts'
import { alternatives } from './exercise-choice.ts'
import { isLoaded, nearestLoad, pctForRF, roundLoad } from './load-model.ts'
import { type GymRecord, goal2Of, goalOf } from './progress-record.ts'
import type { LiftItem, RampSet } from './session/items.ts'
import { sportEmphasis } from './sport-focus.ts'

/** Fewest repetitions, and fewest in reserve, of people who may only train moderately. */
const MODERATE = { reps: 8, rir: 3 }

const weekOfWork = (record: GymRecord): number => record._week ?? 1
const letterOf = (record: GymRecord) => LEVEL_LETTER[levelOf(record)]

export const weekLabel = (record: GymRecord, week: number): string => WEEK_FA[levelOf(record)][week - 1]!

/** The range that goal, level and day ask for, before age and exercise have a say. */
function wantedReps(role: Role, record: GymRecord, dup: DayLabel, ex: Exercise): Range {
  const [goal, letter] = [goalOf(record), letterOf(record)]
  if (ex.power) return REPS.power.pow![letter]
  if (role !== 'main') return REPS[goal][role][letter]
  const forStrength = goal === 'strength' || goal === 'power'
  if (forStrength && (ex.pat === 'squat' || ex.pat === 'hinge') && sportEmphasis(record.cfg.sport).endurance)
    return [4, 6]
  if (dup === 'H' && goal2Of(record) === 'strength' && goal !== 'strength') return [3, 5]
  const ofDay = dup !== 'M' && letter !== 'B' && REPS[goal].dup?.[dup]
  return ofDay || REPS[goal].main[letter]
}

/** The advanced level first gathers repetitions, then lifts heavier. */
function inBlock([low, high]: Range, role: Role, week: number, dup: DayLabel): Range {
  const more = role !== 'main' ? 2 : dup === 'L' ? 0 : 1
  if (week <= 2) return [low + more, high + more]
  return week === 3 && role !== 'acc' ? [Math.max(1, low - 2), Math.max(2, high - 2)] : [low, high]
}

export function repsFor(role: Role, record: GymRecord, dup: DayLabel, ex: Exercise): Range {
  const band = bandOf(record)
  if (ex.power && band.id === 'OA') return [6, 10]
  let [low, high] = wantedReps(role, record, dup, ex)
  if (letterOf(record) === 'A' && !ex.power) [low, high] = inBlock([low, high], role, weekOfWork(record), dup)
  high = Math.min(high, role === 'main' && goalOf(record) !== 'endurance' ? 15 : 20)
  low = Math.min(low, high)
  if (ex.iso && low < 8) [low, high] = [8, Math.max(10, high)]
  const floor = ex.power ? 3 : onlyModerate(record) ? Math.max(MODERATE.reps, band.repFloor) : band.repFloor
  return low < floor ? [floor, Math.max(floor + 2, high + floor - low)] : [low, high]
}

/** Repetitions in reserve. The plan asks for a role alone, without an exercise. */
export function rirFor(role: Role, record: GymRecord, ex: Exercise | null, dup: DayLabel): number {
  if (ex?.power) return 4
  const [goal, letter, week, band] = [goalOf(record), letterOf(record), weekOfWork(record), bandOf(record)]
  let rir = RIR[goal][role][letter]
  if (letter === 'B' && week === 1) rir++
  if (role === 'main' && dup === 'L' && ['muscle', 'fatloss', 'endurance'].includes(goal))
    rir = Math.max(1, rir - 1)
  if (letter === 'A' && week === 3 && role !== 'main') rir = Math.max(0, rir - 1)
  if (ex && !ex.iso && role !== 'main') rir = Math.max(1, rir)
  if (onlyModerate(record)) rir = Math.max(MODERATE.rir, rir)
  if (record.flags.deload > 0) rir++
  return clamp(rir, role === 'main' && band.id === 'Y3' ? 2 : band.rirMin, 5)
}

export function restFor(role: Role, record: GymRecord, ex: Exercise): number {
  const goal = goalOf(record)
  const rest = REST[goal][ex.power ? 'pow' : role]
  if (role !== 'main') return rest
  const usual = goal === 'strength' && letterOf(record) === 'B' ? Math.min(180, rest) : rest
  return bandOf(record).id === 'OA' ? Math.max(90, usual) : usual
}

export function setsFor(role: Role, record: GymRecord, ex: Exercise): number {
  const [goal, letter] = [goalOf(record), letterOf(record)]
  let sets = ex.power ? (letter === 'B' ? 2 : 3) : BASE_SETS[role][letter]
  if (goal === 'strength' && role === 'main' && letter !== 'B') sets++
  if (goal === 'health') sets = Math.max(2, sets - 1)
  if (letter === 'B' && weekOfWork(record) === 1) sets = Math.max(2, sets - 1)
  return Math.min(sets, bandOf(record).maxSets, 5)
}

/** Warm-up sets up to a load; never heavier than it, though the lightest bar may be. */
export const rampTo = (
  kg: number | null,
  ex: Exercise,
  steps: readonly Range[],
  lastKg?: number | null,
): RampSet[] =>
  steps.map(([pct, reps]) => ({
    kg: kg === null ? null : Math.min(kg, nearestLoad((kg * pct) / 100, ex, lastKg)!),
    pct,
    reps,
  }))

type Load = Pick<LiftItem, 'kg' | 'pct' | 'loadSrc'>

/** Explosive exercises stay light: by age, or as last time. */
function powerLoad(ex: Exercise, record: GymRecord): number | null {
  const { age, sex } = record.cfg
  const girl = sex === 'girl'
  if (ex.load === 'mb') return age < 14 ? 2 : age >= 65 ? 3 : girl ? 4 : 5
  if (ex.load === 'kb') return record.ex[ex.id]?.lastKg || roundLoad(girl ? 8 : 12, ex)
  return null
}

export function loadFor(ex: Exercise, record: GymRecord, repetitions: number): Load {
  const state = record.ex[ex.id]
  if (ex.load === 'bwplus' && state?.addKg) return { kg: state.addKg, pct: null, loadSrc: 'bwplus' }
  if (!isLoaded(ex)) return { kg: null, pct: null, loadSrc: null }
  if (ex.power) return { kg: powerLoad(ex, record), pct: null, loadSrc: 'power' }
  const share = pctForRF(repetitions)
  const pct = round(share * 100)
  if (!state?.e1rm) return { kg: null, pct, loadSrc: 'self' }
  const most = (record.flags.holdLoad[ex.id] && state.lastKg) || Number.POSITIVE_INFINITY
  // Rounding must not lift a held load either.
  const kg = Math.min(most, nearestLoad(Math.min(most, state.e1rm * share), ex, state.lastKg)!)
  return { kg, pct, loadSrc: 'e1rm' }
}

/** Seconds of a set that is held or carried. */
const holdSeconds = (ex: Exercise, record: GymRecord): number =>
  (ex.pat === 'balance' ? 20 : 30) + { B: 0, I: 10, A: 15 }[letterOf(record)]

export function prescribe(id: ExerciseId, role: Role, record: GymRecord, dup: DayLabel): LiftItem {
  const ex = EX[id]
  const reps = repsFor(role, record, dup, ex)
  const rir = rirFor(role, record, ex, dup)
  const repsTarget = round((reps[0] + reps[1]) / 2)
  const load = loadFor(ex, record, repsTarget + rir)
  const timed = ex.unit !== 'reps'
  const steps = RAMP[letterOf(record) === 'B' ? 'first' : 'later']
  const warmsUp = role === 'main' && isLoaded(ex) && !ex.power
  return {
    exercise: id,
    id,
    name: ex.fa,
    en: ex.en,
    pat: ex.pat,
    role,
    roleFa: ROLE_FA[role],
    unit: ex.unit,
    perSide: !!ex.per_side,
    tpr: ex.tpr,
    cue: ex.cue,
    power: !!ex.power,
    iso: !!ex.iso,
    spot: !!ex.spot,
    load: ex.load,
    inc: ex.inc ?? null,
    reps: timed ? null : reps,
    repsTarget: timed ? null : repsTarget,
    rir: timed ? null : rir,
    ...(timed && { dose: holdSeconds(ex, record) }),
    rest: restFor(role, record, ex),
    sets: setsFor(role, record, ex),
    muscles: ex.m,
    alts: alternatives(id, record).map(other => ({ id: other, name: EX[other].fa })),
    ...load,
    ramp: warmsUp ? rampTo(load.kg, ex, steps, record.ex[id]?.lastKg) : [],
  }
}

export const rangeFa = ([low, high]: Range): string => `${persianNumber(low)}–${persianNumber(high)}`

/** A rest in words: up to a minute and a half in seconds, above that in half minutes. */
export function restFa(seconds: number): string {
  return seconds > 90 ? `${persianNumber(round(seconds / 30) / 2)} دقیقه` : `${persianNumber(seconds)} ثانیه`
}
