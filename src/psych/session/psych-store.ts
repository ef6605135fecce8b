import { writeRecord } from '../../frame/storage-notice.ts'
import { isNum } from '../../lib/number.ts'
import { isRecord, type Json } from '../../lib/record.ts'
import { readJson } from '../../lib/store.ts'
import { newParticipant, newSession, type PsychSession, type PsychStore } from './psych-session.ts'

/** The stored sessions: the one that the page works on, and the finished ones before it. */

/** Finished sessions that are kept beside the current one. */
const ARCHIVED = 3

const inside = (value: unknown): Json => (isRecord(value) ? value : {})

/** A stored session with everything that the page relies on; what is missing or damaged starts afresh. */
function repaired(stored: Json): PsychSession {
  const { scored, pos } = stored
  return {
    ...newSession(),
    ...stored,
    participant: { ...newParticipant(), ...inside(stored.participant) },
    responses: inside(stored.responses),
    rts: inside(stored.rts),
    scored: isRecord(scored) && scored.scales && scored.quality ? scored : null,
    pos: isNum(pos) && pos >= 0 ? pos : 0,
  } as PsychSession
}

export function loadStore(key: string): PsychStore {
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

/** Stores the session as the current one. A store without room for that gives up all but the newest archived one. */
export function storeSession(key: string, session: PsychSession): void {
  session.updated_at = new Date().toISOString()
  const store = { ...loadStore(key), current: session }
  if (!writeRecord(key, store)) writeRecord(key, { ...store, archive: store.archive.slice(0, 1) })
}

/** Makes room for a new session; a finished one goes to the archive. False when the store refused that. */
export function archiveCurrent(key: string): boolean {
  const { current, archive, ...store } = loadStore(key)
  const kept = current?.scored ? [current, ...archive].slice(0, ARCHIVED) : archive
  return writeRecord(key, { ...store, current: null, archive: kept })
}
