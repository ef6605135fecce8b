import { catchBackKey, onBackKey } from '../frame/back-key.ts'
import { closeLayer } from '../frame/layer.ts'
import { openQuestion } from './questions.ts'

/** What Back presses: the exit of a running test, or else the way out of the view or of the result. */
const CONTROLS = ['#stage:not([hidden]) .st-exit', '.brand-back', '.u2s-row2 > :last-child']

/** What the phone's Back button does now; null when it leaves the page. */
function answer(): (() => void) | null {
  const question = openQuestion()
  if (question) return () => closeLayer(question)
  const control = CONTROLS.map(name => document.querySelector<HTMLElement>(name)).find(found => found)
  return control ? () => control.click() : null
}

/** The phone's Back button closes a card, ends a running test, or goes one level up in the page. */
export function startPhoneBack(): void {
  onBackKey(answer)
  addEventListener('pageshow', catchBackKey)
}
