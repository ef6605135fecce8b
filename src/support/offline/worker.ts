import { MODEL_CACHE } from '../../body/photo/model-cache.ts'
import { isRecord } from '../../lib/record.ts'
import { PLAN_CACHE } from '../reminders/worker-plan.ts'
import { routeOf } from './routing.ts'
import { openApp, showDue } from './show-reminder.ts'
import { answerAsset, answerModel, answerPage, SITE_CACHE, storeAhead } from './stored-site.ts'
import { worker } from './worker-events.ts'

/**
 * The offline worker: opens the app without a network and on a slow one, and shows the reminders that the app has
 * planned. It never touches what people record; that stands in the browser's store.
 */

/** A release with `false` removes the worker, with all it has stored, from every phone that loads it. */
const ENABLED: boolean = true

async function removeEverything(): Promise<void> {
  for (const name of await caches.keys()) await caches.delete(name)
  await worker.registration.unregister()
}

async function takeOver(): Promise<void> {
  for (const name of await caches.keys())
    if (![SITE_CACHE, PLAN_CACHE, MODEL_CACHE].includes(name)) await caches.delete(name)
  await worker.clients.claim()
}

export function startWorker(): void {
  // Nothing of an older worker is worth waiting for: the files of a release say themselves that they belong together.
  worker.addEventListener('install', event => event.waitUntil(worker.skipWaiting()))
  worker.addEventListener('activate', event => event.waitUntil(ENABLED ? takeOver() : removeEverything()))
  worker.addEventListener('notificationclick', event => {
    event.notification.close()
    event.waitUntil(openApp(event.notification))
  })
  if (!ENABLED) return
  worker.addEventListener('fetch', event => {
    const answer = { page: answerPage, asset: answerAsset, model: answerModel, none: null }[
      routeOf(event.request, worker.location) ?? 'none'
    ]
    if (answer) event.respondWith(answer(event.request, work => event.waitUntil(work)))
  })
  worker.addEventListener('message', event => {
    const { data } = event
    if (isRecord(data) && data.type === 'warm' && Array.isArray(data.urls))
      event.waitUntil(storeAhead(data.urls.filter(address => typeof address === 'string')))
  })
  worker.addEventListener('push', event => event.waitUntil(showDue()))
}
