import type { ExerciseId } from './exercises.ts'

export type FamilyKey =
  'PLANK' | 'FLEXL' | 'FLEXU' | 'HOLLOW' | 'SIDE' | 'ROT' | 'BACK' | 'BRIDGE' | 'QUAD' | 'CARDIO'

export interface MovementFamily {
  fa: string
  /** Its exercises, from the easiest to the hardest. */
  rungs: readonly ExerciseId[]
}

/** Ladders of movements. The first one that holds an exercise counts as its family. */
// biome-ignore format: one family a line
export const FAM: Record<FamilyKey, MovementFamily> = {
  PLANK: { fa: 'پلانک', rungs: ['A01', 'A02', 'A14', 'A16', 'A15'] },
  FLEXL: { fa: 'شکم پایین', rungs: ['A19', 'A05', 'A06', 'A07', 'A18', 'A12', 'A13'] },
  FLEXU: { fa: 'شکم بالا', rungs: ['A03', 'A04', 'A11', 'A13'] },
  HOLLOW: { fa: 'قایقی', rungs: ['A05', 'A06', 'A09', 'A08', 'A10'] },
  SIDE: { fa: 'پلانک پهلو', rungs: ['S00', 'S01', 'S02', 'S03', 'S04'] },
  ROT: { fa: 'چرخش و عضلات مورب', rungs: ['S11', 'S05', 'S06', 'S07', 'S08', 'S10', 'S09'] },
  BACK: { fa: 'پشت (عضلات راست‌کننده ستون مهره)', rungs: ['B01', 'B02', 'B07', 'B03'] },
  BRIDGE: { fa: 'پل باسن', rungs: ['B04', 'B05', 'B06'] },
  QUAD: { fa: 'وضعیت خرسی', rungs: ['A17', 'B08'] },
  CARDIO: { fa: 'هوازی', rungs: ['K02', 'K01', 'K04', 'K03', 'K05', 'K06', 'K08', 'K07', 'K09', 'K10'] },
}

export const FAMILIES = Object.keys(FAM) as FamilyKey[]

/** Families that step in, in this order, when somebody can do nothing on a ladder. */
export const FAM_FALLBACK: Record<FamilyKey, readonly FamilyKey[]> = {
  FLEXU: ['HOLLOW', 'FLEXL', 'PLANK'],
  FLEXL: ['HOLLOW', 'PLANK'],
  HOLLOW: ['FLEXL', 'PLANK'],
  ROT: ['SIDE'],
  PLANK: ['SIDE', 'QUAD'],
  QUAD: ['PLANK', 'SIDE'],
  SIDE: ['PLANK'],
  BACK: ['BRIDGE', 'SIDE'],
  BRIDGE: ['BACK', 'SIDE'],
  CARDIO: [],
}
