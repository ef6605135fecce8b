import { isRecord, type Json } from '../src/lib/record.ts'
import { accepted, type Call, isPhone, isText, type Reply, refused } from './exchange.ts'
import { accountOf, emptyRecords, type Records } from './records.ts'
import { addMessage } from './support.ts'

/** Replaces the answers to one path, for so many requests or until reset. */
export interface Rule {
  method: string
  path: string
  status?: number
  /** A text is sent as it is, anything else as JSON. */
  body?: unknown
  /** Kind of content, when it is not to pass for JSON. */
  type?: string
  /** Holds the answer back for so many milliseconds. */
  delay?: number
  /** Never answers. */
  silent?: boolean
  times?: number
}

/** A request as it came in, for tests that check what the app sends. */
export interface Seen {
  time: number
  method: string
  path: string
  query: string
  headers: Call['headers']
  /** Null for what is no JSON record, or a very large one. */
  body: Json | null
}

export interface Desk {
  /** Newest first. */
  rules: Rule[]
  seen: Seen[]
}

/** The newest rule for a request; a counted one is used up. */
export function takeRule({ rules }: Desk, method: string, path: string): Rule | undefined {
  const rule = rules.find(r => r.method === method && r.path === path)
  if (rule?.times !== undefined && --rule.times <= 0) rules.splice(rules.indexOf(rule), 1)
  return rule
}

function readRule(body: Json): Rule | null {
  const { method, path, status, type, delay, silent, times } = body
  const number = (v: unknown, least: number) =>
    v === undefined || (typeof v === 'number' && Number.isInteger(v) && v >= least)
  const valid =
    isText(method) &&
    isText(path) &&
    (type === undefined || isText(type)) &&
    number(status, 200) &&
    number(delay, 0) &&
    number(times, 1) &&
    (silent === undefined || typeof silent === 'boolean')
  return valid ? ({ ...body } as unknown as Rule) : null
}

/** The handles for work and tests, below /_local. */
export function control(call: Omit<Call, 'phone' | 'token'>, records: Records, desk: Desk): Reply {
  const { method, path, query, body, now } = call
  const phone = query.get('phone') ?? body.phone
  switch (`${method} ${path}`) {
    case 'GET /_local/code': {
      const sent = records.codes.get(String(phone))
      return sent ? accepted({ code: sent.code }) : refused(404)
    }
    case 'POST /_local/rule': {
      const rule = readRule(body)
      if (!rule) return refused(400)
      desk.rules.unshift(rule)
      return accepted()
    }
    case 'POST /_local/staff':
      if (!isPhone(phone) || !isText(body.body)) return refused(400)
      return accepted({ id: addMessage(records, phone, 'staff', body.body, now) })
    case 'GET /_local/account': {
      if (!isPhone(phone)) return refused(400)
      const { data, rev } = accountOf(records, phone)
      return accepted({ data: { ...data }, rev })
    }
    case 'PUT /_local/account':
      if (!isPhone(phone) || !isRecord(body.data) || typeof body.rev !== 'number') return refused(400)
      Object.assign(accountOf(records, phone), { data: body.data, rev: body.rev })
      return accepted()
    case 'POST /_local/revoke':
      for (const [token, session] of records.sessions)
        if (session.phone === phone) records.sessions.delete(token)
      return accepted()
    case 'GET /_local/requests':
      return accepted({ requests: desk.seen })
    case 'POST /_local/reset':
      Object.assign(records, emptyRecords())
      desk.rules.length = 0
      desk.seen.length = 0
      return accepted()
    default:
      return refused(404)
  }
}
