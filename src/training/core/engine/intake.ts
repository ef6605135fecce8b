// The answers of the intake, and the configuration made from them.
import { clamp } from '../../../lib/number.ts'
import { bodyMassIndex, type HealthAnswers, wantedMinutes } from '../../engine/answers.ts'
import type { Region } from '../../engine/regions.ts'
import { knownRegions } from '../data/regions.ts'
import { profileFor } from './age-profile.ts'
import { evaluateSafety } from './screening.ts'

export type TrainingAge = 'none' | 'lt6m' | '6m2y' | 'gt2y'
export type Fitness = 'low' | 'mid' | 'good' | 'vgood'
/** How long a person can hold a plank: not at all, on the knees, 30 or 60 seconds. */
export type PlankSelf = 'no' | 'knee' | 's30' | 's60'

export interface CoreIntake extends HealthAnswers {
  age?: number | null
  sex?: string | null
  heightCm?: number | null
  weightKg?: number | null
  trainingAge?: TrainingAge | null
  /** Active days in a usual week. */
  activeDays?: number | null
  fitnessSelf?: Fitness | null
  plankSelf?: PlankSelf | null
  goal?: string | null
  daysPerWeek?: number | null
  minutes?: number | string | null
  noJumping?: boolean | null
  /** False for somebody who can't lie down on the floor and get up again. */
  floor?: boolean | null
  /** Whether mental tasks are wanted. */
  cog?: boolean | null
  pain?: readonly string[] | null
}

export interface CoreConfig {
  age: number
  sex: string
  heightCm: number | null
  weightKg: number | null
  bmi: number | null
  trainingAge: TrainingAge
  activeDays: number
  fitness: Fitness
  plankSelf: PlankSelf
  goal: string
  /** Sessions a week. */
  days: number
  minutes: number | 'auto'
  noJump: boolean
  floor: boolean
  cog: boolean
  pain: Region[]
  osteo: boolean
  preg: boolean
  bp: boolean
}

/** Minutes of a session that can be asked for. */
export const MINUTE_OPTIONS = [15, 20, 25, 30, 40]

export function configFromIntake(intake?: CoreIntake | null): CoreConfig {
  const said = intake ?? {}
  const ap = profileFor(said.age)
  const { flags } = evaluateSafety(intake)
  return {
    age: ap.age,
    sex: said.sex || 'boy',
    heightCm: Number(said.heightCm) || null,
    weightKg: Number(said.weightKg) || null,
    bmi: bodyMassIndex(said.heightCm, said.weightKg, 90, 12),
    trainingAge: said.trainingAge || 'none',
    activeDays: Number(said.activeDays ?? 2),
    fitness: said.fitnessSelf || 'mid',
    plankSelf: said.plankSelf || 'knee',
    goal: said.goal || 'fat',
    days: clamp(Number(said.daysPerWeek) || ap.defDays, 2, ap.maxDays),
    minutes: wantedMinutes(said.minutes) ?? 'auto',
    noJump: said.noJumping === true || ap.noImpact,
    floor: said.floor !== false,
    cog: said.cog !== false,
    pain: knownRegions(said.pain),
    osteo: !!flags.osteo,
    preg: !!flags.preg,
    bp: !!flags.bp,
  }
}

export const isOverweight = ({ bmi, age }: CoreConfig): boolean => bmi !== null && age >= 18 && bmi >= 27
