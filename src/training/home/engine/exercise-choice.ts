// What a person does in place of an exercise that is not for them.
import type { Region } from '../../engine/regions.ts'
import { EX, type ExerciseId } from '../data/exercises.ts'
import { type HomeRecord, neverJumps } from './progress-record.ts'
import type { SessionContext } from './session/context.ts'

export const isSore = (
  regions: readonly Region[],
  { excludedRegions, removedRegions }: HomeRecord,
): boolean => regions.some(region => excludedRegions.includes(region) || removedRegions.includes(region))

/** Where a landing is felt. */
const LANDING: readonly Region[] = ['ankle', 'knee', 'hip', 'lowback']

/** What this person does in place of an exercise; null when pain or a pregnancy has ruled it out. */
export function substitute(exId: ExerciseId, { prog, cfg, ap, noPlyo }: SessionContext): ExerciseId | null {
  let id = exId
  for (let step = 0; step < 4; step++) {
    const exercise = EX[id]
    if (!exercise) return null
    const unfit =
      (exercise.impact === 'high' && (neverJumps(prog) || ap.age >= 55 || isSore(LANDING, prog))) ||
      ap.age < (exercise.min_age ?? 0) ||
      (exercise.plyo && noPlyo)
    if (!exercise.alt || !unfit) break
    id = exercise.alt
  }
  const { soreAlt, regions } = EX[id]
  if (soreAlt && isSore(regions, prog)) id = soreAlt
  const ruledOut =
    (cfg.preg && EX[id].lying) || EX[id].regions.some(region => prog.removedRegions.includes(region))
  return ruledOut ? null : id
}
