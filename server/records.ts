import { createECDH } from 'node:crypto'
import { readFileSync, renameSync, writeFileSync } from 'node:fs'

/** Everything the server knows, in memory; `saveRecords` and `loadRecords` carry it over a restart. */
export interface Records {
  accounts: Map<string, Account>
  /** Bearer token -> whose it is, and until when (ms). */
  sessions: Map<string, { phone: string; expires: number }>
  /** Phone -> the last code sent to it. */
  codes: Map<string, { code: string; sent: number; tries: number }>
  /** Research data by kind and id, each stored once. */
  research: Map<string, unknown>
  reports: Map<string, { html: string; lang: string }>
  lastMessage: number
  lastRequest: number
  /** Public key that browsers subscribe to push messages with. */
  pushKey: string
}

export interface Account {
  data: Record<string, string>
  rev: number
  messages: Message[]
  centre: { id: number; service: string; status: string; [field: string]: unknown }[]
  events: { t: number; k: string; h: number; d: number }[]
  /** Push endpoint -> times (s) at which an empty push is due. */
  pushes: Record<string, number[]>
}

export interface Message {
  id: number
  sender: 'user' | 'bot' | 'system' | 'staff'
  body: string
  ts: string
  seen?: boolean
}

export const emptyRecords = (): Records => ({
  accounts: new Map(),
  sessions: new Map(),
  codes: new Map(),
  research: new Map(),
  reports: new Map(),
  lastMessage: 0,
  lastRequest: 0,
  pushKey: createECDH('prime256v1').generateKeys('base64url'),
})

/** The account of a phone number; the first look creates it. */
export function accountOf(records: Records, phone: string): Account {
  let account = records.accounts.get(phone)
  if (!account) {
    account = { data: {}, rev: 0, messages: [], centre: [], events: [], pushes: {} }
    records.accounts.set(phone, account)
  }
  return account
}

const MAPS = ['accounts', 'sessions', 'codes', 'research', 'reports'] as const

export function loadRecords(file: string): Records {
  let text: string
  try {
    text = readFileSync(file, 'utf8')
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return emptyRecords()
    throw error
  }
  const stored = JSON.parse(text)
  for (const name of MAPS) stored[name] = new Map(stored[name])
  return { ...emptyRecords(), ...stored }
}

/** Replaces the file in one step, so that a crash never leaves half of it. */
export function saveRecords(file: string, records: Records): void {
  const plain: Record<string, unknown> = { ...records }
  for (const name of MAPS) plain[name] = [...records[name]]
  writeFileSync(`${file}.new`, JSON.stringify(plain))
  renameSync(`${file}.new`, file)
}
