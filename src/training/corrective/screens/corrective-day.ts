import { install, ops } from '../../../frame/ops.ts'
import { type Child, html, type Markup } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import type { PageOptions } from '../../../look/page/inner-page.ts'
import { ownAct } from '../../frame/glue.ts'
import { banner, bullets, folded } from '../../frame/page.ts'
import { KIND_FA } from '../data/exercises.ts'
import { CATS, type CategoryId } from '../data/problems.ts'
import type { CorrectiveRecord } from '../engine/progress-record.ts'
import type { CheckIn } from '../engine/session/context.ts'
import type { SessionItem } from '../engine/session/items.ts'
import type { CorrectiveSession } from '../engine/session/session.ts'

/** What a day holds, before it begins. Whoever is in pain tells first how it is today. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    cxItemRow(item: SessionItem, number: string): Markup
    /** The configured problems that are pains. */
    cxPainCats(record: Pick<CorrectiveRecord, 'cfg'>): CategoryId[]
    cxCheckSlide(position: number, _: string, released: boolean): void
  }
}

declare module '../../../frame/state.ts' {
  interface State {
    /** Pain before today's session, compared with the last one. */
    cxCheck?: CheckIn | null
  }
}

const CX = { key: 'cx' } as const

/** Places of the slider. */
const CX_CHECK = ['better', 'same', 'worse'] as const satisfies readonly CheckIn[]

install({
  cxItemRow: ({ name, kind, doseText, challenge, chName, chLevel }, place) => html`
    <li data-number="${place}">
      <p><b>${name}</b> <small>${KIND_FA[kind]}</small></p>
      <p class="note">${doseText}</p>
      ${challenge && html`<p class="note">🧠 ${chName} (سطح ${persianDigits(chLevel)})</p>`}
    </li>`,

  cxPainCats: ({ cfg }) => cfg.cats.filter(cat => CATS[cat].group === 'pain'),

  cxCheckSlide(position, _, released) {
    ops.state.cxCheck = CX_CHECK[position] ?? null
    if (released) ops.render()
  },
})

const rows = (items: readonly SessionItem[], before = 0): Markup =>
  html`<ol class="tp-rows">${items.map((item, i) => ops.cxItemRow(item, persianDigits(before + i + 1)))}</ol>`

function shortDay({ day, estMin, why, items = [] }: CorrectiveSession): Partial<PageOptions> {
  return {
    title: `روز ${persianDigits(day)} — تمرین کوتاه`,
    body: [banner(`حدود ${persianDigits(estMin)} دقیقه؛ اختیاری اما سودمند. ${why[0]}`), rows(items)],
    primary: { label: 'شروع', action: ownAct(CX, 'StartPlay', day) },
    links: [{ label: 'امروز انجام نمی‌دهم', action: ownAct(CX, 'MarkDay', day, false) }],
  }
}

function painCheck(): Child {
  const { cxCheck } = ops.state
  return html`
    <section class="p2-card">
      <h2 class="pe-question">میزان درد امروز در مقایسه با پیش از جلسه قبل</h2>
      ${ops.zlSlider({
        min: 0,
        max: 2,
        value: cxCheck ? CX_CHECK.indexOf(cxCheck) : null,
        words: ['کمتر از جلسه قبل (بهتر)', 'بدون تغییر', 'بیشتر از جلسه قبل'],
        ticks: true,
        tickLab: ['بهتر', 'بدون تغییر', 'بیشتر'],
        aria: 'میزان درد امروز',
        fn: 'cxCheckSlide',
      })}
      <p class="note">قاعده پایش درد: اگر درد تا صبح روز بعد به وضعیت قبل بازنگشته باشد، تمرین امروز سبک‌تر است.</p>
    </section>`
}

const BLOCKS = [
  ['۱. گرم‌کردن', 'warmup'],
  ['۲. تحرک‌پذیری و کشش', 'mobility'],
  ['۳. حرکات اصلاحی اصلی (فعال‌سازی و تقویت)', 'main'],
  ['۴. یکپارچه‌سازی و تعادل', 'integrate'],
] as const

/** The blocks that have exercises; their numbers run on. */
function blocks(session: CorrectiveSession): Child {
  let before = 0
  return BLOCKS.map(([title, name]) => {
    const items = session[name] ?? []
    const list = rows(items, before)
    before += items.length
    return items.length > 0 && html`<section class="tp-block"><h2>${title}</h2>${list}</section>`
  })
}

function trainingDay(session: CorrectiveSession, record: CorrectiveRecord): Partial<PageOptions> {
  const { day, title, levelFa, week, weekFa, sessionNo, sessions, estMin, why } = session
  const asks = ops.cxPainCats(record).length > 0 && record.sessions.some(({ kind }) => kind !== 'micro')
  return {
    title: `روز ${persianDigits(day)} — ${title}`,
    body: [
      banner(
        html`سطح ${levelFa} • هفته ${persianDigits(week)}: ${weekFa} • جلسه ${persianDigits(sessionNo)} از ${persianDigits(sessions)} • <b>حدود ${persianDigits(estMin)} دقیقه</b>`,
      ),
      asks && painCheck(),
      folded('دلیل طراحی این جلسه', bullets(why)),
      blocks(session),
      html`<p class="note">درد تا ۳ از ۱۰ هنگام حرکت قابل‌قبول است؛ درد ۴ تا ۵ فقط در صورت بازگشت تا صبح روز بعد مجاز است؛ درد بیش از ۵ یعنی از آن حرکت صرف‌نظر کنید.</p>`,
    ],
    primary: {
      label: 'شروع جلسه',
      action: ownAct(CX, 'StartPlay', day),
      disabled: asks && !ops.state.cxCheck,
    },
  }
}

export function correctiveDay(session: CorrectiveSession, record: CorrectiveRecord): Partial<PageOptions> {
  const { kind, day, why } = session
  if (kind === 'train') return trainingDay(session, record)
  if (kind === 'micro') return shortDay(session)
  return {
    title: `روز ${persianDigits(day)} — استراحت`,
    body: html`<p class="p2-p">${why[0]}</p>`,
    primary: { label: 'ثبت روز استراحت', action: ownAct(CX, 'MarkDay', day, true) },
  }
}
