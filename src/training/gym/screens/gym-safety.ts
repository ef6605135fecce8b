import { act } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import { about } from '../../../i18n/about.ts'
import { html, type Markup } from '../../../lib/html.ts'
import { LEVEL_ORDER, type LevelKey, levelIndex, levelOf } from '../../engine/levels.ts'
import { ownAct } from '../../frame/glue.ts'
import { GUARDIAN_TICK, NOT_LYING, nothingFound, safetyBox } from '../../frame/month/safety.ts'
import { banner } from '../../frame/page.ts'
import type { SafetyRules } from '../../frame/programme.ts'
import { choiceChips } from '../../frame/session/rating-controls.ts'
import { ACCESS } from '../data/equipment.ts'
import { STOP_SIGNS } from '../data/health.ts'
import { ageBand, bandOf, growthWindow } from '../engine/age-profile.ts'
import { LEVEL_FA } from '../engine/calendar.ts'
import { levelAllowed, placeLevel, recommendLevel } from '../engine/placement.ts'
import type { GymRecord } from '../engine/progress-record.ts'
import { storedIntake } from './gym-intake.ts'

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** Starts at another level, as long as no session is done. */
    gyPlace(level: LevelKey): void
    gyPlacementHTML(record: GymRecord): Markup | null
  }
}

const GYM = { key: 'gy' } as const

function screening({ safety, excludedRegions }: GymRecord) {
  const reasons = safety.reasons.join('، ')
  if (safety.status === 'red')
    return [
      banner(
        `به دلیل «${reasons}»، این برنامه تا صدور اجازه پزشک برای تمرین با وزنه غیرفعال می‌ماند.`,
        'warn',
      ),
      safetyBox(GYM, 'Clr', safety.cleared, 'پزشک اجازه تمرین با وزنه را صادر کرده است.'),
    ]
  if (safety.status === 'green') return nothingFound()
  const spared =
    excludedRegions.length > 0 &&
    ' حرکاتی که به ناحیه آسیب‌دیده فشار وارد می‌کنند، با حرکات جایگزین تعویض شده است.'
  return banner([`توجه: ${reasons}. مشورت با پزشک پیش از شروع توصیه می‌شود.`, spared], 'warn')
}

install({
  gyPlacementHTML(record) {
    if (record.sessions.length) return null
    const { level, reasons } = recommendLevel(storedIntake())
    const levels = LEVEL_ORDER.slice(0, levelIndex(level) + 1).filter(name => levelAllowed(record, name))
    return html`
      <section class="p2-card">
        <p>سطح شروع پیشنهادی: <b>${about('سطح', LEVEL_FA[level])}</b> (${reasons.join('، ')}).${levels.length > 1 && ' امکان شروع از سطح پایین‌تر وجود دارد.:'}</p>
        ${
          levels.length > 1 &&
          choiceChips(
            levels.map(name => ({
              label: about('سطح', LEVEL_FA[name]),
              on: name === levelOf(record),
              action: act('gyPlace', name),
            })),
          )
        }
      </section>`
  },

  gyPlace(level) {
    const record = ops.gyProg() as GymRecord | null
    if (record) placeLevel(record, level, ops.gyNow())
    ops.gySaveProg()
    ops.render()
  },
})

export const SAFETY: SafetyRules<GymRecord> = {
  title: 'برنامه باشگاه شما آماده است.',

  unfit: ({ cfg }) =>
    ageBand(cfg.age)
      ? null
      : {
          title: 'تمرین با وزنه برای سنین ۱۰ سال به بالا است.',
          body: html`<p class="p2-p">برای سنین کمتر، «تمرین با وزن بدن» مناسب‌تر است.</p>`,
          primary: { label: 'بازگشت', action: ownAct(GYM, 'Go', 'gy-hub') },
        },

  body(record) {
    const { cfg, safety } = record
    const band = bandOf(record)
    const growing =
      growthWindow(cfg.age, cfg.sex) &&
      html` • <b>دوره جهش رشد:</b> در این دوره، حرکات سنگین با فشار بر ستون مهره (اسکوات و ددلیفت سنگین با هالتر) با نسخه‌های سبک‌تر جایگزین می‌شود.`
    return [
      screening(record),
      banner([
        html`گروه سنی: <b>${band.fa}</b> • تجهیزات: ${ACCESS[cfg.access].fa}`,
        cfg.preg && NOT_LYING,
        growing,
      ]),
      safety.status !== 'red' && ops.gyPlacementHTML(record),
      band.needsGuardian &&
        safetyBox(
          GYM,
          'Guard',
          safety.guardianOk,
          'سرپرست کاربر هستم و با شرکت در برنامه تمرین با وزنه موافقم.',
        ),
      band.supervise === 'required' &&
        safetyBox(
          GYM,
          'Sup',
          safety.supervisedOk,
          'مربی دارای صلاحیت در همه جلسه‌ها حضور دارد و فرم حرکات را بررسی می‌کند.',
        ),
      banner(
        html`<b>نشانه‌های توقف:</b> ${STOP_SIGNS.join('؛ ')}. در صورت بروز هر یک، تمرین را متوقف و گزینه «احساس ناخوشی» را انتخاب کنید. از حبس طولانی نفس پرهیز کنید.`,
      ),
    ]
  },

  ticks: [
    { id: 'Clr', sets: 'cleared', missing: 'برای ادامه، تأیید اجازه پزشک لازم است.' },
    GUARDIAN_TICK,
    {
      id: 'Sup',
      sets: 'supervisedOk',
      missing: 'برای این گروه سنی، حضور مربی دارای صلاحیت الزامی است.',
    },
  ],
}
