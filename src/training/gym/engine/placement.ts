// The level that a person starts at, and the levels that an age allows.
import { LEVEL_ORDER, type LevelKey, levelIndex } from '../../engine/levels.ts'
import { AGE_BANDS } from '../data/ages.ts'
import { ageBand, bandOf } from './age-profile.ts'
import type { GymIntake } from './intake.ts'
import type { GymRecord } from './progress-record.ts'

const HISTORY: Record<NonNullable<GymIntake['trainingAge']>, string> = {
  none: 'بدون سابقه تمرین با وزنه',
  lt6m: 'کمتر از ۶ ماه سابقه',
  '6m2y': '۶ ماه تا ۲ سال سابقه تمرین مقاومتی',
  gt2y: 'بیش از ۲ سال سابقه تمرین مقاومتی',
}

export function recommendLevel(intake?: GymIntake | null): { level: LevelKey; reasons: string[] } {
  const { age, trainingAge, fitnessSelf, recentTraining } = intake ?? {}
  const history = trainingAge || 'none'
  const fit = fitnessSelf === 'good' || fitnessSelf === 'vgood'
  let index = history === 'gt2y' && fit ? 2 : history === 'gt2y' || history === '6m2y' ? 1 : 0
  const reasons = [HISTORY[history] ?? HISTORY.none]
  if (index && recentTraining === false) {
    index--
    reasons.push('نداشتن تمرین منظم در ۳ ماه گذشته (یک سطح پایین‌تر)')
  }
  const band = ageBand(age) ?? AGE_BANDS[0]!
  const cap = levelIndex(band.levelCap)
  if (index > cap) {
    index = cap
    reasons.push(`حداکثر سطح مجاز برای گروه سنی ${band.fa}`)
  }
  return { level: LEVEL_ORDER[index]!, reasons }
}

export const levelAllowed = (record: GymRecord, level: unknown): boolean =>
  LEVEL_ORDER.includes(level as LevelKey) && levelIndex(level) <= levelIndex(bandOf(record).levelCap)

/** Sets the level to start at. Only before the first session: nothing else is reset. */
export function placeLevel(record: GymRecord, level: LevelKey, now: string): boolean {
  if (!levelAllowed(record, level)) return false
  record.level = level
  record.placedAt = now
  return true
}
