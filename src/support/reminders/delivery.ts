import { browserStore } from '../../account/device-store.ts'
import { readSession } from '../../account/session.ts'
import { apiBase, settings } from '../../frame/settings.ts'
import type { Json } from '../../lib/record.ts'
import { requestKept } from '../../lib/request.ts'
import { inApp, ios, runsInstalled } from '../install/device-facts.ts'
import { mayHaveWorker } from '../install/start-worker.ts'
import { FALLBACK, PLAN_CACHE, PLAN_ENTRY, type ReminderItem, type ReminderPlan } from './worker-plan.ts'

/** The ways in which a reminder reaches the person: the Android app shows it itself, browsers get a push. */

declare global {
  interface Window {
    /** Put there by the Android app. */
    ZeluNative?: { notify?: unknown; granted?: boolean; asked?: boolean }
  }
}

export type Channel = 'native' | 'old-app' | 'web' | 'ios-install' | 'none'

export function channel(): Channel {
  if (window.ZeluNative?.notify) return 'native'
  if (inApp) return 'old-app'
  if ('Notification' in window && 'PushManager' in window && mayHaveWorker()) return 'web'
  return ios && !runsInstalled() ? 'ios-install' : 'none'
}

export const usable = (): boolean => ['native', 'web'].includes(channel())

export function blocked(): boolean {
  const native = window.ZeluNative
  if (channel() === 'web') return Notification.permission === 'denied'
  return channel() === 'native' && native?.granted === false && native.asked === true
}

export function allowed(): boolean {
  if (channel() === 'web') return Notification.permission === 'granted'
  return channel() === 'native' && window.ZeluNative?.granted !== false
}

/** The Android app listens to the page's text prompts; false when the message could not be given. */
export function tellApp(message: 'zelu:notify' | 'zelu:notify-ask', items?: ReminderItem[]): boolean {
  try {
    window.prompt(message, items ? JSON.stringify({ items }) : '')
    return true
  } catch {
    return false
  }
}

async function call(path: string, body?: unknown): Promise<Json> {
  const token = readSession(browserStore)?.token
  if (!token) return { ok: false }
  const method = body === undefined ? 'GET' : 'POST'
  const headers = { Authorization: `Bearer ${token}` }
  try {
    return (await requestKept(apiBase() + settings.pushPrefix + path, { method, headers, body })).body
  } catch {
    return { ok: false }
  }
}

const fromBase64url = (text: string) =>
  Uint8Array.from(atob(text.replaceAll('-', '+').replaceAll('_', '/')), sign => sign.charCodeAt(0))

const pushManager = async () => (window.ZeluSW ?? (await navigator.serviceWorker.ready)).pushManager

/** Lets the server wake the offline worker; fails without the server's key. */
export async function subscribe(): Promise<void> {
  const manager = await pushManager()
  if (await manager.getSubscription()) return
  const { ok, key } = await call('/key')
  if (ok !== true || typeof key !== 'string') throw new Error('no key')
  await manager.subscribe({ userVisibleOnly: true, applicationServerKey: fromBase64url(key) })
}

/** Leaves the reminders for the offline worker; the server only learns when to wake it. */
async function storePlan(items: ReminderItem[]): Promise<void> {
  const { lang, dir } = document.documentElement
  const { tr } = window.ZeluI18n
  const plan: ReminderPlan = {
    items,
    lang: lang || 'fa',
    dir: dir || 'rtl',
    fallback: { title: tr(FALLBACK.title), body: tr(FALLBACK.body) },
  }
  try {
    await (await caches.open(PLAN_CACHE)).put(PLAN_ENTRY, Response.json(plan))
  } catch {}
}

let delivered = ''

/** After a change of switches or hour the next chain goes out even when it is the same. */
export const forgetDelivered = (): void => {
  delivered = ''
}

/** Hands the reminders over; an empty list cancels the earlier ones. */
export async function deliver(items: ReminderItem[]): Promise<void> {
  const signature = JSON.stringify(items.map(({ at, title }) => [at, title]))
  if (signature === delivered) return
  delivered = signature
  if (channel() === 'native') tellApp('zelu:notify', items)
  if (channel() !== 'web') return
  await storePlan(items)
  try {
    const subscription = await (await pushManager()).getSubscription()
    const times = items.map(({ at }) => Math.round(at / 1000))
    if (subscription) await call('/plan', { endpoint: subscription.endpoint, times })
  } catch {}
}

/** Ends what `subscribe` began, and leaves the worker nothing to show. */
export async function endDelivery(): Promise<void> {
  if (channel() === 'native') tellApp('zelu:notify', [])
  if (channel() !== 'web') return
  try {
    const subscription = await (await pushManager()).getSubscription()
    if (subscription) {
      void call('/unsubscribe', { endpoint: subscription.endpoint })
      await subscription.unsubscribe()
    }
  } catch {}
  await storePlan([])
}
