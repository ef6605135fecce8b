import type { BodyKind, ExerciseId } from './exercises.ts'

export const PAIN_REGIONS = {
  lowback: 'کمر',
  neck: 'گردن',
  wrist: 'مچ دست',
  shoulder: 'شانه',
  hip: 'لگن و کشاله ران',
}

export type PainRegion = keyof typeof PAIN_REGIONS

export const REGIONS = Object.keys(PAIN_REGIONS) as PainRegion[]

/** The known regions of a list, in its order. */
export const knownRegions = (list: unknown): PainRegion[] =>
  Array.isArray(list) ? list.filter(region => Object.hasOwn(PAIN_REGIONS, region)) : []

/** What strains a painful region: whole kinds of exercises, and single ones. */
export const STRAINS: Record<PainRegion, readonly (BodyKind | ExerciseId)[]> = {
  lowback: ['flexion', 'A10', 'A12', 'A13', 'S09'],
  neck: ['A04', 'A11', 'A13', 'S06', 'S05'],
  wrist: ['hands'],
  shoulder: ['A15', 'A16', 'S04', 'B07', 'K10'],
  hip: ['A12', 'A13', 'A08', 'K07'],
}
