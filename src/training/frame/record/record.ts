import { isRecord } from '../../../lib/record.ts'
import { readJson, readText, writeJson, writeText } from '../../../lib/store.ts'
import type { ProgrammeRecord } from '../../engine/programme-engine.ts'
import { field, type Glue, keep, own } from '../glue.ts'
import type { Programme, ProgrammeKey } from '../programme.ts'

/** What this page knows of the stored record of a programme. */
interface Known {
  /** The text that was last read or written. */
  text: string | null
  record: ProgrammeRecord | null
  /** The store refused the last write, so the record stands in this page only. */
  unsaved: boolean
}

const known = new Map<ProgrammeKey, Known>()

function load(programme: Programme): Known {
  const text = readText(programme.keys.progress)
  const found = readJson(programme.keys.progress)
  return { text, record: found && programme.accept(found), unsaved: false }
}

/**
 * The record of a programme. It is read anew when the account has replaced the stored one, except while the last write
 * was refused: then nothing but this page has the latest sessions.
 */
function current(programme: Programme): ProgrammeRecord | null {
  const { key, keys } = programme
  let now = known.get(key)
  const given = field(programme, 'Prog')
  if (now?.unsaved) {
    if (given !== now.record) keep(programme, { Prog: now.record })
    return now.record
  }
  if (!now || !given || now.text !== readText(keys.progress)) now = load(programme)
  // The records page of all programmes puts in what it has read itself.
  else if (given !== now.record) now = { ...now, record: isRecord(given) ? programme.accept(given) : null }
  else return given
  known.set(key, now)
  keep(programme, { Prog: now.record })
  return now.record
}

/** Drops changes that were never meant to be stored, such as ticks on a screen that was left. */
export function readAnew(programme: Programme): ProgrammeRecord | null {
  const before = known.get(programme.key)
  if (!before?.unsaved) {
    known.delete(programme.key)
    keep(programme, { Prog: null })
  }
  const record = current(programme)
  // What an older record was completed with is kept.
  const { text, unsaved } = known.get(programme.key)!
  if (record && (unsaved || JSON.stringify(record) !== text)) own(programme, 'SaveProg')()
  return record
}

/** Puts a new record in the place of the old one; false when the store refuses it. */
export function replaceRecord(programme: Programme, record: ProgrammeRecord): boolean {
  known.set(programme.key, { text: null, record, unsaved: true })
  keep(programme, { Prog: record })
  return own(programme, 'SaveProg')()
}

export const recordGlue = (programme: Programme): Partial<Glue> => ({
  Load: key => readJson(key),
  Save: (key, value) => writeJson(key, value),
  Now: () => new Date().toISOString(),
  Prog: () => current(programme),

  SaveProg() {
    const record = current(programme)
    if (!record) return true
    const text = JSON.stringify(record)
    const stored = writeText(programme.keys.progress, text)
    known.set(programme.key, { text: stored ? text : null, record, unsaved: !stored })
    return stored
  },
})
