import { type Json, parseRecord } from './record.ts'

/** Sends something and breaks it off when it has not come to an end in time. */
async function within<T>(limit: number | undefined, send: (signal: AbortSignal) => Promise<T>): Promise<T> {
  const giveUp = new AbortController()
  const timer = limit === undefined ? undefined : setTimeout(() => giveUp.abort(), limit)
  try {
    return await send(giveUp.signal)
  } catch (error) {
    throw giveUp.signal.aborted ? new Error('request timeout') : error
  } finally {
    clearTimeout(timer)
  }
}

/** A request that gives up when no answer begins in time. Rejects only when none came; any status is an answer. */
export const request = (address: string, options: RequestInit = {}, limit = 10_000): Promise<Response> =>
  within(limit, signal => fetch(address, { ...options, signal }))

/** A JSON answer: its status and its fields; a body that is no JSON record counts as an empty one. */
export interface Answer {
  status: number
  body: Json
}

export interface RequestOptions {
  method?: string
  headers?: Record<string, string>
  /** Sent as JSON. */
  body?: unknown
  /** Gives up after so many milliseconds; without it the request may take as long as it needs. */
  timeout?: number
  /** Lets the request finish after the page has gone. */
  keepalive?: boolean
}

/** Sends a request past all caches. Rejects when no whole answer arrives (no network, time over). */
export function requestJson(address: string, options: RequestOptions = {}): Promise<Answer> {
  const { method = 'GET', headers = {}, body, timeout, keepalive = false } = options
  const content =
    body === undefined
      ? { headers }
      : { headers: { 'Content-Type': 'application/json', ...headers }, body: JSON.stringify(body) }
  return within(timeout, async signal => {
    const response = await fetch(address, { method, ...content, keepalive, cache: 'no-store', signal })
    return { status: response.status, body: parseRecord(await response.text()) ?? {} }
  })
}

/** Browsers refuse larger bodies on requests that outlive their page. */
export const fitsKeepAlive = (body: unknown): boolean =>
  body === undefined || new TextEncoder().encode(JSON.stringify(body)).length < 60_000

/**
 * Sends a request that may end after the page has gone; an ordinary one when the browser refuses that, as it also may for
 * others that are still under way.
 */
export const requestKept = (
  address: string,
  options: RequestOptions,
  send: (address: string, options: RequestOptions) => Promise<Answer> = requestJson,
): Promise<Answer> =>
  fitsKeepAlive(options.body)
    ? send(address, { ...options, keepalive: true }).catch(() => send(address, options))
    : send(address, options)
