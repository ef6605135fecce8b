import './row-list.css'
import { type Child, html, type Markup } from '../../lib/html.ts'
import { onwardIcon } from '../icons.ts'

/** A row of a `p2-rowlist` that leads on, with a line under its name. */
export const settingsRow = (label: string, line: Child, action: Markup, cls = ''): Markup => html`
  <button type="button" class="p2-row ${cls}" ${action}>
    <span><b>${label}</b>${line && html`<small>${line}</small>`}</span><span class="chev">${onwardIcon}</span>
  </button>`
