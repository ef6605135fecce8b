import { KEYS } from '../core/keys.ts'
import type { Answer } from '../lib/request.ts'
import { isRecord } from '../lib/store.ts'
import {
  type Changes,
  changesSince,
  type Hashes,
  hash,
  hashesOf,
  localKeys,
  mergeCopy,
  type Texts,
} from './account-copy.ts'
import type { DeviceStore } from './device-store.ts'
import { readRecord, readSession } from './session.ts'

/** What the device last had in common with the server. After a refused session only the phone is left. */
interface SyncMeta {
  phone: string
  rev?: number
  h?: Hashes
  /**
   * Hashes of the first texts sent since then ('' for a removal), while no answer has come; empty once a request
   * has failed, since it may have arrived all the same.
   */
  sent?: Hashes
}

export interface SyncParts {
  store: DeviceStore
  /** Sends a request for the account copy; rejects when no answer arrives. */
  send(method: 'GET' | 'PUT', token: string, body?: unknown, timeout?: number): Promise<Answer>
  wait(ms: number): Promise<void>
  online(): boolean
  /** Body photos lie outside the key-value store and go when the device is emptied. */
  forgetPhotos(): void
  /** The server has ended the session, which is removed already. */
  onRefused(): void
}

export type AccountSync = ReturnType<typeof createAccountSync>

const textHash = (text: string | null) => (text === null ? '' : hash(text))

/** More merges in a row than this mean that the server does not count its revisions; the next trigger goes on. */
const MAX_MERGES = 10
/** At a sign-in somebody is watching: how long the copy may take, and how long the sending of what joined it. */
const FIRST_COPY_MS = 15_000
const PUSH_MS = 8000

/**
 * Keeps the records of the signed-in person the same on all devices. It looks at the store as a whole: a key has
 * changed here when its text no longer has the hash that device and server last had in common. Only changes
 * travel, against the revision that the device has seen; when the server is ahead, its copy is merged first.
 *
 * Another page of the app may share the store, and answers may be late: whatever arrives counts only for the
 * session and the revision that it was asked with.
 */
