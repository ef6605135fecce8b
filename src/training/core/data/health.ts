import type { HealthQuestion } from '../../engine/answers.ts'

export type HealthFlag = 'preg' | 'osteo' | 'bp'

export interface CoreQuestion extends HealthQuestion {
  flag?: HealthFlag
  /** Only women and girls from 12, or only adults, are asked. */
  showIf?: 'female12' | 'adult'
}

/** A yes to a red question keeps the programme closed until a doctor agrees. */
// biome-ignore format: one question a line
export const HEALTH_Q: readonly CoreQuestion[] = [
  { key: 'heart', fa: 'آیا پزشک به شما گفته است که بیماری قلبی یا فشار خون بالا دارید و فقط باید زیر نظر پزشک ورزش کنید؟', red: true },
  { key: 'chest', fa: 'آیا هنگام فعالیت یا در حال استراحت، درد قفسه سینه دارید؟', red: true },
  { key: 'dizzy', fa: 'آیا در ۱۲ ماه گذشته به دلیل سرگیجه تعادل خود را از دست داده یا دچار بیهوشی شده‌اید؟', red: true },
  { key: 'surgery', fa: 'آیا در ۶ ماه گذشته جراحی شکم، ستون مهره یا لگن داشته‌اید؟', red: true },
  { key: 'hernia', fa: 'آیا فتق درمان‌نشده (شکمی، نافی یا کشاله ران) دارید؟', red: true },
  { key: 'radiate', fa: 'آیا کمردردی دارید که تا پایین زانو انتشار یابد یا با بی‌حسی پا همراه باشد؟', red: true },
  { key: 'preg', fa: 'آیا باردار هستید یا کمتر از ۶ ماه از زایمان شما گذشته است؟', red: true, flag: 'preg', showIf: 'female12' },
  { key: 'bone', fa: 'آیا پوکی استخوان یا شکستگی مهره دارید (یا پزشک کاهش تراکم استخوان را تشخیص داده است)؟', flag: 'osteo', showIf: 'adult' },
  { key: 'bp', fa: 'آیا فشار خون بالا دارید (حتی در صورت کنترل با دارو)؟', flag: 'bp', showIf: 'adult' },
]

/** Advice that goes with an answer. */
export const ADVICE: readonly { flag: HealthFlag; fa: string }[] = [
  {
    flag: 'bp',
    fa: 'به دلیل فشار خون بالا، هرگز نفس را حبس نکنید و نگه‌داشتن‌های طولانی را با تنفس آرام انجام دهید.',
  },
  {
    flag: 'osteo',
    fa: 'به دلیل پوکی استخوان، حرکات خم‌کردن تنه (کرانچ، درازونشست V شکل و چرخش روسی) حذف و با پلانک و پل باسن جایگزین شد.',
  },
]
