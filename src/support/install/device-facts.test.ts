/*
 * Checks what device-facts.ts concludes from the browser's navigator: whether the page runs inside
 * the Android app, and which browser to name as the better one, null where none is named. Each row
 * of the table is a user agent with the two expected results.
 */
import { afterEach, expect, test, vi } from 'vitest'

/**
 * The bracket stays open: VIEW goes on inside it with the web view's mark 'wv', while the rows for
 * browsers close it at once.
 */
const ANDROID = 'Mozilla/5.0 (Linux; Android 14; SM-S918B'
const KIT = 'AppleWebKit/537.36 (KHTML, like Gecko)'
const VIEW = `${ANDROID} Build/UP1A; wv) ${KIT} Version/4.0 Chrome/131.0.0.0 Mobile`
const IPHONE =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko)'
/**
 * Safari on an iPad can present itself as a Mac, so these rows differ from a real Mac only by the
 * touch points stubbed below.
 */
const MAC = 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15 (KHTML, like Gecko)'

afterEach(() => vi.unstubAllGlobals())

// biome-ignore format: table
test.each([
  ['the Android app', `${VIEW} Safari/537.36 ZeluApp/1.2`, 'app', null],
  ['the Android app without its name', `${VIEW} Safari/537.36`, 'app', null],
  ['Instagram', `${VIEW} Safari/537.36 Instagram 350.0.0.40 Android (34/14; 450dpi; samsung; SM-S918B)`, 'web', 'Chrome'],
  ['Facebook', `${VIEW} Safari/537.36 [FB_IAB/FB4A;FBAV/490.0.0.63.82;]`, 'web', 'Chrome'],
  ['TikTok', `${VIEW} Safari/537.36 trill_370104 BytedanceWebview/d8a21c6`, 'web', 'Chrome'],
  ['Line', `${VIEW} Safari/537.36 Line/14.19.1/IAB`, 'web', 'Chrome'],
  ['an app with its name in the middle', `${VIEW} Other/5 Safari/537.36`, 'web', 'Chrome'],
  ['Telegram', `${ANDROID}) ${KIT} Version/4.0 Chrome/131.0.0.0 Mobile Safari/537.36 Telegram-Android/11.5.3`, 'web', 'Chrome'],
  ['Chrome', `${ANDROID}) ${KIT} Chrome/131.0.0.0 Mobile Safari/537.36`, 'web', null],
  ['Samsung Internet', `${ANDROID}) ${KIT} SamsungBrowser/27.0 Chrome/125.0.0.0 Mobile Safari/537.36`, 'web', null],
  ['Safari', `${IPHONE} Version/17.4 Mobile/15E148 Safari/604.1`, 'web', null],
  ['Chrome on an iPhone', `${IPHONE} CriOS/131.0.6778.73 Mobile/15E148 Safari/604.1`, 'web', 'Safari'],
  ['Edge on an iPhone', `${IPHONE} Version/17.0 EdgiOS/131.0 Mobile/15E148 Safari/605.1.15`, 'web', 'Safari'],
  ['Google on an iPhone', `${IPHONE} GSA/345.0 Mobile/15E148 Safari/604.1`, 'web', 'Safari'],
  ['Instagram on an iPhone', `${IPHONE} Mobile/15E148 Instagram 350.0`, 'web', 'Safari'],
  ['Snapchat on an iPhone', `${IPHONE} Version/17.4 Mobile/15E148 Snapchat/12.84 (like Safari/8618.1, panda)`, 'web', 'Safari'],
  ['Safari on an iPad', `${MAC} Version/17.4 Safari/605.1.15`, 'web', null],
  ['another app on an iPad', MAC, 'web', 'Safari'],
])('%s', async (_, userAgent, place, browser) => {
  vi.stubGlobal('navigator', { userAgent, platform: 'MacIntel', maxTouchPoints: userAgent.startsWith(MAC) ? 5 : 0 })
  // The module exports finished values, not functions. Without the reset, later rows would get the
  // values of the first; the import has to come after the stub for the same reason.
  vi.resetModules()
  const { inApp, betterBrowser } = await import('./device-facts.ts')
  expect([inApp ? 'app' : 'web', betterBrowser]).toEqual([place, browser])
})
