import { act } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import { type Child, html, type Markup } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import type { PageOptions } from '../../../look/page/inner-page.ts'
import { ownAct } from '../../frame/glue.ts'
import { banner, bullets, folded } from '../../frame/page.ts'
import { programmeOf } from '../../frame/programme.ts'
import { startSession } from '../../frame/session/player.ts'
import type { HomeRecord } from '../engine/progress-record.ts'
import { buildAerobic } from '../engine/session/aerobic.ts'
import type { SessionItem } from '../engine/session/items.ts'
import type { HomeSession } from '../engine/session/session.ts'
import { estMinutes } from '../engine/session/session-time.ts'

/** What a day holds, before it begins. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    tpItemRow(item: SessionItem, number: string | number): Markup
    tpGroupRows(items: readonly SessionItem[], paired: boolean): Markup
    /** Begins the active game of a rest day. */
    tpStartAerobic(day: number): void
    tpRestSkip(day: number): void
  }
}

const HOME = { key: 'tp' } as const

const row = (number: string | number, lines: Child): Markup =>
  html`<li data-number="${persianDigits(number)}">${lines}</li>`

const rows = (items: Child): Markup => html`<ol class="tp-rows">${items}</ol>`

const task = (item: SessionItem) =>
  `${item.sportSwap ? '🎯' : '🧠'} ${item.challengeName}: ${item.instruction}`

/** What to think of during one set; nothing when the set has no task. */
function taskOf(item: SessionItem, prefix: string, set: string): string | null {
  if (item.challenge) return prefix + task(item)
  if (item.focusSet) return `${set}نوبت تمرکز — بدون تمرین ذهنی، با کیفیت کامل`
  return item.plyoFocus ? `🦶 ${item.instruction}` : null
}

const small = (lines: readonly string[]) => lines.map(line => html`<p class="note">${line}</p>`)
const warning = ({ note }: SessionItem) => note && html`<p class="note tp-care">${note}</p>`

function groupRow(group: readonly SessionItem[], i: number, paired: boolean): Markup {
  const first = group[0]!
  const n = group.length
  const lines = group.flatMap((item, j) => {
    const set = n > 1 ? `نوبت ${persianDigits(j + 1)}: ` : ''
    const prefix = n > 1 && !paired ? `دور ${persianDigits(j + 1)}: ` : set
    return taskOf(item, prefix, set) ?? []
  })
  const number = paired && first.block ? first.block : i + 1
  return row(number, [
    html`<p><b>${first.name}</b> — ${n > 1 && `${persianDigits(n)} × `}${first.doseText}</p>`,
    small([...new Set(lines)]),
    first.tip && html`<p class="note">💡 ${first.tip}</p>`,
    warning(first),
  ])
}

/** The sets of one exercise stand together. */
function groups(items: readonly SessionItem[]): SessionItem[][] {
  const found = new Map<number | undefined, SessionItem[]>()
  for (const item of items) found.set(item.order, [...(found.get(item.order) ?? []), item])
  return [...found.values()]
}

install({
  tpItemRow: (item, number) =>
    row(number, [
      html`<p><b>${item.name}</b> — ${item.doseText}</p>`,
      small(
        [item.challenge ? task(item) : '', item.plyoFocus ? `🦶 ${item.instruction}` : ''].filter(Boolean),
      ),
      warning(item),
    ]),

  tpGroupRows: (items, paired) => rows(groups(items).map((group, i) => groupRow(group, i, paired))),

  tpStartAerobic(day) {
    startSession(programmeOf('tp'), buildAerobic(day, ops.tpProg() as HomeRecord))
  },

  tpRestSkip: day => ops.tpMarkDay(day, false),
})

const section = (title: string, content: Child): Markup =>
  html`<section class="tp-block"><h2>${title}</h2>${content}</section>`

const itemRows = (items: readonly SessionItem[]) => rows(items.map((item, i) => ops.tpItemRow(item, i + 1)))

