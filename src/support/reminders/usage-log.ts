import { KEYS } from '../../frame/stored-keys.ts'
import { isRecord } from '../../lib/record.ts'
import { readJson, writeJson } from '../../lib/store.ts'
import { accountHere, isTheirs } from '../records-owner.ts'
import type { HourEvent } from './usual-hour.ts'

/** When this phone's person used the app: from it comes the hour at which a reminder is welcome. */

export interface UsageEvent extends HourEvent {
  /** The app was opened, an assessment was finished, or a training session was recorded. */
  k: 'open' | 'done' | 'train'
  /** Day of the week, 0 = Sunday. */
  d: number
}

export interface UsageLog {
  /** Oldest first. */
  ev: UsageEvent[]
  /** How many of them the server has. */
  sent: number
  /** What the server was last told of the person's progress. */
  st?: string
}

const LIMIT = 150
const SAME_VISIT = 30 * 60_000

export function readUsage(): UsageLog {
  const stored = readJson(KEYS.usage) ?? {}
  const { ev, sent, st } = stored
  if (!Array.isArray(ev) || !isTheirs(stored)) return { ev: [], sent: 0 }
  return {
    ev: ev.filter(isRecord) as unknown as UsageEvent[],
    sent: typeof sent === 'number' ? sent : 0,
    ...(typeof st === 'string' && { st }),
  }
}

export const writeUsage = (log: UsageLog): boolean => writeJson(KEYS.usage, { ...log, person: accountHere() })

const lastOpen = ({ ev }: UsageLog) => ev.filter(({ k }) => k === 'open').at(-1)

/** The log with one more event; opening the app again within half an hour is still the same visit. */
export function withEvent(log: UsageLog, k: UsageEvent['k'], at: number): UsageLog {
  const before = lastOpen(log)
  if (k === 'open' && before && at - before.t * 1000 < SAME_VISIT) return log
  const time = new Date(at)
  const ev = [...log.ev, { t: Math.round(at / 1000), k, h: time.getHours(), d: time.getDay() }]
  const tooMany = Math.max(0, ev.length - LIMIT)
  return { ...log, ev: ev.slice(tooMany), sent: Math.max(0, log.sent - tooMany) }
}

export const track = (kind: UsageEvent['k'], at = Date.now()): void => {
  writeUsage(withEvent(readUsage(), kind, at))
}
