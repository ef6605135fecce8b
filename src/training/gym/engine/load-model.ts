// How much a person can lift, how often, and which loads there are.
import { clamp, isNum, round } from '../../../lib/number.ts'
import { interpolate } from '../../engine/anchors.ts'
import { RF_ANCHORS } from '../data/doses.ts'
import type { Exercise, LoadType } from '../data/exercises.ts'

/** Share of the one-repetition maximum that can be lifted so many times. */
export function pctForRF(repetitions: number): number {
  const n = clamp(repetitions, 1, 40)
  const [last, share] = RF_ANCHORS.at(-1)!
  return n > last ? Math.max(0.3, share - 0.02 * (n - last)) : interpolate(RF_ANCHORS, n)[1]!
}

/** The other way round: how many times a share can be lifted. */
export function rfForPct(share: number): number {
  const next = RF_ANCHORS.findIndex(([, lower], i) => i > 0 && lower <= share)
  if (next < 0) return RF_ANCHORS.at(-1)![0]
  const [n1, upper] = RF_ANCHORS[next - 1]!
  const [n2, lower] = RF_ANCHORS[next]!
  return n1 + ((upper - share) / (upper - lower)) * (n2 - n1)
}

/** Estimated one-repetition maximum of a set, in kilograms. */
export function e1rm(kg: unknown, reps: unknown, rir?: unknown): number | null {
  if (!isNum(kg) || !isNum(reps) || kg <= 0 || reps <= 0) return null
  return kg / pctForRF(reps + clamp(isNum(rir) ? rir : 2, 0, 5))
}

const toStep = (kg: number, step: number): number => round(kg / step) * step
const KETTLEBELLS = [4, 6, 8, 10, 12, 16, 20, 24, 28, 32, 40]

const dumbbellStep = (kg: number) => (kg < 10 ? 1 : 2)
/** From one load to the next one, as the equipment has them. */
const STEPS: Partial<Record<LoadType, (kg: number) => number>> = {
  bb: () => 2.5,
  db1: dumbbellStep,
  db2: dumbbellStep,
  mach: kg => (kg < 20 ? 2.5 : 5),
  cable: () => 2.5,
  bwplus: () => 2.5,
}
const stepAt = (kg: number, load: LoadType): number => STEPS[load]?.(kg) ?? 1

const ROUNDING: Partial<Record<LoadType, (kg: number) => number>> = {
  bb: kg => Math.max(20, toStep(kg, stepAt(kg, 'bb'))),
  db1: kg => Math.max(1, toStep(kg, dumbbellStep(kg))),
  db2: kg => Math.max(1, toStep(kg, dumbbellStep(kg))),
  mach: kg => Math.max(5, toStep(kg, stepAt(kg, 'mach'))),
  cable: kg => Math.max(2.5, toStep(kg, stepAt(kg, 'cable'))),
  kb: kg => KETTLEBELLS.reduce((near, size) => (Math.abs(size - kg) < Math.abs(near - kg) ? size : near)),
  mb: kg => clamp(round(kg), 2, 10),
}

/** The nearest load that the equipment has; null for exercises without one. */
export const roundLoad = (kg: unknown, ex?: Exercise): number | null =>
  ex && isNum(kg) ? (ROUNDING[ex.load]?.(kg) ?? null) : null

/** The next load of the equipment. One that it hardly differs from is passed over: after 12 kg on a stack come 15. */
export function loadAbove(kg: number, { load }: Exercise): number {
  const step = stepAt(kg, load)
  return Math.ceil((kg + step / 2) / step) * step
}

/** Whether the programme works out a load for the exercise. */
export const isLoaded = (ex?: Exercise): boolean => !!ex && ex.load in ROUNDING

/**
 * The same for somebody who may have a light bar: a bar of 20 kg is the lightest only until a lighter one has been
 * lifted.
 */
export function nearestLoad(kg: number, ex: Exercise, lastKg?: number | null): number | null {
  const light = ex.load === 'bb' && !!lastKg && lastKg < 20
  return light ? Math.max(lastKg, toStep(kg, 2.5)) : roundLoad(kg, ex)
}

const UNIT_FA: Partial<Record<LoadType, string>> = {
  db2: 'کیلوگرم (هر دمبل)',
  db1: 'کیلوگرم (یک دمبل)',
  bb: 'کیلوگرم (کل، با میله)',
  bwplus: 'کیلوگرم وزنه اضافه',
}

export const loadUnitFa = (ex?: Exercise): string => (ex && UNIT_FA[ex.load]) ?? 'کیلوگرم'
