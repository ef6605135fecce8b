import { sameDate } from '../../lib/same-date.ts'
import { INBOX_SIZE, type InboxMessage, type ReminderSettings } from './stored-settings.ts'
import { COMEBACKS, type Texts } from './texts.ts'
import type { ReminderItem } from './worker-plan.ts'

/** Which reminders come when, if the person stays away from now on. */

const HOUR = 3_600_000
const WEEK = 7 * 24 * HOUR
const MONTH = 30 * 24 * HOUR
const LONGEST = 8
const A_WEEK_AT_MOST = 3

/** So many days from now, at the full hour of the phone's own clock. */
export function slot(now: number, days: number, hour: number): number {
  const day = new Date(now)
  return new Date(day.getFullYear(), day.getMonth(), day.getDate() + days, hour).getTime()
}

/** The reminders of the next step come before the first comeback. */
const LATEST_FIRST = 4

/**
 * At most one reminder a day and three in any seven days, those that have already come included. `fits` tells whether
 * the next step can be taken at a time; the first reminder of it waits for that.
 */
export function buildChain(
  { types, fired }: Pick<ReminderSettings, 'types' | 'fired'>,
  hour: number,
  now: number,
  next: Texts | null,
  fits: (time: number) => boolean = () => true,
): ReminderItem[] {
  let first = slot(now, 1, hour) - now >= 20 * HOUR ? 1 : 2
  while (first <= LATEST_FIRST && !fits(slot(now, first, hour))) first++
  const days = [first, first + 2].filter(day => first <= LATEST_FIRST && fits(slot(now, day, hour)))
  const candidates: Array<[day: number, ...Texts]> = [
    ...(next ? days.map((day): [number, ...Texts] => [day, ...next]) : []),
    ...COMEBACKS.map(([day, title, body]): [number, ...Texts] => [day, 'back', title, body]),
  ]
  const taken = fired.filter(time => time > now - WEEK)
  const chain: ReminderItem[] = []
  for (const [day, type, title, body] of candidates) {
    const at = slot(now, day, hour)
    const week = taken.filter(time => time > at - WEEK && time <= at)
    if (!types[type] || taken.some(time => sameDate(time, at)) || week.length >= A_WEEK_AT_MOST) continue
    taken.push(at)
    chain.push({ id: `r${at}`, at, type, title, body })
  }
  return chain.slice(0, LONGEST)
}

/** Reminders whose time has passed become read messages, and count for how many may come now. */
export function settlePassed({ plan, fired, inbox }: ReminderSettings, now: number) {
  const passed = plan.filter(({ at }) => at <= now)
  const known = new Set(inbox.map(({ id }) => id))
  const messages = passed
    .filter(({ id }) => !known.has(id))
    .map(({ id, at, type, title, body }): InboxMessage => ({ id, type, title, body, ts: at, read: true }))
  return {
    fired: [...fired, ...passed.map(({ at }) => at)].filter(at => at > now - MONTH),
    inbox: [...messages.reverse(), ...inbox].slice(0, INBOX_SIZE),
    plan: plan.filter(({ at }) => at > now),
  }
}
