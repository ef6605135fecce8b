import { KEYS } from '../../frame/stored-keys.ts'
import { isRecord, type Json } from '../../lib/record.ts'
import { readJson, writeJson } from '../../lib/store.ts'
import { accountHere, isTheirs } from '../records-owner.ts'
import type { ReminderItem, ReminderType } from './worker-plan.ts'

/** In the order of their switches. */
export const REMINDER_TYPES: readonly ReminderType[] = ['resume', 'result', 'train', 'back']
const DEFAULT_HOUR = 18
export const INBOX_SIZE = 30

export interface InboxMessage {
  id: string
  type: ReminderType | 'info'
  title: string
  body: string
  ts: number
  read: boolean
  /** What a tap on the message opens; '' for nothing. */
  go?: 'report' | 'home' | ''
}

/** Everything about reminders that this phone remembers. */
export interface ReminderSettings {
  on: boolean
  types: Record<ReminderType, boolean>
  /** The hour that the person chose. */
  hour: number
  hourMode: 'auto' | 'manual'
  /** The usual hour over all devices of the person, as the server knows it, and from how many events. */
  autoHour: number | null
  autoN: number
  /** Newest first. */
  inbox: InboxMessage[]
  /** When the permission was asked for. */
  asked: number[]
  /** When the reminders of the last weeks were due. */
  fired: number[]
  plan: ReminderItem[]
}

const isHour = (value: unknown): value is number =>
  Number.isInteger(value) && (value as number) >= 0 && (value as number) < 24
const times = (value: unknown): number[] =>
  Array.isArray(value) ? value.filter(time => typeof time === 'number') : []
const records = <T>(value: unknown): T[] => (Array.isArray(value) ? value.filter(isRecord) : []) as T[]

export function readReminders(): ReminderSettings {
  const stored = readJson(KEYS.reminders) ?? {}
  const types: Json = isRecord(stored.types) ? stored.types : {}
  const theirs = isTheirs(stored) ? stored : {}
  return {
    on: stored.on === true,
    types: Object.fromEntries(
      REMINDER_TYPES.map(type => [type, types[type] !== false]),
    ) as ReminderSettings['types'],
    hour: isHour(stored.hour) ? stored.hour : DEFAULT_HOUR,
    hourMode: stored.hourMode === 'manual' ? 'manual' : 'auto',
    autoHour: isHour(theirs.autoHour) ? theirs.autoHour : null,
    autoN: typeof theirs.autoN === 'number' ? theirs.autoN : 0,
    inbox: records(theirs.inbox),
    asked: times(stored.asked),
    fired: times(stored.fired),
    plan: records(stored.plan),
  }
}

/** Changes some of the settings, as they are stored at this moment. */
export function changeReminders(change: Partial<ReminderSettings>): ReminderSettings {
  const changed = { ...readReminders(), ...change }
  writeJson(KEYS.reminders, { ...changed, person: accountHere() })
  return changed
}
