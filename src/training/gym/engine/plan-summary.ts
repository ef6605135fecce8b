import { mean, persianNumber, round, sum } from '../../../lib/number.ts'
import { levelOf } from '../../engine/levels.ts'
import { LEVEL_LETTER, type Range, REPS, REST, VOLUME } from '../data/doses.ts'
import { GOAL_FA } from '../data/goals.ts'
import { MAJOR, MUSCLE_FA } from '../data/muscles.ts'
import { LIFT_DAYS_CAP } from '../data/splits.ts'
import { bandOf } from './age-profile.ts'
import { dayKind, LEVEL_FA, liftDays, splitOf } from './calendar.ts'
import { restFa, rirFor } from './dosing.ts'
import { type GymRecord, goal2Of, goalOf } from './progress-record.ts'
import { buildLifting } from './session/lifting.ts'
import { baseCtx, type LiftingSession, lookAhead } from './session/session.ts'

export interface PlanSummary {
  goal: string
  goal2: string | null
  split: string
  /** Lifting sessions a week, and all sessions with those for cardio. */
  liftDays: number
  days: number
  /** Minutes of each lifting session of the second week, and their mean. */
  minutes: number[]
  avgMin: number
  rules: string[]
  /** Sets of that week by muscle, and how many are wanted. */
  weeklySets: Record<string, number>
  target: Range
}

/** All lifting sessions of the second week. */
function secondWeek(record: GymRecord): LiftingSession[] {
  const days = [9, 10, 11, 12, 13, 14, 15].filter(day => dayKind(day, record) === 'train')
  return lookAhead(record, () => days.map(day => buildLifting(baseCtx(day, record), record)))
}

const fromTo = ([low, high]: Range): string => `${persianNumber(low)} تا ${persianNumber(high)}`

function rulesOf(record: GymRecord): string[] {
  const [goal, goal2, level, lifting] = [goalOf(record), goal2Of(record), levelOf(record), liftDays(record)]
  const { days } = record.cfg
  const { main, acc, dup } = REPS[goal]
  const letter = LEVEL_LETTER[level]
  const rir = (role: 'main' | 'acc') => persianNumber(rirFor(role, record, null, 'M'))
  const { needsGuardian, supervise } = bandOf(record)
  const rules = [
    `هدف اصلی: ${GOAL_FA[goal]}${goal2 ? ` • هدف دوم: ${GOAL_FA[goal2]}` : ''}`,
    `تقسیم‌بندی: ${splitOf(record).fa} • ${persianNumber(lifting)} جلسه تمرین با وزنه در هفته` +
      (days > lifting
        ? ` + ${persianNumber(days - lifting)} جلسه هوازی (حداکثر جلسه‌های تمرین با وزنه در سطح ${LEVEL_FA[level]}: ${persianNumber(LIFT_DAYS_CAP[level])})`
        : ''),
    `حرکت‌های اصلی: ${fromTo(main[letter])} تکرار؛ حرکات تکمیلی: ${fromTo(acc[letter])} تکرار` +
      (dup && level !== 'beginner' ? ' (در روزهای سنگین و سبک تغییر می‌کند)' : ''),
    `تعیین شدت براساس «تکرار در ذخیره»: هر نوبت را زمانی به پایان برسانید که هنوز توان ${rir('main')} تکرار (حرکات اصلی) و ${rir('acc')} تکرار (حرکات تکمیلی) دیگر را دارید؛ تمرین تا ناتوانی کامل لازم نیست.`,
    `استراحت میان نوبت‌ها: حرکات اصلی ${restFa(REST[goal].main)}، حرکات تکمیلی ${restFa(REST[goal].acc)}.`,
    'وزنه‌ها براساس نوبت‌های ثبت‌شده شما محاسبه می‌شود: اگر تعداد تکرار از بازه تعیین‌شده بیشتر باشد، وزنه جلسه بعد افزایش و اگر کمتر باشد، کاهش می‌یابد (اضافه‌بار تدریجی).',
    {
      beginner:
        'هفته ۱ به یادگیری فرم صحیح اختصاص دارد (یک نوبت کمتر و یک تکرار ذخیره بیشتر)؛ از هفته ۲، بار به‌تدریج افزایش می‌یابد.',
      intermediate: 'دوره‌بندی: تناوب روزانه شدت (سنگین، متوسط، سبک) و کاهش حجم در هفته ۴ پیش از آزمون.',
      advanced:
        'دوره‌بندی بلوکی: هفته‌های ۱ و ۲ حجم زیاد، هفته ۳ بار سنگین‌تر و هفته ۴ کاهش حدود ۵۰ درصدی حجم و اوج‌گیری برای آزمون.',
    }[level],
    needsGuardian &&
      `زیر ۱۸ سال: ${supervise === 'required' ? 'تمرین فقط با حضور مربی دارای صلاحیت' : 'حضور مربی توصیه می‌شود'}؛ اولویت با فن اجرا است، سپس وزنه.`,
    goal === 'fatloss' &&
      'در کاهش چربی، تمرین با وزنه به حفظ عضله کمک می‌کند؛ کسری کالری، دریافت پروتئین کافی و ۱۵۰ تا ۳۰۰ دقیقه فعالیت هوازی در هفته نقش اصلی را دارند.',
    goal === 'muscle' &&
      `برای افزایش حجم عضلانی، حجم هفتگی هر عضله اصلی حدود ${fromTo(VOLUME.muscle[letter])} نوبت و دریافت روزانه پروتئین حدود ۱٫۶ گرم به‌ازای هر کیلوگرم وزن بدن است.`,
  ]
  return rules.filter(rule => typeof rule === 'string')
}

export function planSummary(record: GymRecord): PlanSummary {
  const [goal, goal2] = [goalOf(record), goal2Of(record)]
  const week = secondWeek(record)
  const minutes = week.map(({ estMin }) => estMin)
  const weeklySets = [...MAJOR, 'biceps', 'triceps', 'calves'] as const
  return {
    goal: GOAL_FA[goal],
    goal2: goal2 && GOAL_FA[goal2],
    split: splitOf(record).fa,
    liftDays: liftDays(record),
    days: record.cfg.days,
    minutes,
    avgMin: round(mean(minutes) ?? 0),
    rules: rulesOf(record),
    weeklySets: Object.fromEntries(
      weeklySets
        .map(muscle => [MUSCLE_FA[muscle], sum(week.map(({ volume }) => volume[muscle]))] as const)
        .filter(([, sets]) => sets >= 0.5)
        .map(([name, sets]) => [name, round(sets * 2) / 2]),
    ),
    target: VOLUME[goal][LEVEL_LETTER[levelOf(record)]],
  }
}
