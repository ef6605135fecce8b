import { round } from '../../../lib/number.ts'
import { needsGuardian } from '../../engine/guardian.ts'
import { AGES, type AgeLimits, OLDEST, YOUNGEST } from '../data/ages.ts'

/** Every decision of the programme that depends on age reads it. */
export interface AgeProfile extends AgeLimits {
  age: number
  /** Under 10, 10 to 13, 14 to 17; under 14, under 18, from 60. */
  kid: boolean
  preteen: boolean
  teen: boolean
  young: boolean
  minor: boolean
  older: boolean
  /** A guardian has to agree. */
  guardian: boolean
}

/** Null for ages that the programme isn't made for. */
export function ageProfile(givenAge: unknown): AgeProfile | null {
  const age = round(Number(givenAge))
  if (!(age >= YOUNGEST && age <= OLDEST)) return null
  const [, limits] = AGES.filter(([from]) => age >= from).at(-1)!
  const minor = age < 18
  return {
    age,
    kid: age < 10,
    preteen: age >= 10 && age < 14,
    teen: age >= 14 && minor,
    young: age < 14,
    minor,
    older: age >= 60,
    guardian: needsGuardian(age),
    ...limits,
  }
}

/** The same for a decision that has to be made in any case: an unknown age counts as 18. */
export const profileFor = (age: unknown): AgeProfile => ageProfile(age) ?? ageProfile(18)!
