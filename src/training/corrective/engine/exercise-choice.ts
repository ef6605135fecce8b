// Which exercises a person may do, and what takes the place of the others.
import { type CorrectiveExercise, EX, type ExerciseId, FLOOR_POS } from '../data/exercises.ts'
import { insteadOf } from '../data/regions.ts'
import type { CorrectiveAgeProfile } from './age-profile.ts'
import type { CorrectiveConfig } from './intake.ts'

type Limits = Pick<CorrectiveConfig, 'floor' | 'preg' | 'osteo' | 'equip' | 'injuries' | 'cats'>
type Profile = Pick<CorrectiveAgeProfile, 'noImpact'>

/** Every home has these. */
const AT_HOME = ['towel', 'cushion']

export function allowed(id: string, cfg: Limits, profile: Profile): boolean {
  if (!Object.hasOwn(EX, id)) return false
  const { pos, flex, eq, impact } = EX[id as ExerciseId]
  return !(
    (!cfg.floor && FLOOR_POS.has(pos)) ||
    (cfg.preg && (pos === 'sup' || pos === 'prone')) ||
    (cfg.osteo && flex) ||
    (eq && !AT_HOME.includes(eq) && !cfg.equip.includes(eq)) ||
    (profile.noImpact && impact) ||
    !!insteadOf(id, cfg)
  )
}

const MOST_STEPS = 5

/** The exercise itself or the nearest one that suits the person; null when none does. */
export function resolveEx(id: string, cfg: Limits, profile: Profile): ExerciseId | null {
  const seen = new Set<string>()
  let next: string | undefined = id
  while (next && !seen.has(next) && seen.size < MOST_STEPS) {
    if (allowed(next, cfg, profile)) return next as ExerciseId
    seen.add(next)
    const refused: CorrectiveExercise | undefined = EX[next as ExerciseId]
    next = (cfg.osteo && refused?.flex && refused.osteoAlt) || insteadOf(next, cfg) || refused?.alt
  }
  return null
}
