/*
 * Turns a status text into markup and moves the class show from part to part. The timer finds the
 * lines anew at each tick, so redrawn ones need no registration.
 */
import './status-line.css'
import { html, type Markup } from '../lib/html.ts'

/** The status of a programme. Several parts take turns in one line; one timer serves every line on the page. */

declare global {
  interface Window {
    __u2DhRotTimer?: number
  }
}

const PERIOD = 2000
const FADE = 400

export function statusLine(text: string): Markup {
  const parts = text.split(/\s*[·•|]\s*/).filter(Boolean)
  // Empty parts are dropped before the count, so "A · " stands still as A.
  if (parts.length < 2) return html`<span class="on">${parts}</span>`
  return html`<span class="on u2-dh-rot"><span class="visually-hidden">${text}</span>${parts.map(
    (part, i) => html`<span class="u2-dh-part ${i === 0 && 'show'}" aria-hidden="true">${part}</span>`,
  )}</span>`
}

function advance(line: Element): void {
  const parts = [...line.querySelectorAll('.u2-dh-part')]
  const current = parts.findIndex(part => part.classList.contains('show'))
  const old = parts[current]!
  // After the last part comes the first: with three parts, index 2 leads to 0.
  const next = parts[(current + 1) % parts.length]!
  old.classList.replace('show', 'out')
  next.classList.remove('out')
  next.classList.add('show')
  setTimeout(() => old.classList.remove('out'), FADE)
}

// Keeps a timer that is already running, as a second one would turn every line twice in a period.
window.__u2DhRotTimer ??= window.setInterval(() => {
  for (const line of document.querySelectorAll('.u2-dh-rot')) advance(line)
}, PERIOD)
