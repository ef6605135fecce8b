import { fnv1a } from '../lib/random.ts'
import type { DeviceStore } from './device-store.ts'

/** Stored texts by key, as the server keeps them for an account. */
export type Texts = Record<string, string>
/** What changed on this device: the new text, or null for a key that was removed. */
export type Changes = Record<string, string | null>
/** Key -> hash of a text; '' stands for a removal. */
export type Hashes = Record<string, string>

/**
 * What a device leaves in the account with every sending, under a name of its own; it says nothing to anybody else. Without a
 * name it is for all: the notes of a device that has brought something back to an account that had lost data.
 */
export const RECEIPT = 'tarnovel_received_'
const SEND_QUEUE = /^tarnovel_(dc_queue|outbox|pending_delete)_v\d+$/

/** Records follow the account; send queues and research collections stay on the device. */
export const syncable = (key: string): boolean =>
  key.startsWith('tarnovel_') &&
  !key.startsWith(RECEIPT) &&
  !SEND_QUEUE.test(key) &&
  !key.includes('research')

export const hash = (text: string): string => `${fnv1a(text).toString(36)}.${text.length}`

export const localKeys = (store: DeviceStore): string[] => store.keys().filter(syncable)

export const hashesOf = (changes: Changes): Hashes =>
  Object.fromEntries(Object.entries(changes).map(([key, text]) => [key, text === null ? '' : hash(text)]))

/** The hashes after something was sent or received. */
export const withHashes = (before: Hashes, more: Hashes): Hashes =>
  Object.fromEntries(Object.entries({ ...before, ...more }).filter(([, text]) => text !== ''))

/** Everything that differs from the given hashes, with its text of now. */
export function changedSince(store: DeviceStore, hashes: Hashes): Changes {
  const changes: Changes = {}
  for (const key of localKeys(store)) {
    const text = store.read(key)
    if (text !== null && (!Object.hasOwn(hashes, key) || hashes[key] !== hash(text))) changes[key] = text
  }
  for (const key of Object.keys(hashes)) if (store.read(key) === null) changes[key] = null
  return changes
}

/**
 * Brings the account's texts into the store, except for the keys that were changed here. Tells whether anything is
 * other than before, and which texts a full store has refused, with the hash of what it still holds.
 */
export function applyCopy(
  store: DeviceStore,
  copy: Texts,
  own: Changes,
): { changed: boolean; refused: Hashes } {
  const refused: Hashes = {}
  let changed = false
  // Removals come first: they make room for what follows.
  for (const key of localKeys(store)) {
    if (Object.hasOwn(copy, key) || Object.hasOwn(own, key)) continue
    store.remove(key)
    changed = true
  }
  for (const [key, text] of Object.entries(copy)) {
    const held = store.read(key)
    if (Object.hasOwn(own, key) || held === text) continue
    if (store.write(key, text)) changed = true
    else refused[key] = held === null ? '' : hash(held)
  }
  return { changed, refused }
}
