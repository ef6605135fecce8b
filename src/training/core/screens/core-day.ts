import { on, self } from '../../../frame/actions.ts'
import { install, ops } from '../../../frame/ops.ts'
import { type Child, html, type Markup } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import type { PageOptions } from '../../../look/page/inner-page.ts'
import { ownAct } from '../../frame/glue.ts'
import { tickBox } from '../../frame/levels/test-fields.ts'
import { banner, bullets, button, folded } from '../../frame/page.ts'
import { dots } from '../../frame/session/exercise-card.ts'
import type { CoreItem } from '../engine/session/items.ts'
import type { ActiveDay, CircuitDay, CoreSession } from '../engine/session/session.ts'

/** What a day holds, before it begins. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    abItemRow(item: CoreItem, number: string): Markup
    /** Makes the session of the day lighter, or takes that back. */
    abSetEase(box: HTMLInputElement): void
  }
}

declare module '../../../frame/state.ts' {
  interface State {
    /** The person is tired today. */
    abEase?: boolean
  }
}

const CORE = { key: 'ab' } as const

install({
  abItemRow: ({ name, diff, diffFa, doseText, challenge, chName, chLevel }, place) => html`
    <li data-number="${place}">
      <p><b>${name}</b></p>
      <p class="note">${doseText} • ${diffFa} ${dots(diff, 5, `سختی ${persianDigits(diff)} از ۵`)}</p>
      ${challenge && html`<p class="note">🧠 ${chName} (سطح ${persianDigits(chLevel)})</p>`}
    </li>`,

  abSetEase({ checked }) {
    ops.state.abEase = checked
    ops.render()
  },
})

const list = (rows: Child): Markup => html`<ol class="tp-rows">${rows}</ol>`

const rows = (items: readonly CoreItem[], before = 0): Markup =>
  list(items.map((item, i) => ops.abItemRow(item, persianDigits(before + i + 1))))

const block = (title: string, content: Child, note?: string): Markup => html`
  <section class="tp-block"><h2>${title}</h2>${note && html`<p class="note">${note}</p>`}${content}</section>`

function activeDay({ day, estMin, why, items }: ActiveDay): Partial<PageOptions> {
  return {
    title: `روز ${persianDigits(day)} — بازیابی فعال`,
    body: [
      banner(`حدود ${persianDigits(estMin)} دقیقه • ${why[0]}`),
      rows(items),
      button(
        { label: 'به‌طور جداگانه انجام دادم؛ ثبت شود', action: ownAct(CORE, 'MarkDay', day, true) },
        'secondary',
      ),
    ],
    primary: { label: 'شروع', action: ownAct(CORE, 'StartPlay', day) },
    links: [{ label: 'امروز انجام نمی‌دهم', action: ownAct(CORE, 'MarkDay', day, false) }],
  }
}

function blocks({ rounds, restEx, restRound, warmup, main, finisher, cooldown }: CircuitDay): Child {
  return [
    warmup.length > 0 && block('۱. گرم‌کردن', rows(warmup)),
    block(
      `۲. مدار اصلی — ${persianDigits(rounds)} دور`,
      rows(main, warmup.length),
      `استراحت ${persianDigits(restEx)} ثانیه میان حرکات و ${persianDigits(restRound)} ثانیه میان دورها`,
    ),
    finisher &&
      block(
        '۳. تمرین تناوبی پایانی',
        list(
          finisher.items.map(
            ({ name }, i) => html`<li data-number="${persianDigits(i + 1)}"><b>${name}</b></li>`,
          ),
        ),
        `${persianDigits(finisher.work)} ثانیه فعالیت / ${persianDigits(finisher.rest)} ثانیه استراحت، ${persianDigits(finisher.rounds)} بازه`,
      ),
    cooldown.length > 0 && block(finisher ? '۴. سردکردن' : '۳. سردکردن', rows(cooldown)),
  ]
}

function trainingDay(session: CircuitDay): Partial<PageOptions> {
  const { day, typeFa, levelFa, week, sessionNo, sessions, estMin, why } = session
  return {
    title: `روز ${persianDigits(day)} — ${typeFa}`,
    body: [
      banner(
        html`سطح ${levelFa} • هفته ${persianDigits(week)} • جلسه ${persianDigits(sessionNo)} از ${persianDigits(sessions)} • <b>حدود ${persianDigits(estMin)} دقیقه</b>`,
      ),
      folded('دلیل طراحی این جلسه', bullets(why)),
      blocks(session),
      tickBox(
        'abEase',
        !!ops.state.abEase,
        'احساس خستگی یا کوفتگی بدن: نسخه سبک‌تر',
        on('change', 'abSetEase', self),
      ),
      html`<p class="note">● سختی حرکت از ۱ (بسیار آسان) تا ۵ (بسیار دشوار). برای هر حرکت دشوار در جلسه، گزینه «ساده‌تر کردن» را انتخاب کنید؛ جلسه‌های بعد نیز با همان سطح ادامه می‌یابد.</p>`,
    ],
    primary: { label: 'شروع جلسه', action: ownAct(CORE, 'StartPlay', day) },
  }
}

export function coreDay(session: CoreSession): Partial<PageOptions> {
  if (session.kind === 'train') return trainingDay(session)
  if (session.kind === 'active') return activeDay(session)
  const { day, why } = session
  return {
    title: `روز ${persianDigits(day)} — استراحت`,
    body: html`<p class="p2-p">${why[0]}</p>`,
    primary: { label: 'ثبت روز استراحت', action: ownAct(CORE, 'MarkDay', day, true) },
  }
}
