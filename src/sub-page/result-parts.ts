import './result-parts.css'
import { type Child, html, type Markup } from '../lib/html.ts'
import { percentBar, sportRow } from '../look/parts/sport-list.ts'

/** The parts that results are made of, in the colour of their section. */

/** A card with a line under its title that says what its rows are compared with. */
export const resultCard = (title: string, status: string, body: Child): Markup => html`
  <section class="u2s-card">
    <div><h2>${title}</h2>${status && html`<p class="note">${status}</p>`}</div>
    ${body}
  </section>`

/** A bar filled so far; with `middle` a line marks its centre. */
export const bar = (percent: number, middle = false): Markup =>
  html`<span class="u2s-bar ${middle && 'middle'}">${percentBar(percent)}</span>`

/** Says what the line in the middle of the bars stands for. */
export const middleKey = (text: string): Markup =>
  html`<p class="u2s-key"><i aria-hidden="true"></i>${text}</p>`

/** A sport or a group of them with its place, its percentage and a line that says why. */
export const fitRow = (rank: number, name: Child, pct: number, reason = ''): Markup =>
  sportRow({ name, pct, note: reason }, rank - 1, 'u2s-fit')
