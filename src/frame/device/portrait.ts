/**
 * Keeps phones upright: asks the platform to lock the screen, and covers a sideways phone with a card that asks to
 * turn it. It runs in the head of each page and stands alone there.
 */

declare global {
  interface Window {
    ZeluUX: typeof ZeluUX
  }
}

const TEXTS = {
  fa: { title: 'لطفاً گوشی را عمودی نگه دارید.', text: 'زلو برای استفاده در حالت عمودی طراحی شده است.' },
  en: { title: 'Please hold your phone upright.', text: 'ZELU is designed to be used in portrait mode.' },
  ar: { title: 'يُرجى إمساك الهاتف بشكل عمودي.', text: 'صُمّم زلو للاستخدام في الوضع العمودي.' },
}

/** What the platform says about screen and window; a missing value is undefined. */
export interface Reading {
  screen: { width: number; height: number }
  window: { width: number; height: number }
  /** Such as "landscape-primary". */
  orientation?: string
  /** Turn of the screen in degrees. */
  angle?: number
  /** The window is wider than high, by the style sheet's measure. */
  wide: boolean
}

/** Tablets and computers may be held as one likes. */
export const isPhone = ({ screen, window }: Reading): boolean =>
  Math.min(screen.width || window.width, screen.height || window.height) < 600

/** The phone itself counts, not only the window: an open keyboard makes an upright window wide. */
export function isSideways({ window, orientation, angle, wide }: Reading): boolean {
  if (window.width > 0 && window.height > 0 && window.width <= window.height) return false
  if (orientation) return orientation.startsWith('landscape')
  if (angle !== undefined) return Math.abs(angle) === 90
  return wide
}

const read = (): Reading => ({
  screen: { width: screen.width, height: screen.height },
  window: { width: innerWidth, height: innerHeight },
  orientation: screen.orientation?.type,
  angle: window.orientation,
  wide: matchMedia('(orientation: landscape)').matches,
})

const inFullscreen = () =>
  Boolean(
    document.fullscreenElement ??
      (document as Document & { webkitFullscreenElement?: Element }).webkitFullscreenElement,
  )

/** Fullscreen pictures and the guided camera may be used sideways. */
const exempt = () => inFullscreen() || document.querySelector('.ta-live') !== null

const ICON =
  '<svg viewBox="0 0 24 24" aria-hidden="true" fill="none" stroke="currentColor" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round"><rect x="7" y="2.5" width="10" height="19" rx="2.2"/><path d="M11 18.5h2"/></svg>'

let card: HTMLElement | null = null

function makeCard(): HTMLElement {
  const { lang } = window.ZeluI18n
  const { title, text } = TEXTS[lang]
  const element = document.createElement('div')
  element.className = 'zl-rotate'
  element.setAttribute('role', 'alertdialog')
  element.setAttribute('aria-live', 'assertive')
  element.setAttribute('aria-label', title)
  element.setAttribute('data-no-i18n', '')
  element.dir = lang === 'en' ? 'ltr' : 'rtl'
  element.innerHTML = `${ICON}<b>${title}</b><span>${text}</span>`
  document.body.append(element)
  return element
}

/** Refused or unknown in most browsers; the card stands in for it. */
function lockUpright(): void {
  const orientation = screen.orientation as
    | (ScreenOrientation & { lock?(to: string): Promise<void> })
    | undefined
  orientation?.lock?.('portrait').catch(() => {})
}

export const ZeluUX = {
  VERSION: '1.0.1',

  /** Shows or hides the card, as the phone is held now. */
  check(): void {
    if (!document.body) return
    const now = read()
    const wanted = isPhone(now) && isSideways(now) && !exempt()
    if (wanted) card ??= makeCard()
    card?.classList.toggle('on', wanted)
    document.documentElement.classList.toggle('zl-landscape', wanted)
  },
}

function start(): void {
  const { check } = ZeluUX
  lockUpright()
  check()
  screen.orientation?.addEventListener?.('change', check)
  addEventListener('orientationchange', () => setTimeout(check, 60))
  addEventListener('resize', check)
  for (const kind of ['fullscreenchange', 'webkitfullscreenchange'])
    document.addEventListener(kind, () => {
      lockUpright()
      check()
    })
  // The guided camera opens and closes without any resize.
  new MutationObserver(() => {
    if (isSideways(read())) check()
  }).observe(document.body, { childList: true })
}

/** Runs once; the card and its rules need the body. */
export function startPortraitGuard(): void {
  if (document.readyState === 'loading') document.addEventListener('DOMContentLoaded', start)
  else start()
}
