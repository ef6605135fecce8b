import { describe, expect, test, vi } from 'vitest'
import { KEYS } from '../../frame/stored-keys.ts'
import { mulberry32, uniform } from '../../lib/random.ts'
import { useMemoryStore } from '../../testing/memory-store.ts'
import { buildChain, settlePassed, slot } from './schedule.ts'
import { changeReminders, REMINDER_TYPES, readReminders } from './stored-settings.ts'
import { firstReminder } from './texts.ts'
import { readUsage, track, type UsageLog, withEvent } from './usage-log.ts'
import { usualHour } from './usual-hour.ts'
import { dueItem } from './worker-plan.ts'

const DAY = 86_400_000
const types = { resume: true, result: true, train: true, back: true }
const next = firstReminder('next', 'روان‌سنجی')
const at = (hour: number) => new Date(2027, 4, 10, hour).getTime()

/** Days from now on which a reminder comes. */
const days = (now: number, hour: number, fired: number[] = [], wanted = types) =>
  buildChain({ types: wanted, fired }, hour, now, next).map(item => {
    expect(new Date(item.at).getHours()).toBe(hour)
    return Math.round((item.at - slot(now, 0, hour)) / DAY)
  })

test('reminders come after a day away, one a day and three a week at most', () => {
  const now = at(10)
  expect(days(now, 19)).toEqual([1, 3, 7, 14, 30])
  expect(days(at(22), 9), 'less than 20 hours away').toEqual([2, 4, 7, 14, 30])
  expect(days(now, 19, [now - DAY, now - 2 * DAY, now - 3 * DAY])).toEqual([7, 14, 30])
  expect(days(now, 19, [], { ...types, back: false })).toEqual([1, 3])
  expect(days(now, 19, [], { ...types, resume: false })).toEqual([7, 14, 30])
  expect(buildChain({ types, fired: [] }, 19, now, null)).toHaveLength(3)
})

test('a reminder of the next step comes when it can be taken', () => {
  const now = at(10)
  const daysOf = (...open: number[]) => {
    const fits = (time: number) => open.includes(Math.round((time - slot(now, 0, 19)) / DAY))
    return buildChain({ types, fired: [] }, 19, now, next, fits)
      .filter(({ type }) => type === 'resume')
      .map(item => Math.round((item.at - slot(now, 0, 19)) / DAY))
  }
  expect(daysOf(2, 3, 4, 5)).toEqual([2, 4])
  expect(daysOf(1)).toEqual([1])
  expect(daysOf(4, 5, 6)).toEqual([4, 6])
  expect(daysOf()).toEqual([])
})

describe('the usual hour', () => {
  const settings = { hour: 18, hourMode: 'auto', autoHour: 7, autoN: 3 } as Parameters<typeof usualHour>[0]
  const now = at(12)
  const opened = (...hours: number[]): UsageLog =>
    hours.reduce<UsageLog>((log, hour, i) => withEvent(log, 'open', at(hour) - (9 - i) * DAY), {
      ev: [],
      sent: 0,
    })

  test.each([
    ['chosen by hand', { hourMode: 'manual' }, opened(8, 8, 8), 18],
    ['known to the server', {}, opened(8, 8, 8), 7],
    ['the server knows too little', { autoN: 2 }, opened(8, 8, 9), 8],
    ['the last visit, with too little history', { autoN: 2 }, opened(8, 21), 21],
    ['nothing known', { autoHour: null }, opened(), 18],
  ])('%s', (_name, change, log, hour) => {
    expect(usualHour({ ...settings, ...change } as typeof settings, log, now)).toBe(hour)
  })

  test('the log keeps one event a visit and 150 in all', () => {
    const open = (log: UsageLog, minutes: number) => withEvent(log, 'open', now + minutes * 60_000)
    const visit = open({ ev: [], sent: 0 }, 0)
    expect(open(visit, 20).ev).toHaveLength(1)
    let log = { ...open(visit, 31), sent: 2 }
    expect(log.ev).toHaveLength(2)
    for (let i = 0; i < 149; i++) log = { ...log, ...withEvent(log, 'done', now) }
    expect([log.ev.length, log.sent, log.ev[0]!.t]).toEqual([150, 1, now / 1000 + 31 * 60])
  })
})

