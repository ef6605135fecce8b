// The answers of the intake, and the configuration made from them.
import { clamp } from '../../../lib/number.ts'
import { type HealthAnswers, knownGoals, wantedMinutes } from '../../engine/answers.ts'
import type { AgeBand } from '../data/ages.ts'
import { ACCESS, type AccessKey } from '../data/equipment.ts'
import { GOALS, type GoalKey } from '../data/goals.ts'
import { bandOf } from './age-profile.ts'
import { type AnySport, type SportChoice, sportChoice } from './sport-focus.ts'

/** The answers that the engine reads; any of them may be missing. */
export interface GymIntake extends HealthAnswers {
  age?: number | null
  sex?: string | null
  /** Keys or Persian names. */
  goals?: readonly string[] | null
  daysPerWeek?: number | null
  minutes?: number | string | null
  access?: string | null
  /** How long the person has lifted weights. */
  trainingAge?: 'none' | 'lt6m' | '6m2y' | 'gt2y' | null
  /** Whether they trained regularly in the last three months. */
  recentTraining?: boolean | null
  /** What they can do with a barbell. Only earlier forms asked. */
  liftSkill?: 'none' | 'some' | 'good' | null
  fitnessSelf?: 'low' | 'mid' | 'good' | 'vgood' | null
  /** Whether a coach or partner is there. */
  coach?: boolean | null
  weightKg?: number | null
  heightCm?: number | null
  noJumping?: boolean | null
  sport?: AnySport | null
  /** Regions by their Persian names or keys. */
  injuries?: readonly string[] | null
}

export interface GymConfig {
  age: number
  sex: 'girl' | 'boy'
  bandId: AgeBand['id']
  /** The main goal, and perhaps a second one. */
  goals: GoalKey[]
  /** Sessions a week, lifting and cardio together. */
  days: number
  /** Minutes of a session; null leaves them to the programme. */
  minutes: number | null
  access: AccessKey
  trainingAge: NonNullable<GymIntake['trainingAge']>
  recent: boolean
  liftSkill: NonNullable<GymIntake['liftSkill']>
  fitness: NonNullable<GymIntake['fitnessSelf']>
  coach: boolean
  bodyKg: number | null
  heightCm: number | null
  lowImpact: boolean
  preg: boolean
  sport: SportChoice | null
  /** Set by the screens. */
  trainMode?: 'general' | 'sport'
}

const goalNamed = (goal: string): GoalKey | undefined =>
  GOALS.find(({ key, fa }) => key === goal || fa === goal)?.key

/** Where the lifting days end early, two more days can be asked for; they become cardio days. */
const mostDays = ({ id, maxDays }: AgeBand): number => (id === 'OA' ? maxDays + 2 : maxDays)

export function configFromIntake(intake?: GymIntake | null): GymConfig {
  const said = intake ?? {}
  const age = Number(said.age) || 25
  const band = bandOf({ cfg: { age } })
  return {
    age,
    sex: said.sex === 'girl' ? 'girl' : 'boy',
    bandId: band.id,
    goals: knownGoals(said.goals, goalNamed, 'health'),
    days: Math.min(clamp(Number(said.daysPerWeek) || 3, 2, 6), mostDays(band)),
    minutes: wantedMinutes(said.minutes),
    access: Object.hasOwn(ACCESS, String(said.access)) ? (said.access as AccessKey) : 'full',
    trainingAge: said.trainingAge || 'none',
    recent: said.recentTraining !== false,
    liftSkill: said.liftSkill || 'none',
    fitness: said.fitnessSelf || 'mid',
    coach: !!said.coach,
    bodyKg: Number(said.weightKg) || null,
    heightCm: Number(said.heightCm) || null,
    lowImpact: said.noJumping === true,
    preg: said.health?.h_pregnant === true,
    sport: sportChoice(said.sport),
  }
}
