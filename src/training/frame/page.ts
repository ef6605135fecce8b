import './page.css'
import { act } from '../../frame/actions.ts'
import { U2P_TEXT } from '../../i18n/page-texts.ts'
import { type Child, html, type Markup, raw } from '../../lib/html.ts'
import { type PageLink, type PageOptions, shell } from '../../look/page/inner-page.ts'
import { actGoTo, ownAct } from './glue.ts'
import type { Programme } from './programme.ts'

/** A screen of a programme in the frame of all inner pages. */
export const programmePage = (
  programme: Programme,
  page: Partial<PageOptions> & Pick<PageOptions, 'title'>,
): Markup => shell({ back: null, eyebrow: programme.name, ...page, cls: `tp-page ${page.cls ?? ''}` })

/** Back to the month. */
export const toMonth = (programme: Programme): Pick<PageOptions, 'back' | 'backLabel'> => ({
  back: actGoTo(programme, 'home'),
  backLabel: 'برنامه',
})

/** Out of the programme: to the app's home, or to the hub of all programmes. */
export const actOut = ({ key, out }: Pick<Programme, 'key' | 'out'>): Markup =>
  out.screen === 'home' ? act('goHome') : ownAct({ key }, 'Go', out.screen)

export const outOf = (programme: Programme): Pick<PageOptions, 'back' | 'backLabel'> => ({
  back: actOut(programme),
  backLabel: programme.out.label,
})

/** The card with the mascot. */
export const hero = (title: string): NonNullable<PageOptions['hero']> => ({ t: title, s: U2P_TEXT.devHeroS })

export const button = ({ label, action }: PageLink, kind: 'primary' | 'secondary' | 'ghost'): Markup =>
  html`<button type="button" class="btn-${kind}" ${action}>${label}</button>`

/** A notice; with an action it is a button. */
export const banner = (text: Child, kind: 'warn' | 'good' | '' = '', action?: Markup): Markup =>
  action
    ? html`<button type="button" class="tp-banner ${kind}" ${action}>${text}</button>`
    : html`<div class="tp-banner ${kind}">${text}</div>`

/** What only some want to read. */
export const folded = (title: Child, inner: Child, cls = ''): Markup =>
  html`<details class="tp-fold ${cls}"><summary>${title}</summary><div>${inner}</div></details>`

export const bullets = (lines: readonly (string | Markup)[]): Markup =>
  html`<ul class="tp-lines">${lines.map(line => html`<li>${line}</li>`)}</ul>`

/** Rows with a number before them. */
export const numbered = (rows: readonly (string | Markup)[]): Markup =>
  html`<ol class="tp-rows">${rows.map(row => html`<li>${row}</li>`)}</ol>`

export const checked = (on: unknown): Markup => raw(on ? 'checked' : '')
