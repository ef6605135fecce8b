/** A JSON answer: its status and its fields; a body that is no JSON record counts as an empty one. */
export interface Answer {
  status: number
  body: Record<string, unknown>
}

export interface RequestOptions {
  method?: string
  headers?: Record<string, string>
  /** Sent as JSON, unless it is already something the browser can send. */
  body?: unknown
  /** Gives up after so many milliseconds; without it the request may take as long as it needs. */
  timeout?: number
  /** Lets the request finish after the page has gone. */
  keepalive?: boolean
}

/** Sends a request past all caches. Rejects only when no answer arrives (no network, time over). */
export async function requestJson(address: string, options: RequestOptions = {}): Promise<Answer> {
  const { method = 'GET', headers = {}, body, timeout, keepalive } = options
  const giveUp = new AbortController()
  const timer = timeout === undefined ? undefined : setTimeout(() => giveUp.abort(), timeout)
  const asJson = body !== undefined && !(body instanceof Blob)
  try {
    const response = await fetch(address, {
      method,
      headers: asJson ? { 'Content-Type': 'application/json', ...headers } : headers,
      ...(body === undefined ? {} : { body: body instanceof Blob ? body : JSON.stringify(body) }),
      cache: 'no-store',
      signal: giveUp.signal,
      ...(keepalive ? { keepalive } : {}),
    })
    const parsed: unknown = await response.json().catch(() => null)
    const record = typeof parsed === 'object' && parsed !== null && !Array.isArray(parsed)
    return { status: response.status, body: record ? (parsed as Record<string, unknown>) : {} }
  } finally {
    clearTimeout(timer)
  }
}
