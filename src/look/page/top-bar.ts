import './top-bar.css'
import { act, actOn } from '../../frame/actions.ts'
import { ops } from '../../frame/ops.ts'
import { U2_TEXT } from '../../i18n/shell-texts.ts'
import { html, type Markup } from '../../lib/html.ts'
import { personIcon, settingsIcon } from '../icons.ts'

/** Whether an answer of the support or a reminder waits to be read. */
const unread = () => Boolean(ops.ZeluSupport?.unread() || ops.ZeluNotify?.unread())

/** Sets the dot of the settings button anew, after what is unread has changed. */
export function showUnread(): void {
  for (const dot of document.querySelectorAll<HTMLElement>('.u2-set-dot')) dot.hidden = !unread()
}

/** Head of home and hubs. */
export const topBar = (): Markup => html`
  <header class="u2-top u2-top3">
    <button type="button" class="u2-round" aria-label="تنظیمات و پشتیبانی" ${actOn('ZeluSettings.open')}>${settingsIcon}<span class="u2-set-dot" ${!unread() && html`hidden`}></span></button>
    ${ops.u2BrandLockup()}
    <button type="button" class="u2-round" aria-label="${U2_TEXT.profile}" ${act('goProfileTab')}>${personIcon}</button>
  </header>`
