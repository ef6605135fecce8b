import './sport-choice.css'
import { about } from '../../i18n/about.ts'
import { type Child, html, type Markup, raw } from '../../lib/html.ts'
import { SPORTS } from '../../scoring/sports.ts'

/** Choosing a sport to train for: the suggested ones as large rows, all others from one list. */

export interface SuggestedSport {
  name: string
  /** Why it is suggested. */
  notes?: readonly string[]
  on: boolean
  action: Markup
}

export const suggestedSports = (sports: readonly SuggestedSport[]): Markup => html`
  <ul class="tp-sports">${sports.map(
    ({ name, notes, on, action }) => html`
      <li><button type="button" class="tp-sport" aria-pressed="${String(on)}" ${action}>
        <b>${name}</b>
        ${notes && html`<span>${notes.map(note => html`<small>${note}</small>`)}</span>`}
        <i aria-hidden="true">${on && '✓'}</i>
      </button></li>`,
  )}</ul>`

type Named = { id: string; name: string }

export interface AllSports {
  chosen?: string
  /** Stands before the families of the catalogue. */
  first?: { label: string; entries: readonly Named[] }
  /** Runs with the id of a sport, or '' for none. */
  onChange: Markup
}

export function allSports({ chosen, first, onChange }: AllSports): Markup {
  const families = [...new Set(SPORTS.map(({ family }) => family))].map(label => ({
    label,
    entries: SPORTS.filter(({ family }) => family === label) as readonly Named[],
  }))
  return html`
    <select class="select-input" aria-label="انتخاب رشته" ${onChange}>
      <option value="">انتخاب رشته…</option>
      ${[...(first ? [first] : []), ...families].map(
        ({ label, entries }) =>
          html`<optgroup label="${about('انتخاب رشته', label)}">${entries.map(({ id, name }) => html`<option value="${id}" ${raw(id === chosen ? 'selected' : '')}>${name}</option>`)}</optgroup>`,
      )}
    </select>`
}

/** At the end of a card that opens the choice. */
export const changeLink: Child = html`<span class="tp-change">تغییر <i class="onward">‹</i></span>`
