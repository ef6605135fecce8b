/*
 * Describes the pages of the intake as data: what each one asks, how its options look and which
 * field the answer sets. A page name picks a row, the programme picks the wording within it, and
 * the chosen option's `value` is the answer for the row's `field`. The rows hold no logic, so the
 * rules for goals and for numbers of days are not found here; those two rows have empty option
 * lists. Wording can differ between programmes while the values stay the same, which keeps the
 * answers comparable.
 */
import type { ProgrammeKey } from '../../frame/programme.ts'
import type { IconKey } from './intake-icons.ts'

/**
 * Yes and no are booleans and graded answers are string codes. The fixed options hold no numbers:
 * even the session counts of `other` are strings such as '2', so a strict comparison with the
 * number 2 fails.
 */
export type Answer = string | number | boolean

/**
 * One choice of a question. Its value is what gets compared and its label is what is read, so a
 * label can be reworded freely while a changed value becomes a different answer.
 */
export interface Option {
  /**
   * May be false, so an answer that was given must be told from a missing one by `undefined`, not
   * by truthiness. Mind the direction as well: on the `jump` page the label for yes carries false,
   * because the field `noJumping` states the opposite of the question.
   */
  value: Answer
  label: string
  /**
   * Left out on the `other` and `floor` pages, whose looks are a slider and plain text tiles.
   */
  icon?: IconKey
  /**
   * Explains the label or completes it: on the `other` page it adds the word for sessions to a
   * count, and the option for none goes without it.
   */
  small?: string
}

/** One text for each programme; `all` for those without one of their own. */
type Texts = Partial<Record<ProgrammeKey | 'all', string>>

/**
 * One page of the intake. The page name and the field often differ: `exp` sets `trainingAge`,
 * `equip` sets `access` and `fit` sets `fitnessSelf`. Code that reads an answer needs the field,
 * while code that orders or skips pages needs the page name.
 */
export interface QuestionRow {
  /** What the answer sets; the goal and the other sport are stored in ways of their own. */
  field: string
  /**
   * Not every row has an `all` text: `goal` has titles just for `tp` and `gy`, and `floor` just
   * for `cx` and `ab`. Asking such a page in another programme needs a title added first, and the
   * type does not point out the gap because its keys are optional.
   */
  title: Texts
  /**
   * Can be missing altogether, as on the `mode` page, or lack a text for some programmes: `exp`
   * explains itself for `tp` and `gy` but has nothing for `cx` or `ab`.
   */
  sub?: Texts
  /** Tiles in columns, large ones in pairs, rows, tiles without pictures, or a slider. */
  look: 'three' | 'four' | 'pair' | 'rows' | 'text' | 'slider'
  /** Goals and numbers of days depend on programme and age, so they are made when the question is asked. */
  options: readonly (Option & { ab?: string })[]
}

/**
 * The table below is a `Record` over these names, so a new page does not compile until it has a
 * row, and a row under an unknown name is refused.
 */
export type QuestionPage =
  | 'goal'
  | 'days'
  | 'exp'
  | 'recent'
  | 'fit'
  | 'jump'
  | 'other'
  | 'literacy'
  | 'equip'
  | 'coach'
  | 'mode'
  | 'floor'

