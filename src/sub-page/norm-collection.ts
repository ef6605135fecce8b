import { writeRecord } from '../frame/device/storage-notice.ts'
import { readJson, removeKey } from '../lib/store.ts'

/** Sessions that a data collection for norms keeps without names, on this device only. */
export function normCollection<Session, Format extends string>(key: string, format: Format) {
  function load(): { format: Format; v: 1; sessions: Session[] } {
    const stored = readJson(key)
    const sessions = stored?.format === format && Array.isArray(stored.sessions) ? stored.sessions : []
    return { format, v: 1, sessions }
  }

  return {
    load,

    /** False when the store has no room for the session. */
    add(session: Session): boolean {
      const collection = load()
      collection.sessions.push(session)
      const added = writeRecord(key, collection)
      // The file that was made lacks this one.
      if (added) window.__zlExported = false
      return added
    },

    clear: (): boolean => removeKey(key),
  }
}
