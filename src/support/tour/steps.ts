/*
 * Holds the texts of the welcome and of the screen tours as plain data, and looks up the steps of
 * a screen by its name. A step adds to a slide the selector of the control it explains.
 * `showScreenTour` takes the list from `stepsOf`, drops the steps whose control is not visible and
 * shows the others in the order written here; the floating guide uses the same list to find the
 * height at which it looks in. Names of sections come from the shared tables, so the tour calls
 * them what those tables do.
 */
import { SECTION_NAMES, SECTIONS } from '../../frame/sections.ts'
import { shortName } from '../centre/parts.ts'
import type { TourPicture } from './tour-pictures.ts'

/** What the tour says, and which control each of its steps explains. Screens carry these classes and actions for it. */

interface Slide {
  /**
   * Names a picture and does not hold it: the screen tour hands the name to `showPicture` for the
   * `.zt-face` of the card, which is made anew with each step. The type refuses a name that is not
   * among the pictures.
   */
  picture: TourPicture
  /**
   * Heading of the card. Titles taken from `SECTION_NAMES` or `shortName()` are read once, when
   * this module loads, and stay as they were then for as long as the app runs.
   */
  title: string
  /**
   * Its length decides how high the card is, and so where the card finds room. Where neither side
   * of the light has enough, the card gets a `max-height`, so a long text costs the user some
   * scrolling or a card that covers part of a large control.
   */
  text: string
}

/**
 * The selector is looked up again at each use, so a step survives a redraw of its screen. Only the
 * first match counts: if that one is hidden the step is left out, even when a later match could be
 * seen. `round` is a wish, not a promise. A control of 80 by 80 gets a circle of 96, but one 380
 * wide would need 396 and gets a rectangle in a window of 390.
 */
export interface Step extends Slide {
  /** The first element that fits is the control. */
  control: string
  /** The light around the control is a circle. */
  round?: true
}

/** In a sentence: commas, and a word before the last. */
const listed = (names: readonly string[]) => `${names.slice(0, -1).join('، ')} و ${names.at(-1)}`

/** The slides that introduce the app. */
export const WELCOME: readonly Slide[] = [
  {
    picture: 'hi',
    title: 'به زلو خوش آمدید.',
    text: 'زلو به شما کمک می‌کند توانایی‌های خود را بشناسید، رشته‌های ورزشی متناسب با خود را پیدا کنید و با برنامه تمرینی متناسب پیشرفت کنید.',
  },
  {
    picture: 'plate',
    title: 'استعدادیابی: پنج ارزیابی',
    text: `${listed(SECTIONS.map(section => SECTION_NAMES[section]))}. هر دایره یک دکمه است و با انتخاب آن، ارزیابی مربوط آغاز می‌شود. ترتیب انجام ارزیابی‌ها اهمیتی ندارد.`,
  },
  {
    picture: 'report',
    title: 'کارنامه استعدادیابی',
    text: 'نتیجه هر ارزیابی بلافاصله پس از پایان آن نمایش داده می‌شود. پس از تکمیل دست‌کم دو بخش، کارنامه نتایج را در کنار هم نشان می‌دهد و رشته‌های متناسب‌تر را معرفی می‌کند.',
  },
  {
    picture: 'dev',
    title: 'استعدادپروری: تمرین هدفمند',
    text: 'تمرین ذهنی، تمرین در منزل، تمرین در باشگاه، حرکات اصلاحی و شکم و مرکز بدن. هر برنامه سه سطح دارد، سپس در طول عمر ادامه می‌یابد و به‌تدریج و متناسب با سن و توان شما پیش می‌رود.',
  },
  {
    picture: 'hi',
    title: 'شروع',
    text: 'در ادامه، بخش‌های صفحه اصلی معرفی می‌شوند. هر زمان به راهنما نیاز داشتید، ماسکات زلو در کنار صفحه ظاهر می‌شود؛ با لمس آن، راهنمای همان صفحه نمایش داده می‌شود.',
  },
]

/**
 * Keyed by the name of the screen; the order in a list is the order of the tour. The count on the
 * card covers only the steps that are visible at the start, so `home` with two of its eight
 * controls hidden runs from 1 to 6. A selector on `data-act` has to equal the attribute to the
 * letter, brackets and quotes included: if a screen writes its action differently, the step drops
 * out without an error. `satisfies` checks each step and still keeps the exact keys, which
 * `TouredScreen` is made from; a plain annotation as `Record<string, Step[]>` would widen them to
 * `string`.
 */
