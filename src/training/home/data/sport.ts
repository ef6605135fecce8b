import type { ChallengeId } from './challenges.ts'
import type { ExerciseId } from './exercises.ts'

export type Capacity =
  | 'speed'
  | 'agility'
  | 'reaction'
  | 'balance'
  | 'endurance'
  | 'strength'
  | 'jump'
  | 'flexibility'
  | 'throw'
  | 'footSkill'
  | 'swim'
  | 'grip'
  | 'foot'
  | 'pull'

export const CAP_FA: Record<Capacity, string> = {
  speed: 'سرعت',
  agility: 'چابکی',
  reaction: 'واکنش',
  balance: 'تعادل',
  endurance: 'استقامت',
  strength: 'قدرت',
  jump: 'پرش و فرود',
  flexibility: 'انعطاف‌پذیری',
  throw: 'پرتاب (بالاتنه و چرخش)',
  footSkill: 'مهارت پا',
  swim: 'شنا (تمرین در خشکی)',
  grip: 'قدرت پنجه دست',
  foot: 'قدرت پنجه پا',
  pull: 'کشش (پشت و شانه)',
}

/** Exercises for each capacity, with their dose below the advanced level and at it. */
// biome-ignore format: one capacity a line
export const CAP_POOL: Record<Capacity, readonly (readonly [ExerciseId, number, number])[]> = {
  speed: [['M15', 25, 30], ['M52', 30, 35], ['M18L', 25, 30]],
  agility: [['M52', 30, 35], ['M24', 30, 35], ['M17L', 6, 8], ['M32', 6, 8]],
  reaction: [['M52', 30, 35], ['M24', 30, 35], ['M25', 40, 45]],
  balance: [['M50', 25, 30], ['M51', 6, 7], ['M36', 30, 35], ['M23', 5, 6]],
  endurance: [['M15L', 50, 60], ['M16', 40, 45], ['M34', 35, 40]],
  strength: [['M44', 5, 6], ['M28', 8, 10], ['M26', 8, 10], ['M47', 8, 10], ['M27', 8, 9]],
  jump: [['M35', 8, 10], ['M31L', 10, 12], ['M46', 6, 7]],
  flexibility: [['W6', 10, 12], ['W7', 5, 6], ['CD3', 6, 6], ['CD1', 40, 45]],
  throw: [['M29', 8, 10], ['M33', 8, 10], ['M45', 5, 6]],
  footSkill: [['M24', 30, 35], ['M18L', 25, 30], ['M20', 14, 16], ['M22', 12, 14]],
  swim: [['M08', 12, 14], ['M48', 25, 30], ['M30', 25, 30]],
  grip: [['M56', 25, 30], ['M54', 8, 10]],
  foot: [['M57', 8, 10], ['M04', 15, 18]],
  pull: [['M53', 8, 10], ['M54', 8, 10]],
}

/** The abilities that the cognitive sport fit measures. */
export type Ability = 'ps' | 'inh' | 'wm' | 'flex' | 'mot' | 'cat'

export const ABIL_FA: Record<Ability, string> = {
  ps: 'سرعت پردازش',
  inh: 'مهار پاسخ و کنترل توجه',
  wm: 'حافظه کاری',
  flex: 'انعطاف‌پذیری شناختی',
  mot: 'ردیابی چند شیء',
  cat: 'پیش‌بینی زمان رسیدن',
}

export const ABIL_POOL: Record<Ability, readonly ChallengeId[]> = {
  ps: ['C13', 'C28', 'C31', 'C15'],
  inh: ['C04', 'C14', 'C16', 'C22', 'C26'],
  wm: ['C23', 'C30', 'C10', 'C12', 'C11'],
  flex: ['C24', 'C05', 'C29', 'C09'],
  mot: ['C15', 'C30', 'C27'],
  cat: ['C28', 'C27', 'C19'],
}

/** Weight of an ability by the evidence behind it. */
export const TIER_W: Record<string, number> = { quant: 3, book: 2.5, qual: 2, extrap: 1 }
/** Least sum of those weights for a sport to train abilities at all. */
export const MIN_EVIDENCE = 4
/** Abilities that the person is weak in come up more often. */
export const WEAK_BOOST = 1.5
/** Weights of the qualities that are central to a sport, and of those involved. */
export const CORE_W = 2
export const INV_W = 1

/** Stages of sport development: how much of a session the chosen sports may take. */
// biome-ignore format: table
export const STAGES = [
  {
    id: 'sampling', fa: 'نمونه‌گیری (۶ تا ۱۲ سال)', min: 0, max: 12, block: 1, swap: 0.25, max_sports: 2,
    note: 'در این سن، تنوع از تخصص مهم‌تر است؛ تمرکز رشته‌ای فقط عناصری از رشته را به برنامه می‌افزاید و سایر بخش‌ها عمومی می‌ماند. می‌توانید دو رشته انتخاب کنید تا به‌صورت یک‌روزدرمیان تمرین شوند.',
  },
  {
    id: 'specializing', fa: 'تخصصی‌شدن (۱۳ تا ۱۵ سال)', min: 13, max: 15, block: 1, swap: 0.4, max_sports: 2,
    note: 'تمرکز بر یک یا دو رشته آغاز می‌شود، اما بخش عمومی برنامه حفظ می‌شود.',
  },
  {
    id: 'investment', fa: 'سرمایه‌گذاری (۱۶ سال به بالا)', min: 16, max: 200, block: 2, swap: 0.5, max_sports: 1,
    note: 'تمرکز بیشتر بر یک رشته؛ همچنان بدون آموزش فنی رشته (که بر عهده مربی است).',
  },
]

export const LEVELS_ALLOWED: readonly string[] = ['intermediate', 'advanced']

/** Capacities that a family of sports needs beside those of its sports. */
export const FAMILY_CAPS: Record<string, Partial<Record<Capacity, number>>> = {
  'رزمی گرفتنی': { grip: 2, pull: 2, foot: 1 },
  صعود: { grip: 2, pull: 2 },
  قدرتی: { grip: 1, pull: 1 },
  آبی: { pull: 2, grip: 1 },
  'رزمی ضربه‌ای': { foot: 1 },
  'رزمی با ابزار': { foot: 1 },
  'ژیمناستیک و هنری': { foot: 1, pull: 1 },
  'ژیمناستیک/هنری': { foot: 1, pull: 1 },
  'سنتی ایرانی': { grip: 1, pull: 1 },
  دوومیدانی: { foot: 1 },
}
