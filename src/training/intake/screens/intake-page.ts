import './intake-page.css'
import { actOn } from '../../../frame/actions.ts'
import { type Child, html, type Markup, raw } from '../../../lib/html.ts'
import { persianDigits } from '../../../lib/number.ts'
import { type PageOptions, shell } from '../../../look/page/inner-page.ts'
import { optionalPicture, pictureFile } from '../../../look/pictures.ts'
import { type ProgrammeKey, programmeOf } from '../../frame/programme.ts'
import type { Option } from '../data/questions.ts'
import type { IntakeDraft, PageState } from '../engine/draft.ts'
import type { KnownAnswers } from '../engine/page-list.ts'
import { intakeIcon } from './drawings.ts'

/** What every page is drawn from. */
export interface View extends KnownAnswers {
  key: ProgrammeKey
  draft: IntakeDraft & { ti: PageState }
  pages: readonly string[]
  i: number
}

interface IntakePage extends Pick<PageOptions, 'primary' | 'links'> {
  title: string
  sub?: Child
  body: Child
  /** Every answer leads on by itself. */
  taps?: boolean
}

export const nameOf = (key: ProgrammeKey): string => programmeOf(key).name

/** One part for each page: done, half done, still to come. */
const progress = ({ pages, i }: View) =>
  pages.map((_, at) => html`<i class="${at < i ? 'done' : at === i && 'now'}"></i>`)

const TAP_NOTE = 'با انتخاب هر گزینه، پرسش بعد نمایش داده می‌شود.'

/** One question on a page of its own. */
export function intakePage(view: View, { title, sub, body, taps, ...foot }: IntakePage): Markup {
  const { key, pages, i } = view
  return shell({
    cls: taps ? 'ti-page ti-tap' : 'ti-page',
    back: actOn('TI.back', key),
    eyebrow: html`
      <span>استعدادپروری · ${nameOf(key)}</span>
      <span class="ti-count">${persianDigits(i + 1)} از ${persianDigits(pages.length)}</span>
      <span class="ti-steps" aria-hidden="true">${progress(view)}</span>`,
    title: html`<span class="ti-face">${optionalPicture(pictureFile('fit'))}</span><span>${title}</span>`,
    body: html`
      ${sub && html`<p class="ti-sub">${sub}</p>`}
      ${body}
      ${taps && html`<p class="ti-taps">${intakeIcon('hand')}${TAP_NOTE}</p>`}`,
    ...foot,
  })
}

/** The button that leads on from pages where a tap does not. */
export const continueButton = (
  operation: 'next' | 'go',
  key: ProgrammeKey,
  ready: boolean,
): PageOptions['primary'] => ({
  id: 'tiGo',
  label: 'ادامه',
  action: actOn(`TI.${operation}`, key),
  disabled: !ready,
})

export const pressed = (on: boolean): Markup => raw(`aria-pressed="${on}"`)

export const answerTile = (
  { label, small, icon }: Omit<Option, 'value'>,
  on: boolean,
  action: Markup,
  cls = '',
): Markup => html`
  <button type="button" class="ti-tile ${cls}" ${pressed(on)} ${action}>
    ${icon && intakeIcon(icon)}
    <span><b>${label}</b>${small && html`<small>${small}</small>`}</span>
  </button>`

/** Buttons that answer one question. */
export const answerTiles = (look: string, inner: Child): Markup =>
  html`<div class="ti-tiles ti-${look}">${inner}</div>`

export const noticeBox = (kind: 'danger' | 'warn' | 'good' | 'plain', inner: Child): Markup =>
  html`<p class="ti-box ti-${kind}">${inner}</p>`

/** A quiet way to change answers that are known already. */
export const editLink = (label: string, action: Markup, done = true): Markup =>
  html`<button type="button" class="ti-link" ${action}>${done && intakeIcon('ok')}<span>${label}</span></button>`
