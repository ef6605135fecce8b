import { clamp } from '../../../lib/number.ts'
import { bodyMassIndex, wantedMinutes } from '../../engine/answers.ts'
import type { EQUIP } from '../data/exercises.ts'
import type { CategoryId } from '../data/problems.ts'
import { profileOf } from './age-profile.ts'
import { type CorrectiveIntake, knownCats } from './intake.ts'
import { evaluateSafety } from './screening.ts'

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