/** Every question of the intake, by the page that asks it. */
// biome-ignore format: one option a line
export const QUESTIONS: Record<QuestionPage, QuestionRow> = {
  goal: {
    field: 'goals',
    title: {
      tp: 'هدف اصلی شما از این برنامه چیست؟',
      gy: 'هدف اصلی شما از تمرین در باشگاه چیست؟',
    },
    sub: {
      tp: 'ترکیب حرکات و حجم تمرین براساس هدف شما تعیین می‌شود.',
      gy: 'الگوی نوبت، تکرار و استراحت براساس هدف شما تعیین می‌شود.',
    },
    look: 'three',
    options: [],
  },
  days: {
    field: 'daysPerWeek',
    title: {
      tp: 'چند روز در هفته تمرین می‌کنید؟',
      gy: 'چند جلسه در هفته به باشگاه می‌روید؟',
      cx: 'چند جلسه اصلی در هفته تمرین می‌کنید؟',
      ab: 'چند جلسه در هفته تمرین می‌کنید؟',
    },
    sub: {
      cx: 'پژوهش‌ها دو تا سه جلسه در هفته را مؤثر گزارش کرده‌اند.',
      ab: 'روزهای میان جلسه‌ها به بازیابی فعال یا استراحت اختصاص دارد.',
      all: 'روزهای تمرین در هفته نمونه زیر نمایش داده می‌شود.',
    },
    look: 'slider',
    options: [],
  },
  exp: {
    field: 'trainingAge',
    title: {
      gy: 'سابقه تمرین منظم شما با وزنه یا تمرین مقاومتی چقدر است؟',
      ab: 'سابقه ورزش منظم شما چقدر است؟',
      all: 'سابقه تمرین قدرتی منظم شما چقدر است؟',
    },
    sub: {
      tp: 'بدنسازی، تمرین با وزن بدن یا تمرین با وزنه',
      gy: 'سطح شروع برنامه براساس سابقه شما پیشنهاد می‌شود.',
    },
    look: 'rows',
    options: [
      { value: 'none', label: 'ندارم یا بسیار کم', ab: 'ورزش منظم ندارم', icon: 's0' },
      { value: 'lt6m', label: 'کمتر از ۶ ماه', icon: 's1' },
      { value: '6m2y', label: '۶ ماه تا ۲ سال', icon: 's2' },
      { value: 'gt2y', label: 'بیش از ۲ سال', icon: 's3' },
    ],
  },
  recent: {
    field: 'recentTraining',
    title: { all: 'آیا در ۳ ماه گذشته به‌طور منظم تمرین کرده‌اید؟' },
    sub: { all: 'پس از وقفه، برنامه از سطحی پایین‌تر آغاز می‌شود.' },
    look: 'pair',
    options: [
      { value: true, label: 'بله', icon: 'ok' },
      { value: false, label: 'خیر', icon: 'pause', small: 'وقفه داشته‌ام' },
    ],
  },
  fit: {
    field: 'fitnessSelf',
    title: { all: 'آمادگی جسمانی فعلی خود را چگونه ارزیابی می‌کنید؟' },
    sub: { all: 'آزمون روز ۱ این ارزیابی را دقیق‌تر می‌کند.' },
    look: 'four',
    options: [
      { value: 'low', label: 'پایین', ab: 'ضعیف', icon: 'b1' },
      { value: 'mid', label: 'متوسط', icon: 'b2' },
      { value: 'good', label: 'خوب', icon: 'b3' },
      { value: 'vgood', label: 'بسیار خوب', icon: 'b4' },
    ],
  },
  jump: {
    field: 'noJumping',
    title: {
      gy: 'آیا اجرای حرکات پرشی، مانند پرش روی جعبه، برای شما امکان‌پذیر است؟',
      all: 'آیا اجرای حرکات پرشی در محل تمرین امکان‌پذیر است؟',
    },
    sub: {
      gy: '',
      all: 'برای نمونه، ممکن است پرش برای همسایه طبقه پایین مزاحمت ایجاد کند.',
    },
    look: 'pair',
    options: [
      { value: false, label: 'بله', icon: 'jump', small: 'پرش امکان‌پذیر است' },
      { value: true, label: 'خیر', icon: 'nojump', small: 'برنامه بدون پرش' },
    ],
  },
  other: {
    field: '_other',
    title: { all: 'در هفته چند جلسه در رشته یا فعالیت ورزشی دیگری شرکت می‌کنید؟' },
    sub: { all: 'حجم کل تمرین هفته براساس آن تنظیم می‌شود.' },
    look: 'slider',
    options: [
      { value: '0', label: 'هیچ' },
      { value: '2', label: 'یک تا دو', small: 'جلسه' },
      { value: '4', label: 'سه تا چهار', small: 'جلسه' },
      { value: '5', label: 'پنج یا بیشتر', small: 'جلسه' },
    ],
  },
  literacy: {
    field: 'literacy',
    title: { all: 'آیا کودک خواندن و نوشتن فارسی را به‌روانی می‌داند؟' },
    sub: { all: 'در غیر این صورت، تمرین‌های ذهنی نوشتاری با معادل شفاهی جایگزین می‌شود.' },
    look: 'pair',
    options: [
      { value: true, label: 'بله', icon: 'book' },
      { value: false, label: 'هنوز خیر', icon: 'ear', small: 'تمرین‌های شفاهی' },
    ],
  },
  equip: {
    field: 'access',
    title: { all: 'باشگاه محل تمرین شما چه تجهیزاتی دارد؟' },
    sub: { all: 'فقط حرکاتی انتخاب می‌شوند که با این تجهیزات اجراشدنی هستند.' },
    look: 'three',
    options: [
      { value: 'full', label: 'باشگاه کامل', icon: 'gymfull', small: 'هالتر، دمبل، دستگاه و کابل' },
      { value: 'basic', label: 'باشگاه کوچک', icon: 'gymsmall', small: 'دمبل، کابل و چند دستگاه؛ بدون هالتر' },
      { value: 'home', label: 'باشگاه خانگی', icon: 'gymhome', small: 'هالتر و رک، دمبل و نیمکت' },
    ],
  },
  coach: {
    field: 'coach',
    title: { all: 'آیا مربی یا کمک‌یار در تمرین همراه شماست؟' },
    sub: { all: 'با حضور مربی، برخی حرکات فنی زودتر وارد برنامه می‌شوند.' },
    look: 'pair',
    options: [
      { value: true, label: 'بله', icon: 'coach' },
      { value: false, label: 'خیر', icon: 'solo', small: 'به‌تنهایی تمرین می‌کنم' },
    ],
  },
  mode: {
    field: 'trainMode',
    title: { all: 'چه نوع برنامه‌ای می‌خواهید؟' },
    look: 'pair',
    options: [
      { value: 'general', label: 'آمادگی جسمانی عمومی', icon: 'dumb', small: 'برنامه عمومی قدرت و آمادگی' },
      { value: 'sport', label: 'تمرین اختصاصی رشته', icon: 'ball', small: 'متناسب با رشته منتخب شما' },
    ],
  },
  floor: {
    field: 'floor',
    title: {
      cx: 'آیا می‌توانید به‌راحتی روی زمین بنشینید، دراز بکشید و برخیزید؟',
      ab: 'آیا می‌توانید به‌راحتی روی زمین دراز بکشید و برخیزید؟',
    },
    sub: { all: 'در غیر این صورت، حرکات با نسخه‌های صندلی یا ایستاده جایگزین می‌شوند.' },
    look: 'text',
    options: [
      { value: true, label: 'بله' },
      { value: false, label: 'خیر' },
    ],
  },
}
