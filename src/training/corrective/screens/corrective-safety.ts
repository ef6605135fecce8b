import { type Child, html } from '../../../lib/html.ts'
import { ownAct } from '../../frame/glue.ts'
import { asStatements, GUARDIAN_TICK, NOT_LYING, nothingFound, safetyBox } from '../../frame/month/safety.ts'
import { banner, bullets } from '../../frame/page.ts'
import type { SafetyRules } from '../../frame/programme.ts'
import { REGIONS, toSpare } from '../data/regions.ts'
import { ageProfile, profileOf } from '../engine/age-profile.ts'
import type { CorrectiveRecord } from '../engine/progress-record.ts'

/** Who has to see a doctor, and why, before anything else. */

const CX = { key: 'cx' } as const

function screening({ safety }: CorrectiveRecord): Child {
  const { status, refer, scLock, cleared } = safety
  const reasons = asStatements(safety.reasons)
  const red = status === 'red'
  const clear = !red && !reasons.length && !refer.length && !scLock
  return [
    red && [
      banner(`به دلیل «${reasons.join('، ')}»، برنامه تا صدور اجازه پزشک غیرفعال می‌ماند.`, 'warn'),
      safetyBox(CX, 'Clr', cleared, 'پزشک معاینه کرده و اجازه تمرین را صادر کرده است.'),
    ],
    scLock &&
      !red && [
        banner(
          'در مورد «عدم تقارن / مشکوک به اسکولیوز»، برنامه فقط پس از معاینه متخصص فعال می‌شود؛ تمرین اختصاصی اسکولیوز باید زیر نظر متخصص انجام شود.',
          'warn',
        ),
        safetyBox(CX, 'Clr', cleared, 'متخصص معاینه کرده و اجازه تمرین عمومی تنه را صادر کرده است.'),
      ],
    !red && reasons.length > 0 && banner(`توجه: ${reasons.join('؛ ')}.`, 'warn'),
    refer.length > 0 && banner([html`<b>ارجاع پیشنهادی:</b>`, bullets(refer)], 'warn'),
    clear && nothingFound(),
  ]
}

/** What the programme leaves out for this person. */
function person({ cfg }: CorrectiveRecord): Child {
  const { fa, growth } = profileOf(cfg)
  const spared = toSpare(cfg.injuries, cfg.cats).map(region => REGIONS[region].fa)
  return banner([
    html`گروه سنی: <b>${fa}</b>`,
    cfg.osteo && ' • پوکی استخوان: حرکات خم‌شدن به جلو حذف شد',
    cfg.preg && NOT_LYING,
    spared.length > 0 && ` • مراقبت از: ${spared.join('، ')}`,
    !cfg.floor && ' • بدون حرکات روی زمین',
    growth && html` • <b>دوره جهش رشد</b>: کشش‌ها ملایم و بررسی تقارن پشت دارای اولویت`,
  ])
}

export const SAFETY: SafetyRules<CorrectiveRecord> = {
  title: 'برنامه حرکات اصلاحی آماده است.',

  unfit: ({ cfg }) =>
    ageProfile(cfg.age, cfg.sex)
      ? null
      : {
          title: 'این برنامه برای سنین ۶ سال به بالا است.',
          primary: { label: 'بازگشت', action: ownAct(CX, 'Go', 'gy-hub') },
        },

  body(record) {
    const { guardian, supervise } = profileOf(record.cfg)
    const { guardianOk, supervisedOk } = record.safety
    return [
      screening(record),
      person(record),
      guardian && safetyBox(CX, 'Guard', guardianOk, 'سرپرست کاربر هستم و با شرکت در این برنامه موافقم.'),
      supervise === 'required' &&
        safetyBox(CX, 'Sup', supervisedOk, 'در همه جلسه‌ها یک بزرگسال همراه کودک است.'),
      banner(
        html`<b>نشانه‌های توقف:</b> درد تیز یا منتشرشونده، بی‌حسی یا گزگز جدید، سرگیجه، تنگی نفس یا درد قفسه سینه. در صورت بروز هر یک، تمرین را متوقف و گزینه «احساس ناخوشی» را انتخاب کنید.`,
      ),
    ]
  },

  ticks: [
    GUARDIAN_TICK,
    { id: 'Clr', sets: 'cleared', missing: 'برای ادامه، تأیید اجازه پزشک یا متخصص لازم است.' },
    { id: 'Sup', sets: 'supervisedOk', missing: 'حضور بزرگسال در جلسه‌های کودکان الزامی است.' },
  ],
  savesTicks: true,
}
