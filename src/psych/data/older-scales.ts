/** The older questionnaire: what it measures and how its results are worded. Its items stand in older-items.ts. */

export type ScaleKey =
  'ext' | 'agr' | 'con' | 'est' | 'opn' | 'ss' | 'mot' | 'fnd' | 'perf' | 'ipr' | 'slf' | 'img'

/**
 * The keys double as the permitted values of Scale.group, which "as const" and keyof derive from
 * here. Renaming a key therefore breaks each scale that uses it at compile time, whereas the
 * Persian headings can change freely.
 */
export const GROUPS = {
  personality: 'شخصیت',
  drive: 'انگیزه و هیجان‌خواهی',
  mental: 'مهارت‌های روانی ورزشی',
} as const

/**
 * SCALES is a Record over ScaleKey, so a new key in that union does not compile until it has a
 * complete entry of this shape. LIT in older-literature.ts makes the same demand for a reference
 * value.
 */
export interface Scale {
  name: string
  /**
   * Not an abbreviation of the name but a second phrase beside it, at times the technical term:
   * for opn it is the Persian for openness to experience.
   */
  short: string
  /**
   * Five scales belong to personality, two to drive and five to mental.
   */
  group: keyof typeof GROUPS
  /** The published instrument that the items come from. */
  instrument: string
  /** What a low and a high result mean. */
  low: string
  /**
   * Describes the end reached after reversed items are turned round. For est, high means calm
   * although the source instrument measures neuroticism; the reference is turned the same way, 6 -
   * 2.54 = 3.46.
   */
  high: string
}

/** Results list the scales in this order. */
// biome-ignore format: table
export const SCALES: Record<ScaleKey, Scale> = {
  ext: { name: 'برون‌گرایی', short: 'اجتماعی و پرانرژی‌بودن', group: 'personality', instrument: 'Mini-IPIP (E)', low: 'درون‌گرا: آرام‌تر؛ پرانرژی‌تر در فعالیت‌های فردی یا گروه‌های کوچک', high: 'برون‌گرا: اجتماعی، پرحرف و پرانرژی در جمع' },
  agr: { name: 'همدلی و همکاری', short: 'توافق‌پذیری', group: 'personality', instrument: 'Mini-IPIP (A)', low: 'مستقل‌تر و رقابتی‌تر در ارتباط با دیگران', high: 'همدل، مهربان و اهل همکاری' },
  con: { name: 'نظم و وظیفه‌شناسی', short: 'وجدان‌گرایی', group: 'personality', instrument: 'Mini-IPIP (C)', low: 'منعطف و خودانگیخته، کمتر برنامه‌محور', high: 'منظم، برنامه‌ریز و پیگیر' },
  est: { name: 'ثبات هیجانی', short: 'آرامش در برابر پریشانی', group: 'personality', instrument: 'Mini-IPIP (روان‌رنجورخویی، معکوس)', low: 'حساس‌تر؛ زودتر دچار ناراحتی یا نگرانی می‌شود', high: 'آرام و باثبات؛ کمتر دچار آشفتگی می‌شود' },
  opn: { name: 'تخیل و کنجکاوی ذهنی', short: 'گشودگی به تجربه', group: 'personality', instrument: 'Mini-IPIP (I)', low: 'واقع‌گرا و عملی', high: 'خیال‌پرداز و کنجکاو' },
  ss: { name: 'هیجان‌خواهی', short: 'علاقه به تجربه‌های پرهیجان', group: 'drive', instrument: 'IPIP-NEO E5 (۴ پرسش)', low: 'محتاط؛ فعالیت‌های آرام و پیش‌بینی‌پذیر را ترجیح می‌دهد', high: 'ماجراجو؛ در جست‌وجوی هیجان و تجربه جدید' },
  mot: { name: 'انگیزه پیشرفت و پشتکار', short: 'تلاش برای رسیدن به هدف', group: 'drive', instrument: 'IPIP-NEO C4 (۵ پرسش)', low: 'انگیزه پیشرفت در حال حاضر کمتر است', high: 'پرتلاش و هدف‌محور' },
  fnd: { name: 'اعتمادبه‌نفس و تاب‌آوری', short: 'مهارت‌های پایه', group: 'mental', instrument: 'SMTQ — مهارت‌های پایه', low: 'نیازمند تقویت باور به خود و بازگشت پس از شکست', high: 'به خود باور دارد و پس از شکست به‌سرعت بازمی‌گردد' },
  perf: { name: 'کنترل هیجان و تمرکز زیر فشار', short: 'مهارت‌های اجرا', group: 'mental', instrument: 'SMTQ — مهارت‌های اجرا', low: 'زیر فشار مسابقه زودتر دچار آشفتگی می‌شود', high: 'زیر فشار آرام و متمرکز می‌ماند' },
  ipr: { name: 'ارتباط و کار تیمی', short: 'مهارت‌های بین‌فردی', group: 'mental', instrument: 'SMTQ — مهارت‌های بین‌فردی', low: 'نیازمند تقویت ارتباط با تیم و مربی', high: 'نقش خود را در تیم می‌شناسد و ارتباط مؤثری برقرار می‌کند' },
  slf: { name: 'خودگویی', short: 'گفت‌وگوی مثبت با خود', group: 'mental', instrument: 'SMTQ — خودگویی', low: 'کمتر از خودگویی استفاده می‌کند', high: 'با خودگویی، تمرکز و هیجان خود را تنظیم می‌کند' },
  img: { name: 'تصویرسازی ذهنی', short: 'تجسم اجرا در ذهن', group: 'mental', instrument: 'SMTQ — تصویرسازی ذهنی', low: 'کمتر از تصویرسازی ذهنی استفاده می‌کند', high: 'اجرا و مسابقه را در ذهن تمرین می‌کند' },
}

