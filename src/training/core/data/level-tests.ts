import type { LevelKey } from '../../engine/levels.ts'
import type { ExerciseId } from './exercises.ts'

export type TestId = 'T1' | 'T2' | 'T3' | 'T4' | 'T5' | 'T6'

export interface CoreTestDef {
  fa: string
  /** The exercise that shows how it is done. */
  ex?: ExerciseId
  unit: 'sec' | 'reps' | 'cm'
  better: 'higher' | 'lower'
  /** Can be done on the knees as well. */
  variant?: boolean
  /** Seconds in which repetitions count. */
  timer?: number
  /** Counting aloud at the same time. */
  dual?: boolean
  how: string
}

// biome-ignore format: one test a line
export const TESTS: Record<TestId, CoreTestDef> = {
  T1: { fa: 'پلانک ساعدی تا زمان حفظ فرم صحیح', ex: 'A02', unit: 'sec', better: 'higher', variant: true, how: 'در صورت افتادن یا بالا رفتن لگن، کمردرد یا لرزش شدید، حرکت را متوقف کنید. اگر اجرای پلانک کامل ممکن نیست، آن را روی زانو انجام دهید و گزینه «روی زانو» را انتخاب کنید.' },
  T2: { fa: 'پلانک پهلو (سمت ضعیف‌تر)', ex: 'S02', unit: 'sec', better: 'higher', variant: true, how: 'هر دو سمت را بیازمایید و زمان سمت ضعیف‌تر را ثبت کنید. جایگزین آسان‌تر: روی زانو.' },
  T3: { fa: 'کرانچ در ۶۰ ثانیه', ex: 'A04', unit: 'reps', better: 'higher', timer: 60, how: 'فقط تکرارهایی را بشمارید که تیغه‌های شانه کاملاً از زمین جدا شود و بازگشت آهسته باشد. اگر کرانچ برای شما مناسب نیست (به دلیل کمر یا گردن)، از این آزمون صرف‌نظر کنید.' },
  T4: { fa: 'نگه‌داشتن دست و پا بالا در وضعیت دمر', ex: 'B02', unit: 'sec', better: 'higher', how: 'دمر بخوابید؛ دست‌ها و پاها را کمی بالا بیاورید و به زمین نگاه کنید. تا زمانی که فرم صحیح حفظ شود نگه دارید. این آزمون فقط برای مقایسه روز ۱ و روز ۳۰ است.' },
  T5: { fa: 'دور کمر در سطح ناف (اختیاری)', unit: 'cm', better: 'lower', how: 'صبح، ناشتا و پس از یک بازدم عادی، متر نواری را بدون فشار در سطح ناف دور شکم قرار دهید.' },
  T6: { fa: 'پلانک همراه با شمارش معکوس (اختیاری)', ex: 'A02', unit: 'sec', better: 'higher', dual: true, how: 'مانند آزمون نخست، اما همزمان از ۱۰۰ سه‌تا سه‌تا معکوس بشمارید. زمان و آخرین عدد درست ثبت می‌شود.' },
}

export const TEST_IDS = Object.keys(TESTS) as TestId[]

/** What a level expects of an adult on its first day. It only sets where exercises begin; it is no norm. */
export const EXPECT: Record<'T1' | 'T2' | 'T3' | 'T4', Record<LevelKey, number>> = {
  T1: { beginner: 30, intermediate: 60, advanced: 90 },
  T2: { beginner: 15, intermediate: 30, advanced: 45 },
  T3: { beginner: 15, intermediate: 25, advanced: 35 },
  T4: { beginner: 20, intermediate: 40, advanced: 60 },
}

/** A change up to this is no more than measuring can be off. */
export const TOLERANCE: Record<CoreTestDef['unit'], number> = { sec: 3, cm: 0.5, reps: 1 }
