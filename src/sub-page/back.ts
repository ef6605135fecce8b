import { catchBackKey, onBackKey } from '../frame/back-key.ts'
import { closeLayer } from '../frame/layer.ts'
import { openQuestion } from './questions.ts'

/** What the phone's Back button does now; null when it leaves the page. */
function answer(): (() => void) | null {
  const question = openQuestion()
  if (question) return () => closeLayer(question)
  const control = document.querySelector<HTMLElement>('#stage:not([hidden]) .st-exit, .brand-back')
  return control && (() => control.click())
}

/** The phone's Back button closes a card, ends a running test, or goes one level up in the page. */
export function startPhoneBack(): void {
  onBackKey(answer)
  addEventListener('pageshow', catchBackKey)
}
