import { writeRecord } from '../frame/device/storage-notice.ts'
import { isRecord, type Json } from '../lib/record.ts'
import { readJson } from '../lib/store.ts'

/** The stored sessions of a page: the one that it works on, and the finished ones before it, newest first. */
export interface Sessions<Session> {
  v: 1
  current: Session | null
  archive: Session[]
}

/** Finished sessions that are kept beside the current one. */
const ARCHIVED = 3

/**
 * The store of one kind of session. `repaired` gives a stored session everything that the page relies on; `finished`
 * tells which sessions are worth an archive. The key is the caller's: data collections have one of their own.
 */
export function sessionStore<Session extends { updated_at: string | null }>(
  repaired: (stored: Json) => Session,
  finished: (session: Session) => boolean,
) {
  function loadStore(key: string): Sessions<Session> {
    const stored = readJson(key)
    if (stored?.v !== 1) return { v: 1, current: null, archive: [] }
    const { current, archive } = stored
    return {
      ...stored,
      v: 1,
      current: isRecord(current) ? repaired(current) : null,
      archive: Array.isArray(archive) ? archive : [],
    }
  }

  return {
    loadStore,

    /** What another tab or device has stored since; to store this session would undo that. */
    newerSession(key: string, { updated_at }: Session): Session | null {
      const { current } = loadStore(key)
      return current && (current.updated_at ?? '') > (updated_at ?? '') ? current : null
    },

    /** Stores the session as the current one. A store without room gives up all but the newest archived one. */
    storeSession(key: string, session: Session): void {
      session.updated_at = new Date().toISOString()
      const store = { ...loadStore(key), current: session }
      if (!writeRecord(key, store)) writeRecord(key, { ...store, archive: store.archive.slice(0, 1) })
    },

    /** Makes room for a new session; a finished one goes to the archive. False when the store refused that. */
    archiveCurrent(key: string): boolean {
      const { current, archive, ...store } = loadStore(key)
      const kept = current && finished(current) ? [current, ...archive].slice(0, ARCHIVED) : archive
      return writeRecord(key, { ...store, current: null, archive: kept })
    },
  }
}
