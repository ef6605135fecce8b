import type { LevelKey } from '../../engine/levels.ts'
import type { TemplateId } from './templates.ts'

/** Heavy, moderate and light days take turns within a week. */
export type DayLabel = 'H' | 'M' | 'L'
export const DUP_FA: Record<DayLabel, string> = { H: 'سنگین', M: 'متوسط', L: 'سبک‌تر با تکرار بیشتر' }

export interface Split {
  fa: string
  /** Templates in turn. */
  seq: readonly TemplateId[]
  /** The shorter turn of the first level. */
  beginner?: readonly TemplateId[]
  dup: readonly DayLabel[]
}

export type LiftDays = 2 | 3 | 4 | 5 | 6

/** How the lifting days of a week share the body. */
export const SPLITS: Record<LiftDays, Split> = {
  2: { fa: 'کل بدن، ۲ جلسه', seq: ['FB_A', 'FB_B'], dup: ['H', 'M'] },
  3: {
    fa: 'کل بدن، ۳ جلسه',
    seq: ['FB_A', 'FB_B', 'FB_C'],
    beginner: ['FB_A', 'FB_B'],
    dup: ['H', 'M', 'L'],
  },
  4: { fa: 'بالاتنه / پایین‌تنه', seq: ['UP_A', 'LO_A', 'UP_B', 'LO_B'], dup: ['H', 'H', 'M', 'M'] },
  5: {
    fa: 'بالاتنه / پایین‌تنه + فشاری / کششی / پا',
    seq: ['UP_A', 'LO_A', 'PUSH', 'PULL', 'LEGS'],
    dup: ['H', 'H', 'M', 'M', 'M'],
  },
  6: {
    fa: 'فشاری / کششی / پا (دو بار)',
    seq: ['PUSH', 'PULL', 'LEGS', 'PUSH', 'PULL', 'LEGS'],
    dup: ['H', 'H', 'H', 'M', 'M', 'M'],
  },
}

/** Places of the lifting days in a week. */
export const WEEK_PATTERN: Record<LiftDays, readonly number[]> = {
  2: [0, 3],
  3: [0, 2, 4],
  4: [0, 1, 3, 4],
  5: [0, 1, 2, 4, 5],
  6: [0, 1, 2, 3, 4, 5],
}

/** Most lifting days a week. */
export const LIFT_DAYS_CAP: Record<LevelKey, LiftDays> = { beginner: 4, intermediate: 5, advanced: 6 }
