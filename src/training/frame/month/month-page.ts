import './month-page.css'
import { inSecondFrame } from '../../../frame/draw/second-frame.ts'
import { state } from '../../../frame/state.ts'
import { type Child, html, type Markup } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import { othersTrain } from '../../../person/own-records.ts'
import { personHere } from '../../../person/person-here.ts'
import { levelOf } from '../../engine/levels.ts'
import type { ProgrammeRecord } from '../../engine/programme-engine.ts'
import { actGoTo, field, type Glue, keep, own, ownAct } from '../glue.ts'
import { banner, button, outOf, programmePage } from '../page.ts'
import type { Programme } from '../programme.ts'
import { bringUpToDate } from '../record/today.ts'
import { calendarGrid, THIRTY } from './calendar.ts'
import { isFinished, levelTiles, levelToCome, openLevel } from './level-tiles.ts'

/** The month of a programme: levels, plan, calendar, and the one thing to do today. */

function calendar(programme: Programme, record: ProgrammeRecord, today: number | null): Markup {
  const { engine, home } = programme
  return calendarGrid(
    THIRTY.map(day => {
      const kind = engine.dayKind(day, record)
      const ended = record.doneDays[day]
      const words = home.kinds[kind]
      const due = day === today
      const trained = kind === 'train' && ended === 'done'
      const mark = trained ? '✓' : (kind === 'train' && due && home.dueMark) || (words?.mark ?? '')
      return {
        day,
        kind,
        ended,
        mark,
        word: words?.word,
        open: due ? ownAct(programme, 'OpenDay', day) : null,
        future: !ended && !due && (today === null || day > today),
      }
    }),
  )
}

function legend({ home }: Programme): Markup | null {
  const entries = Object.values(home.kinds).filter(words => words?.legend)
  return entries.length
    ? html`<p class="tp-legend">${entries.map(words => html`<span>${words!.mark.length <= 2 && words!.mark} ${words!.legend}</span>`)}</p>`
    : null
}

const recordsLink = (programme: Programme) => ({
  label: programme.home.records,
  action: actGoTo(programme, 'records'),
})

/** After day 30: the next level, or the check that opens it. */
function end(programme: Programme, record: ProgrammeRecord): Child {
  const { engine, home } = programme
  const open = openLevel(programme, record)
  const next = levelToCome(programme, record)
  const name = (level: typeof next) => level && engine.LEVEL_FA[level]
  return [
    banner(
      `۳۰ روز سطح ${name(levelOf(record))} به پایان رسید. نتایج در بخش «${home.records}» قابل‌مشاهده است.${open ? ` سطح ${name(open)} برای شما فعال شده است.` : ''}`,
      'good',
    ),
    html`<div class="tp-today">
      ${button(
        open
          ? { label: `شروع سطح ${name(open)}`, action: actGoTo(programme, 'level') }
          : { label: home.check(name(next)), action: ownAct(programme, 'CheckUnlock') },
        'primary',
      )}
      ${button(recordsLink(programme), 'secondary')}
    </div>`,
  ]
}

function todayButton(programme: Programme, record: ProgrammeRecord, day: number): Child {
  const { engine, home } = programme
  const word = home.kinds[engine.dayKind(day, record)]?.word
  const label = word ? `روز ${persianDigits(day)} • ${word}` : `شروع روز ${persianDigits(day)}`
  return html`<div class="tp-today">
    ${button({ label, action: ownAct(programme, 'OpenDay', day) }, 'primary')}
    ${home.recordsBeside && button(recordsLink(programme), 'secondary')}
  </div>`
}

/** In a family that shares a phone everybody sees at once whose plan this is. */
const withName = (about: Child): Child =>
  othersTrain(personHere())
    ? html`${about} • <span data-no-i18n data-latin>${state.profile.name}</span>`
    : about

export const homeGlue = (programme: Programme): Partial<Glue> => ({
  Home() {
    const record = own(programme, 'Prog')()
    if (!record) return own(programme, 'Welcome')()
    const { home } = programme
    const { day, notice } = bringUpToDate(programme, record, own(programme, 'Now')())
    own(programme, 'SaveProg')()
    const message = field(programme, 'Toast')
    keep(programme, { Toast: null })
    const finished = isFinished(record)
    const blocks = {
      message: () => message && banner(message, 'good'),
      notice: () => notice && banner(notice, 'warn'),
      plan: () => own(programme, 'PlanCardHTML')(record),
    }
    return programmePage(programme, {
      ...outOf(programme),
      cls: 'tp-month',
      eyebrow: withName(home.eyebrow?.(record) ?? programme.name),
      title: home.title,
      body: [
        levelTiles(programme, record),
        inSecondFrame([
          home.blocks.map(block => (typeof block === 'function' ? block(record) : blocks[block]())),
          calendar(programme, record, finished ? null : day),
          legend(programme),
          finished ? end(programme, record) : todayButton(programme, record, day),
          html`<p class="note">${home.advice(record.cfg.age)}</p>`,
        ]),
      ],
      links: [{ label: home.edit, action: ownAct(programme, 'StartIntake') }],
    })
  },
})
