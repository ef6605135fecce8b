import type { BodyKind, ExerciseId } from './exercises.ts'

export const PAIN_REGIONS = {
  lowback: 'کمر',
  neck: 'گردن',
  wrist: 'مچ دست',
  shoulder: 'شانه',
  hip: 'لگن و کشاله ران',
  knee: 'زانو',
  ankle: 'مچ پا',
  elbow: 'آرنج',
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
  wrist: ['hands', 'AC4'],
  shoulder: ['A15', 'A16', 'S04', 'B07', 'K10'],
  hip: ['A12', 'A13', 'A08', 'K07'],
  // Jumps, deep bending and weight on one knee; marching and side steps stay.
  knee: ['K04', 'K05', 'K06', 'K07', 'K10', 'A17', 'B08', 'AC1', 'AC2'],
  ankle: ['K04', 'K06', 'K07', 'K09', 'K10', 'B08', 'AW6'],
  // Weight on the forearm as well as on the straight arm.
  elbow: ['hands', 'A01', 'A02', 'A15', 'S00', 'S01', 'S02', 'S03', 'S04', 'S08'],
}
