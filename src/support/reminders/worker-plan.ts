/**
 * What the app leaves for the offline worker, so that it can show a reminder while the app is closed. The server only
 * knows when to wake the worker; the texts stay on the phone.
 */

export const PLAN_CACHE = 'zelu-notify'
export const PLAN_ENTRY = '/__plan'

/** What a reminder is about: an assessment to go on with, the report, training, or coming back. */
export type ReminderType = 'resume' | 'result' | 'train' | 'back'

export interface ReminderItem {
  id: string
  /** When it is due, in milliseconds since 1970. */
  at: number
  type: ReminderType
  title: string
  body: string
  /** When the worker showed it. */
  shown?: number
}

export interface ReminderPlan {
  /** In the order of their times. */
  items: ReminderItem[]
  lang: string
  dir: string
  /** Shown when the server wakes the worker and nothing is due: browsers insist on a message. */
  fallback: { title: string; body: string }
}

export const FALLBACK = { title: 'زلو', body: 'مسیر شما در زلو ادامه دارد.' }

const EARLY = 15 * 60_000
const LATE = 12 * 3_600_000

/** The reminder to show now: the first that has not been shown and is neither too early nor out of date. */
export const dueItem = (items: readonly ReminderItem[], now: number): ReminderItem | undefined =>
  items.find(({ at, shown }) => !shown && at <= now + EARLY && at > now - LATE)
