import type { HealthAnswers } from '../../engine/answers.ts'
import { CATS, type CategoryId } from '../data/problems.ts'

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

/** The problems that the programme knows, in the order chosen. */
export const knownCats = (cats: CorrectiveIntake['cats']): CategoryId[] =>
  (cats ?? []).filter((id): id is CategoryId => Object.hasOwn(CATS, id))
