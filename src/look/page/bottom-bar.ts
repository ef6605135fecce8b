/*
 * Keeps the bottom navigation in step with the screen that was just drawn. The rule of the screen
 * names a tab or none; from that follow the visibility of the bar, a class on the app element and
 * the marked button. The buttons are built once and reused until a screen without a tab empties
 * the bar.
 */
import './bottom-bar.css'
import { act } from '../../frame/actions.ts'
import { appElement } from '../../frame/draw/router.ts'
import { editsFromProfile, ruleFor } from '../../frame/draw/screens.ts'
import { install, ops } from '../../frame/ops.ts'
import { state } from '../../frame/state.ts'
import { U2_TEXT } from '../../i18n/shell-texts.ts'
import { html } from '../../lib/html.ts'
import { dumbbellIcon, houseIcon, starIcon } from '../icons.ts'

declare module '../../frame/ops.ts' {
  interface Ops {
    /** Shows or hides the navigation; runs after every draw. */
    renderBottomNav(): void
  }
}

const buttons = () =>
  [
    ['home', act('goHome'), houseIcon, U2_TEXT.navHome],
    ['talent', act('u2GoTalentHub'), starIcon, U2_TEXT.navTalent],
    ['dev', act('enterTalentHub'), dumbbellIcon, U2_TEXT.navDev],
  ].map(
    ([tab, action, icon, label]) =>
      html`<button type="button" class="nav-btn" data-tab="${tab}" ${action}><span class="nav-icon">${icon}</span>${label}</button>`,
  )

install({
  renderBottomNav() {
    ops.mountMascotCanvases()
    // The fallback counts only when the rule has no tab. No button carries `profile`, so the bar
    // then shows with none marked.
    const { tab = editsFromProfile() ? 'profile' : undefined } = ruleFor(state.screen)
    const bar = document.getElementById('bottomNav')!
    bar.classList.toggle('visible', !!tab)
    appElement().classList.toggle('with-nav', !!tab)
    if (!tab) {
      bar.replaceChildren()
      return
    }
    // The buttons stay: whoever has just used one keeps the focus on it.
    if (!bar.firstChild) bar.innerHTML = html`${buttons()}`.text
    // Goes through all buttons, so the one marked before loses its mark.
    for (const button of bar.querySelectorAll<HTMLElement>('.nav-btn')) {
      const current = button.dataset.tab === tab
      button.classList.toggle('active', current)
      if (current) button.setAttribute('aria-current', 'page')
      else button.removeAttribute('aria-current')
    }
    if (state.screen === 'gy-hub') requestAnimationFrame(() => ops.u2DhFit())
  },
})
