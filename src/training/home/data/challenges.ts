/*
 * Defines the catalogue of mental challenges that go with exercises. `ROWS` holds the traits of
 * each one, such as its units, its prompts and what it demands; `joined` combines them with the
 * texts from `INSTRUCTIONS` into `CH`. The ids are taken from the keys of `ROWS`, so a challenge
 * exists for the type checker as soon as it has a row. Values that vary with difficulty are keyed
 * by level 1 to 3.
 */
import type { Region } from '../../engine/regions.ts'
import { INSTRUCTIONS, type Instructions } from './instructions.ts'
import { joined } from './joined.ts'

/**
 * The keys are the numbers 1, 2 and 3, not positions in an array, so there is no entry 0.
 */
export type Three<T> = Record<1 | 2 | 3, T>
export type Domain = 'WM' | 'INH' | 'FLEX' | 'FLU' | 'CRE' | 'MEM' | 'VIS'
/**
 * `recall` belongs only to C20, which lists neither of the other two units and so fits no exercise
 * counted in repetitions or seconds.
 */
export type ChallengeUnit = 'reps' | 'sec' | 'recall'

/**
 * Some traits go together in the rows. Each one with `literacy` has a `young_alt`, spoken prompts
 * occur only with `stim: 'live'`, and `strains` only beside `moves`. A new row should keep to
 * this.
 */
interface ChallengeRow {
  fa: string
  domain: Domain
  /** Units of the exercises that it fits. */
  units: readonly ChallengeUnit[]
  /** Whether the app shows nothing, a sequence to remember before the set, or prompts during the set. */
  stim: 'none' | 'pre' | 'live'
  /** Needs reading and writing. */
  literacy?: boolean
  /** The prompts are spoken too. */
  audio?: boolean
  /** The prompts can only be seen. */
  needs_screen?: boolean
  /** The answers can be asked for again at the end of the session. */
  recallable?: boolean
  /** Regions that its commands load, by level; a higher level loads no less. */
  strains?: Partial<Three<readonly Region[]>>
  /** Tells the person when and where to move. */
  moves?: true
  /** For children who don't read yet, by level: an easier level, or another challenge. */
  young_alt?: Partial<Three<number | string>>
  /** What to name things of, by level. */
  cats?: Three<readonly string[]>
  /**
   * Used by C11 alone: 7 items at level 1, and 12 at levels 2 and 3.
   */
  list_len?: Three<number>
}

/**
 * Belongs to C06, which is also the `young_alt` of C07, C08 and C09.
 */
const CATEGORIES = {
  1: ['میوه', 'حیوان', 'رنگ', 'عضو بدن', 'وسیله خانه', 'اسباب‌بازی'],
  2: ['رشته ورزشی', 'شهر ایران', 'خوراکی ایرانی', 'شغل', 'کشور', 'خودرو (نوع یا نشان تجاری)'],
  3: ['ورزش توپی', 'حیوان آبزی', 'اشیای گرد', 'استان ایران', 'اشیای سبزرنگ', 'ورزش المپیکی'],
}

/**
 * The three lists build on each other, which keeps the rule that a higher level loads no less. C22
 * goes from `AND_RAISES` at level 1 to `AND_BENDS`, which adds the lower back. C13 has no entry
 * for level 1, so readers must expect a missing level.
 */
const SQUATS: readonly Region[] = ['knee', 'hip']
const AND_RAISES: readonly Region[] = [...SQUATS, 'shoulder']
const AND_BENDS: readonly Region[] = [...AND_RAISES, 'lowback']

