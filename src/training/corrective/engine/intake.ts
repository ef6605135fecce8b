// The answers of the intake, and the configuration made from them.
import { clamp } from '../../../lib/number.ts'
import { bodyMassIndex, type HealthAnswers, wantedMinutes } from '../../engine/answers.ts'
import type { EQUIP } from '../data/exercises.ts'
import { type CategoryId, knownCats } from '../data/problems.ts'
import { profileOf } from './age-profile.ts'
import { evaluateSafety } from './screening.ts'

/** The answers of the intake, as they are stored. */
export interface CorrectiveIntake extends HealthAnswers {
  age?: number | null
  sex?: string | null
  heightCm?: number | null
  weightKg?: number | null
  /** One or two problems, the main one first. */
  cats?: readonly string[] | null
  /** Average pain of the past week by problem, 0 to 10. */
  pain?: Record<string, number> | null
  severity?: Record<string, string> | null
  /** Answers to the questions about single problems. */
  catQ?: Record<string, boolean> | null
  daysPerWeek?: number | null
  minutes?: number | string | null
  /** Whether short sessions on other days are wanted. */
  micro?: boolean | null
  /** Whether the person gets down to the floor and up again easily. */
  floor?: boolean | null
  equip?: readonly string[] | null
  injuries?: readonly string[] | null
  /** Whether mental tasks are wanted. */
  cog?: boolean | null
  /** Another programme that the person trains with. */
  otherProgram?: string | null
}

/** What the programme is built from. */
export interface CorrectiveConfig {
  age: number
  sex: string
  cats: CategoryId[]
  severity: Record<string, string>
  pain: Record<string, number>
  /** Main sessions a week. */
  days: number
  /** Minutes of a main session. */
  minutes: number
  micro: boolean
  cog: boolean
  /** Exercises on the floor are possible. */
  floor: boolean
  equip: (keyof typeof EQUIP)[]
  injuries: string[]
  bmi: number | null
  osteo: boolean
  preg: boolean
  otherProgram: string | null
  heightCm: number | null
  weightKg: number | null
}

export function configFromIntake(intake: CorrectiveIntake): CorrectiveConfig {
  const profile = profileOf(intake)
  const usual = profile.minutes
  const { flags } = evaluateSafety(intake)
  const otherProgram = intake.otherProgram || null
  const asked = wantedMinutes(intake.minutes)
  return {
    age: profile.age,
    sex: intake.sex || 'boy',
    cats: knownCats(intake.cats).slice(0, 2),
    severity: { ...intake.severity },
    pain: { ...intake.pain },
    days: clamp(Number(intake.daysPerWeek) || profile.defDays, 2, profile.maxDays),
    minutes: asked ? clamp(asked, 15, profile.maxMin) : otherProgram ? Math.min(20, usual) : usual,
    micro: intake.micro !== false,
    cog: intake.cog !== false,
    floor: intake.floor ?? profile.age < 75,
    equip: [...(intake.equip ?? [])] as CorrectiveConfig['equip'],
    injuries: [...(intake.injuries ?? [])],
    bmi: bodyMassIndex(intake.heightCm, intake.weightKg, 100, 15),
    osteo: !!flags.osteo,
    preg: !!flags.preg,
    otherProgram,
    heightCm: intake.heightCm ?? null,
    weightKg: intake.weightKg ?? null,
  }
}
