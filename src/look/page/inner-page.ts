import './inner-page.css'
import { act } from '../../frame/actions.ts'
import { inSecondFrame } from '../../frame/draw/second-frame.ts'
import { install, ops } from '../../frame/ops.ts'
import type { SectionKey } from '../../frame/sections.ts'
import { U2P_TEXT } from '../../i18n/page-texts.ts'
import { type Child, html, type Markup, raw } from '../../lib/html.ts'
import { round } from '../../lib/number.ts'
import { backIcon } from '../icons.ts'

/** The one frame of all inner pages: header, title, progress, hero card, body, and a footer with the main button. */

export interface PageLink {
  label: string
  /** Made by `act`, as all actions here. */
  action: Markup
  danger?: boolean
  disabled?: boolean
}

export interface PageOptions {
  /** Further classes of the screen. */
  cls?: string
  /** Shows the short button to the home screen. */
  home?: boolean
  /** Null on the few pages that only their own buttons lead out of. */
  back: Markup | null
  /** Where it leads, for those who don't see it. */
  backLabel?: string
  eyebrow?: Child
  title: Child
  progress?: readonly [step: number, of: number]
  /** `media` is the picture; without one the mascot stands there. */
  hero?: { t: Child; s?: Child; media?: Markup } | null
  body?: Child
  /** Further cards that begin below the first view; the footer then ends the page instead of staying in view. */
  more?: Child
  primary?: { label: string; action: Markup; id?: string; disabled?: boolean } | null
  links?: readonly (PageLink | null | undefined | false)[]
  /** Stands beside the links, and stays in view with them. */
  beside?: Child
}

declare module '../../frame/ops.ts' {
  interface Ops {
    u2pShell: typeof shell
    u2pCard: typeof card
  }
}

const ROSETTE = raw(
  `<svg class="p2-rosette" viewBox="0 0 100 100" fill="none" stroke="currentColor" stroke-width="0.7" aria-hidden="true"><circle cx="50" cy="50" r="46"/><circle cx="50" cy="50" r="8"/>${Array.from(
    { length: 12 },
    (_, i) => `<ellipse cx="50" cy="50" rx="13" ry="44" transform="rotate(${15 * i} 50 50)"/>`,
  ).join('')}</svg>`,
)

/** The round button that leads out of a page; phone Back presses it too. */
const roundBack = (action: Markup, label: string = U2P_TEXT.back): Markup =>
  html`<button type="button" class="u2-round p2-back" aria-label="${label}" ${action}>${backIcon}</button>`

const progressBar = ([step, of]: readonly [number, number]) =>
  html`<div class="p2-prog" aria-hidden="true"><i style="width:${Math.max(4, round((100 * step) / of))}%"></i></div>`

const heroCard = ({ t, s, media }: NonNullable<PageOptions['hero']>) => html`
  <div class="p2-hero">
    <div class="p2-hero-text"><b>${t}</b>${s ? html`<span>${s}</span>` : ''}</div>
    <div class="p2-disc">${inSecondFrame(html`${ROSETTE}<div class="p2-media">${media ?? ops.taMascotSVG?.() ?? ops.mascotSVG()}</div>`)}</div>
  </div>`

const link = ({ label, action, danger, disabled }: PageLink) =>
  html`<button type="button" class="p2-link ${danger ? 'danger' : ''}" ${action} ${raw(disabled ? 'disabled' : '')}>${label}</button>`

export const linkRow = (links: readonly PageLink[]): Markup =>
  html`<div class="p2-links">${links.map(link)}</div>`

function footer({ primary, links = [], beside }: PageOptions): Markup | null {
  const shown = links.filter(entry => !!entry)
  if (!primary && !shown.length) return null
  return html`
    <div class="p2-foot">
      ${
        primary &&
        html`<button type="button" class="btn-primary p2-primary" ${primary.id ? html`id="${primary.id}"` : ''} ${primary.action} ${primary.disabled ? raw('disabled') : ''}>${primary.label}</button>`
      }
      ${shown.length ? linkRow(shown) : ''}
      ${beside}
    </div>`
}

/** One framed page. */
export const shell = (page: PageOptions): Markup => html`
  <div class="screen fade-in p2 ${page.more && 'p2-result'} ${page.cls}">
    <header class="p2-top">
      ${ops.u2BrandLockup()}
      <div class="p2-top-buttons">
        ${page.home && html`<button type="button" class="p2-home" ${act('goHome')}>${U2P_TEXT.homeShort}</button>`}
        ${page.back && roundBack(page.back, page.backLabel)}
      </div>
    </header>
    ${page.eyebrow ? html`<p class="p2-eyebrow">${page.eyebrow}</p>` : ''}
    <h1 class="p2-title">${page.title}</h1>
    ${page.progress && progressBar(page.progress)}
    ${page.hero && heroCard(page.hero)}
    ${page.body}
    ${page.more ? inSecondFrame([page.more, footer(page)]) : footer(page)}
  </div>`

/** A card of the page body. */
export const card = (title: string, inner: Child, cls = ''): Markup =>
  html`<section class="p2-card ${cls}">${title ? html`<h2 class="p2-card-t">${title}</h2>` : ''}${inner}</section>`

/** The main button at the end of a section: the next section that is not done, or the report. */
export const nextPrimary = (section: SectionKey): { label: string; action: Markup } => ({
  label: ops.u2NextLabel(section),
  action: act('u2GoNext', section),
})

/** The links at the end of a section. The report is left out when the main button opens it already. */
export const endLinks = (section: SectionKey, redo: PageLink): PageLink[] => [
  redo,
  ...(ops.u2NextMod(section) ? [{ label: U2P_TEXT.taSumReport, action: act('enterReport') }] : []),
  { label: U2P_TEXT.home, action: act('goHome') },
]

install({ u2pShell: shell, u2pCard: card })