const TOURS = {
  home: [
    {
      control: '.zln-next',
      picture: 'hi',
      title: 'قدم بعدی من',
      text: 'زلو در این کارت، گام بعدی شما را پیشنهاد می‌دهد؛ مثلاً ارزیابی بعدی، ادامه ارزیابی نیمه‌تمام یا تمرین امروز. با دکمه همین کارت مستقیم به همان بخش می‌روید.',
    },
    {
      control: '.zlc-tile',
      picture: 'hi',
      title: shortName(),
      text: 'خدمات حضوری مرکز، از جمله ارزیابی حضوری، کلاس‌ها و کارگاه‌ها. با لمس این کارت می‌توانید خدمات را ببینید و درخواست دهید.',
    },
    {
      control: '.u2-talent2',
      picture: 'interest',
      title: 'استعدادیابی',
      text: 'این بخش شامل پنج ارزیابی مستقل است. دکمه این کارت صفحه پنج ارزیابی را باز می‌کند. نتیجه هر ارزیابی بلافاصله پس از پایان آن نمایش داده می‌شود.',
    },
    {
      control: '.u2-dev2',
      picture: 'dev',
      title: 'استعدادپروری',
      text: 'برنامه‌های تمرینی: تمرین ذهنی، تمرین در منزل، تمرین در باشگاه، حرکات اصلاحی و شکم و مرکز بدن. دکمه این کارت صفحه انتخاب مسیر تمرین را باز می‌کند.',
    },
    {
      control: '.u2-q[data-act="enterReport()"]',
      picture: 'report',
      title: 'کارنامه استعدادیابی',
      text: 'نمای یکجای همه نتایج؛ پس از تکمیل دست‌کم دو ارزیابی فعال می‌شود.',
    },
    {
      control: '.u2-top .u2-round:last-of-type',
      picture: 'hi',
      round: true,
      title: 'نمایه',
      text: 'اطلاعات فردی (سن، قد، جنسیت)، خلاصه نتایج و خروج از حساب',
    },
    {
      control: '.u2-top3 .u2-round',
      picture: 'hi',
      round: true,
      title: 'تنظیمات و پشتیبانی',
      text: 'زبان برنامه، اعلان‌ها، نصب زلو روی گوشی و گفت‌وگو با پشتیبانی',
    },
    {
      control: '#bottomNav',
      picture: 'hi',
      title: 'جابه‌جایی بین بخش‌ها',
      text: 'با این سه دکمه می‌توانید میان بخش‌های خانه، استعدادیابی و استعدادپروری جابه‌جا شوید.',
    },
  ],
  'ty-hub': [
    {
      control: '.u2-plate',
      picture: 'plate',
      round: true,
      title: 'پنج ارزیابی استعدادیابی',
      text: 'هر دایره یک ارزیابی است و با انتخاب آن، ارزیابی آغاز می‌شود. وضعیت هر ارزیابی زیر دایره آن درج شده است: «شروع آزمون»، «ادامه آزمون» یا «نتیجه آماده».',
    },
    {
      control: `.u2-node[data-act="u2EnterMod('interest')"] .av`,
      picture: 'interest',
      round: true,
      title: SECTION_NAMES.interest,
      text: 'چند حرکت کوتاه را می‌بینید و به هر یک امتیاز می‌دهید تا هوش حرکتی شما سنجیده شود.',
    },
    {
      control: `.u2-node[data-act="u2EnterMod('body')"] .av`,
      picture: 'body',
      round: true,
      title: SECTION_NAMES.body,
      text: 'تاریخ تولد، قد، وزن و قد والدین را وارد کنید و یک عکس تمام‌قد با دست‌های باز بگیرید. تحلیل عکس روی همین دستگاه انجام می‌شود.',
    },
    {
      control: `.u2-node[data-act="u2EnterMod('cog')"] .av`,
      picture: 'cog',
      round: true,
      title: SECTION_NAMES.cog,
      text: 'پنج آزمون کوتاه برای سنجش توجه، حافظه، سرعت پردازش، برآورد زمان و انعطاف‌پذیری شناختی. هر آزمون با یک مرحله تمرینی آغاز می‌شود.',
    },
    {
      control: `.u2-node[data-act="u2EnterMod('psy')"] .av`,
      picture: 'psy',
      round: true,
      title: SECTION_NAMES.psy,
      text: 'پرسشنامه‌ای درباره ویژگی‌های شخصیتی و مهارت‌های روانی در ورزش. پاسخ درست یا نادرست وجود ندارد؛ لطفاً صادقانه پاسخ دهید. امکان ذخیره و ادامه در زمان دیگر وجود دارد.',
    },
    {
      control: `.u2-node[data-act="u2EnterMod('fit')"] .av`,
      picture: 'fit',
      round: true,
      title: SECTION_NAMES.fit,
      text: 'نه آزمون بدنی ساده، از جمله تعادل، انعطاف‌پذیری، پرش طول و شنای سوئدی. هر آزمون فیلم آموزشی دارد و رکورد آن را ثبت می‌کنید.',
    },
    {
      control: '.u2-dark',
      picture: 'report',
      title: 'کارنامه استعدادیابی',
      text: 'پس از تکمیل دست‌کم دو بخش، کارنامه از این قسمت در دسترس است: نتایج در کنار هم و رشته‌های متناسب‌تر.',
    },
  ],
  'gy-hub': [
    {
      control: '.u2-dh-head',
      picture: 'dev',
      title: 'استعدادپروری',
      text: 'در این بخش مسیر تمرینی را انتخاب می‌کنید. هر برنامه سه سطح و سپس تمرین در طول عمر دارد و براساس سن، سطح و پاسخ به چند پرسش ایمنی تنظیم می‌شود.',
    },
    {
      control: '.u2-dh-card[data-act="enterMindTraining()"]',
      picture: 'cog',
      title: 'تمرین ذهنی',
      text: 'شش تمرین ذهنی، هر یک در ده مرحله با دشواری فزاینده.',
    },
    {
      control: '.u2-dh-card[data-act="enterTP()"]',
      picture: 'home',
      title: 'تمرین در منزل',
      text: 'تمرین با وزن بدن و بدون وسیله؛ مناسب برای شروع و روزهایی که به باشگاه نمی‌روید.',
    },
    {
      control: '.u2-dh-card[data-act="enterGym()"]',
      picture: 'gym',
      title: 'تمرین در باشگاه',
      text: 'تمرین با وزنه و دستگاه. وزنه هر نوبت براساس رکوردهای ثبت‌شده تنظیم می‌شود.',
    },
    {
      control: '.u2-dh-card[data-act="enterCX()"]',
      picture: 'cx',
      title: 'حرکات اصلاحی',
      text: 'تمرین‌های اصلاح وضعیت بدنی، از جمله گردن، شانه، کمر و زانو.',
    },
    {
      control: '.u2-dh-card[data-act="enterAB()"]',
      picture: 'fit',
      title: 'شکم و مرکز بدن',
      text: 'تمرین شکم، پهلو و پشت، بدون وسیله. شدت هر حرکت متناسب با توان شما تنظیم می‌شود.',
    },
    {
      control: '.u2-dh-grid',
      picture: 'hi',
      title: 'راهنمای انتخاب مسیر',
      text: 'هر برنامه سه سطح دارد و پس از آن، تمرین در طول عمر ادامه می‌یابد. مسیرهای تمرینی مستقل هستند و اجرای همزمان بیش از یک مسیر امکان‌پذیر است. تمرین در منزل برای ۷ سال به بالا و تمرین در باشگاه برای ۱۰ سال به بالا مناسب است.',
    },
    {
      control: '.u2-dh-rec',
      picture: 'records',
      title: 'رکوردهای من',
      text: 'پس از نخستین آزمون تمرینی فعال می‌شود و روند پیشرفت را در هر برنامه نشان می‌دهد.',
    },
  ],
  profileView: [
    {
      control: '.pf-hero',
      picture: 'hi',
      title: 'اطلاعات فردی',
      text: 'سن، جنسیت و قد شما در این بخش درج شده است و از طریق «ویرایش اطلاعات» قابل تغییر است. نتایج براساس همین اطلاعات محاسبه می‌شوند.',
    },
    {
      control: '.pf-mods',
      picture: 'report',
      title: 'ارزیابی‌های استعدادیابی',
      text: 'وضعیت هر پنج ارزیابی در این بخش نمایش داده می‌شود. با انتخاب هر ارزیابی، نتیجه آن باز می‌شود یا می‌توانید آن را آغاز یا تکمیل کنید.',
    },
    {
      control: '.pf-report',
      picture: 'report',
      title: 'کارنامه جامع',
      text: 'پس از تکمیل دست‌کم دو ارزیابی، نتایج در کارنامه جامع کنار هم قرار می‌گیرند.',
    },
    {
      control: '.p2-rowlist .p2-row',
      picture: 'hi',
      title: 'تنظیمات و امکانات',
      text: 'ثبت سابقه ورزشی و ورود به «تنظیمات و پشتیبانی» (زبان برنامه، اعلان‌ها، نصب، حریم خصوصی و گفت‌وگو با پشتیبانی)',
    },
    {
      control: '.p2-row.danger',
      picture: 'hi',
      title: 'خروج از حساب',
      text: 'خروج از حساب. اطلاعات شما با همین شماره ذخیره می‌ماند و با ورود دوباره از هر دستگاه یا مرورگری در دسترس است.',
    },
  ],
} satisfies Record<string, Step[]>

/**
 * Follows the table by itself: a new key in `TOURS` becomes a member here, and code that relies on
 * the old set is then checked against the new one.
 */
export type TouredScreen = keyof typeof TOURS

/**
 * Looks at own keys only. With `in`, a name such as `toString` would be found on the prototype and
 * pass for a screen with a tour. The type predicate is what lets `stepsOf` index the table with a
 * plain string.
 */
export const hasTour = (screen: string): screen is TouredScreen => Object.hasOwn(TOURS, screen)

/**
 * A screen without a tour yields an empty list and not `undefined`, so callers can filter and map
 * at once. `showScreenTour` then marks the screen as seen without opening a layer. The list is the
 * table's own array, not a copy; `readonly` keeps callers from changing the tour for everyone.
 */
export const stepsOf = (screen: string): readonly Step[] => (hasTour(screen) ? TOURS[screen] : [])
