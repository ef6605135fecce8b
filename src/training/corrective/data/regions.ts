import type { Region } from '../../engine/regions.ts'
import type { ExerciseId } from './exercises.ts'
import type { CategoryId } from './problems.ts'

interface RegionRow {
  fa: string
  /** Problems whose exercises are made for this region when it hurts; those exercises stay. */
  treatedBy: readonly CategoryId[]
  /** What strains the region, and what takes its place while it is sore. */
  instead: Partial<Record<ExerciseId, ExerciseId>>
  /** The same for what rests on the region, which treats nothing. */
  restsOn?: Partial<Record<ExerciseId, ExerciseId>>
}

export const REGIONS = {
  neck: {
    fa: 'گردن',
    treatedBy: ['NP', 'FH'],
    instead: { C07: 'C02', C11: 'C10', C22: 'C21', C47: 'C30S', C57: 'C56' },
  },
  shoulder: {
    fa: 'شانه',
    treatedBy: ['SP', 'RS'],
    instead: {
      C08: 'C02',
      C10: 'C56',
      C23: 'C25N',
      C24: 'C25N',
      C32: 'C33',
      C32S: 'C33S',
      C50: 'C25N',
      C51: 'C25N',
    },
  },
  elbow: {
    fa: 'آرنج',
    treatedBy: [],
    instead: { C03: 'C03S', C19: 'C15', C30: 'C30S', C32: 'C33', C32S: 'C33S', C50: 'C25N' },
  },
  wrist: {
    fa: 'مچ دست',
    treatedBy: [],
    instead: { C03: 'C03S', C19: 'C15', C30: 'C30S', C50: 'C25N' },
  },
  lowback: {
    fa: 'کمر',
    treatedBy: ['LB', 'LL'],
    instead: { C18: 'C17', C28: 'C15', C47: 'C30S', C48: 'C06', C52: 'C40' },
  },
  hip: {
    fa: 'لگن و ران',
    treatedBy: [],
    instead: { C34: 'C33S', C36: 'C54', C44: 'C54', C45: 'C54', C52: 'C40' },
  },
  knee: {
    fa: 'زانو',
    treatedBy: ['PF', 'KO', 'GV', 'GX'],
    restsOn: { C03: 'C03S', C12: 'C12S', C18: 'C17', C19: 'C15', C30: 'C30S', C32: 'C32S' },
    instead: {
      C20: 'C13S',
      C34: 'C33S',
      C35: 'C33S',
      C36: 'C33S',
      C42: 'C33S',
      C44: 'C33S',
      C45: 'C33S',
      C54: 'C33S',
    },
  },
  ankle: {
    fa: 'مچ پا',
    treatedBy: ['AI', 'FF'],
    instead: { C05: 'C01', C36: 'C35', C37: 'C38', C44: 'C35', C46: 'C40', C53: 'C40' },
  },
} as const satisfies Record<Region, RegionRow>

/** The sore regions that the exercises have to spare. */
export const toSpare = (injuries: readonly string[], cats: readonly string[]): Region[] =>
  (Object.keys(REGIONS) as Region[]).filter(
    region => injuries.includes(region) && !REGIONS[region].treatedBy.some(cat => cats.includes(cat)),
  )

/** What takes the place of an exercise that strains a sore region. */
export function insteadOf(
  id: string,
  { injuries, cats }: { injuries: readonly string[]; cats: readonly string[] },
): ExerciseId | undefined {
  const spared = toSpare(injuries, cats)
  return (Object.entries(REGIONS) as [Region, RegionRow][])
    .filter(([region]) => injuries.includes(region))
    .map(
      ([region, { instead, restsOn }]) =>
        restsOn?.[id as ExerciseId] ?? (spared.includes(region) ? instead[id as ExerciseId] : undefined),
    )
    .find(other => other)
}
