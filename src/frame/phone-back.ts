import { U2_TEXT } from '../i18n/shell-texts.ts'
import { html } from '../lib/html.ts'
import { closeLayer, openLayer } from './layer.ts'
import { ops, wrap } from './ops.ts'
import { appElement, locked } from './router.ts'
import { state } from './state.ts'

/**
 * The phone's Back button goes one step back inside the app. One entry of the history stands in front of the page to
 * catch it; every press puts a new one there.
 */
const ENTRY = { zelu: 1 }
let armed = false
let leaving = false

function arm(): void {
  if (armed || locked() || document.readyState !== 'complete') return
  armed = true
  // A reloaded page stands on its entry already.
  if (history.state?.zelu !== ENTRY.zelu) history.pushState(ENTRY, '')
}

function leave(): void {
  leaving = true
  history.back()
  // Where the platform refuses, the next Back leaves the page.
  setTimeout(() => window.close(), 300)
}

function askToLeave(): void {
  const dialog = openLayer(html`
    <div class="zl-exit-bg">
      <div class="zl-exit" role="alertdialog" aria-modal="true" aria-labelledby="zlExitT">
        <h2 id="zlExitT">${U2_TEXT.exitT}</h2>
        <div>
          <button type="button" class="btn-primary" value="stay">${U2_TEXT.exitNo}</button>
          <button type="button" class="btn-secondary" value="leave">${U2_TEXT.exitYes}</button>
        </div>
      </div>
    </div>`)
  dialog.addEventListener('click', ({ target }) => {
    const { value } = target as HTMLButtonElement
    if (target !== dialog && !value) return
    closeLayer(dialog)
    if (value === 'leave') leave()
  })
}

const exitDialog = () => document.querySelector('.zl-exit-bg')
const stackedPage = () => (ops.ZeluPage?.depth() ? ops.ZeluPage : null)

function backControl(): HTMLButtonElement | null {
  const control = appElement().querySelector<HTMLButtonElement>('.p2-back, .back-btn')
  return control?.disabled ? null : control
}

/** One line of the table: does its work with what it finds, and tells whether it found anything. */
const when =
  <T>(find: () => T | null | false, act: (found: T) => void) =>
  (): boolean => {
    const found = find()
    if (found) act(found)
    return !!found
  }

/** What Back does: the first line that applies. */
const STEPS = [
  when(
    () => document.querySelector('.ta-live'),
    () => ops.taLiveClose?.(),
  ),
  when(
    () => state.screen === 'home' && !stackedPage(),
    () => {
      const dialog = exitDialog()
      if (dialog) closeLayer(dialog)
      else askToLeave()
    },
  ),
  when(
    () => document.querySelector<HTMLElement>('.zl-exit-bg, .ti-shade, .u2-sheet-bg'),
    // A tap beside its card: what that means is the card's own business.
    layer => layer.click(),
  ),
  when(stackedPage, pages => pages.close()),
  when(backControl, control => control.click()),
  when(
    () => true,
    () => ops.goHome(),
  ),
]

addEventListener('popstate', () => {
  if (leaving) return
  if (locked()) {
    // Nothing of the app may open under the login card; Back leaves, as anywhere else.
    armed = false
    history.back()
    return
  }
  history.pushState(ENTRY, '')
  STEPS.some(step => step())
})

addEventListener('load', arm)
wrap('render', render => () => {
  render()
  arm()
})
