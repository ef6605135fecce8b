import { inApp } from './device-facts.ts'

declare global {
  interface Window {
    /** The offline worker, once it is ready. */
    ZeluSW?: ServiceWorkerRegistration
  }
}

/** The person looks at the first screen now; what is stored for later can wait. */
const WARM_UP_AFTER = 2500

/** Whether the browser allows an offline worker here. The Android app has its files already. */
export const mayHaveWorker = (): boolean =>
  !inApp &&
  'serviceWorker' in navigator &&
  (location.protocol === 'https:' || ['localhost', '127.0.0.1'].includes(location.hostname))

const pageLoaded = () =>
  new Promise<unknown>(done => {
    if (document.readyState === 'complete') done(null)
    else addEventListener('load', done, { once: true })
  })

/** Starts the offline worker and lets it store what the app needs without a network. Without it the app runs online. */
export async function startWorker(): Promise<void> {
  if (!mayHaveWorker()) return
  await pageLoaded()
  try {
    await navigator.serviceWorker.register('sw.js')
    const registration = await navigator.serviceWorker.ready
    window.ZeluSW = registration
    await new Promise(done => setTimeout(done, WARM_UP_AFTER))
    const urls = performance
      .getEntriesByType('resource')
      .map(({ name }) => name)
      .filter(name => name.startsWith(`${location.origin}/`))
    const worker = registration.active ?? navigator.serviceWorker.controller
    worker?.postMessage({ type: 'warm', urls })
  } catch {}
}
