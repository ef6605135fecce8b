import type { Region } from '../../engine/regions.ts'
import type { BodyKind, ExerciseId } from './exercises.ts'

export const PAIN_REGIONS: Record<Region, string> = {
  lowback: 'کمر',
  neck: 'گردن',
  wrist: 'مچ دست',
  shoulder: 'شانه',
  hip: 'لگن و کشاله ران',
  knee: 'زانو',
  ankle: 'مچ پا',
  elbow: 'آرنج',
}

export const REGIONS = Object.keys(PAIN_REGIONS) as Region[]

/** The known regions of a list, in its order. */
export const knownRegions = (list: unknown): Region[] =>
  Array.isArray(list) ? list.filter(region => Object.hasOwn(PAIN_REGIONS, region)) : []

/** What strains a painful region: whole kinds of exercises, and single ones. */
export const STRAINS: Record<Region, readonly (BodyKind | ExerciseId)[]> = {
  lowback: ['flexion', 'A10', 'A12', 'A13', 'S09'],
  neck: ['A04', 'A11', 'A13', 'S06', 'S05'],
  wrist: ['hands'],
  shoulder: ['A15', 'A16', 'S04', 'B07', 'K10'],
  hip: ['A12', 'A13', 'A08', 'K07'],
  // Jumps, deep bending, weight on a knee, and a knee that is driven forwards; marching and side steps stay.
  // biome-ignore format: list
  knee: ['K03', 'K04', 'K05', 'K06', 'K07', 'K08', 'K09', 'K10', 'A01', 'A17', 'S01', 'S10', 'B01', 'B08', 'AW4', 'AC1', 'AC2'],
  ankle: ['K04', 'K06', 'K07', 'K09', 'K10', 'B08', 'AW6'],
  // Weight on the forearm as well as on the straight arm.
  elbow: ['hands', 'A01', 'A02', 'A18', 'S00', 'S01', 'S02', 'S03', 'S04', 'S08', 'AC4'],
}
