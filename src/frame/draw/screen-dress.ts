import './screen-dress.css'
import { html } from '../../lib/html.ts'
import { ops } from '../ops.ts'
import { state } from '../state.ts'
import { editsFromProfile, type ScreenRule } from './screens.ts'

/** What every screen of the main page carries besides its own content. */

/** Sessions and tests need the whole height. */
const FULL_HEIGHT = /-(?:play|test)$/

const keepsOwnLook = (rule: ScreenRule): boolean =>
  rule.ownLook ?? (rule.id === 'profileEdit' && !editsFromProfile())

/** Logo and name above a screen without a header of its own; its back button moves up beside them. */
function addHeader(app: Element): void {
  const screen = app.querySelector(':scope > .screen:not(.p2)')
  if (!screen || screen.querySelector(':scope > .u2-brandbar')) return
  const back = screen.querySelector(':scope > .back-btn')
  screen.insertAdjacentHTML('afterbegin', html`<div class="u2-brandbar">${ops.u2BrandLockup()}</div>`.text)
  if (back) screen.firstElementChild!.append(back)
}

/** Marks the page for the style sheets and completes a drawn screen. */
export function dressScreen(app: Element, rule: ScreenRule): void {
  const own = keepsOwnLook(rule)
  const { classList, dataset } = document.body
  classList.toggle('ui2', !own)
  classList.toggle('ui2-lite', own)
  dataset.screen = String(state.screen)
  if (own) return
  if (!rule.bare && !FULL_HEIGHT.test(state.screen)) addHeader(app)
}
