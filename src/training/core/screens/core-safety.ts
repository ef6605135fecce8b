import { act } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import { about } from '../../../i18n/about.ts'
import { type Child, html, type Markup } from '../../../lib/html.ts'
import { LEVEL_ORDER, type LevelKey, levelOf } from '../../engine/levels.ts'
import { onlyModerate } from '../../engine/moderate.ts'
import { ownAct } from '../../frame/glue.ts'
import {
  asStatements,
  GUARDIAN_TICK,
  nothingFound,
  redrawSafety,
  safetyBox,
} from '../../frame/month/safety.ts'
import { banner, bullets } from '../../frame/page.ts'
import type { SafetyRules } from '../../frame/programme.ts'
import { choiceChips } from '../../frame/session/rating-controls.ts'
import { GOAL_FA, GOAL_FA_YOUNG, LEVEL_FA } from '../data/levels.ts'
import { PAIN_REGIONS } from '../data/regions.ts'
import { ageProfile, profileFor } from '../engine/age-profile.ts'
import { recommendLevel } from '../engine/placement.ts'
import type { CoreRecord } from '../engine/progress-record.ts'
import { storedIntake } from './core-intake.ts'

/** Who has to see a doctor first, and where everybody else begins. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** Starts at another level, as long as no session is done. */
    abPickLevel(level: LevelKey): void
  }
}

const CORE = { key: 'ab' } as const

/** What a level is for, in the words for the person's age. */
export const goalOf = (record: CoreRecord): string =>
  (profileFor(record.cfg.age).young ? GOAL_FA_YOUNG : GOAL_FA)[levelOf(record)]

function screening({ safety }: CoreRecord): Child {
  const { status, refer, cleared } = safety
  const reasons = asStatements(safety.reasons)
  const red = status === 'red'
  return [
    red && [
      banner(`به دلیل «${reasons.join('، ')}»، برنامه تا صدور اجازه پزشک غیرفعال می‌ماند.`, 'warn'),
      safetyBox(CORE, 'Clr', cleared, 'پزشک معاینه کرده و اجازه تمرین شکم و مرکز بدن را صادر کرده است.'),
    ],
    !red && reasons.length > 0 && banner(`توجه: ${reasons.join('؛ ')}.`, 'warn'),
    refer.length > 0 && banner(bullets(refer)),
    !red && !reasons.length && nothingFound(),
  ]
}

function startLevel(record: CoreRecord): Markup | false {
  if (!record.fresh && record.sessions.length > 0) return false
  const { level, why } = recommendLevel({ ...storedIntake(), age: record.cfg.age })
  const now = levelOf(record)
  return html`
    <section class="p2-card">
      <h2 class="pe-question">سطح شروع</h2>
      <p>پیشنهاد: <b>${about('سطح', LEVEL_FA[level])}</b> — ${why.join(' ')}</p>
      ${choiceChips(
        LEVEL_ORDER.map(name => ({
          label: about('سطح', LEVEL_FA[name]) + (name === level ? ' ✓' : ''),
          on: name === now,
          action: act('abPickLevel', name),
        })),
      )}
      <p class="note">${goalOf(record)}. اگر سطح بالاتری انتخاب کنید و آزمون روز ۱ نشان دهد هنوز زود است، بازگشت به سطح پایین‌تر پیشنهاد می‌شود؛ در هر حال، حرکات متناسب با توان شما تنظیم می‌شوند.</p>
    </section>`
}

/** What the programme leaves out for this person. */
function person(record: CoreRecord): Child {
  const { cfg } = record
  return banner([
    html`گروه سنی: <b>${profileFor(cfg.age).fa}</b>`,
    (cfg.noJump || onlyModerate(record)) && ' • بدون پرش',
    cfg.pain.length > 0 && ` • مراقبت از: ${cfg.pain.map(region => PAIN_REGIONS[region]).join('، ')}`,
    !cfg.floor && ' • بدون حرکات در وضعیت خوابیده',
  ])
}

install({
  abPickLevel(level) {
    const record = ops.abProg()
    if (!record) return
    record.level = level
    ops.abSaveProg()
    redrawSafety()
  },
})

export const SAFETY: SafetyRules<CoreRecord> = {
  title: 'برنامه شکم و مرکز بدن آماده است.',

  unfit: ({ cfg }) =>
    ageProfile(cfg.age)
      ? null
      : {
          title: 'سن را بررسی کنید.',
          primary: { label: 'ویرایش پاسخ‌ها', action: ownAct(CORE, 'StartIntake') },
        },

  body(record) {
    const { guardian, supervise } = profileFor(record.cfg.age)
    const { guardianOk, supervisedOk } = record.safety
    return [
      screening(record),
      startLevel(record),
      person(record),
      guardian && safetyBox(CORE, 'Guard', guardianOk, 'سرپرست کاربر هستم و با شرکت در این برنامه موافقم.'),
      supervise === 'required' &&
        safetyBox(CORE, 'Sup', supervisedOk, 'در همه جلسه‌ها یک بزرگسال همراه کودک است.'),
      banner(
        html`<b>نشانه‌های توقف:</b> درد تیز یا منتشرشونده در کمر، درد قفسه سینه، سرگیجه یا تنگی نفس شدید. در صورت بروز هر یک، تمرین را متوقف و گزینه «احساس ناخوشی» را انتخاب کنید. در هیچ حرکتی نفس را حبس نکنید.`,
      ),
    ]
  },

  ticks: [
    GUARDIAN_TICK,
    { id: 'Clr', sets: 'cleared', missing: 'برای ادامه، تأیید اجازه پزشک لازم است.' },
    { id: 'Sup', sets: 'supervisedOk', missing: 'حضور بزرگسال در جلسه‌های کودکان الزامی است.' },
  ],
  savesTicks: true,

  confirmed(record) {
    delete record.fresh
  },
}
