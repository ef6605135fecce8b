import { ops } from '../../frame/ops.ts'
import { SECTIONS } from '../../frame/sections.ts'

const MAX_AGENT = 180

function platform(): string {
  if (/ZeluApp|; wv\)/.test(navigator.userAgent)) return 'android-app'
  const fromHomeScreen = (navigator as { standalone?: boolean }).standalone === true
  return fromHomeScreen || matchMedia('(display-mode: standalone)').matches ? 'installed-web' : 'browser'
}

/** The finished sections; nothing when that cannot be told. */
function done(): { done?: string } {
  try {
    const states = ops.rpStatus!()
    return { done: SECTIONS.filter(section => states[section].state === 'done').join(',') || '-' }
  } catch {
    return {}
  }
}

/** What helps the support to understand a message: where the person is and what they use. */
export const context = (screen: string) => ({
  lang: window.ZeluI18n.lang,
  screen,
  platform: platform(),
  ua: navigator.userAgent.slice(0, MAX_AGENT),
  ...done(),
  app_version: window.ZELU.VERSION,
})
