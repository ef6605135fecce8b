/*
 * Holds the wording and answer keys of the interest questionnaire: movements rated one by one, and
 * pairs of opposite styles. The scoring looks answers up by these keys and builds its reasons from
 * the names and labels. An answer filed under another key is not found and counts as 50.
 */
import type { InterestItem, MotionKey } from '../../scoring/sports.ts'

export interface InterestQuestion {
  /**
   * Also looked up in a sport's `core` and `inv` lists; in neither, the movement has a target of 0
   * for that sport.
   */
  id: InterestItem
  /**
   * Set into the reasons behind "interest in", so it has to read as a noun phrase.
   */
  name: string
  question: string
  /**
   * Words the end of no interest, which counts as 0; `right` words 100.
   */
  left: string
  right: string
  /** The figure that shows the movement while no clip plays. */
  motion: MotionKey | 'stretch'
}

const left = 'اصلاً علاقه ندارم'
const right = 'بسیار علاقه دارم'

/** How much a person likes twelve kinds of movement. The order is also the order of scoring. */
// biome-ignore format: table
export const TESTS: readonly InterestQuestion[] = [
  { id: 'speed', name: 'سرعت', question: 'به دویدن سریع چه میزان علاقه دارید؟', left, right, motion: 'run' },
  { id: 'agility', name: 'چابکی', question: 'به تغییر سریع جهت و جاخالی دادن چه میزان علاقه دارید؟', left, right, motion: 'shuffle' },
  { id: 'balance', name: 'تعادل', question: 'به حرکت‌های تعادلی (مانند راه رفتن روی یک خط باریک) چه میزان علاقه دارید؟', left, right, motion: 'balance' },
  { id: 'flexibility', name: 'انعطاف‌پذیری', question: 'به خم شدن و حرکت‌های کششی چه میزان علاقه دارید؟', left, right, motion: 'stretch' },
  { id: 'strength', name: 'قدرت بدنی', question: 'به حرکت‌های قدرتی (مانند شنا رفتن روی زمین) چه میزان علاقه دارید؟', left, right, motion: 'pushup' },
  { id: 'jump', name: 'توان پرش', question: 'به پریدن به بالا یا جلو چه میزان علاقه دارید؟', left, right, motion: 'jump' },
  { id: 'endurance', name: 'استقامت', question: 'به ورزش طولانی و بدون توقف چه میزان علاقه دارید؟', left, right, motion: 'endurance' },
  { id: 'throw', name: 'مهارت پرتاب (با دست)', question: 'به پرتاب کردن و گرفتن توپ با دست چه میزان علاقه دارید؟', left, right, motion: 'throw' },
  { id: 'footSkill', name: 'مهارت با پا', question: 'به کنترل توپ با پا و شوت زدن چه میزان علاقه دارید؟', left, right, motion: 'kick' },
  { id: 'toolSkill', name: 'مهارت با ابزار', question: 'به بازی با وسیله‌ای که در دست می‌گیرید (مانند راکت، چوب هاکی یا چوگان) چه میزان علاقه دارید؟', left, right, motion: 'wallcatch' },
  { id: 'swim', name: 'حرکت در آب', question: 'به شنا کردن و حرکت در آب چه میزان علاقه دارید؟', left, right, motion: 'swim' },
  { id: 'reaction', name: 'واکنش و گرفتن توپ', question: 'به این فعالیت چه میزان علاقه دارید: پرتاب توپ به دیوار و گرفتن توپ برگشتی؟', left, right, motion: 'wallcatch' },
]

/**
 * A further question changes every person's mean and spread, and with them the match of all
 * sports.
 */
export const ITEM_KEYS: readonly InterestItem[] = TESTS.map(item => item.id)

/** Two sides of one style, between which a person splits 100 points. */
export interface StylePair {
  /**
   * Names the trait of the sport to compare with. The engine's `AXES_USED` leaves out
   * `competitive`, so that pair does not affect the fit.
   */
  attr: 'category' | 'env' | 'contact' | 'competitive'
  /**
   * Side A is the 100 end. Answers of 70 for A and 30 for B give (70 + (100 - 30)) / 2 = 70;
   * without B, which then counts as 50, they give 60.
   */
  keyA: string
  /**
   * Quoted in a reason when the sport stands at 100 on this pair; `labelB` when it stands at 0.
   */
  labelA: string
  keyB: string
  labelB: string
}

// biome-ignore format: table
export const PAIR_SCREENS: readonly StylePair[] = [
  { attr: 'category', keyA: 'groupLove', labelA: 'ورزش گروهی', keyB: 'individualLove', labelB: 'ورزش فردی' },
  { attr: 'env', keyA: 'indoorLove', labelA: 'فضای بسته', keyB: 'outdoorLove', labelB: 'فضای باز' },
  { attr: 'contact', keyA: 'contactLove', labelA: 'ورزش برخوردی', keyB: 'noncontactLove', labelB: 'ورزش غیربرخوردی' },
  { attr: 'competitive', keyA: 'competitiveLove', labelA: 'رقابتی', keyB: 'noncompetitiveLove', labelB: 'تفریحی، بدون رقابت' },
]

export const PAIR_QUESTION = 'نشانگرها را بالا بکشید؛ هرچه علاقه بیشتر است، مقدار بیشتری انتخاب کنید.'
