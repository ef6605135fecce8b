import './records.css'
import { type Child, html, type Markup } from '../../../lib/html.ts'
import { isRecord } from '../../../lib/record.ts'
import type { Better } from '../../engine/compared-tests.ts'
import { LEVEL_ORDER, levelOf } from '../../engine/levels.ts'
import type { ProgrammeRecord } from '../../engine/programme-engine.ts'
import { type Glue, own } from '../glue.ts'
import { actOut, banner, outOf, programmePage } from '../page.ts'
import type { Programme } from '../programme.ts'
import { actEnter } from '../record/entry.ts'
import { shortNumber } from '../words.ts'

/** What somebody has achieved in a programme. */

/** Labels with their values. */
export const panel = (rows: readonly (readonly [label: Child, value: Child])[]): Markup =>
  html`<dl class="tp-panel">${rows.map(([label, value]) => html`<div><dt>${label}</dt><dd>${value}</dd></div>`)}</dl>`

/** A number and its unit stay on one line, and so does a day at the top of its column. */
const isShort = (cell: Child): boolean => typeof cell === 'string' && cell.length < 16

export const table = (columns: readonly string[], rows: readonly (readonly Child[])[]): Markup => html`
  <table class="tp-table">
    <thead><tr>${columns.map(column => html`<th scope="col" class="${isShort(column) && 'short'}">${column}</th>`)}</tr></thead>
    <tbody>${rows.map(
      ([first, ...rest]) =>
        html`<tr><th scope="row">${first}</th>${rest.map(cell => html`<td class="${isShort(cell) && 'short'}">${cell}</td>`)}</tr>`,
    )}</tbody>
  </table>`

/** A change with its sign, which stands before the number also in a text from right to left. */
export function signed(change: number | null | undefined, suffix = ''): Markup {
  if (change === null || change === undefined) return html`—`
  const sign = change < 0 ? '−' : change > 0 ? '+' : ''
  return html`<bdi dir="ltr">${sign}${shortNumber(Math.abs(change))}${suffix}</bdi>`
}

export function betterOrWorse(better: Better, worse: string): Child {
  if (better === null) return '—'
  if (better === 0) return 'بدون تغییر'
  return better > 0 ? html`<span class="tp-rise">بهبود ▲</span>` : html`<span class="tp-fall">${worse}</span>`
}

export const UNTESTED = 'آزمون روز ۱ هنوز انجام نشده است.'

type Tests = ProgrammeRecord['tests']

function pastLevels({ engine, records }: Programme, record: ProgrammeRecord): Child[] {
  const archive = record.archive ?? {}
  return Object.keys(archive).flatMap(key => {
    const level = LEVEL_ORDER.find(name => name === key)
    const past = level && archive[level]
    if (!isRecord(past)) return []
    const tests = past.tests as Tests | undefined
    return [
      html`<h2 class="tp-level">سطح ${engine.LEVEL_FA[level!]} (تکمیل‌شده)</h2>`,
      tests?.d1 ? records.tests(tests, false) : records.untested && banner(records.untested),
    ]
  })
}

export const recordsGlue = (programme: Programme): Partial<Glue> => ({
  Records() {
    const { records, engine } = programme
    const record = own(programme, 'Prog')()
    if (!record)
      return programmePage(programme, {
        title: 'رکوردی ثبت نشده است.',
        primary: { label: records.begin, action: actEnter(programme) },
        links: [{ label: records.leave, action: actOut(programme) }],
      })
    return programmePage(programme, {
      ...outOf(programme),
      title: records.title,
      body: [
        panel(records.rows(record)),
        records.more?.(record),
        pastLevels(programme, record),
        html`<h2 class="tp-level">سطح ${engine.LEVEL_FA[levelOf(record)]} (فعلی)</h2>`,
        record.tests?.d1 ? records.tests(record.tests, true) : banner(UNTESTED),
      ],
      primary: { label: 'رفتن به برنامه', action: actEnter(programme) },
    })
  },
})
