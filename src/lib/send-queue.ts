import { isRecord } from './record.ts'
import { request } from './request.ts'
import { readJson, removeKey, writeJson } from './store.ts'

/**
 * Queues of what waits to be sent: through offline times, page reloads, and a server that is not ready yet. Several
 * pages may work on one queue, so each step looks at the queue as it stands at that moment.
 */

/** The items that wait, oldest first. */
export interface Waiting<T> {
  all(): T[] | Promise<T[]>
  id(item: T): string
  has(item: T): boolean | Promise<boolean>
  remove(item: T): unknown
}

/** Answers that say "not now": the server is missing, busy or broken. Any other answer settles an item. */
const notNow = (status: number): boolean => status >= 500 || [404, 405, 408, 425, 429].includes(status)

/** A page that was opened from a file has no server. */
const uploadsEnabled = (): boolean => /^https?:$/.test(location.protocol)

export interface Sending<T> {
  waiting: Waiting<T>
  /** Sends one item and gives the status of the answer; rejects when none came. */
  send(item: T): Promise<number>
  /** The answers after which an item goes on waiting; `notNow` unless told otherwise. */
  keep?(status: number): boolean
  /** What the developer log says, with the status, about an item that the server turned down. */
  rejected: string
  /** Whether items that came in meanwhile are sent at once when nothing was kept; yes unless told otherwise. */
  goOn?: boolean
}

/**
 * Makes the operation that sends a queue, one item after the other. It never rejects, and a second call during a
 * pass does nothing. What could not be sent waits for the next call.
 */
export function sender<T>({ waiting, send, keep = notNow, rejected, goOn = true }: Sending<T>) {
  let running = false

  async function pass(): Promise<void> {
    const items = await waiting.all()
    let kept = false
    for (const item of items) {
      try {
        if (!(await waiting.has(item))) continue
        const status = await send(item)
        if (keep(status)) {
          kept = true
          continue
        }
        if (status < 200 || status > 299) console.warn(rejected, status)
        await waiting.remove(item)
      } catch {
        kept = true
      }
    }
    if (kept || !goOn) return
    const known = new Set(items.map(waiting.id))
    if ((await waiting.all()).some(item => !known.has(waiting.id(item)))) setTimeout(flush, 0)
  }

  async function flush(): Promise<void> {
    if (running || !uploadsEnabled()) return
    running = true
    try {
      await pass()
    } catch {
      // The queue cannot be read now.
    } finally {
      running = false
    }
  }

  return flush
}

/** One record for the server, under the person's pseudonymous id. */
export interface Upload {
  token: string
  body: Record<string, unknown>
}

const isUpload = (value: unknown): boolean =>
  isRecord(value) && typeof value.token === 'string' && isRecord(value.body)

/**
 * Uploads that wait in the key-value store, at most `limit`, the newest. Damaged entries are dropped.
 *
 * Two pages that write at the same moment overwrite each other's list. So what this page has added waits until it was
 * settled here, and is put back when it is missing. An upload that another page has sent meanwhile then goes out once
 * more; the server knows it by its id.
 */
export function storedUploads<T extends Upload>(key: string, limit: number, id: (item: T) => string) {
  const added = new Map<string, T>()

  function write(items: T[]): boolean {
    const ids = new Set(items.map(id))
    for (const known of added.keys()) if (!ids.has(known)) added.delete(known)
    return items.length ? writeJson(key, items) : removeKey(key)
  }

  function all(): T[] {
    const stored = readJson<T[]>(key, []).filter(isUpload)
    const ids = new Set(stored.map(id))
    const lost = [...added.values()].filter(item => !ids.has(id(item)))
    if (!lost.length) return stored
    const whole = [...lost, ...stored].slice(-limit)
    write(whole)
    return whole
  }

  return {
    all,
    id,
    has: (item: T) => all().some(other => id(other) === id(item)),
    remove: (item: T) => write(all().filter(other => id(other) !== id(item))),
    /** False when the store refuses it. */
    add(item: T): boolean {
      const stored = write([...all(), item].slice(-limit))
      if (stored) added.set(id(item), item)
      return stored
    },
  }
}

export const postUpload = async (address: string, { token, body }: Upload): Promise<number> => {
  const headers = { 'Content-Type': 'application/json', 'X-Child-Token': token }
  return (await request(address, { method: 'POST', headers, body: JSON.stringify(body) })).status
}
