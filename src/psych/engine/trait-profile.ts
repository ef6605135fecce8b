import { clamp, isNum, round } from '../../lib/number.ts'
import { TRAITS, type Trait } from '../data/trait-evidence.ts'
import {
  MIDPOINT_K,
  MIDPOINT_REF,
  PROVISIONAL_K,
  PROVISIONAL_REF,
  REF,
  type TraitReference,
} from '../data/trait-references.ts'
import type { StandardisedScale } from './local-norms.ts'
import type { OlderScore } from './older-questionnaire.ts'

export type TraitValues = Partial<Record<Trait, number>>
export type Basis = 'local' | 'published_reference' | 'published_reference_provisional' | 'midpoint'
export type Standardised = Readonly<Record<string, StandardisedScale | null>>

export const traitKeys = Object.keys(TRAITS) as Trait[]

function referenceOf(trait: Trait): [TraitReference, Basis] {
  const published = REF[trait]
  if (published) return [published, 'published_reference']
  const provisional = PROVISIONAL_REF[trait]
  return provisional ? [provisional, 'published_reference_provisional'] : [MIDPOINT_REF, 'midpoint']
}

/** The traits of a valid session as z values, against local norms where there are any; null when none is complete. */
export function profileSignals(scored: OlderScore | null | undefined, std?: Standardised | null) {
  if (!scored?.scales || !scored.quality?.valid) return null
  const z: TraitValues = {}
  const basis: Partial<Record<Trait, Basis>> = {}
  for (const trait of traitKeys) {
    const scale = scored.scales[trait]
    if (!scale?.complete || !isNum(scale.mean)) continue
    const local = std?.[trait]
    let value: number
    if (local?.source === 'local' && local.provisional === false && isNum(local.z)) {
      value = local.z
      basis[trait] = 'local'
    } else {
      const [reference, kind] = referenceOf(trait)
      value = (scale.mean - reference.mean) / reference.sd
      basis[trait] = kind
    }
    z[trait] = clamp(round(value, 3), -3, 3)
  }
  return Object.keys(z).length ? { z, basis } : null
}

/** Traits without a proper norm count half. */
export function weakBasisWeights(basis: Partial<Record<Trait, Basis>>): TraitValues {
  const k: TraitValues = {}
  for (const trait of traitKeys) {
    if (basis[trait] === 'midpoint') k[trait] = MIDPOINT_K
    if (basis[trait] === 'published_reference_provisional') k[trait] = PROVISIONAL_K
  }
  return k
}

/**
 * How much of a personality difference measured at this age is still there in an adult (Roberts & DelVecchio 2000,
 * Psychological Bulletin 126:3): .31 in childhood, .54 at college age, .64 from 30 years on.
 */
export function consistency(age: unknown): number {
  if (!isNum(age)) return 0.45
  if (age < 12) return 0.31
  if (age < 18) return 0.31 + ((age - 12) * 0.23) / 6
  if (age < 30) return 0.54 + ((age - 18) * 0.1) / 12
  return 0.64
}
