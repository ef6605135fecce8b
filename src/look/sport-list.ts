import './sport-list.css'
import { type Child, html, type Markup } from '../lib/html.ts'
import { clamp, persianDigits, round } from '../lib/number.ts'

/** The sports that a section suggests, best first, with a bar for each percentage. Bars take the section's colour. */

export interface SuggestedSport {
  name: Child
  /** 0 to 100. */
  pct: number
  /** Second line. */
  note?: string
}

export const percentBar = (percent: number): Markup =>
  html`<span class="pct-bar" aria-hidden="true"><i style="width:${clamp(percent, 0, 100)}%"></i></span>`

/** `place` counts from 0; `cls` are further classes. */
export const sportRow = ({ name, pct, note }: SuggestedSport, place: number, cls = ''): Markup => html`
  <li class="sport-row ${cls}">
    <span class="sport-rank">${persianDigits(place + 1)}</span>
    <span class="sport-name"><b>${name}</b>${note && html`<small>${note}</small>`}</span>
    <span class="sport-pct">${persianDigits(round(pct))}٪</span>
    ${percentBar(pct)}
  </li>`

export const sportList = (sports: readonly SuggestedSport[]): Markup =>
  html`<ol class="sport-list">${sports.map((sport, i) => sportRow(sport, i))}</ol>`
