import './layer.css'
import type { Markup } from '../../lib/html.ts'
import { successorOf } from './keep-focus.ts'

/**
 * Cards that lie over the page at the end of the body, where a redraw does not reach them. The keyboard stays inside
 * the card; Escape counts as a tap beside it.
 */

/** What had the focus before a card opened. */
const before = new WeakMap<Element, Element | null>()

function keepInside(layer: HTMLElement, event: KeyboardEvent): void {
  if (event.key === 'Escape') layer.click()
  if (event.key !== 'Tab') return
  const controls = [...layer.querySelectorAll<HTMLElement>('button, a[href], input, select, textarea')]
  const end = event.shiftKey ? controls[0] : controls.at(-1)
  if (document.activeElement !== end) return
  event.preventDefault()
  ;(event.shiftKey ? controls.at(-1) : controls[0])?.focus()
}

/** Puts a backdrop with its card on the page, with the focus on the first button. */
export function openLayer(markup: Markup): HTMLElement {
  document.body.insertAdjacentHTML('beforeend', markup.text.trim())
  const layer = document.body.lastElementChild as HTMLElement
  before.set(layer, document.activeElement)
  layer.addEventListener('keydown', event => keepInside(layer, event))
  // A long card is read from its beginning.
  layer.querySelector('button')?.focus({ preventScroll: true })
  return layer
}

export function closeLayer(layer: Element): void {
  const back = before.get(layer)
  layer.remove()
  // The screen beneath may have been drawn anew meanwhile.
  const now = back?.isConnected ? (back as HTMLElement) : back && successorOf(back, document)
  now?.focus({ preventScroll: true })
}
