import { persianDigits } from '../../../lib/number.ts'
import { REFS, type RefKey } from '../data/evidence.ts'
import { CATS } from '../data/problems.ts'
import { profileOf } from './age-profile.ts'
import type { CorrectiveRecord } from './progress-record.ts'

export interface PlanSummary {
  cats: string[]
  days: number
  minutes: number
  /** Lines of the plan card, as markup: the names of the problems are bold. */
  rules: string[]
  refs: string[]
  ageFa: string
}

export function planSummary({ cfg }: Pick<CorrectiveRecord, 'cfg'>): PlanSummary {
  const problems = cfg.cats.map(cat => CATS[cat])
  const cats = problems.map(({ fa }) => fa)
  const { fa, stretchHold, stretchReps, isoHold, isoReps, reps, balSec } = profileOf(cfg)
  // The lines become markup, and a stored record may hold anything.
  const [days, minutes] = [Number(cfg.days), Number(cfg.minutes)]
  const second = cats[1] ? ` • مشکل دوم: <b>${cats[1]}</b> (حرکات کمتر)` : ''
  const micro = cfg.micro ? '؛ در سایر روزها تمرین کوتاه ۳ تا ۵ دقیقه‌ای (اختیاری)' : ''
  const rules = [
    `مشکل اصلی: <b>${cats[0]}</b>${second}.`,
    `${days} جلسه اصلی در هفته، حدود ${minutes} دقیقه${micro}. شواهد: ۲ تا ۳ جلسه در هفته به مدت ۸ تا ۱۲ هفته، معادل سه سطح نخست.`,
    'ساختار هر جلسه: گرم‌کردن ← تحرک‌پذیری و کشش ← فعال‌سازی و تقویت ← یکپارچه‌سازی و تعادل (همراه با چالش ذهنی از هفته ۲).',
    `گروه سنی ${fa}: کشش ${stretchHold} ثانیه × ${stretchReps}، نگه‌داشتن ایستا ${isoHold} ثانیه × ${isoReps}، تکرار ${reps.join('–')}، تعادل ${balSec} ثانیه.`,
    'درد تا ۳ از ۱۰ هنگام تمرین قابل‌قبول است؛ درد ۴ تا ۵ به شرط بازگشت تا صبح روز بعد مجاز است؛ درد بیش از ۵ یعنی آن حرکت باید سبک‌تر شود.',
  ]
  if (problems.some(({ group }) => group === 'posture'))
    rules.push(
      'توجه: تغییر زاویه‌های وضعیتی با ورزش اندک و تدریجی است (چند درجه در چند ماه) و رابطه وضعیت بدن با درد قطعی نیست. هدف اصلی، قدرت، کنترل و آسودگی حرکتی است.',
    )
  const keys = new Set<RefKey>([...problems.flatMap(({ refs }) => refs), 'acsm2011'])
  return {
    cats,
    days,
    minutes,
    rules: rules.map(persianDigits),
    refs: [...keys].map(key => REFS[key]),
    ageFa: fa,
  }
}