// biome-ignore format: one challenge a line
const ROWS = {
  C01: { fa: 'شمارش معکوس', domain: 'WM', units: ['reps', 'sec'], stim: 'none' },
  C02: { fa: 'اعداد زوج و فرد', domain: 'WM', units: ['reps', 'sec'], stim: 'none' },
  C03: { fa: 'مضرب‌ها', domain: 'WM', units: ['reps', 'sec'], stim: 'none' },
  C04: { fa: 'تمرین «هوپ» (شمارش با قاعده)', domain: 'INH', units: ['reps', 'sec'], stim: 'none' },
  C05: { fa: 'یک‌درمیان (تغییر قاعده)', domain: 'FLEX', units: ['reps', 'sec'], stim: 'none', literacy: true, young_alt: { 2: 1, 3: 1 } },
  C06: { fa: 'نام‌بردن از یک دسته', domain: 'FLU', units: ['reps', 'sec'], stim: 'none', recallable: true, cats: CATEGORIES },
  C07: { fa: 'واژه با حرف مشخص', domain: 'FLU', units: ['reps', 'sec'], stim: 'none', literacy: true, recallable: true, young_alt: { 1: 'C06', 2: 'C06', 3: 'C06' } },
  C08: { fa: 'واژه‌های بی‌نقطه', domain: 'FLU', units: ['reps', 'sec'], stim: 'none', literacy: true, recallable: true, young_alt: { 1: 'C06', 2: 'C06', 3: 'C06' } },
  C09: { fa: 'زنجیره واژه', domain: 'FLEX', units: ['reps', 'sec'], stim: 'none', literacy: true, recallable: true, young_alt: { 1: 'C06', 2: 'C06', 3: 'C06' } },
  C10: { fa: 'حافظه توالی', domain: 'WM', units: ['reps'], stim: 'pre' },
  C11: { fa: 'توالی‌های آشنا', domain: 'WM', units: ['reps', 'sec'], stim: 'none', list_len: { 1: 7, 2: 12, 3: 12 } },
  C12: { fa: 'هجی معکوس', domain: 'WM', units: ['reps'], stim: 'live', literacy: true, young_alt: { 1: 'C11', 2: 'C11', 3: 'C11' } },
  C13: { fa: 'چراغ راهنما (برو / نرو)', domain: 'INH', units: ['sec'], stim: 'live', audio: true, moves: true, strains: { 2: SQUATS, 3: SQUATS } },
  C14: { fa: 'رنگ‌ها و واژه‌ها', domain: 'INH', units: ['reps'], stim: 'live', literacy: true, needs_screen: true, young_alt: { 1: 'C13', 2: 'C13', 3: 'C13' } },
  C15: { fa: 'پیکان‌ها (هم‌جهت و خلاف جهت)', domain: 'INH', units: ['sec', 'reps'], stim: 'live', needs_screen: true, moves: true },
  C16: { fa: 'بیان متضاد', domain: 'INH', units: ['reps'], stim: 'live', audio: true },
  C17: { fa: 'کاربردهای غیرمعمول (خلاقیت)', domain: 'CRE', units: ['reps', 'sec'], stim: 'none', recallable: true },
  C18: { fa: 'داستان‌سازی', domain: 'CRE', units: ['sec'], stim: 'none' },
  C19: { fa: 'قاعده حرکتی (ریتم همراه با شمارش ذهنی)', domain: 'INH', units: ['reps'], stim: 'none' },
  C20: { fa: 'بازیابی تأخیری', domain: 'MEM', units: ['recall'], stim: 'none' },
  C21: { fa: 'مسیر ذهنی', domain: 'VIS', units: ['reps', 'sec'], stim: 'none', recallable: true },
  C22: { fa: '«مربی می‌گوید»', domain: 'INH', units: ['sec'], stim: 'live', audio: true, moves: true, strains: { 1: AND_RAISES, 2: AND_BENDS, 3: AND_BENDS } },
  C23: { fa: 'یک مورد قبل', domain: 'WM', units: ['reps'], stim: 'live', audio: true },
  C24: { fa: 'تغییر قاعده با رنگ', domain: 'FLEX', units: ['reps'], stim: 'live', audio: true },
  C26: { fa: 'رنگ = حرکت', domain: 'INH', units: ['sec'], stim: 'live', audio: true, moves: true, strains: { 1: AND_RAISES, 2: AND_RAISES, 3: AND_RAISES } },
  C27: { fa: 'توالی حرکتی', domain: 'WM', units: ['sec'], stim: 'pre', moves: true },
  C28: { fa: 'واکنش همراه با تصمیم‌گیری (زمان کاهشی)', domain: 'INH', units: ['sec'], stim: 'live', audio: true, moves: true },
  C29: { fa: 'دو قاعده همزمان', domain: 'FLEX', units: ['reps'], stim: 'none' },
  C30: { fa: 'حافظه جهت', domain: 'WM', units: ['reps'], stim: 'live', audio: true },
  C31: { fa: 'محاسبه سریع', domain: 'WM', units: ['reps'], stim: 'live', audio: true },
} satisfies Record<string, ChallengeRow>

/**
 * Works because `ROWS` is checked with `satisfies`, which keeps its literal keys; a
 * `Record<string, ...>` annotation would widen this type to `string`. The numbering has a gap, so
 * C25 is not an id.
 */
export type ChallengeId = keyof typeof ROWS

export interface Challenge extends ChallengeRow, Instructions {
  /**
   * Narrower than in `ChallengeRow`. The rows can't use `ChallengeId` themselves, since that type
   * is derived from them. A number means the same challenge at that level, as C05 falls to 1 from
   * levels 2 and 3; an id means another challenge, as C14 gives way to C13.
   */
  young_alt?: Partial<Three<number | ChallengeId>>
}

/**
 * The cast narrows `young_alt` from any string to a known id without a check by the compiler, so
 * compare a new id with the keys of `ROWS` by hand.
 */
export const CH = joined<ChallengeId, ChallengeRow, Instructions>(ROWS, INSTRUCTIONS) as Record<
  ChallengeId,
  Challenge
>

/**
 * `Record<Domain, string>` makes a new domain without a name here a type error.
 */
export const DOMAIN_FA: Record<Domain, string> = {
  WM: 'حافظه کاری / به‌روزرسانی',
  INH: 'بازداری',
  FLEX: 'انعطاف‌پذیری شناختی',
  FLU: 'روانی کلامی',
  CRE: 'خلاقیت (تفکر واگرا)',
  MEM: 'حافظه رویدادی',
  VIS: 'فضایی‌ـ‌تصویری',
}
