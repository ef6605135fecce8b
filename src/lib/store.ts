import { deviceStorage } from './browser-storage.ts'
import { isRecord, type Json } from './record.ts'

/**
 * Records in the browser's key-value store. Reading survives anything that can stand there;
 * writing tells whether the store took the value.
 */

let mayStore = (_key: string): boolean => true

/** Lets a page store and remove records only while the check allows it; whatever it refuses counts as not stored. */
export function storeOnlyWhile(check: (key: string) => boolean): void {
  mayStore = check
}

/** The stored text, or null when the key is absent or the store cannot be read. */
export const readText = (key: string): string | null => deviceStorage.read(key)

/** Stores the text; false when the store refuses it. */
export const writeText = (key: string, text: string): boolean =>
  mayStore(key) && deviceStorage.write(key, text)

export const removeKey = (key: string): boolean => mayStore(key) && deviceStorage.remove(key)

/** The stored keys that begin with a text; none when the store cannot be read. */
export const keysFrom = (start: string): string[] => deviceStorage.keys().filter(key => key.startsWith(start))

/** The same store for code that is handed one; like the browser's own it throws when it refuses a text. */
export const recordStore: Pick<Storage, 'getItem' | 'setItem'> = {
  getItem: readText,
  setItem(key, text) {
    if (!writeText(key, text)) throw new Error(`not stored: ${key}`)
  },
}

/**
 * The parsed value, or the fallback: without a fallback only records are accepted, with a list only lists,
 * with any other fallback any value that parses.
 */
export function readJson(key: string, fallback?: null): Json | null
export function readJson<T>(key: string, fallback: T): T
export function readJson(key: string, fallback: unknown = null): unknown {
  const text = readText(key)
  if (!text) return fallback
  let value: unknown
  try {
    value = JSON.parse(text)
  } catch {
    return fallback
  }
  if (Array.isArray(fallback)) return Array.isArray(value) ? value : fallback
  if (fallback === null) return isRecord(value) ? value : fallback
  return value
}

/** Stores a value as JSON; false when it cannot be written down or the store refuses it. */
export function writeJson(key: string, value: unknown): boolean {
  let text: string | undefined
  try {
    text = JSON.stringify(value)
  } catch {
    return false
  }
  return text !== undefined && writeText(key, text)
}
