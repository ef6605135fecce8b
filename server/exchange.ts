import type { Json } from '../src/lib/record.ts'
import type { Records } from './records.ts'

/** One request to the API, as its handler sees it. */
export interface Call {
  method: string
  path: string
  query: URLSearchParams
  /** Names in lower case. */
  headers: Record<string, string | undefined>
  /** The JSON body; empty for requests without one. */
  body: Json
  /** Length of the body in bytes. */
  size: number
  /** Whose session the request carries; '' on paths that need none. */
  phone: string
  token: string
  now: number
  log: (line: string) => void
}

export interface Reply {
  status: number
  body: Json
}

export type Handler = (call: Call, records: Records) => Reply

export const accepted = (fields: Json = {}): Reply => ({ status: 200, body: { ok: true, ...fields } })
export const refused = (status: number, fields: Json = {}): Reply => ({
  status,
  body: { ok: false, ...fields },
})

/** A text of 1 to `most` characters. */
export const isText = (v: unknown, most = Number.POSITIVE_INFINITY): v is string =>
  typeof v === 'string' && v.length > 0 && v.length <= most
export const isPhone = (v: unknown): v is string => typeof v === 'string' && /^09\d{9}$/.test(v)