function restDay(session: HomeSession, record: HomeRecord): Partial<PageOptions> {
  const { day } = session
  const minutes = persianDigits(estMinutes(buildAerobic(day, record)))
  const endurance = record.sportFocus?.list.some(({ caps }) => (caps.endurance ?? 0) >= 2)
  return {
    title: `روز ${persianDigits(day)} — ${session.title}`,
    body: [
      html`<p class="p2-p">امروز روز استراحت است. در صورت تمایل، ۵ دقیقه تمرین سبک تعادل و حافظه انجام دهید.</p>`,
      itemRows(session.main),
      html`<button type="button" class="btn-secondary" ${act('tpStartAerobic', day)}>فعالیت هوازی بازی‌محور (حدود ${minutes} دقیقه)</button>`,
      html`<p class="note">بخش هوازی این برنامه کوتاه است؛ بازی و ورزش در فضای باز بهترین منبع فعالیت هوازی روزانه است.${
        endurance && ' با توجه به رشته استقامتی شما، جلسه هوازی در روزهای استراحت پیشنهاد می‌شود.'
      }</p>`,
    ],
    primary: { label: 'بازیابی سبک (۵ دقیقه)', action: ownAct(HOME, 'StartPlay', day) },
    links: [{ label: 'امروز: استراحت', action: act('tpRestSkip', day) }],
  }
}

function mainPart(session: HomeSession): Markup {
  const paired = session.format === 'paired'
  const [rest, roundRest, rounds] = [session.restSec, session.roundRest, session.rounds].map(persianDigits)
  const pauses = paired
    ? `استراحت ${rest} ثانیه میان دو حرکت هر جفت و ${roundRest} ثانیه پس از هر جفت.`
    : `استراحت ${rest} ثانیه میان حرکات و ${roundRest} ثانیه میان دورها.`
  return section(`بخش اصلی — ${session.formatFa}: ${rounds} ${paired ? 'نوبت' : 'دور'}`, [
    html`<p class="note">${pauses}</p>`,
    ops.tpGroupRows(session.main, paired),
  ])
}

function finisher({ finisher: items, finisherMin, finisherWork, finisherRest }: HomeSession): Markup {
  const names = [...new Set(items.map(({ name }) => name))].join(' ↔ ')
  const [count, work, rest] = [items.length, finisherWork, finisherRest].map(persianDigits)
  return section(
    `بخش پایانی قلبی‌ـ‌تنفسی — ${persianDigits(finisherMin)} دقیقه`,
    rows(
      row('🔥', [
        html`<p><b>${names}</b> — ${count} بار ${work} ثانیه فعالیت / ${rest} ثانیه استراحت</p>`,
        html`<p class="note">${items[0]!.instruction}</p>`,
      ]),
    ),
  )
}

function sportPart({ sportBlock, sport }: HomeSession): Markup {
  const { name, swaps } = sport!
  return section(`ویژه ${name}`, [
    ops.tpGroupRows(sportBlock, false),
    swaps > 0 &&
      banner(
        `${persianDigits(swaps)} تمرین ذهنی در بخش اصلی امروز با نیاز شناختی ${name} هماهنگ شده است (با علامت هدف).`,
      ),
  ])
}

function trainingDay(session: HomeSession): Partial<PageOptions> {
  const { day, phase, phaseFa, levelFa, sessionNo, sessions, why } = session
  return {
    title: `روز ${persianDigits(day)} — ${session.typeFa}`,
    body: [
      banner(html`
        <p>سطح ${levelFa} • مرحله ${persianDigits(phase)} (${phaseFa}) • جلسه‌ی ${persianDigits(sessionNo)} از ${persianDigits(sessions)} • <b>حدود ${persianDigits(estMinutes(session))} دقیقه</b></p>
        <p>قاعده: <b>هر پاسخ معادل یک تکرار است</b>. اگر پاسخ را نیافتید، بگویید «رد» و ادامه دهید؛ فرم صحیح حرکت از پاسخ مهم‌تر است.</p>`),
      folded('دلیل طراحی این جلسه', bullets(why)),
      section('گرم‌کردن', itemRows(session.warmup)),
      session.skill.length > 0 &&
        section(
          'مهارت و واکنش (با استراحت کامل؛ کیفیت مهم‌تر از سرعت)',
          ops.tpGroupRows(session.skill, false),
        ),
      session.sport && sportPart(session),
      mainPart(session),
      session.finisher.length > 0 && finisher(session),
      session.game && section('تمرین همزمان ذهنی و حرکتی', rows(ops.tpItemRow(session.game, '🎮'))),
    ],
    primary: { label: 'شروع جلسه', action: ownAct(HOME, 'StartPlay', day) },
  }
}

export const homeDay = (session: HomeSession, record: HomeRecord): Partial<PageOptions> =>
  session.kind === 'rest' ? restDay(session, record) : trainingDay(session)
