import { type Json, parseRecord } from '../../../lib/record.ts'

/** The part of the browser's local store that the training needs; it is handed in by the caller. */
export type KeyValueStore = Pick<Storage, 'getItem' | 'setItem'>

/** The stored record; an empty one for whatever else may stand there. */
export function readRecord(st: KeyValueStore, key: string): Json {
  try {
    return parseRecord(st.getItem(key)) ?? {}
  } catch {
    return {}
  }
}

/** False when the store refuses the record. */
export function writeRecord(st: KeyValueStore, key: string, record: object): boolean {
  try {
    st.setItem(key, JSON.stringify(record))
    return true
  } catch {
    return false
  }
}