/**
 * One step of the answer scale, shared by the current labels and those of the first edition, so
 * that both differ in wording only.
 */
export interface ResponseOption {
  /**
   * The raw answer, before the key of an item is applied. Values run from 1 to 5 with 3 as the
   * middle, so the mirror image of v is 6 - v: 2 becomes 4 and 3 stays 3. FLAG_TEXT tells people
   * that anything outside 1 to 5 is invalid.
   */
  v: number
  label: string
}

/**
 * ATTENTION in older-items.ts quotes the label of 5 word for word and expects that value, so a
 * change to this label has to be made there too.
 */
export const RESPONSE: readonly ResponseOption[] = [
  { v: 1, label: 'کاملاً مخالفم' },
  { v: 2, label: 'مخالفم' },
  { v: 3, label: 'نه موافق، نه مخالف' },
  { v: 4, label: 'موافقم' },
  { v: 5, label: 'کاملاً موافقم' },
]

/** Anchors of the first edition; answers given on them are scored alike. */
export const RESPONSE_V1: readonly ResponseOption[] = [
  { v: 1, label: 'اصلاً درست نیست' },
  { v: 2, label: 'کمی درست است' },
  { v: 3, label: 'تا حدی درست است' },
  { v: 4, label: 'بیشتر درست است' },
  { v: 5, label: 'کاملاً درست است' },
]

/** What people read about the quality of their answers. */
// biome-ignore format: table
export const FLAG_TEXT = {
  incomplete: 'پاسخ‌ها کامل نیست؛ نمره‌های ناقص فقط پاسخ‌های موجود را توصیف می‌کنند و با گروه مرجع مقایسه نمی‌شوند.',
  invalid_response: 'برخی پاسخ‌های ذخیره‌شده خارج از گزینه‌های ۱ تا ۵ است؛ لطفاً پاسخ‌ها را بازبینی کنید.',
  timing_missing: 'زمان برخی پاسخ‌ها ثبت نشده است؛ این موضوع به‌تنهایی نشانه بی‌دقتی نیست. مقایسه با گروه مرجع انجام نمی‌شود.',
  attention_failed: 'پاسخ پرسش کنترلی با پاسخ مورد انتظار مطابقت ندارد. اگر عبارت‌ها را با عجله خوانده‌اید، تکمیل دوباره پرسشنامه توصیه می‌شود.',
  straightlining: 'بیشتر پاسخ‌ها یکسان است. اگر بدون مطالعه دقیق عبارت‌ها پاسخ داده‌اید، تکمیل دوباره پرسشنامه توصیه می‌شود.',
  acquiescence: 'با عبارت‌های متضاد به‌طور همزمان موافقت شده است. اگر عبارت‌ها را با عجله خوانده‌اید، تکمیل دوباره پرسشنامه توصیه می‌شود.',
  too_fast: 'زمان پاسخگویی بسیار کوتاه بود. اگر با عجله یا به‌صورت تصادفی پاسخ داده‌اید، تکمیل دوباره پرسشنامه توصیه می‌شود.',
}
