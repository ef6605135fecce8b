import { persianDigits, round } from '../../../../lib/number.ts'
import { CYCLE_LIGHT_TXT } from '../../data/texts.ts'
import { goalFa } from '../intake.ts'
import type { TrainingContext } from './challenge-choice.ts'
import { reserveOf } from './main-block.ts'
import type { HomeSession } from './session.ts'

/** Tells why a training session looks as it does, line by line. */
export function sessionWhy(session: HomeSession, ctx: TrainingContext): string[] {
  const { ap, G, cap, cfg, k, K } = ctx
  const { group } = ap
  const { rounds, format, finisherMin } = session
  const exercises = session.main.filter(item => item.round === 1).length
  const half = G.dual === 'half' && !ap.youth && rounds > 1
  const lines = [
    `گروه سنی ${group.fa}` +
      (group.max > group.min ? ` — تنظیم دقیق برای سن ${ap.age} سالگی` : '') +
      `: استراحت ${session.roundRest} ثانیه، حداکثر ${ap.sets} نوبت` +
      (ap.phv ? '، دوره جهش رشد (حجم پرش نصف)' : '') +
      '.',
    `هدف «${goalFa(G.key, ap.age)}»` +
      (G.second ? ` + «${goalFa(G.second, ap.age)}»` : '') +
      ` ← ${session.formatFa}، ${rounds} ${format === 'paired' ? 'نوبت' : 'دور'} × ${exercises} حرکت` +
      (finisherMin ? ` + ${finisherMin} دقیقه تمرین پایانی قلبی‌ـ‌تنفسی` : '') +
      '.',
    `${cfg.days} جلسه در هفته ← این جلسه «${session.typeFa}» است (جلسه ${k} از ${K}).`,
    cap.fromTest
      ? `تکرارها براساس رکورد آزمون روز ۱ شما محاسبه شده است (اسکوات ${round(cap.T1)}، شنای سوئدی ${round(cap.T2)} در ۳۰ ثانیه، پلانک ${round(cap.T3)} ثانیه).`
      : 'تا آزمون روز ۱، تکرارها براساس سن، آمادگی و سابقه تمرینی شما برآورد شده است.',
    session.lightWeek ? CYCLE_LIGHT_TXT : '',
    half
      ? `نوبت‌های نخست همراه با تمرین ذهنی و نوبت‌های پایانی به‌صورت «نوبت تمرکز» تا حدود ${reserveOf(ctx)} تکرار مانده به ناتوانی.`
      : '',
  ]
  return lines.filter(line => line).map(persianDigits)
}
