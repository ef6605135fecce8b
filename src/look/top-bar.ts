import './top-bar.css'
import { act, actOn } from '../frame/actions.ts'
import { ops } from '../frame/ops.ts'
import { U2_TEXT } from '../i18n/shell-texts.ts'
import { html, type Markup, raw } from '../lib/html.ts'
import { personIcon } from './icons.ts'

/** Settings, with a dot while something there is unread. Support and reminders show and hide the dot later. */
function settingsButton({ icon }: { icon: Markup }): Markup {
  const unread = (ops.ZeluSupport?.unread() ?? 0) + (ops.ZeluNotify?.unread() ?? 0)
  return html`<button type="button" class="u2-round" aria-label="تنظیمات و پشتیبانی" ${actOn('ZeluSettings.open')}>${icon}<span class="u2-set-dot" ${raw(unread ? '' : 'hidden')}></span></button>`
}

/** Head of home and hubs. */
export function topBar(): Markup {
  const settings = ops.ZeluSettings
  return html`
    <header class="u2-top ${settings && 'u2-top3'}">
      ${settings && settingsButton(settings)}
      ${ops.u2BrandLockup()}
      <button type="button" class="u2-round" aria-label="${U2_TEXT.profile}" ${act('goProfileTab')}>${personIcon}</button>
    </header>`
}