test('however somebody uses the app over months, a day brings one reminder and a week three at most', () => {
  const HOUR = 3_600_000
  for (let seed = 1; seed <= 40; seed++) {
    const random = mulberry32(seed)
    const whole = (below: number) => Math.floor(uniform(0, below, random))
    // Some come every few hours, others stay away for weeks.
    const away = uniform(1, 300, random)
    let settings = { ...readReminders(), on: true }
    let log: UsageLog = { ev: [], sent: 0 }
    let now = at(10)
    const came: number[] = []
    while (now < at(10) + 200 * DAY) {
      const left = now
      now += random() ** 2 * away * HOUR
      const due = settings.plan.filter(item => item.at <= now).map(item => item.at)
      for (const time of due) expect(time - left).toBeGreaterThanOrEqual(20 * HOUR)
      came.push(...due)

      log = withEvent(log, 'open', now)
      settings = { ...settings, ...settlePassed(settings, now) }
      const type = REMINDER_TYPES[whole(4)]!
      if (random() < 0.2) settings.types = { ...settings.types, [type]: !settings.types[type] }
      if (random() < 0.1) settings = { ...settings, hourMode: 'manual', hour: whole(24) }
      if (random() < 0.1) settings.hourMode = 'auto'
      if (random() < 0.1) settings.on = !settings.on
      const step = firstReminder((['resume', 'report', 'train'] as const)[whole(3)]!, '')
      const hour = usualHour(settings, log, now)
      settings.plan = settings.on ? buildChain(settings, hour, now, step) : []
      for (const item of settings.plan) expect(new Date(item.at).getHours()).toBe(hour)
    }
    expect(new Set(came.map(time => new Date(time).toDateString())).size).toBe(came.length)
    for (const time of came)
      expect(came.filter(other => other > time - 7 * DAY && other <= time).length).toBeLessThanOrEqual(3)
  }
})

test('a woken worker shows what is due, neither early nor stale nor twice', () => {
  const now = at(19)
  const item = (minutes: number, shown?: number) =>
    ({ id: String(minutes), at: now + minutes * 60_000, ...(shown && { shown }) }) as Parameters<
      typeof dueItem
    >[0][number]
  expect(dueItem([item(-13 * 60), item(-60, now), item(10), item(12)], now)?.id).toBe('10')
  expect(dueItem([item(-13 * 60), item(16)], now)).toBeUndefined()
})

test('the next person on the phone sees neither the messages nor the habits of the one before', () => {
  const store = useMemoryStore()
  const signIn = (phone: string) => store.put({ [KEYS.sync]: { phone, rev: 1 } })
  const known = () => {
    const { inbox, autoHour, on, asked } = readReminders()
    return { messages: inbox.length, autoHour, visits: readUsage().ev.length, on, asked: asked.length }
  }
  const mother = { messages: 1, autoHour: 7, visits: 1, on: true, asked: 1 }
  const phone = { messages: 0, autoHour: null, visits: 0, on: true, asked: 1 }
  signIn('mother')
  const message = { id: 'm1', type: 'info', title: 'x', body: '', ts: 1, read: false } as const
  changeReminders({ on: true, asked: [1], autoHour: 7, autoN: 9, inbox: [message] })
  track('open')
  expect(known()).toEqual(mother)
  store.removeItem(KEYS.sync)
  expect(known(), 'signed out').toEqual(phone)
  signIn('child')
  expect(known()).toEqual(phone)
  track('open')
  changeReminders({ on: false })
  expect(known()).toEqual({ ...phone, visits: 1, on: false })
  vi.unstubAllGlobals()
})
