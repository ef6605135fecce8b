// The level that a person starts at.
import { persianDigits } from '../../../lib/number.ts'
import { LEVEL_ORDER, type LevelKey, levelOf, nextLevel } from '../../engine/levels.ts'
import { COMPETENCY, COMPETENCY_TEEN_ADULT, type Criterion, TRAIN_AGE } from '../data/level-tests.ts'
import { levelAvailable } from './calendar.ts'
import { weakerLeg } from './dosing.ts'
import { configFromIntake, type HomeIntake } from './intake.ts'
import { cfgOf, type HomeRecord, type TestRecord } from './progress-record.ts'
import { evaluateSafety } from './screening.ts'

export function recommendLevel(intake?: HomeIntake | null): {
  level: LevelKey
  score: number
  reasons: string[]
} {
  const { age, trainingAge, activeDays, fit, sportYears } = configFromIntake(intake)
  const points: [number, string][] = [
    [TRAIN_AGE[trainingAge] ?? 0, 'سابقه تمرین قدرتی'],
    [(activeDays ?? 0) >= 3 ? 1 : 0, 'فعالیت منظم هفتگی'],
    [fit === 'good' ? 1 : 0, 'آمادگی خوب'],
    [fit === 'vgood' ? 2 : 0, 'آمادگی بسیار خوب'],
    [sportYears >= 2 ? 1 : 0, 'سابقه ورزشی (سال)'],
  ]
  const score = points.reduce((total, [value]) => total + value, 0)
  const reasons = points.filter(([value]) => value).map(([, reason]) => reason)
  const earned = LEVEL_ORDER[score >= 5 ? 2 : score >= 2 ? 1 : 0]
  if (age < 14) {
    if (earned !== 'beginner')
      reasons.push('کاربران زیر ۱۴ سال همواره از سطح مقدماتی (یادگیری فرم) شروع می‌کنند')
    return { level: 'beginner', score, reasons }
  }
  const careful = age < 16 || age >= 65 || evaluateSafety(intake).status !== 'ok'
  return { level: earned === 'advanced' && careful ? 'intermediate' : earned, score, reasons }
}

/** Moves the person to another level before the training has begun. A first test just done stays. */
export function placeLevel(record: HomeRecord, level: LevelKey, now: string): boolean {
  const from = levelOf(record)
  if (!levelAvailable(level) || level === from) return false
  const d1 = record.lastDoneDay <= 1 ? (record.tests?.d1 ?? null) : null
  Object.assign(record, {
    placedFrom: record.placedFrom || from,
    level,
    placedAt: now,
    sessions: [],
    tests: { d1, d30: null },
    doneDays: d1 ? { 1: 'done' } : {},
    lastDoneDay: d1 ? 1 : 0,
    adjustFrom: 0,
    cogOffset: 0,
    doseFactor: 1,
  } satisfies Partial<HomeRecord>)
  return true
}

function missed({ key, fa, min, variants }: Criterion, test: TestRecord): string | null {
  if (variants && !variants.some(form => form === test.T2variant)) return `${fa} (نوع شنای آزمون مناسب نبود)`
  const value = key === 'T4' ? weakerLeg(test) : (test[key] ?? 0)
  if (value >= min) return null
  return persianDigits(`${fa} ≥ ${min}${key === 'T4' ? ' ثانیه' : ''}`)
}

/** What a test misses of the criteria for the end of a level; null without a test. */
export function competencyFails(
  level: LevelKey,
  test: TestRecord | null | undefined,
  age: number,
): string[] | null {
  if (!test) return null
  const criteria = (age >= 14 && COMPETENCY_TEEN_ADULT[level]) || COMPETENCY[level] || []
  return criteria.flatMap(criterion => missed(criterion, test) ?? [])
}

/** The next level, when the test of the first day already meets the criteria of this one. */
export function placementAfterTest(record: HomeRecord): LevelKey | null {
  const next = nextLevel(levelOf(record))
  const { age } = cfgOf(record)
  const test = record.tests?.d1
  if (!next || !test || age < 14 || record.lastDoneDay > 1) return null
  if (next === 'advanced' && (age < 16 || age >= 65)) return null
  return competencyFails(levelOf(record), test, age)?.length ? null : next
}
