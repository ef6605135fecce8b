import type { Random } from '../lib/random.ts'
import { pick, seeded } from '../training/engine/seeded.ts'

/**
 * People of all ages and habits, to walk a training programme with. The same number always gives the same people.
 * What only one programme asks is drawn from `random`, which goes on after the common answers.
 */
export interface MadeUpPerson {
  age: number
  sex: 'girl' | 'boy'
  heightCm: number
  weightKg: number
  daysPerWeek: number
  minutes: 'auto' | number
  trainingAge: 'none' | 'lt6m' | '6m2y' | 'gt2y'
  fitnessSelf: 'low' | 'mid' | 'good' | 'vgood'
  activeDays: number
  noJumping: boolean
  floor: boolean
  random: Random
}

export function madeUpPeople(count: number, youngest: number, oldest: number): MadeUpPerson[] {
  const random = seeded(count)
  const between = (low: number, high: number) => low + Math.floor(random() * (high - low + 1))
  return Array.from({ length: count }, (_, i) => ({
    // Every age comes up equally often.
    age: youngest + (i % (oldest - youngest + 1)),
    sex: pick(random, ['girl', 'boy'] as const),
    heightCm: between(110, 195),
    weightKg: between(18, 120),
    daysPerWeek: between(2, 6),
    minutes: pick(random, ['auto', 'auto', 15, 20, 25, 30, 45, 60] as const),
    trainingAge: pick(random, ['none', 'lt6m', '6m2y', 'gt2y'] as const),
    fitnessSelf: pick(random, ['low', 'mid', 'good', 'vgood'] as const),
    activeDays: between(0, 7),
    noJumping: random() < 0.2,
    floor: random() < 0.85,
    random: seeded(i + 1),
  }))
}

/** Each entry of a list with the given chance. */
export const someOf = <T>(random: Random, list: readonly T[], chance: number): T[] =>
  list.filter(() => random() < chance)
