import { persianDigits } from '../../../../lib/number.ts'
import { CATS } from '../../data/problems.ts'
import type { CorrectiveAgeProfile } from '../age-profile.ts'
import { WEEK_FA } from '../calendar.ts'
import type { Blocks } from './blocks.ts'
import type { SessionContext } from './context.ts'

const CYCLE_LIGHT_TXT =
  'هفته سبک دوره: همان حرکات با حجم کمتر (یک نوبت و ۵ ثانیه کمتر) تا بدن بازیابی شود و برای دوره بعد آماده باشد.'

function forAge({ fa, stretchHold, kid, older, reps: [low, high] }: CorrectiveAgeProfile): string {
  const how = kid
    ? 'حجم کم و بازی‌گونه، با حضور بزرگسال'
    : older
      ? 'سرعت آرام‌تر و تمرین تعادل در هر جلسه برای پیشگیری از افتادن'
      : `تکرار ${low}–${high} با کنترل`
  return persianDigits(`گروه سنی ${fa}: کشش ${stretchHold} ثانیه، ${how}.`)
}

function forEase({ eased, checkin, prog }: SessionContext): string | false {
  if (checkin === 'worse') return 'از آنجا که درد امروز بیشتر از پیش از جلسه قبل است، نسخه سبک‌تر اجرا می‌شود.'
  const { easedStart, levelStartedAt, flags } = prog
  // After a hard level the next 30 days begin lighter, too.
  if (eased && easedStart && !(flags.gapFor && flags.gapFor >= levelStartedAt))
    return 'جلسه‌های نخست این ۳۰ روز سبک‌تر است.'
  return eased && 'به دلیل وقفه، جلسه امروز سبک‌تر است.'
}

const PROGRAMMES: Record<string, string> = { gym: 'باشگاه', tp: 'وزن بدن' }

/** Why a training session looks as it does, for the person who does it. */
export function reasonsFor({ integrate }: Blocks, ctx: SessionContext): string[] {
  const { prog, profile, week, light } = ctx
  const { cats, osteo, preg, floor, otherProgram } = prog.cfg
  const lines = [
    light && CYCLE_LIGHT_TXT,
    `هفته ${persianDigits(week)}: ${WEEK_FA[week]}.`,
    CATS[cats[0]!].key,
    forAge(profile),
    profile.growth &&
      'دوره جهش رشد: انعطاف‌پذیری موقتاً کاهش می‌یابد، بنابراین کشش‌ها ملایم است؛ در این دوره بررسی تقارن پشت (آزمون آدامز) اهمیت بیشتری دارد.',
    osteo && 'به دلیل پوکی استخوان، حرکات خم‌شدن به جلو حذف و با حرکات بازکننده پشت جایگزین شد.',
    preg && 'به دلیل بارداری، حرکات خوابیده به پشت و دمر با نسخه ایستاده یا نشسته جایگزین شد.',
    !floor && 'همه حرکات بدون نشستن روی زمین (نسخه صندلی یا دیوار) انتخاب شده است.',
    forEase(ctx),
    integrate.some(item => item.challenge) &&
      'چالش ذهنی فقط در حرکات یکپارچه‌سازی و تعادل اجرا می‌شود، نه هنگام یادگیری حرکت جدید؛ تمرین دوتکلیفی تعادل پویا را بهبود می‌دهد.',
    otherProgram &&
      `از آنجا که برنامه ${PROGRAMMES[otherProgram] ?? 'دیگری'} نیز دارید، این جلسه کوتاه در نظر گرفته شده است؛ می‌توانید آن را پیش از آن تمرین یا در روزی جداگانه انجام دهید.`,
  ]
  return lines.filter(line => !!line) as string[]
}
