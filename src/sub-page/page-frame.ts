/**
 * The frame of the two pages of their own (cognitive tests with mind training, questionnaires).
 *
 *   startSubPage({ CogEngine, … }, redraw)                     once, first: actions, clips, phone Back
 *   if (!consentDecided('cog') || !profileReady('cog')) return   the page leaves, and comes back afterwards
 *   showPage('home', { back: act('backToHub'), body: introCard('…', '…') })
 *   showPage('results', { result: { subtitle: '…', next, report, others, home }, body })
 *
 * A view has a round back button, which phone Back presses too; a result has its ways on in the footer instead. Beside
 * this file stand the ways back to the main page, questions to the person, the rows that say who takes a test, the
 * parts of results, and the stores of sessions and collected data.
 */
import '../look/page/shell.css'
import '../look/page/inner-page.css'
import './page-frame.css'
import { drawFromHeading, redrawKeepingFocus } from '../frame/draw/keep-focus.ts'
import { type Child, html, type Markup, raw } from '../lib/html.ts'
import { backIcon } from '../look/icons.ts'
import { optionalPicture } from '../look/pictures.ts'
import { sectionPicture, U2S_TEXT } from './texts.ts'

/** A button of a result page. */
export interface WayOn {
  label: string
  /** Made by `act`, as all actions here. */
  action: Markup
  disabled?: boolean
}

export interface ResultPage {
  subtitle: string
  /** The next section that is not done. */
  next?: WayOn | null
  report?: WayOn | null
  /** The last one leads back to where the result was opened; phone Back presses it, too. */
  others?: readonly WayOn[]
  /** Leads to the main page. */
  home?: Markup | null
  /** Says why a button is still closed. */
  note?: string | null | false
}

export type SubPage = { body: Child } & (
  | { back: Markup; result?: undefined }
  | { result: ResultPage; back?: undefined }
)

const picture = () => html`<span class="u2s-av">${optionalPicture(sectionPicture())}</span>`

const HOME_SHORT = 'صفحه اصلی'

function headerBar({ back, result }: SubPage): Markup {
  const { logo, logoHasText, name } = window.ZELU
  const brand = html`<span class="zl-lockup">${optionalPicture(logo.onLight, 'zl-logo zl-brand-logo', name)}${
    logoHasText ? '' : html`<b class="brand-name">${name}</b>`
  }</span>`
  if (!result)
    return html`
      <header class="brand">${brand}
        <button type="button" class="brand-back u2-round" aria-label="${U2S_TEXT.back}" ${back}>${backIcon}</button>
      </header>`
  const others = result.next || result.report || result.others?.length
  return html`
    <header class="brand">${brand}
      <span class="brand-sub">${result.subtitle}</span>
      ${result.home && others && html`<button type="button" class="u2s-home p2-home" ${result.home}>${HOME_SHORT}</button>`}
    </header>`
}

const wayOn = ({ label, action, disabled }: WayOn, look: string, mark = '') =>
  html`<button type="button" class="cta ${look}" ${raw(mark)} ${action} ${raw(disabled ? 'disabled' : '')}>${label}</button>`

/** One main button, which stays in view, and the others below it in pairs. */
function footer({ next, report, others = [], home, note }: ResultPage): Markup {
  const rest = next && report ? [report, ...others] : [...others]
  const main = next ?? report ?? (home ? null : rest.shift())
  return html`
    <footer class="u2s-foot">
      ${main && html`<div class="u2s-main">${wayOn(main, 'btn-primary', next ? 'data-next-assessment' : '')}</div>`}
      ${rest.length ? html`<div class="u2s-row2">${rest.map(way => wayOn(way, 'btn-secondary'))}</div>` : ''}
      ${note && html`<p class="note">${note}</p>`}
      ${home && wayOn({ label: `بازگشت به ${HOME_SHORT}`, action: home }, 'btn-secondary')}
    </footer>`
}

/** The head of a view: what it is about, with the picture of the section beside its title. */
export const introCard = (title: string, text: Child = ''): Markup => html`
  <p class="u2s-eyebrow p2-eyebrow">${U2S_TEXT.eyebrow}</p>
  <section class="hero u2s-hero">${picture()}<h1>${title}</h1>${text}</section>`

/** The head of a card that explains a test, with the picture of the section. */
export const instructionHead = (
  [title, text]: readonly [title: string, text: string] = [U2S_TEXT.instrT, U2S_TEXT.instrS],
): Markup =>
  html`<div class="u2s-hero u2s-instr-hero">${picture()}<p><b>${title}</b><span>${text}</span></p></div>`

/** What to do, step by step. */
export const stepCard = (steps: readonly string[]): Markup =>
  html`<div class="u2s-card"><h2>${U2S_TEXT.how}</h2><ol>${steps.map(step => html`<li>${step}</li>`)}</ol></div>`

let shown = ''

/** Draws a view. The same one drawn again stays where the person was in it. */
export function showPage(view: string, page: SubPage): void {
  const app = document.getElementById('app')!
  const redraw = view === shown
  shown = view
  app.classList.toggle('still', redraw)
  const keepUp = redraw ? redrawKeepingFocus : drawFromHeading
  keepUp(app, () => {
    app.innerHTML = html`
      <div class="screen fade-in u2s-page">
        ${headerBar(page)}
        ${page.body}
        ${page.result && footer(page.result)}
      </div>`.text
  })
  if (!redraw) app.scrollTop = 0
}
