import { act } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import { about } from '../../../i18n/about.ts'
import { type Child, html, type Markup } from '../../../lib/html.ts'
import { persianDigits, persianNumber } from '../../../lib/number.ts'
import type { PageOptions } from '../../../look/page/inner-page.ts'
import { ownAct } from '../../frame/glue.ts'
import { banner, bullets, folded } from '../../frame/page.ts'
import type { LiftItem, SessionItem } from '../engine/session/items.ts'
import type { GymSession, LiftingSession } from '../engine/session/session.ts'

/** What a day holds, before it begins. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    gyItemRow(item: SessionItem | LiftItem, badge: string | number): Markup
    gyRestDone(day: number): void
    gyRestSkip(day: number): void
  }
}

const GYM = { key: 'gy' } as const

function doseLine(item: SessionItem | LiftItem): string {
  const { minutes, protocol, sets, rir, rest } = item
  if (minutes) return protocol || `${persianDigits(minutes)} دقیقه، شدت آسان تا متوسط`
  const dose = `${sets > 1 ? `${persianDigits(sets)} نوبت × ` : ''}${ops.gyDoseFa(item)}`
  const load = 'load' in item && item.load !== 'none' ? ops.gyLoadFa(item) : ''
  return [dose, load, ops.gyRirFa(rir), rest ? `استراحت ${ops.gyRestFa(rest)}` : '']
    .filter(part => part)
    .join(' • ')
}

const rampStep = ({ kg, pct, reps }: LiftItem['ramp'][number]) =>
  `${kg ? `${persianNumber(kg)} کیلوگرم` : `${persianDigits(pct ?? 50)}٪`}×${persianDigits(reps)}`

install({
  gyItemRow(item, badge) {
    const lift = 'roleFa' in item ? item : null
    const pair = lift?.superset && `${lift.superset}${lift.supersetLead ? '۱' : '۲'}`
    return html`
      <li data-number="${pair || persianDigits(badge)}">
        <p><b>${item.name}</b> ${lift && !item.minutes && html`<small>${lift.power ? 'توانی' : lift.roleFa}</small>`}</p>
        <p class="note">${doseLine(item)}</p>
        ${lift?.ramp?.length ? html`<p class="note">گرم‌کردن اختصاصی: ${lift.ramp.map(rampStep).join('، ')}</p>` : ''}
        ${lift?.tip && html`<p class="note">💡 ${lift.tip}</p>`}
        ${lift?.spot && html`<p class="note tp-care">با حضور کمک‌یار یا استفاده از قفل ایمنی</p>`}
      </li>`
  },

  gyRestDone: day => ops.gyMarkDay(day, true),
  gyRestSkip: day => ops.gyMarkDay(day, false),
})

const rows = (items: readonly SessionItem[]) =>
  html`<ol class="tp-rows">${items.map((item, i) => ops.gyItemRow(item, i + 1))}</ol>`
const section = (title: string, content: Child) =>
  html`<section class="tp-block"><h2>${title}</h2>${content}</section>`

function cardioDay({ day, title, items, why, estMin }: GymSession): Partial<PageOptions> {
  return {
    title: `روز ${persianDigits(day)} — ${title} 🚴`,
    body: [rows(items), folded('دلیل تمرین هوازی امروز', bullets(why))],
    primary: { label: `شروع (حدود ${persianDigits(estMin)} دقیقه)`, action: ownAct(GYM, 'StartPlay', day) },
    links: [{ label: 'امروز انجام نمی‌دهم', action: act('gyRestSkip', day) }],
  }
}

function liftingDay(session: LiftingSession): Partial<PageOptions> {
  const { day, typeFa, dupFa, levelFa, week, weekFa, sessionNo, sessions, estMin, finisher } = session
  const pairs = session.items.some(({ superset }) => superset)
  return {
    title: html`روز ${persianDigits(day)} — ${typeFa} ${dupFa && html`<small>${about('شدت', dupFa)}</small>`}`,
    body: [
      banner(html`
        <p>سطح ${levelFa} • هفته ${persianDigits(week)}: ${weekFa} • جلسه ${persianDigits(sessionNo)} از ${persianDigits(sessions)} • <b>حدود ${persianDigits(estMin)} دقیقه</b></p>
        <p class="note">«تکرار در ذخیره» یعنی وقتی ست را تمام می‌کنی، هنوز چند تکرار دیگر با فرم درست می‌توانستی. بعد از هر ست وزنه، تکرار و حسات را ثبت کن تا وزنه‌ی ست و جلسه‌ی بعد دقیق شود.</p>`),
      folded('دلیل طراحی این جلسه', bullets(session.why)),
      section('گرم‌کردن', rows(session.warmup)),
      section('بخش اصلی', [
        rows(session.items),
        pairs &&
          html`<p class="note">حرکات «A۱ / A۲» به‌صورت سوپرست اجرا می‌شوند: یک نوبت از حرکت نخست، بلافاصله یک نوبت از حرکت دوم و سپس استراحت.</p>`,
      ]),
      finisher &&
        section(
          `بخش پایانی هوازی — ${persianDigits(finisher.minutes)} دقیقه`,
          html`<ol class="tp-rows">${ops.gyItemRow(finisher, '🔥')}</ol>`,
        ),
      section('سردکردن (اختیاری)', rows(session.cooldown)),
    ],
    primary: { label: 'شروع جلسه', action: ownAct(GYM, 'StartPlay', day) },
  }
}

export function gymDay(session: GymSession): Partial<PageOptions> {
  const { kind, day, why } = session
  if (kind === 'cardio') return cardioDay(session)
  if (kind === 'train') return liftingDay(session as LiftingSession)
  return {
    title: `روز ${persianDigits(day)} — استراحت`,
    body: html`<p class="p2-p">${why[0]}</p>`,
    primary: { label: 'ثبت روز استراحت', action: act('gyRestDone', day) },
  }
}
