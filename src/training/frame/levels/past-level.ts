import { install } from '../../../frame/ops.ts'
import { state } from '../../../frame/state.ts'
import { html, type Markup } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import { isRecord } from '../../../lib/record.ts'
import type { DayMark } from '../../engine/calendar.ts'
import { LEVEL_ORDER, type LevelKey } from '../../engine/levels.ts'
import type { DayKind, ProgrammeRecord, UnlockVerdict } from '../../engine/programme-engine.ts'
import { actGoTo, goTo, own } from '../glue.ts'
import { calendarGrid, THIRTY } from '../month/calendar.ts'
import { banner, numbered, programmePage, toMonth } from '../page.ts'
import { type Programme, type ProgrammeKey, programmeOf } from '../programme.ts'

/** What all programmes say about levels: the calendar of a finished one, and advice before the next. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    lvOpenPast(key: ProgrammeKey, level: LevelKey): void
    lvPastScreen(key: ProgrammeKey): Markup
    lvNotesHTML(verdict: Pick<UnlockVerdict, 'notes'> | null | undefined): Markup | ''
    /** Tells that the next level begins lighter; without its name there is none to begin. */
    lvEaseHTML(
      verdict: Pick<UnlockVerdict, 'ok' | 'hard'> | null | undefined,
      next: string,
      /** The sessions were easy; the level counts as hard for other reasons. */
      easy?: boolean,
    ): Markup | ''
  }
}

const MARKS: Record<Exclude<DayKind, 'train'>, string> = {
  test: '📏',
  rest: 'استراحت',
  active: '🚶',
  cardio: '🚴',
  micro: '⏱',
}
const TRAINED: Record<DayMark, string> = { done: '✓', skipped: '✕' }

/** What is kept of a finished level; older records have no days. */
interface PastLevel {
  doneDays?: Record<number, DayMark>
  /** A number in three of the programmes. */
  sessions?: unknown
}

function dayByDay({ engine }: Programme, record: ProgrammeRecord, log: Record<number, DayMark>) {
  const days = THIRTY.map(day => ({ day, kind: engine.dayKind(day, record), ended: log[day] }))
  const training = days.filter(({ kind }) => kind === 'train')
  const count = (mark: DayMark) => training.filter(({ ended }) => ended === mark).length
  const skipped = count('skipped')
  return html`
    ${banner(html`جلسه‌های تمرینی انجام‌شده: <b>${persianDigits(count('done'))}</b> از <b>${persianDigits(training.length)}</b>${skipped > 0 && html` • جاافتاده: <b>${persianDigits(skipped)}</b>`}`)}
    ${calendarGrid(
      days.map(({ day, kind, ended }) => ({
        day,
        kind,
        ended,
        mark: kind === 'train' ? (ended ? TRAINED[ended] : '') : MARKS[kind],
        future: !ended,
      })),
    )}
    <p class="note">✓ انجام‌شده • ✕ جاافتاده • 📏 آزمون. این تقویم فقط برای مشاهده است.</p>`
}

const withoutDays = ({ sessions }: PastLevel) =>
  banner(
    `جزئیات روزبه‌روز این سطح پیش از این به‌روزرسانی ذخیره نشده است؛ نتایج آزمون‌ها در بخش «رکوردها» قابل‌مشاهده است.${
      typeof sessions === 'number' ? ` تعداد جلسه‌های ثبت‌شده: ${persianDigits(sessions)}.` : ''
    }`,
  )

function pastScreen(programme: Programme): Markup {
  const level = LEVEL_ORDER.find(name => name === state.lvPast)
  const record = own(programme, 'Prog')()
  const past = level && (record?.archive?.[level] as PastLevel | undefined)
  const name = `سطح ${level ? programme.engine.LEVEL_FA[level] : ''}`
  const links = [{ label: 'بازگشت به برنامه', action: actGoTo(programme, 'home') }]
  const primary = { label: 'رکوردها', action: actGoTo(programme, 'records') }
  if (!record || !past)
    return programmePage(programme, {
      title: name,
      body: banner('اطلاعاتی از این سطح ثبت نشده است.'),
      primary,
      links,
    })
  return programmePage(programme, {
    ...toMonth(programme),
    title: `${name} (تکمیل‌شده)`,
    body: isRecord(past.doneDays) ? dayByDay(programme, record, past.doneDays) : withoutDays(past),
    primary,
    links,
  })
}

install({
  lvOpenPast(key, level) {
    state.lvPast = level
    goTo({ key }, 'past')
  },

  lvPastScreen: key => pastScreen(programmeOf(key)),

  lvNotesHTML: verdict => (verdict?.notes?.length ? numbered(verdict.notes) : ''),

  lvEaseHTML(verdict, next, easy = false) {
    if (!verdict?.ok || !verdict.hard || !next) return ''
    const what = easy ? `جلسه‌های نخست سطح ${next}` : `چون این سطح برای شما سخت بود، جلسه‌های نخست سطح ${next}`
    return banner(
      `${what} سبک‌تر و با حرکات آشناتر آغاز می‌شود و سپس به‌تدریج به شدت کامل می‌رسد. اگر ترجیح می‌دهید، می‌توانید به‌جای آن دو هفته پایانی همین سطح را تکرار کنید.`,
    )
  },
})
