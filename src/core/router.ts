import { html } from '../lib/html.ts'
import { act } from './actions.ts'
import { install, ops } from './ops.ts'
import { QUIZ, ruleFor, type ScreenRule } from './screens.ts'
import { state } from './state.ts'

declare module './ops.ts' {
  interface Ops {
    /** Draws the screen that `state.screen` names. */
    render(): void
    renderBottomNav(): void
    /** Takes source citations out of the texts of a drawn programme screen. */
    uiStripRefsIn?(container: Element): void
  }
}

export const appElement = (): HTMLElement => document.getElementById('app')!

/** While the login card covers the app nothing is drawn, so that typing stays quick. */
export const locked = (): boolean => document.documentElement.classList.contains('zelu-locked')

/** Stands in for a screen whose module does not exist yet. */
const placeholder = (title: string) => html`
  <div class="screen center">
    <button type="button" class="back-btn" ${act('goHome')}>‹ بازگشت</button>
    <h1>${title}</h1>
    <p class="subtitle">این بخش به‌زودی آماده می‌شود.</p>
  </div>`

function draw(rule: ScreenRule): void {
  const app = appElement()
  const operation = ops[rule.draw]
  app.innerHTML = (operation ? operation() : placeholder(rule.title)).text
  if (!operation) return
  if (rule.stripCitations) ops.uiStripRefsIn?.(app)
  if (rule.mount) ops[rule.mount]?.()
}

install({
  render() {
    if (locked()) return
    ops.dropAbandonedEdit()
    const rule = ruleFor(String(state.screen))
    document.body.classList.toggle('hide-decor', rule === QUIZ)
    draw(rule)
    ops.renderBottomNav()
  },

  // The second layer of the shell replaces this one; until it is there, no bar is shown.
  renderBottomNav() {},
})
