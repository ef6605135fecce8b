import { isRecord } from '../../../lib/store.ts'

/** The part of the browser's local store that the training needs; it is handed in by the caller. */
export type KeyValueStore = Pick<Storage, 'getItem' | 'setItem'>

/** The stored record; an empty one for whatever else may stand there. */
export function readRecord(st: KeyValueStore, key: string): Record<string, unknown> {
  try {
    const value: unknown = JSON.parse(st.getItem(key) ?? '')
    return isRecord(value) ? value : {}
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
