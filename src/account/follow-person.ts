import { storeOnlyWhile } from '../lib/store.ts'
import { syncable } from './account-copy.ts'
import { browserStore } from './device-store.ts'
import { ownerOf } from './sync-notes.ts'

/**
 * For pages without a sign-in of their own. When their person signs out or somebody else signs in, on whatever page,
 * they give way to the main page, and from that moment on they store no records any more. A data collection belongs to
 * nobody and goes on: it does not leave.
 */
export function followPerson({ leaves = true } = {}): void {
  const person = ownerOf(browserStore)
  const stays = () => ownerOf(browserStore) === person
  const follow = () => {
    if (leaves && !stays()) location.replace('./')
  }
  storeOnlyWhile(key => !syncable(key) || stays())
  addEventListener('storage', follow)
  // Comes back as it was left, from the browser's memory.
  addEventListener('pageshow', follow)
}
