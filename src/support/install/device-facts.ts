/** On what the app runs, as far as installing and reminders depend on it. */

const { userAgent, platform, maxTouchPoints } = navigator

/**
 * Inside the Android app, which brings the files along. Other apps, too, show web pages inside of them, and add their own
 * name.
 */
export const inApp = /ZeluApp|; wv\).* Chrome\/[\d.]+(?: Mobile)? Safari\/[\d.]+$/.test(userAgent)
/** iPads call themselves Macs, but no Mac has a touch screen. */
export const ios = /iPhone|iPad|iPod/.test(userAgent) || (platform === 'MacIntel' && maxTouchPoints > 1)
export const android = /Android/.test(userAgent)
/**
 * The browser that can put an app on the home screen, where this one cannot: the browsers inside of other apps never do,
 * and on an iPhone only Safari has always been able to.
 */
export const betterBrowser =
  ios && !/ Version\/[\d.]+ (?:Mobile\/\w+ )?Safari\//.test(userAgent)
    ? 'Safari'
    : // Some apps leave out the sign for such a browser, but Chrome itself names no other version before its own.
      !inApp && /; wv\)| Version\/[\d.]+ Chrome\//.test(userAgent)
      ? 'Chrome'
      : null

/** Opened from the home screen, without the browser around it. */
export const runsInstalled = (): boolean =>
  matchMedia('(display-mode: standalone)').matches ||
  (navigator as { standalone?: boolean }).standalone === true
