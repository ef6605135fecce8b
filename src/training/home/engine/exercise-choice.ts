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

/**
 * Put weight on a knee or drive it forwards: what takes their place while a knee is sore. Null where the others of their
 * block are enough.
 */
const ON_KNEES: Partial<Record<ExerciseId, ExerciseId | null>> = {
  M10: null,
  M11: 'M12',
  M13: null,
  M16: 'M15L',
  M34: 'M15L',
  M59L: 'M14L',
  CD3: null,
  CD4: 'W5',
}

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
  if (id in ON_KNEES && isSore(['knee'], prog)) {
    const instead = ON_KNEES[id]
    if (!instead) return null
    id = instead
  }
  const { soreAlt, regions } = EX[id]
  if (soreAlt && isSore(regions, prog)) id = soreAlt
  const ruledOut =
    (cfg.preg && EX[id].lying) || EX[id].regions.some(region => prog.removedRegions.includes(region))
  return ruledOut ? null : id
}
