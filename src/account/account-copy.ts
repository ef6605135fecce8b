import { fnv1a } from '../lib/random.ts'
import type { DeviceStore } from './device-store.ts'

/** Stored texts by key, as the server keeps them for an account. */
export type Texts = Record<string, string>
/** What changed on this device: the new text, or null for a key that was removed. */
export type Changes = Record<string, string | null>
/** Key -> hash of a text; '' stands for a removal. */
export type Hashes = Record<string, string>

const SEND_QUEUE = /^tarnovel_(dc_queue|outbox|pending_delete)_v\d+$/

/** Records follow the account; send queues and research collections stay on the device. */
export const syncable = (key: string): boolean =>
  key.startsWith('tarnovel_') && !SEND_QUEUE.test(key) && !key.includes('research')

export const hash = (text: string): string => `${fnv1a(text).toString(36)}.${text.length}`

export const localKeys = (store: DeviceStore): string[] => store.keys().filter(syncable)

export const hashesOf = (changes: Changes): Hashes =>
  Object.fromEntries(Object.entries(changes).map(([key, text]) => [key, text === null ? '' : hash(text)]))

/** Everything that differs from the given hashes, with its text of now. */
export function dirty(store: DeviceStore, hashes: Hashes): Changes {
  const changes: Changes = {}
  for (const key of localKeys(store)) {
    const text = store.read(key)
    if (text !== null && (!Object.hasOwn(hashes, key) || hashes[key] !== hash(text))) changes[key] = text
  }
  for (const key of Object.keys(hashes)) if (store.read(key) === null) changes[key] = null
  return changes
}

/**
 * Leaves out what was sent without an answer when the account has another text by now: ours has arrived then, and
 * what stands there was built on it.
 */
export function withoutArrived(own: Changes, sent: Hashes, common: Hashes, copy: Texts): Changes {
  const now = hashesOf(own)
  const arrived = (key: string) =>
    sent[key] === now[key] && Object.hasOwn(copy, key) && hash(copy[key]!) !== common[key]
  return Object.fromEntries(Object.entries(own).filter(([key]) => !arrived(key)))
}

/**
 * Brings the account's texts into the store, except for the keys that were changed here. The hashes name what
 * the two now have in common, so a change kept from this device still counts as unsent.
 */
export function apply(store: DeviceStore, copy: Texts, own: Changes): { changed: boolean; h: Hashes } {
  let changed = false
  // Removals come first: they make room for what follows.
  for (const key of localKeys(store)) {
    if (Object.hasOwn(copy, key) || Object.hasOwn(own, key)) continue
    store.remove(key)
    changed = true
  }
  const h: Hashes = {}
  for (const [key, text] of Object.entries(copy)) {
    if (!syncable(key)) continue
    h[key] = hash(text)
    if (Object.hasOwn(own, key)) continue
    const held = store.read(key)
    if (held === text) continue
    if (store.write(key, text)) changed = true
    // A full device keeps its older text; counted as changed here, it would replace the account's newer one.
    else if (held === null) delete h[key]
    else h[key] = hash(held)
  }
  return { changed, h }
}
