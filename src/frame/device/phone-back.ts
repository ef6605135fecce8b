import { U2_TEXT } from '../../i18n/shell-texts.ts'
import { html } from '../../lib/html.ts'
import { closeLayer, openLayer } from '../draw/layer.ts'
import { appElement, locked } from '../draw/router.ts'
import { ops, wrap } from '../ops.ts'
import { state } from '../state.ts'
import { catchBackKey, onBackKey, stopCatchingBackKey } from './back-key.ts'

function leave(): void {
  stopCatchingBackKey()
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

const stackedPage = () => (ops.ZeluPage.depth() ? ops.ZeluPage : null)

function backControl(): HTMLButtonElement | null {
  const control = appElement().querySelector<HTMLButtonElement>('.p2-back, .back-btn')
  return control?.disabled ? null : control
}

/** One line of the table: what it does with what it finds, or null when it finds nothing. */
const when =
  <T>(find: () => T | null | false, act: (found: T) => void) =>
  () => {
    const found = find()
    return found ? () => act(found) : null
  }

/** What Back does: the first line that applies. */
const STEPS = [
  when(
    () => document.querySelector('.ta-live'),
    () => ops.taLiveClose?.(),
  ),
  when(
    () => document.querySelector('.ta-scan'),
    // Takes the photo back, and with it an analysis that would not end.
    () => void ops.taRemovePhoto(),
  ),
  when(
    () => document.querySelector<HTMLElement>('.zl-exit-bg, .ti-shade, .u2-sheet-bg'),
    // A tap beside its card: what that means is the card's own business.
    layer => layer.click(),
  ),
  when(stackedPage, pages => pages.close()),
  when(() => state.screen === 'home', askToLeave),
  when(backControl, control => control.click()),
]

function answer(): (() => void) | null {
  // Nothing of the app may open under the login card; Back leaves, as anywhere else.
  if (locked()) return null
  for (const step of STEPS) {
    const act = step()
    if (act) return act
  }
  return ops.goHome
}

const arm = () => locked() || catchBackKey()

onBackKey(answer)
addEventListener('pageshow', arm)
wrap('render', render => () => {
  render()
  arm()
})
