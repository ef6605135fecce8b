import type { LevelKey } from '../../engine/levels.ts'
import type { AgeBand } from './ages.ts'

export type PushVariant = 'wall' | 'knee' | 'full'

/** The six tests of days 1 and 30, in order. Push-ups and the counting tests are explained by their screens. */
export const TESTS: readonly { id: string; fa: string; how?: string }[] = [
  {
    id: 'T1',
    fa: 'اسکوات ۳۰ ثانیه',
    how: 'جلوی صندلی بایستید و پایین بروید تا باسن لبه آن را لمس کند، بدون نشستن؛ فقط تکرارهای کامل را بشمارید.',
  },
  { id: 'T2', fa: 'شنای سوئدی ۳۰ ثانیه' },
  {
    id: 'T3',
    fa: 'پلانک ساعدی',
    how: 'وضعیت را تا نخستین افت فرم نگه دارید: همین که لگن پایین افتاد یا بالا رفت، زمان را متوقف کنید.',
  },
  {
    id: 'T4',
    fa: 'تعادل روی یک پا',
    how: 'دست‌ها را به کمر بزنید و با چشم باز روی یک پا بایستید؛ وقتی پای آزاد به زمین رسید یا دستی از کمر جدا شد، زمان را متوقف کنید.',
  },
  { id: 'T5', fa: 'شمارش معکوس در حالت نشسته' },
  { id: 'T6', fa: 'اسکوات همراه با شمارش معکوس' },
]

/** Counting down: where it starts when seated and during squats, and the step. */
export const SERIAL: Record<AgeBand['id'], { start1: number; start2: number; step: number }> = {
  A: { start1: 50, start2: 49, step: 1 },
  B: { start1: 60, start2: 59, step: 2 },
  C: { start1: 100, start2: 98, step: 3 },
  D: { start1: 100, start2: 98, step: 3 },
  E: { start1: 100, start2: 98, step: 3 },
}

export interface Criterion {
  key: 'T2' | 'T3' | 'T4'
  fa: string
  min: number
  /** Forms of the push-up that count. */
  variants?: readonly PushVariant[]
}

/** What the last test of a level should reach. */
export const COMPETENCY: Record<LevelKey, readonly Criterion[]> = {
  beginner: [
    { key: 'T2', fa: 'شنای سوئدی ۳۰ ثانیه (روی زانو یا کامل)', min: 10, variants: ['knee', 'full'] },
    { key: 'T3', fa: 'پلانک', min: 30 },
    { key: 'T4', fa: 'تعادل روی یک پا (هر پا)', min: 20 },
  ],
  intermediate: [
    { key: 'T2', fa: 'شنای کامل ۳۰ ثانیه', min: 5, variants: ['full'] },
    { key: 'T3', fa: 'پلانک', min: 45 },
    { key: 'T4', fa: 'تعادل روی یک پا (هر پا)', min: 25 },
  ],
  advanced: [],
}

/** The same from 14 on, where it differs. */
export const COMPETENCY_TEEN_ADULT: Partial<Record<LevelKey, readonly Criterion[]>> = {
  intermediate: [
    { key: 'T2', fa: 'شنای کامل ۳۰ ثانیه', min: 12, variants: ['full'] },
    { key: 'T3', fa: 'پلانک', min: 60 },
    { key: 'T4', fa: 'تعادل روی یک پا (هر پا)', min: 28 },
  ],
}

/** What a companion looks at on the last day. */
export const FORM_CHECK: Record<LevelKey, string> = {
  beginner: 'اسکوات با پاشنه ثابت، پلانک بدون افتادن لگن، لانژ با زانوی هم‌جهت پنجه',
  intermediate:
    'اسکوات در وضعیت گام با زانوی هم‌جهت پنجه، شنای کامل با بدن صاف، ۵ فرود بی‌صدا و ثابت (با مشاهده همراه)',
  advanced: 'اسکوات تک‌پا تا صندلی بدون چرخش زانو، فرودهای پرشی بی‌صدا، پلانک بالاـ‌پایین بدون چرخش لگن',
}

/** Results taken for granted until the first test, for an adult in good shape. */
export const PRETEST = { T1: 22, T2: 12, T3: 40, T4: 25 }

export type Fitness = 'low' | 'mid' | 'good' | 'vgood'
export type TrainingAge = 'none' | 'lt6m' | '6m2y' | 'gt2y'

export const FIT_MUL: Record<Fitness, number> = { low: 0.6, mid: 0.85, good: 1.05, vgood: 1.25 }

/** Points for years of strength training. */
export const TRAIN_AGE: Record<TrainingAge, number> = { none: 0, lt6m: 1, '6m2y': 2, gt2y: 3 }
