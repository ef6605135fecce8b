import type { NextStep } from '../next-step-rules.ts'
import { INBOX_SIZE, type InboxMessage, type ReminderSettings } from './stored-settings.ts'
import type { ReminderItem, ReminderType } from './worker-plan.ts'

/** Which reminders come when, if the person stays away from now on. */

const HOUR = 3_600_000
const WEEK = 7 * 24 * HOUR
const MONTH = 30 * 24 * HOUR
const LONGEST = 8
const A_WEEK_AT_MOST = 3

type Texts = [type: ReminderType, title: string, body: string]

/** The reminder of the step that is next for the person. */
export function firstReminder(kind: NextStep['kind'], section: string): Texts {
  switch (kind) {
    case 'resume':
      return [
        'resume',
        'ارزیابی نیمه‌تمام شما منتظر است',
        `ارزیابی «${section}» را از همان‌جا که مانده‌اید ادامه دهید.`,
      ]
    case 'start':
    case 'next':
      return ['resume', 'گام بعدی مسیر استعدادیابی', `ارزیابی «${section}» منتظر شماست.`]
    case 'report':
      return ['result', 'کارنامه استعدادیابی شما آماده است', 'ورزش‌های پیشنهادی را در زلو ببینید.']
    case 'dev':
      return [
        'train',
        'مسیر استعدادپروری را شروع کنید',
        'تمرین در منزل، باشگاه یا حرکات اصلاحی؛ یکی را انتخاب کنید.',
      ]
    default:
      return ['train', 'وقت تمرین امروز است', 'برنامه تمرینی شما در زلو آماده است.']
  }
}

const COMEBACKS: Array<[day: number, title: string, body: string]> = [
  [7, 'دلمان برایتان تنگ شده است', 'مسیر شما در زلو همان‌جاست که رها کردید.'],
  [14, 'هنوز می‌توانید ادامه دهید', 'پیشرفت شما ذخیره مانده است؛ با یک لمس برگردید.'],
  [30, 'آخرین یادآوری زلو', 'هر وقت برگردید همه‌چیز سر جای خودش است. دیگر یادآوری نمی‌فرستیم.'],
]

/** So many days from now, at the full hour of the phone's own clock. */
export function slot(now: number, days: number, hour: number): number {
  const day = new Date(now)
  return new Date(day.getFullYear(), day.getMonth(), day.getDate() + days, hour).getTime()
}

const sameDay = (a: number, b: number) => new Date(a).toDateString() === new Date(b).toDateString()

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
    if (!types[type] || taken.some(time => sameDay(time, at)) || week.length >= A_WEEK_AT_MOST) continue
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
