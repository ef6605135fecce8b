import type { Region } from '../../engine/regions.ts'
import { COACHING, type Coaching } from './cues.ts'
import { joined } from './joined.ts'

interface ExerciseRow {
  fa: string
  comp: 'حرکتی' | 'بدنی' | 'کشش'
  /** What the dose counts. */
  unit: 'reps' | 'sec'
  /** The dose is done on each side. */
  per_side?: boolean
  impact: 'none' | 'low' | 'high'
  /** Done lying on the back or the belly. */
  lying?: boolean
  /** A jump with a landing. */
  plyo?: boolean
  min_age?: number
  /** The phone stays in view. */
  screen: boolean
  /** Regions of the body that it loads. */
  regions: readonly Region[]
  /** Seconds of one repetition. */
  tpr?: number
  /** What takes its place for people whom it doesn't suit. */
  alt?: string
  /** What takes its place while one of its regions is sore: it leaves no time for a careful version. */
  soreAlt?: string
  /** Names of its three forms. */
  variant?: Record<1 | 2 | 3, string>
}

// biome-ignore format: one exercise a line
const ROWS = {
  W1: { fa: 'راه‌رفتن درجا با حرکت دست‌ها', comp: 'حرکتی', unit: 'sec', impact: 'none', screen: true, regions: [] },
  W2: { fa: 'چرخش بازوها (جلو و عقب)', comp: 'حرکتی', unit: 'sec', impact: 'none', screen: true, regions: ['shoulder'] },
  W3: { fa: 'ضربدری زانوـ‌آرنج در وضعیت ایستاده', comp: 'حرکتی', unit: 'sec', impact: 'none', screen: true, regions: [] },
  W4: { fa: 'نیم‌اسکوات آرام', comp: 'بدنی', unit: 'reps', impact: 'none', screen: true, regions: ['knee', 'hip'], tpr: 2.5 },
  W5: { fa: 'چرخش لگن', comp: 'حرکتی', unit: 'sec', impact: 'none', screen: true, regions: [] },
  W6: { fa: 'نوسان پا (جلو و عقب) با تکیه بر دیوار', comp: 'حرکتی', unit: 'reps', per_side: true, impact: 'none', screen: true, regions: ['hip'], tpr: 1.5 },
  W7: { fa: 'راه‌رفتن با دست تا وضعیت پلانک', comp: 'حرکتی', unit: 'reps', impact: 'none', screen: true, regions: ['wrist', 'lowback', 'shoulder'], tpr: 6 },
  W8: { fa: 'جهش‌های نرم درجا', comp: 'حرکتی', unit: 'sec', impact: 'high', screen: true, regions: ['ankle'], alt: 'M15L' },
  M01: { fa: 'اسکوات با وزن بدن', comp: 'بدنی', unit: 'reps', impact: 'none', screen: true, regions: ['knee', 'hip'], tpr: 3 },
  M02: { fa: 'پل باسن', comp: 'بدنی', unit: 'reps', impact: 'none', lying: true, screen: false, regions: ['hip', 'lowback'], tpr: 3 },
  M03: { fa: 'لانژ معکوس', comp: 'بدنی', unit: 'reps', per_side: true, impact: 'none', screen: true, regions: ['knee', 'hip'], tpr: 4 },
  M04: { fa: 'بالا آوردن پاشنه', comp: 'بدنی', unit: 'reps', impact: 'none', screen: true, regions: ['ankle'], tpr: 2 },
  M05: { fa: 'نشستن به دیوار', comp: 'بدنی', unit: 'sec', impact: 'none', screen: true, regions: ['knee'] },
  M06: { fa: 'شنا (دیواری ← روی زانو)', comp: 'بدنی', unit: 'reps', impact: 'none', screen: true, regions: ['shoulder', 'wrist', 'elbow'], tpr: 3, variant: { 1: 'شنای دیواری', 2: 'شنای روی زانو', 3: 'شنای روی زانو (در صورت توانایی، ۳ تکرار پایانی به‌صورت کامل)' } },
  M07: { fa: 'نگه‌داشتن در وضعیت خرسی', comp: 'بدنی', unit: 'sec', impact: 'none', screen: true, regions: ['wrist', 'shoulder'] },
  M08: { fa: 'بالا آوردن دست و پا در وضعیت دمر', comp: 'بدنی', unit: 'reps', impact: 'none', lying: true, screen: false, regions: ['lowback'], tpr: 3 },
  M09: { fa: 'درازونشست نیمه', comp: 'بدنی', unit: 'reps', impact: 'none', lying: true, screen: false, regions: ['lowback', 'neck'], tpr: 3 },
  M10: { fa: 'پلانک ساعدی (روی زانو ← کامل)', comp: 'بدنی', unit: 'sec', impact: 'none', screen: true, regions: ['shoulder', 'lowback', 'elbow'], variant: { 1: 'پلانک ساعدی روی زانو', 2: 'پلانک ساعدی (روی زانو؛ ۱۰ ثانیه پایانی کامل)', 3: 'پلانک ساعدی کامل (در صورت افت فرم، روی زانو)' } },
  M11: { fa: 'حرکت دست و پای مخالف در وضعیت چهاردست‌وپا', comp: 'حرکتی', unit: 'reps', per_side: true, impact: 'none', screen: true, regions: ['lowback', 'wrist'], tpr: 4 },
  M12: { fa: 'حرکت دست و پای مخالف در وضعیت طاق‌باز', comp: 'حرکتی', unit: 'reps', per_side: true, impact: 'none', lying: true, screen: false, regions: ['lowback'], tpr: 3.5 },
  M13: { fa: 'پلانک پهلو روی زانو', comp: 'بدنی', unit: 'sec', per_side: true, impact: 'none', screen: false, regions: ['shoulder', 'elbow'] },
  M14: { fa: 'جامپینگ‌جک', comp: 'بدنی', unit: 'reps', impact: 'high', screen: true, regions: ['ankle', 'knee'], tpr: 1.5, alt: 'M14L' },
  M14L: { fa: 'باز و بسته کردن دست و پا بدون پرش', comp: 'بدنی', unit: 'reps', impact: 'none', screen: true, regions: [], tpr: 1.5 },
  M15: { fa: 'زانو بلند درجا', comp: 'بدنی', unit: 'sec', impact: 'high', screen: true, regions: ['ankle', 'knee'], alt: 'M15L' },
  M15L: { fa: 'راه‌رفتن سریع درجا با زانوی بلند', comp: 'بدنی', unit: 'sec', impact: 'none', screen: true, regions: [] },
  M16: { fa: 'کوهنورد کنترل‌شده', comp: 'بدنی', unit: 'sec', impact: 'low', screen: true, regions: ['wrist', 'shoulder'] },
  M17: { fa: 'پرش جانبی از یک پا به پای دیگر', comp: 'حرکتی', unit: 'reps', per_side: true, impact: 'high', screen: true, regions: ['knee', 'ankle'], tpr: 2, alt: 'M17L' },
  M17L: { fa: 'گام اسکیت (بدون پرش)', comp: 'حرکتی', unit: 'reps', per_side: true, impact: 'none', screen: true, regions: ['knee'], tpr: 2 },
  M18: { fa: 'پرش جانبی دوطرفه روی خط فرضی', comp: 'حرکتی', unit: 'sec', impact: 'high', screen: true, regions: ['ankle', 'knee'], alt: 'M18L' },
  M18L: { fa: 'گام سریع از دو سوی خط', comp: 'حرکتی', unit: 'sec', impact: 'none', screen: true, regions: [] },
  M19: { fa: 'تعادل روی یک پا', comp: 'حرکتی', unit: 'sec', per_side: true, impact: 'none', screen: true, regions: ['ankle'] },
  M20: { fa: 'لمس ضربدری در وضعیت ایستاده (زانو و آرنج مخالف)', comp: 'حرکتی', unit: 'reps', impact: 'none', screen: true, regions: [], tpr: 1.8 },
  M22: { fa: 'راه‌رفتن پاشنه‌ـ‌پنجه روی خط', comp: 'حرکتی', unit: 'reps', impact: 'none', screen: false, regions: [], tpr: 2 },
  M23: { fa: 'دسترسی ساعتی روی یک پا', comp: 'حرکتی', unit: 'reps', per_side: true, impact: 'none', screen: true, regions: ['ankle', 'knee'], tpr: 3.5 },
  M24: { fa: 'گام چهارخانه (مربع فرضی روی زمین)', comp: 'حرکتی', unit: 'sec', impact: 'none', screen: true, regions: [] },
  M25: { fa: 'حرکات براساس فرمان (اسکوات، دست‌ها بالا، دست به زانو، چرخش)', comp: 'حرکتی', unit: 'sec', impact: 'none', screen: false, regions: ['knee', 'hip', 'shoulder'], soreAlt: 'M15L' },
  CD1: { fa: 'کشش پشت ران در وضعیت نشسته', comp: 'کشش', unit: 'sec', impact: 'none', screen: true, regions: ['lowback'] },
  CD2: { fa: 'کشش جلوی ران (خوابیده به پهلو)', comp: 'کشش', unit: 'sec', per_side: true, impact: 'none', screen: false, regions: ['knee'] },
  CD3: { fa: 'گربه‌ـ‌شتر', comp: 'کشش', unit: 'reps', impact: 'none', screen: true, regions: ['wrist'], tpr: 5 },
  CD4: { fa: 'وضعیت کودک همراه با تنفس ۴ـ۶', comp: 'کشش', unit: 'sec', impact: 'none', screen: false, regions: ['knee'] },
  M26: { fa: 'اسکوات در وضعیت گام', comp: 'بدنی', unit: 'reps', per_side: true, impact: 'none', screen: true, regions: ['knee', 'hip'], tpr: 4 },
  M27: { fa: 'پل باسن تک‌پا', comp: 'بدنی', unit: 'reps', per_side: true, impact: 'none', lying: true, screen: false, regions: ['hip', 'lowback'], tpr: 3.5 },
  M28: { fa: 'شنای کامل', comp: 'بدنی', unit: 'reps', impact: 'none', screen: true, regions: ['shoulder', 'wrist', 'elbow'], tpr: 3, variant: { 1: 'شنای کامل (در صورت افت فرم، روی زانو)', 2: 'شنای کامل', 3: 'شنای کامل با پایین رفتن طی ۳ ثانیه' } },
  M29: { fa: 'پلانک با لمس شانه', comp: 'حرکتی', unit: 'reps', per_side: true, impact: 'none', screen: true, regions: ['wrist', 'shoulder', 'lowback'], tpr: 2.5 },
  M30: { fa: 'پلانک پهلو کامل', comp: 'بدنی', unit: 'sec', per_side: true, impact: 'none', screen: false, regions: ['shoulder', 'elbow'] },
  M31: { fa: 'اسکوات پرشی کوتاه', comp: 'بدنی', unit: 'reps', impact: 'high', plyo: true, screen: true, regions: ['knee', 'ankle'], tpr: 3, alt: 'M31L' },
  M31L: { fa: 'اسکوات همراه با بالا رفتن روی پنجه', comp: 'بدنی', unit: 'reps', impact: 'none', screen: true, regions: ['knee', 'hip', 'ankle'], tpr: 3.5 },
  M32: { fa: 'لانژ جانبی', comp: 'بدنی', unit: 'reps', per_side: true, impact: 'none', screen: true, regions: ['knee', 'hip'], tpr: 4 },
  M33: { fa: 'کرانچ دوچرخه آهسته', comp: 'حرکتی', unit: 'reps', per_side: true, impact: 'none', lying: true, screen: false, regions: ['lowback', 'neck'], tpr: 3 },
  M34: { fa: 'راه‌رفتن خرسی', comp: 'حرکتی', unit: 'sec', impact: 'none', screen: false, regions: ['wrist', 'shoulder'] },
  M35: { fa: 'فرود سریع به وضعیت آماده', comp: 'حرکتی', unit: 'reps', impact: 'low', screen: true, regions: ['knee', 'ankle'], tpr: 3 },
  M36: { fa: 'تعادل روی یک پا همراه با حرکت دست‌ها', comp: 'حرکتی', unit: 'sec', per_side: true, impact: 'none', screen: true, regions: ['ankle'] },
  M37: { fa: 'جامپینگ‌جک ضربدری', comp: 'حرکتی', unit: 'reps', impact: 'high', screen: true, regions: ['ankle', 'knee'], tpr: 1.6, alt: 'M37L' },
  M37L: { fa: 'گام ضربدری همراه با حرکت دست‌ها (بدون پرش)', comp: 'حرکتی', unit: 'reps', impact: 'none', screen: true, regions: [], tpr: 1.8 },
  M40: { fa: 'پرش جفت به جلو با فرود ثابت', comp: 'بدنی', unit: 'reps', impact: 'high', plyo: true, min_age: 10, screen: true, regions: ['knee', 'ankle'], tpr: 5, alt: 'M40L' },
  M40L: { fa: 'گام بلند به جلو و فرود در وضعیت آماده', comp: 'حرکتی', unit: 'reps', impact: 'none', screen: true, regions: ['knee'], tpr: 4 },
  M41: { fa: 'پرش قیچی', comp: 'بدنی', unit: 'reps', per_side: true, impact: 'high', plyo: true, min_age: 10, screen: true, regions: ['knee', 'ankle'], tpr: 3, alt: 'M41L' },
  M41L: { fa: 'اسکوات در وضعیت گام با بالا آمدن سریع', comp: 'بدنی', unit: 'reps', per_side: true, impact: 'none', screen: true, regions: ['knee', 'hip'], tpr: 3 },
  M42: { fa: 'پرش جانبی تک‌پا با فرود ثابت', comp: 'حرکتی', unit: 'reps', per_side: true, impact: 'high', plyo: true, min_age: 10, screen: true, regions: ['knee', 'ankle'], tpr: 3.5, alt: 'M17L' },
  M44: { fa: 'اسکوات تک‌پا تا صندلی', comp: 'بدنی', unit: 'reps', per_side: true, impact: 'none', screen: true, regions: ['knee', 'hip'], tpr: 4.5 },
  M45: { fa: 'شنا با بردن زانو به سمت آرنج', comp: 'حرکتی', unit: 'reps', per_side: true, impact: 'none', screen: true, regions: ['shoulder', 'wrist', 'elbow'], tpr: 3.5 },
  M46: { fa: 'لانژ معکوس همراه با بالا آوردن زانو', comp: 'حرکتی', unit: 'reps', per_side: true, impact: 'none', screen: true, regions: ['knee', 'hip'], tpr: 4 },
  M47: { fa: 'پلانک بالاـ‌پایین', comp: 'بدنی', unit: 'reps', impact: 'none', screen: true, regions: ['wrist', 'shoulder', 'lowback', 'elbow'], tpr: 3 },
  M48: { fa: 'نگه‌داشتن وضعیت قایقی', comp: 'بدنی', unit: 'sec', impact: 'none', lying: true, screen: false, regions: ['lowback', 'neck'] },
  M50: { fa: 'تعادل یک‌پا روی بالش', comp: 'حرکتی', unit: 'sec', per_side: true, impact: 'none', screen: true, regions: ['ankle'] },
  M51: { fa: 'ددلیفت تک‌پا (بدون وزنه)', comp: 'حرکتی', unit: 'reps', per_side: true, impact: 'none', screen: true, regions: ['hip', 'lowback'], tpr: 4 },
  M52: { fa: 'جابه‌جایی واکنشی چهارجهته', comp: 'حرکتی', unit: 'sec', impact: 'none', screen: true, regions: ['knee', 'ankle'] },
  M53: { fa: 'حرکت Y–T–W در وضعیت دمر', comp: 'بدنی', unit: 'reps', impact: 'none', lying: true, screen: false, regions: ['shoulder', 'lowback'], tpr: 4 },
  M54: { fa: 'پارویی با حوله (نشسته، ایزومتریک)', comp: 'بدنی', unit: 'reps', impact: 'none', screen: true, regions: ['shoulder', 'elbow'], tpr: 4 },
  M55: { fa: 'پارویی زیر میز محکم', comp: 'بدنی', unit: 'reps', impact: 'none', lying: true, min_age: 14, screen: false, regions: ['shoulder', 'wrist', 'elbow'], tpr: 3.5, alt: 'M54' },
  M56: { fa: 'فشردن و پیچاندن حوله (تقویت پنجه)', comp: 'بدنی', unit: 'sec', impact: 'none', screen: true, regions: ['wrist', 'elbow'] },
  M57: { fa: 'جمع‌کردن حوله با انگشتان پا', comp: 'حرکتی', unit: 'reps', per_side: true, impact: 'none', screen: true, regions: ['ankle'], tpr: 2.5 },
  M58: { fa: 'کشیدن آرنج‌ها به عقب در وضعیت دمر', comp: 'بدنی', unit: 'reps', impact: 'none', lying: true, screen: false, regions: ['shoulder', 'lowback'], tpr: 3.5 },
  M59: { fa: 'برپی', comp: 'بدنی', unit: 'reps', impact: 'high', screen: true, regions: ['wrist', 'shoulder', 'knee', 'elbow'], tpr: 4, alt: 'M59L' },
  M59L: { fa: 'برپی با گام به عقب', comp: 'بدنی', unit: 'reps', impact: 'none', screen: true, regions: ['wrist', 'shoulder', 'elbow'], tpr: 5 },
  M60: { fa: 'اسکوات بلغاری (پای عقب روی صندلی)', comp: 'بدنی', unit: 'reps', per_side: true, impact: 'none', min_age: 14, screen: true, regions: ['knee', 'hip'], tpr: 4.5, alt: 'M26' },
  M61: { fa: 'شنای سرشانه با لگن بالا', comp: 'بدنی', unit: 'reps', impact: 'none', min_age: 12, screen: true, regions: ['shoulder', 'wrist', 'elbow'], tpr: 3.5, alt: 'M28' },
  M62: { fa: 'دیپ پشت‌بازو روی صندلی', comp: 'بدنی', unit: 'reps', impact: 'none', min_age: 14, screen: true, regions: ['shoulder', 'wrist', 'elbow'], tpr: 3, alt: 'M28' },
  M63: { fa: 'برخاستن سریع از صندلی', comp: 'بدنی', unit: 'reps', impact: 'none', screen: true, regions: ['knee'], tpr: 3.5 },
} satisfies Record<string, ExerciseRow>

export type ExerciseId = keyof typeof ROWS

export interface Exercise extends ExerciseRow, Coaching {
  alt?: ExerciseId
  soreAlt?: ExerciseId
}

export const EX = joined<ExerciseId, ExerciseRow, Coaching>(ROWS, COACHING) as Record<ExerciseId, Exercise>
