import type { HealthQuestion } from '../../engine/answers.ts'

export interface GymHealthQuestion extends HealthQuestion {
  /** Who is asked; without it everybody. */
  showIf?: 'adultFemale'
}

export const HEALTH_Q: readonly GymHealthQuestion[] = [
  { key: 'h_heart', red: true, fa: 'آیا تاکنون پزشک بیماری قلبی یا فشار خون بالا را در شما تشخیص داده است؟' },
  { key: 'h_chest', red: true, fa: 'آیا هنگام فعالیت بدنی یا در حال استراحت، درد قفسه سینه داشته‌اید؟' },
  {
    key: 'h_faint',
    red: true,
    fa: 'آیا در ۱۲ ماه گذشته به دلیل سرگیجه تعادل خود را از دست داده یا دچار بیهوشی شده‌اید؟',
  },
  {
    key: 'h_doctor',
    red: true,
    fa: 'آیا پزشک توصیه کرده است فعالیت بدنی خود را محدود کنید یا فقط زیر نظر پزشک ورزش کنید؟',
  },
  {
    key: 'h_hernia',
    red: true,
    fa: 'آیا فتق، جراحی اخیر (در ۶ ماه گذشته) یا بیماری چشمی (مانند آب سیاه) دارید که با زورزدن تشدید شود؟',
  },
  {
    key: 'h_chronic',
    fa: 'آیا بیماری مزمنی (مانند دیابت، آسم، صرع یا پوکی استخوان) دارید که تحت نظر پزشک است؟',
  },
  { key: 'h_meds', fa: 'آیا به‌طور منظم دارو مصرف می‌کنید؟' },
  {
    key: 'h_pregnant',
    red: true,
    showIf: 'adultFemale',
    fa: '(ویژه بانوان بزرگسال) آیا باردار هستید یا در ۶ ماه گذشته زایمان کرده‌اید؟',
  },
]

/** When to stop at once. */
export const STOP_SIGNS = [
  'درد یا فشار در قفسه سینه',
  'سرگیجه، تاری دید یا احساس غش',
  'تنگی نفسی که با استراحت برطرف نشود',
  'تپش قلب نامنظم',
  'درد تیز یا ناگهانی در مفصل یا عضله (به‌جز سوزش عادی عضله)',
]
