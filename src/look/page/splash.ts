/**
 * The splash that covers a page until its first screen stands, and again while the next page is on its way. It joins
 * the brand in `window.ZELU`.
 */

import { wantsStillness } from '../stillness.ts'
import { BRAND } from './brand.ts'

declare global {
  interface Window {
    ZELU: typeof ZELU
  }
}

/** A held splash waits for its release, but no longer than this after the page began to load. */
const HOLD_AT_MOST = 30_000
const RETRY = 500
const FADE = 320

let bootTime = 0
/** True once a hide has begun; it makes late and repeated attempts harmless. */
let hidden = false

const escaped = (text: string) => text.replace(/[&<>"]/g, sign => `&#${sign.charCodeAt(0)};`)
const splash = () => document.getElementById('zlSplash')
/** A phone number or mail address opens another app and leaves the page standing. */
const opensAnApp = () => /^(?:tel|mailto|sms):/.test(document.activeElement?.getAttribute('href') ?? '')

export const ZELU = Object.assign(BRAND, {
  /** While this is set, the splash stays until `releaseSplash`. */
  holdSplash: false,

  splashHTML(sub?: string): string {
    const { video, poster } = ZELU.loading
    return (
      `<div id="zlSplash" class="zl-splash" role="status" aria-live="polite" aria-label="${ZELU.name} در حال بارگذاری">` +
      `<div class="zl-stage" aria-hidden="true"><video class="zl-loop" ${wantsStillness() ? '' : 'autoplay '}muted loop playsinline preload="auto" disablepictureinpicture poster="${poster}"><source src="${video}" type="video/mp4"></video></div>` +
      (ZELU.logoHasText ? '' : `<div class="zl-splash-name">${ZELU.name}</div>`) +
      `<div class="zl-splash-tag">${escaped(sub ?? ZELU.tagline)}</div></div>`
    )
  },

  /** Puts the splash where the page is being parsed; only the first script of the body calls it. */
  writeSplash(sub?: string): void {
    document.body?.insertAdjacentHTML('beforeend', ZELU.splashHTML(sub))
  },

  /** One attempt to take the splash away. */
  hideSplash(): void {
    const element = splash()
    if (!element || hidden) return
    if (ZELU.holdSplash && Date.now() - bootTime < HOLD_AT_MOST) {
      setTimeout(ZELU.hideSplash, RETRY)
      return
    }
    hidden = true
    element.classList.add('zl-out')
    setTimeout(() => element.remove(), FADE)
  },

  releaseSplash(): void {
    ZELU.holdSplash = false
    ZELU.hideSplash()
  },

  /** Covers the page again while another one is on its way; gives it back when that one does not come. */
  showSplash(sub?: string): void {
    const element = splash()
    hidden = false
    if (element) {
      element.classList.remove('zl-out')
      return
    }
    ZELU.writeSplash(sub)
    setTimeout(ZELU.hideSplash, 8000)
  },
})

/** Starts the clock of the splash; runs once, when the page begins to load. */
export function startSplash(): void {
  bootTime = Date.now()
  const afterTwoFrames = () => requestAnimationFrame(() => requestAnimationFrame(ZELU.hideSplash))
  if (document.readyState === 'loading') document.addEventListener('DOMContentLoaded', afterTwoFrames)
  else afterTwoFrames()
  setTimeout(ZELU.hideSplash, 6000)
  // Before the next page has answered; iPhones tell of it only when it has.
  for (const leaving of ['beforeunload', 'pagehide'])
    addEventListener(leaving, () => {
      if (!opensAnApp()) ZELU.showSplash()
    })
  addEventListener('pageshow', event => {
    if (!event.persisted) return
    hidden = false
    ZELU.hideSplash()
  })
}
