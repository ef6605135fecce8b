import type { COG_CORE_TESTS } from '../../person/sections/valid-cognitive-tests.ts'

type CoreTest = (typeof COG_CORE_TESTS)[number]

/** What a person reads about themselves: abilities, and the metric that stands for each; null is the test's primary one. */
// biome-ignore format: table
export const ABILITY_ROWS: readonly { test: CoreTest; metric: string | null; name: string; text: string }[] = [
  { test: 'C05', metric: null, name: 'تمرکز و کنترل توجه', text: 'توانایی متمرکز ماندن روی هدف و نادیده گرفتن عوامل حواس‌پرتی. در ورزش کمک می‌کند در شلوغی بازی، روی توپ، حریف یا نشانه اصلی بمانید و تصمیم اشتباه نگیرید.' },
  { test: 'C08', metric: null, name: 'حافظهٔ دیداری و فضایی', text: 'توانایی به خاطر سپردن جای اشیا و ترتیب حرکت‌ها برای چند ثانیه. در ورزش برای یادآوری جای هم‌تیمی‌ها و حریفان، الگوهای بازی و ترکیب حرکات به کار می‌آید.' },
  { test: 'C14', metric: 'part_a_time_s', name: 'سرعت پردازش دیداری', text: 'سرعت دیدن، پیدا کردن و واکنش نشان دادن به اطلاعات دیداری. ورزشکاری که سریع‌تر پردازش می‌کند، زودتر موقعیت را می‌خواند و زمان بیشتری برای تصمیم دارد.' },
  { test: 'C14', metric: 'part_b_time_s', name: 'جابه‌جایی توجه', text: 'توانایی جابه‌جا کردن سریع توجه بین دو کار یا دو هدف. در ورزش برای نگاه همزمان به توپ، هم‌تیمی و حریف و تغییر سریع تمرکز بین آن‌ها مهم است.' },
  { test: 'C16', metric: null, name: 'تغییر راهبرد و انعطاف ذهنی', text: 'توانایی فهمیدن اینکه روش فعلی دیگر جواب نمی‌دهد و پیدا کردن راه تازه. در ورزش یعنی سازگار شدن با تاکتیک حریف و تغییر نقشهٔ بازی در میانهٔ مسابقه.' },
  { test: 'C15', metric: null, name: 'پیش‌بینی زمان و حرکت', text: 'توانایی برآورد اینکه یک جسم متحرک چه زمانی به نقطه‌ای می‌رسد. در ورزش‌های توپی و راکتی برای رسیدن به‌موقع به توپ و ضربهٔ دقیق اهمیت زیادی دارد.' },
]

/** The metrics that results show of each test, with label and unit, the primary one first. */
// biome-ignore format: table
export const TEST_METRICS: Readonly<Record<CoreTest, readonly (readonly [metric: string, label: string, unit: string])[]>> = {
  C05: [
    ['interference_ms', 'اثر تداخل', 'ms'],
    ['accuracy', 'دقت', 'نسبت'],
    ['median_rt_congruent_ms', 'زمان در کوشش‌های همخوان', 'ms'],
    ['median_rt_incongruent_ms', 'زمان در کوشش‌های ناهمخوان', 'ms'],
  ],
  C08: [
    ['span_forward', 'فراخنای مستقیم', 'مربع'],
    ['span_backward', 'فراخنای معکوس', 'مربع'],
    ['total_score_forward', 'امتیاز کل مستقیم', ''],
  ],
  C14: [
    ['part_b_time_s', 'زمان بخش دوم (ب)، معادل ۵ صفحه', 'ثانیه'],
    ['part_a_form_s', 'زمان صفحه الف', 'ثانیه'],
    ['part_b_form_s', 'زمان صفحه ب', 'ثانیه'],
    ['part_a_time_s', 'زمان بخش عددی (الف)، معادل ۵ صفحه', 'ثانیه'],
    ['accuracy', 'دقت', 'نسبت'],
    ['errors', 'لمس نادرست', 'تعداد'],
  ],
  C15: [
    ['inaccuracy_pct', 'میانگین خطای برآورد زمان', '٪'],
    ['pct_late', 'پاسخ‌های دیرتر از موعد', '٪'],
    ['n_responses', 'پاسخ ثبت‌شده', 'تعداد'],
  ],
  C16: [
    ['pe_pct', 'خطای درجاماندگی', '٪ کوشش‌ها'],
    ['pct_errors', 'مجموع خطاها', '٪ کوشش‌ها'],
    ['categories', 'دسته‌های تکمیل‌شده', 'از ۳'],
    ['trials_first_category', 'تعداد کوشش تا تکمیل نخستین دسته', 'تعداد'],
  ],
}

/** The metrics that the result of a game level shows, as far as the game has them. */
// biome-ignore format: table
export const GAME_METRICS: readonly (readonly [metric: string, label: string, unit: string])[] = [
  ['share_within', 'پاسخ‌های درون مهلت', 'نسبت'],
  ['median_rt_ms', 'میانه زمان واکنش', 'ms'],
  ['anticipations', 'لمس زودهنگام', 'تعداد'],
  ['hit_rate', 'پاسخ به سبز', 'نسبت'],
  ['fa_rate', 'لمس نادرست محرک قرمز', 'نسبت'],
  ['median_interval_ms', 'میانه فاصله هدف‌ها', 'ms'],
  ['errors', 'لمس نادرست', 'تعداد'],
  ['ae_ms', 'خطای مطلق زمانی', 'ms'],
  ['misses', 'بدون پاسخ', 'تعداد'],
  ['accuracy', 'دقت', 'نسبت'],
  ['all_correct', 'دورهای کاملاً درست', 'تعداد'],
  ['false_alarms', 'لمس نادرست محرک قرمز', 'تعداد'],
  ['go_median_rt_ms', 'میانه زمان پاسخ به محرک سبز', 'ms'],
]
