import type { Pattern } from './patterns.ts'

export type GoalKey = 'fitness' | 'muscle' | 'cardio' | 'sport' | 'mind' | 'motor' | 'habit'

interface Goal {
  key: GoalKey
  fa: string
  /** Its name under 14. */
  fa_young?: string
}

// biome-ignore format: one goal a line
export const GOALS: readonly Goal[] = [
  { key: 'fitness', fa: 'آمادگی جسمانی عمومی' },
  { key: 'muscle', fa: 'بدنسازی و افزایش حجم عضلانی', fa_young: 'افزایش قدرت (سلامت عضله و استخوان)' },
  { key: 'cardio', fa: 'کاهش وزن و آمادگی قلبی‌ـ‌تنفسی', fa_young: 'استقامت و آمادگی قلبی‌ـ‌تنفسی' },
  { key: 'sport', fa: 'آمادگی برای یک رشته ورزشی' },
  { key: 'mind', fa: 'تمرکز و افزایش فعالیت ذهنی' },
  { key: 'motor', fa: 'هماهنگی و مهارت حرکتی' },
  { key: 'habit', fa: 'ایجاد عادت منظم و سرگرمی' },
]

/** What a second goal adds to the sessions. */
export const SEC_GOAL: Record<GoalKey, string> = {
  fitness: 'تمرین پایانی قلبی‌ـ‌تنفسی',
  muscle: '+۱ نوبت برای حرکات اصلی قدرتی',
  cardio: '+۳ دقیقه تمرین پایانی قلبی‌ـ‌تنفسی',
  sport: 'بخش مهارت و واکنش',
  mind: 'تمرین ذهنی یک سطح دشوارتر از مرحله ۲',
  motor: 'یک حرکت تعادلی یا چابکی بیشتر',
  habit: 'جلسه ۵ دقیقه کوتاه‌تر',
}

/** One value for each level. */
export type ByLevel = readonly [number, number, number]

export interface GoalRow {
  format: 'circuit' | 'paired' | 'interval'
  sets: ByLevel
  /** Share of the capacity that one set takes. */
  gf: number
  reps: readonly [number, number]
  minutes: number
  /** Whether every set has a challenge, or only the first half. */
  dual: 'all' | 'half'
  /** Minutes of the conditioning at the end. */
  fin: ByLevel
  extra: readonly Pattern[]
  skill: boolean
  cog: number
  fa_format: string
  why: string
}

// biome-ignore format: table
export const GOAL_PROFILE: Record<GoalKey, GoalRow> = {
  fitness: {
    format: 'circuit', sets: [2, 3, 3], gf: 0.6, reps: [8, 20], minutes: 40, dual: 'all', fin: [4, 5, 6], extra: [], skill: false, cog: 0,
    fa_format: 'مدار (دوره‌ای)',
    why: 'ترکیب قدرت، استقامت عضلانی و آمادگی قلبی‌ـ‌تنفسی',
  },
  muscle: {
    format: 'paired', sets: [3, 3, 4], gf: 0.7, reps: [8, 20], minutes: 45, dual: 'half', fin: [0, 3, 4], extra: ['tri', 'vpush'], skill: false, cog: 0,
    fa_format: 'نوبت‌های جفتی (سوپرست متضاد)',
    why: 'حجم کافی برای رشد عضلانی: نوبت‌های نزدیک به ناتوانی با وزن بدن',
  },
  cardio: {
    format: 'interval', sets: [2, 3, 4], gf: 0.55, reps: [8, 25], minutes: 35, dual: 'all', fin: [5, 6, 8], extra: ['cond'], skill: false, cog: 0,
    fa_format: 'مدار زمانی (فعالیت / استراحت)',
    why: 'بیشترین زمان فعالیت و ضربان بالا در زمان کم',
  },
  sport: {
    format: 'circuit', sets: [2, 3, 3], gf: 0.6, reps: [6, 15], minutes: 45, dual: 'all', fin: [3, 4, 4], extra: ['agil'], skill: true, cog: 0,
    fa_format: 'مهارت و توان + مدار',
    why: 'توان، چابکی و فرود کنترل‌شده برای ورزش',
  },
  mind: {
    format: 'circuit', sets: [2, 2, 3], gf: 0.55, reps: [6, 15], minutes: 30, dual: 'all', fin: [0, 0, 0], extra: [], skill: false, cog: 1,
    fa_format: 'مدار همراه با تمرین ذهنی در همه نوبت‌ها',
    why: 'بار ذهنی بیشتر، بار بدنی متوسط',
  },
  motor: {
    format: 'circuit', sets: [2, 2, 3], gf: 0.55, reps: [6, 15], minutes: 35, dual: 'all', fin: [0, 3, 3], extra: ['bal', 'agil'], skill: true, cog: 0,
    fa_format: 'مهارت + مدار',
    why: 'تعادل، هماهنگی و چابکی در هر جلسه',
  },
  habit: {
    format: 'circuit', sets: [2, 2, 2], gf: 0.5, reps: [6, 15], minutes: 25, dual: 'all', fin: [0, 0, 0], extra: [], skill: false, cog: 0,
    fa_format: 'مدار کوتاه و متنوع',
    why: 'جلسه‌های کوتاه و پیوسته برای ایجاد عادت',
  },
}
