import { isRecord } from '../src/lib/record.ts'
import { recentEvents, usualFrom } from '../src/support/reminders/usual-hour.ts'
import { accepted, type Handler, isText, refused } from './exchange.ts'
import { type Account, accountOf } from './records.ts'

const isEvent = (v: unknown): v is Account['events'][number] =>
  isRecord(v) &&
  Number.isInteger(v.t) &&
  isText(v.k) &&
  Number.isInteger(v.h) &&
  (v.h as number) >= 0 &&
  (v.h as number) < 24

/** Adds usage events and answers with the usual hour over all of the person's devices. */
export const logActivity: Handler = ({ phone, body, now }, records) => {
  const { events, state } = body
  if (!Array.isArray(events) || events.length > 60 || !events.every(isEvent) || !isRecord(state))
    return refused(400)
  const account = accountOf(records, phone)
  account.events = recentEvents([...account.events, ...events], now)
  return accepted({ hour: usualFrom(account.events, now), n: account.events.length })
}

export const pushKey: Handler = (_call, records) => accepted({ key: records.pushKey })

/** Keeps the times; really sending the empty pushes takes a push service, which a local server has not. */
export const planPushes: Handler = ({ phone, body }, records) => {
  const { endpoint, times } = body
  if (!isText(endpoint) || !Array.isArray(times)) return refused(400)
  accountOf(records, phone).pushes[endpoint] = times
  return accepted()
}

export const endPushes: Handler = ({ phone, body }, records) => {
  if (!isText(body.endpoint)) return refused(400)
  delete accountOf(records, phone).pushes[body.endpoint]
  return accepted()
}
