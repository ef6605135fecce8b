/** On what the app runs, as far as installing and reminders depend on it. */

const { userAgent, platform, maxTouchPoints } = navigator

/** Inside the Android app, which brings the files along. */
export const inApp = /ZeluApp|; wv\)/.test(userAgent)
/** iPads call themselves Macs, but no Mac has a touch screen. */
export const ios = /iPhone|iPad|iPod/.test(userAgent) || (platform === 'MacIntel' && maxTouchPoints > 1)
export const android = /Android/.test(userAgent)
/** On an iPhone, only Safari has always been able to put an app on the home screen. */
export const otherIosBrowser = ios && /CriOS|FxiOS|EdgiOS/.test(userAgent)

/** Opened from the home screen, without the browser around it. */
export const runsInstalled = (): boolean =>
  matchMedia('(display-mode: standalone)').matches ||
  (navigator as { standalone?: boolean }).standalone === true
