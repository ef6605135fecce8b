import { catchBackKey, onBackKey } from '../frame/device/back-key.ts'
import { closeLayer } from '../frame/draw/layer.ts'
import { ops } from '../frame/ops.ts'
import { openQuestion } from './confirm-card.ts'

/** What Back presses: the exit of a running test, or else the way out of the view or of the result. */
const CONTROLS = ['#stage:not([hidden]) .st-exit', '.brand-back', '.u2s-row2 > :last-child']

/** What the phone's Back button does now, from what lies on top downwards; null when it leaves the page. */
function answer(): (() => void) | null {
  const question = openQuestion()
  if (question) return () => closeLayer(question)
  if (ops.ZeluPage?.depth()) {
    const sheet = document.querySelector<HTMLElement>('.u2-sheet-bg')
    return () => (sheet ? sheet.click() : ops.ZeluPage.close())
  }
  const control = CONTROLS.map(name => document.querySelector<HTMLElement>(name)).find(found => found)
  return control ? () => control.click() : null
}

/** The phone's Back button closes a card, ends a running test, or goes one level up in the page. */
export function startPhoneBack(): void {
  onBackKey(answer)
  addEventListener('pageshow', catchBackKey)
}
