import { isRecord } from '../../lib/record.ts'
import { dueItem, FALLBACK, PLAN_CACHE, PLAN_ENTRY, type ReminderPlan } from '../reminders/worker-plan.ts'
import { MAIN_PAGE } from './stored-site.ts'
import { worker } from './worker-events.ts'

async function readPlan(): Promise<Partial<ReminderPlan>> {
  try {
    const plan = await (await (await caches.open(PLAN_CACHE)).match(PLAN_ENTRY))?.json()
    return isRecord(plan) ? plan : {}
  } catch {
    return {}
  }
}

async function writePlan(plan: Partial<ReminderPlan>): Promise<void> {
  try {
    await (await caches.open(PLAN_CACHE)).put(PLAN_ENTRY, Response.json(plan))
  } catch {}
}

/** Shows the reminder that is due. The server's call says nothing about it, and must always lead to a message. */
export async function showDue(): Promise<void> {
  const plan = await readPlan()
  const now = Date.now()
  const due = Array.isArray(plan.items) ? dueItem(plan.items, now) : undefined
  if (due) {
    due.shown = now
    await writePlan(plan)
  }
  const { title, body } = { ...FALLBACK, ...plan.fallback, ...due }
  const icon = new URL('brand/zelu-icon-192.png', MAIN_PAGE).href
  await worker.registration.showNotification(title, {
    body,
    icon,
    badge: icon,
    tag: 'zelu-reminder',
    renotify: true,
    dir: plan.dir ?? 'rtl',
    lang: plan.lang ?? 'fa',
    data: { type: due?.type ?? '' },
  } as NotificationOptions)
}

/** Brings the app to the front, or opens it. */
export async function openApp({ data }: Notification): Promise<void> {
  for (const window of await worker.clients.matchAll({ type: 'window', includeUncontrolled: true })) {
    try {
      await window.focus()
      return
    } catch {}
  }
  await worker.clients.openWindow(`${MAIN_PAGE}?n=${encodeURIComponent(data?.type || 'r')}`)
}