export function createAccountSync({ store, send, wait, online, forgetPhotos, onRefused }: SyncParts) {
  let inFlight: Promise<boolean> | null = null
  let merges = 0

  function readMeta(): SyncMeta | null {
    const meta = readRecord(store, KEYS.sync)
    return typeof meta?.phone === 'string' ? (meta as unknown as SyncMeta) : null
  }
  const writeMeta = (meta: SyncMeta) => store.write(KEYS.sync, JSON.stringify(meta))

  /**
   * What had changed before this page began. The page's own scripts rewrite records while they start, and those
   * rewrites must not count against the account. Worthless once anyone has exchanged with the server since.
   */
  const first = readMeta()
  let start: {
    rev: number | undefined
    changes: Changes | null
    loaded: Hashes | null
    sent: Hashes
  } | null = {
    rev: first?.rev,
    sent: first?.sent ?? {},
    changes: first?.h ? changesSince(store, first.h) : null,
    loaded: null,
  }

  const isCurrent = (token: string) => readSession(store)?.token === token

  /** The account copy of an answer, or null when the answer holds none. */
  function readCopy({ body }: Answer): { data: Texts; rev: number } | null {
    const { data, rev } = body
    if (!isRecord(data) || Object.values(data).some(text => typeof text !== 'string')) return null
    return { data: data as Texts, rev: typeof rev === 'number' ? rev : 0 }
  }

  /**
   * A page often ends before the answer to its last sending arrives. When the account has moved on since, what was
   * sent counts as delivered: to send it again would undo what another device has recorded afterwards.
   */
  function withoutDelivered(own: Changes, known: SyncMeta | null, data: Texts): Changes {
    if (!start || start.rev !== known?.rev) return own
    const undelivered = { ...own }
    for (const [key, sentHash] of Object.entries(start.sent)) {
      const movedOn = Object.hasOwn(data, key) && known?.h?.[key] !== hash(data[key]!)
      if (movedOn && sentHash === textHash(store.read(key))) delete undelivered[key]
    }
    return undelivered
  }

  /** Whether records here changed; null when the store has no room for the bookkeeping, and so for a merge. */
  function merge(phone: string, { data, rev }: { data: Texts; rev: number }, own: Changes): boolean | null {
    // Its room is taken first: merged texts without their hashes would count as changes of this device.
    const room = Object.fromEntries(Object.keys(data).map(key => [key, '#'.repeat(15)]))
    if (!writeMeta({ phone, rev, h: room })) return null
    const { changed, hashes } = mergeCopy(store, data, own)
    writeMeta({ phone, rev, h: hashes })
    start = null
    return changed
  }

  function clearLocal(): void {
    for (const key of localKeys(store)) store.remove(key)
  }

  /** Removes what another person left on the device; true when there was something. */
  function clearOthers(phone: string): boolean {
    const meta = readMeta()
    if (!meta || meta.phone === phone) return false
    const found = localKeys(store).length > 0
    store.remove(KEYS.sync)
    clearLocal()
    forgetPhotos()
    start = null
    return found
  }

  /** Notes that the server has taken the changes, then goes on with what is newer. */
  function recordSent(now: SyncMeta, changes: Changes, rev: unknown): Promise<boolean> {
    const h = { ...now.h }
    for (const [key, text] of Object.entries(changes)) {
      if (text === null) delete h[key]
      else h[key] = hash(text)
    }
    start = null
    if (writeMeta({ phone: now.phone, rev: typeof rev === 'number' ? rev : 0, h })) return push()
    // No room to note it down: what counts is whether anything newer is still missing there.
    return Promise.resolve(Object.keys(changesSince(store, h)).length === 0)
  }

  async function sendChanges(token: string, meta: SyncMeta, changes: Changes): Promise<boolean> {
    if (online() && !meta.sent) {
      const sent = Object.entries(changes).map(([key, text]) => [key, textHash(text)])
      writeMeta({ ...meta, sent: Object.fromEntries(sent) })
    }
    const body = { base_rev: meta.rev ?? 0, partial: true, data: changes }
    const answer = await send('PUT', token, body).catch(() => null)
    inFlight = null
    if (!isCurrent(token)) return false
    if (answer?.status === 401) {
      store.remove(KEYS.auth)
      writeMeta({ phone: meta.phone })
      onRefused()
      return false
    }
    const now = readMeta() ?? meta
    const overtaken = now.phone !== meta.phone || now.rev !== meta.rev || !now.h
    const copy = answer?.status === 409 ? readCopy(answer) : null
    if (!copy && answer?.body.ok !== true) {
      if (!overtaken) writeMeta({ ...now, sent: {} })
      return false
    }
    // Another page has exchanged with the server meanwhile: its bookkeeping is newer than this answer.
    if (overtaken) return push()
    if (!copy) {
      merges = 0
      return recordSent(now, changes, answer?.body.rev)
    }
    if (++merges > MAX_MERGES) {
      merges = 0
      return false
    }
    const own = { ...changes, ...changesSince(store, now.h ?? {}) }
    return merge(meta.phone, copy, withoutDelivered(own, now, copy.data)) === null ? false : push()
  }

  /** Sends what has changed until nothing is left; false when something stays unsent. */
  function push(): Promise<boolean> {
    if (inFlight) return inFlight
    const meta = readMeta()
    const session = readSession(store)
    if (!meta?.h || !session || meta.phone !== session.phone) return Promise.resolve(true)
    const changes = changesSince(store, meta.h)
    if (Object.keys(changes).length === 0) return Promise.resolve(true)
    inFlight = sendChanges(session.token, meta, changes)
    return inFlight
  }

  /** The changes of this device that hold against the account's copy. */
  function ownChanges(known: SyncMeta | null, data: Texts, fresh: boolean): Changes {
    const own: Changes = {}
    if (known?.h) Object.assign(own, (!fresh && start?.changes) || changesSince(store, known.h))
    if (!fresh && start?.loaded) Object.assign(own, changesSince(store, start.loaded))
    // Made before signing in: joins the account, unless the account has its own.
    if (!known?.h)
      for (const key of localKeys(store)) if (!Object.hasOwn(data, key)) own[key] = store.read(key)
    return withoutDelivered(own, known, data)
  }

  async function fetchAndMerge(phone: string, fresh: boolean): Promise<boolean> {
    const session = readSession(store)
    if (!session) throw new Error('no session')
    const before = readMeta()
    const answer = await send('GET', session.token, undefined, fresh ? FIRST_COPY_MS : undefined)
    if (!isCurrent(session.token)) return false
    const copy = answer.body.ok === true ? readCopy(answer) : null
    if (!copy) return false
    const known = readMeta()
    if (known?.rev !== before?.rev) return fetchAndMerge(phone, fresh)
    if (start && known?.rev !== start.rev) start = null
    const changed = merge(phone, copy, ownChanges(known, copy.data, fresh))
    if (changed === null) return false
    await Promise.race([push(), wait(PUSH_MS)])
    return changed
  }

  /**
   * Fetches the account's copy and merges it, as a fresh sign-in or at the start of the page. Resolves to whether
   * records on the device have changed, so that the page must start again; rejects when no answer arrives.
   */
  async function pull(phone: string, fresh: boolean): Promise<boolean> {
    // Before asking: nobody may see the records of the person before them, whatever the server answers.
    const emptied = clearOthers(phone)
    try {
      return (await fetchAndMerge(phone, fresh)) || emptied
    } catch (error) {
      if (emptied) return true
      throw error
    }
  }

  return {
    push,
    pull,
    clearLocal,
    clearOthers,

    /** Names the person whose records the device holds, before anything has been exchanged for them. */
    claim(phone: string) {
      if (!readMeta()) writeMeta({ phone })
    },

    /** From here on, what differs was changed by the person and not by the start of the page. */
    pageLoaded() {
      if (start) start.loaded = hashesOf(store)
    },

    /** After a refused session: the data stays, marked as this person's. */
    keepPhoneOnly() {
      const meta = readMeta()
      if (meta) writeMeta({ phone: meta.phone })
    },

    /** False while the account has never been merged on this device, so that nothing here is known to be saved. */
    hasMet: (phone: string) => {
      const meta = readMeta()
      return meta?.phone === phone && meta.h !== undefined
    },
  }
}
