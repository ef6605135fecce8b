// The answers of the intake, also as earlier forms of the app stored them, and the configuration made from them.
import { clamp, isNum } from '../../../lib/number.ts'
import { isRecord } from '../../../lib/record.ts'
import { type HealthAnswers, knownGoals, wantedMinutes } from '../../engine/answers.ts'
import { LEGACY_FA } from '../data/earlier-texts.ts'
import { GOALS, type GoalKey } from '../data/goals.ts'
import type { Fitness, TrainingAge } from '../data/level-tests.ts'

export interface HomeIntake extends HealthAnswers {
  age?: number | null
  sex?: string | null
  daysPerWeek?: number | null
  minutes?: number | string | null
  goals?: readonly string[]
  trainingAge?: TrainingAge | null
  fitnessSelf?: Fitness | null
  sportYears?: number | null
  sessionsWeek?: number | null
  currentSport?: string | null
  activeDays?: number | null
  space?: string | null
  /** False for a child who doesn't read fluently yet. */
  literacy?: boolean | null
  noJumping?: boolean | null
  /** Regions by their Persian names. */
  injuries?: readonly string[] | null
}

export interface HomeConfig {
  age: number
  sex: string | null
  /** Training days a week. */
  days: number
  /** Minutes of a session; null leaves them to the programme. */
  minutes: number | null
  goals: GoalKey[]
  trainingAge: TrainingAge
  fit: Fitness
  sportYears: number
  sessionsWeek: number
  currentSport: string
  activeDays: number | null
  space: string
  preg: boolean
  /** Made from an intake that didn't ask for training days yet. */
  legacy: boolean
}

/** Persian names are the same with and without joiners. */
const bare = (text: string): string => text.replaceAll('\u200c', '')

/** A table of names to look up by any way of writing them. */
export function byName<T>(rows: Iterable<readonly [string, T]>): (name: string) => T | undefined {
  const table = new Map([...rows].map(([name, value]) => [bare(name), value]))
  return name => table.get(bare(name))
}

const currentText = byName(Object.entries(LEGACY_FA))

/** Answers of earlier forms in the words of today, in lists and records too. */
export function legacyFa<T>(value: T): T
export function legacyFa(value: unknown): unknown {
  if (typeof value === 'string') return currentText(value) ?? value
  if (Array.isArray(value)) return value.map(item => legacyFa(item))
  if (isRecord(value))
    return Object.fromEntries(Object.entries(value).map(([key, field]) => [key, legacyFa(field)]))
  return value
}

const goalNamed = byName(
  GOALS.flatMap(({ key, fa, fa_young }) => [key, fa, fa_young ?? fa].map(name => [name, key] as const)),
)

/** One or two goals, the main one first. */
export const goalKeys = (goals: unknown): GoalKey[] => knownGoals(legacyFa(goals), goalNamed, 'fitness')

export function goalFa(key: string, age: number): string {
  const goal = GOALS.find(row => row.key === key)
  return (age < 14 && goal?.fa_young) || goal?.fa || key
}

/** Years, or null when no age is known. */
export function knownAge(age: unknown): number | null {
  const years = Number(age)
  return isNum(years) && years > 0 ? years : null
}

export function configFromIntake(intake?: HomeIntake | null): HomeConfig {
  const said = legacyFa(intake ?? {})
  const age = knownAge(said.age) ?? 20
  return {
    age,
    sex: said.sex || null,
    days: clamp(Number(said.daysPerWeek) || 3, 2, age < 16 ? 5 : 6),
    minutes: wantedMinutes(said.minutes),
    goals: goalKeys(said.goals),
    trainingAge: said.trainingAge || 'none',
    fit: said.fitnessSelf || 'mid',
    sportYears: Number(said.sportYears) || 0,
    sessionsWeek: Number(said.sessionsWeek) || 0,
    currentSport: said.currentSport || '',
    activeDays: said.activeDays == null ? null : Number(said.activeDays),
    space: said.space || '2m',
    preg: said.health?.h_pregnant === true,
    legacy: !said.daysPerWeek,
  }
}
