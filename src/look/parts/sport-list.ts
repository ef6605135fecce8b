import './sport-list.css'
import { inSecondFrame } from '../../frame/draw/second-frame.ts'
import { type Child, html, type Markup } from '../../lib/html.ts'
import { clamp, persianDigits, round } from '../../lib/number.ts'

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

/** No first view holds more of them. */
const IN_VIEW = 8

export function sportList(sports: readonly SuggestedSport[]): Markup {
  const rows = sports.map((sport, i) => sportRow(sport, i))
  return html`<ol class="sport-list">${rows.slice(0, IN_VIEW)}${inSecondFrame(rows.slice(IN_VIEW))}</ol>`
}
