import { act } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import { about } from '../../../i18n/about.ts'
import { html, type Markup } from '../../../lib/html.ts'
import { LEVEL_ORDER, type LevelKey, levelIndex, levelOf } from '../../engine/levels.ts'
import { GUARDIAN_TICK, NOT_LYING, nothingFound, redrawSafety, safetyBox } from '../../frame/month/safety.ts'
import { banner } from '../../frame/page.ts'
import type { SafetyRules } from '../../frame/programme.ts'
import { choiceChips } from '../../frame/session/rating-controls.ts'
import { STOP_SIGNS } from '../data/texts.ts'
import { ageProfile, bandById } from '../engine/age-profile.ts'
import { LEVEL_FA } from '../engine/calendar.ts'
import { placeLevel, recommendLevel } from '../engine/placement.ts'
import { type HomeRecord, neverJumps } from '../engine/progress-record.ts'
import { storedIntake } from './home-intake.ts'

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** Starts at another level, as long as no session is done. */
    tpPlace(level: LevelKey): void
    tpPlacementHTML(record: HomeRecord): Markup | null
  }
}

const HOME = { key: 'tp' } as const
const home = () => ops.tpProg() as HomeRecord | null

function screening({ safety, excludedRegions, bandId }: HomeRecord) {
  const reasons = safety.reasons.join('، ')
  const guardian = bandById(bandId)!.needs_guardian
  if (safety.status === 'red')
    return [
      banner(
        `به دلیل «${reasons}»، این برنامه تا صدور اجازه پزشک برای این نوع فعالیت (تمرین با وزن بدن و فعالیت متوسط) غیرفعال می‌ماند.`,
        'warn',
      ),
      safetyBox(
        HOME,
        'Clr',
        false,
        `پزشک اجازه این نوع فعالیت را صادر کرده است${guardian ? ' (تأیید سرپرست)' : ''}.`,
      ),
    ]
  if (safety.status !== 'amber') return nothingFound()
  const chronic = storedIntake()?.health?.h_chronic === true
  return banner(
    [
      `توجه: ${reasons}. مشورت با پزشک پیش از شروع توصیه می‌شود.`,
      chronic && ' در صورت ابتلا به آسم، اسپری خود را در دسترس نگه دارید.',
      excludedRegions.length > 0 &&
        ' حرکات مربوط به ناحیه آسیب‌دیده با نسخه ساده‌تر و علامت هشدار نمایش داده می‌شوند.',
    ],
    'warn',
  )
}

function group(record: HomeRecord): Markup {
  const band = bandById(record.bandId)!
  return banner([
    html`گروه سنی: <b>${ageProfile(record.cfg.age, record.cfg.sex).group.fa}</b>`,
    neverJumps(record) && ' • حالت بدون پرش فعال است.',
    record.cfg.preg && NOT_LYING,
    band.literacy_check && !record.literacy && ' • تمرین‌های ذهنی نوشتاری با معادل شفاهی جایگزین شده است.',
  ])
}

function guardian({ bandId, safety }: HomeRecord): Markup | false {
  const band = bandById(bandId)!
  const watches = band.id === 'A' ? 'در همه جلسه‌ها کنار کودک حضور دارم' : 'بر تمرین‌ها نظارت دارم'
  return (
    band.needs_guardian &&
    safetyBox(HOME, 'Guard', safety.guardianOk, `سرپرست کاربر هستم؛ ${watches} و با شرکت در برنامه موافقم.`)
  )
}

install({
  tpPlacementHTML(record) {
    if (record.sessions.length) return null
    const { level, reasons } = recommendLevel(storedIntake())
    const now = levelOf(record)
    if (level === 'beginner' && now === 'beginner') return null
    const why = reasons.length ? ` (${reasons.join('، ')})` : ''
    return html`
      <section class="p2-card">
        <p>سطح شروع پیشنهادی: <b>${about('سطح', LEVEL_FA[level])}</b>${why}. بعد از آزمون روز ۱ دوباره بررسی می‌شود.</p>
        ${choiceChips(
          LEVEL_ORDER.slice(0, levelIndex(level) + 1).map(name => ({
            label: about('سطح', LEVEL_FA[name]),
            on: name === now,
            action: act('tpPlace', name),
          })),
        )}
      </section>`
  },

  tpPlace(level) {
    const record = home()
    if (record && level !== levelOf(record)) {
      if (level === 'beginner') Object.assign(record, { level, placedFrom: null })
      else placeLevel(record, level, ops.tpNow())
      ops.tpSaveProg()
    }
    redrawSafety()
  },
})

export const SAFETY: SafetyRules<HomeRecord> = {
  title: 'برنامه شما آماده است.',

  unfit: record =>
    bandById(record.bandId)
      ? null
      : {
          title: 'این برنامه برای سنین ۷ سال به بالا طراحی شده است.',
          primary: { label: 'بازگشت به صفحه اصلی', action: act('goHome') },
        },

  body: record => [
    screening(record),
    group(record),
    record.safety.status !== 'red' && ops.tpPlacementHTML(record),
    guardian(record),
    banner([
      html`<b>نشانه‌های توقف:</b> ${STOP_SIGNS.join('؛ ')}. در صورت بروز هر یک، تمرین را متوقف و گزینه «احساس ناخوشی» را انتخاب کنید.`,
    ]),
  ],

  ticks: [{ id: 'Clr', sets: 'cleared', missing: 'برای ادامه، تأیید اجازه پزشک لازم است.' }, GUARDIAN_TICK],
}
