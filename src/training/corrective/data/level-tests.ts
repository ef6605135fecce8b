import type { ExerciseId } from './exercises.ts'

/** The words after a value. */
export const TEST_UNIT_FA = { cm: 'سانتی‌متر', sec: 'ثانیه', reps: 'تکرار', nrs: 'از ۱۰', scale: '', yn: '' }

export interface SelfTest {
  fa: string
  /** `nrs`: a rating from 0 to 10; `scale`: one of the options; `yn`: yes is 1, no is 0. */
  unit: keyof typeof TEST_UNIT_FA
  better: 'lower' | 'higher'
  min?: number
  /** Missing where there is no limit. */
  max?: number
  step?: number
  /** How long something is counted. */
  seconds?: number
  /** Values and their names. */
  options?: readonly (readonly [number, string])[]
  /** The exercise that is nearest to the test; its figure shows the test when that has none of its own. */
  anim?: ExerciseId
  /** Somebody else measures or watches. */
  helper?: boolean
  floor?: boolean
  /** Lying on the back. */
  sup?: boolean
  how: string
}

// biome-ignore format: one test a paragraph
const ROWS = {
  T_OWD: { fa: 'فاصله پشت سر تا دیوار', unit: 'cm', better: 'lower', min: 0, max: 25, step: 0.5, anim: 'C49', helper: true,
    how: 'پشت به دیوار بایستید؛ پاشنه‌ها، باسن و پشت به دیوار چسبیده و نگاه رو به جلو باشد. همراه شما فاصله پشت سر تا دیوار را با خط‌کش اندازه می‌گیرد. اگر سر به دیوار می‌رسد، صفر ثبت کنید.' },
  T_TRAGUS: { fa: 'فاصله گوش تا دیوار', unit: 'cm', better: 'lower', min: 3, max: 35, step: 0.5, anim: 'C49', helper: true,
    how: 'پاشنه‌ها و باسن را به دیوار بچسبانید و به حالت عادی بایستید. همراه شما فاصله جلوی گوش تا دیوار را با خط‌کش اندازه می‌گیرد.' },
  T_DNF: { fa: 'نگه‌داشتن چانه جمع‌شده و سر کمی بالا', unit: 'sec', better: 'higher', min: 0, step: 1, anim: 'C22', floor: true, sup: true,
    how: 'به پشت بخوابید و زانوها را خم کنید. چانه را جمع کنید و سر را یک سانتی‌متر از زمین بلند نگه دارید. زمان را با جلو آمدن چانه یا پایین افتادن سر متوقف کنید.' },
  T_ACRO: { fa: 'فاصله پشت شانه تا زمین در وضعیت خوابیده', unit: 'cm', better: 'lower', min: 0, max: 15, step: 0.5, anim: 'C22', floor: true, sup: true, helper: true,
    how: 'به پشت بخوابید و دست‌ها را کنار بدن بگذارید. همراه شما فاصله پشت شانه تا زمین را در هر دو سمت اندازه می‌گیرد. عدد بزرگ‌تر را ثبت کنید.' },
  T_LUMB: { fa: 'فاصله گودی کمر تا دیوار', unit: 'scale', better: 'lower', options: [[0, 'کف دست به‌سختی عبور می‌کند'], [1, 'کف دست به‌راحتی عبور می‌کند'], [2, 'مشت عبور می‌کند']], anim: 'C06',
    how: 'پشت به دیوار بایستید؛ پاشنه‌ها ۵ سانتی‌متر از دیوار فاصله داشته باشد و زانوها صاف باشد. یک دست را از پشت گودی کمر عبور دهید و گزینه درست را انتخاب کنید.' },
  T_SIDEBR: { fa: 'پلانک پهلو روی زانو (سمت ضعیف‌تر)', unit: 'sec', better: 'higher', min: 0, step: 1, anim: 'C32', floor: true,
    how: 'به پهلو بر آرنج و زانو تکیه کنید و لگن را بلند نگه دارید. زمان هر سمت را تا نخستین افت فرم اندازه بگیرید. عدد سمت ضعیف‌تر را ثبت کنید.' },
  T_ICD: { fa: 'فاصله دو زانو', unit: 'cm', better: 'lower', min: 0, max: 20, step: 0.5, anim: 'C40', helper: true,
    how: 'بدون کفش بایستید، قوزک‌های داخلی را به هم بچسبانید و زانوها را صاف کنید. همراه شما فاصله میان دو زانو را اندازه می‌گیرد.' },
  T_IMD: { fa: 'فاصله دو قوزک', unit: 'cm', better: 'lower', min: 0, max: 20, step: 0.5, anim: 'C40', helper: true,
    how: 'بدون کفش بایستید و سمت داخلی زانوها را به هم برسانید. همراه شما فاصله میان دو قوزک داخلی را اندازه می‌گیرد.' },
  T_KNEEIN: { fa: 'وضعیت زانو در اسکوات تک‌پا', unit: 'scale', better: 'lower', options: [[0, 'صاف می‌ماند'], [1, 'کمی به داخل متمایل می‌شود'], [2, 'به‌طور آشکار به داخل متمایل می‌شود']], anim: 'C41',
    how: 'روبه‌روی آینه، روی هر پا پنج نیم‌اسکوات انجام دهید. به جای زانو نسبت به انگشت دوم پا نگاه کنید. نتیجه سمت ضعیف‌تر را ثبت کنید.' },
  T_SLS: { fa: 'ایستادن روی یک پا با چشمان باز (سمت ضعیف‌تر)', unit: 'sec', better: 'higher', min: 0, step: 1, anim: 'C40',
    how: 'کنار دیوار بایستید، دست‌ها را به کمر بزنید و یک پا را بلند کنید. زمان را وقتی متوقف کنید که پا به زمین برسد یا دست به جایی تکیه کند. هر دو پا را بیازمایید و عدد سمت ضعیف‌تر را ثبت کنید.' },
  T_SLSEC: { fa: 'ایستادن روی یک پا با چشمان بسته', unit: 'sec', better: 'higher', min: 0, max: 30, step: 1, anim: 'C40',
    how: 'این آزمون را فقط کنار دیوار یا با حضور همراه انجام دهید. دست‌ها را به کمر بزنید، یک پا را بلند کنید و چشم‌ها را ببندید. زمان را تا رسیدن پا به زمین یا تکیه دست، حداکثر ۳۰ ثانیه، اندازه بگیرید و عدد سمت ضعیف‌تر را ثبت کنید.' },
  T_HEELR: { fa: 'بالا رفتن روی پنجه یک پا (سمت ضعیف‌تر)', unit: 'reps', better: 'higher', min: 0, step: 1, anim: 'C37',
    how: 'یک دست را به دیوار تکیه دهید و روی یک پا بایستید. تا بالاترین حد روی پنجه بالا بروید و آهسته پایین بیایید. فقط تکرارهای کامل را بشمارید و عدد سمت ضعیف‌تر را ثبت کنید.' },
  T_PAIN: { fa: 'میانگین درد در هفته گذشته', unit: 'nrs', better: 'lower', min: 0, max: 10, step: 1,
    how: 'میانگین درد هفته گذشته را مشخص کنید: صفر یعنی بدون درد و ۱۰ یعنی شدیدترین درد قابل‌تصور.' },
  T_INTERF: { fa: 'میزان اختلال درد در فعالیت‌های روزانه', unit: 'nrs', better: 'lower', min: 0, max: 10, step: 1,
    how: 'مشخص کنید درد تا چه اندازه فعالیت‌های روزانه را مختل می‌کند: صفر یعنی هیچ و ۱۰ یعنی انجام آن‌ها ممکن نیست.' },
  T_SQPAIN: { fa: 'درد زانو هنگام اسکوات تا صندلی', unit: 'nrs', better: 'lower', min: 0, max: 10, step: 1, anim: 'C35',
    how: 'پنج بار تا لبه صندلی اسکوات انجام دهید و بایستید. بیشترین درد زانو را ثبت کنید: صفر یعنی بدون درد و ۱۰ یعنی شدیدترین درد قابل‌تصور.' },
  T_STS30: { fa: 'نشستن و برخاستن در ۳۰ ثانیه', unit: 'reps', better: 'higher', min: 0, step: 1, seconds: 30, anim: 'C54',
    how: 'روی صندلی بنشینید و دست‌ها را روی سینه ضربدری بگذارید. ۳۰ ثانیه پشت سر هم بایستید و بنشینید. تعداد دفعاتی را که کامل ایستاده‌اید، ثبت کنید.' },
  T_ARMUP: { fa: 'بالا بردن دست بدون درد', unit: 'scale', better: 'higher', options: [[0, 'زیر سطح شانه'], [1, 'تا سطح شانه'], [2, 'بالای شانه، اما نه کامل'], [3, 'کامل بالای سر']], anim: 'C51',
    how: 'دست سمت دردناک را آهسته از پهلو بالا ببرید. بالاترین نقطه‌ای را که بدون درد به آن می‌رسید، انتخاب کنید.' },
  T_ADAMS: { fa: 'خم‌شدن به جلو (آزمون آدامز)', unit: 'yn', better: 'lower', anim: 'C04', helper: true,
    how: 'پاها را جفت و زانوها را صاف کنید و با دست‌های آویزان، آهسته به جلو خم شوید. همراه شما از پشت نگاه می‌کند که آیا یک سمت پشت یا دنده‌ها برجسته‌تر است یا خیر.' },
} as const satisfies Record<string, SelfTest>

export type TestId = keyof typeof ROWS

export const TESTS: Record<TestId, SelfTest> = ROWS
