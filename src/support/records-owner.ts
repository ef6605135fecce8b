import { browserStore } from '../account/device-store.ts'
import { ownerOf } from '../account/sync-notes.ts'
import type { Json } from '../lib/record.ts'

/**
 * What the phone remembers of reminders stays on it when somebody signs out. What tells of the person is for their
 * eyes only, so it stands beside their number; the next person begins without it.
 */
export const accountHere = (): string | null => ownerOf(browserStore)

/** A record from before anybody signed in goes to whoever does. */
export const isTheirs = ({ person }: Json): boolean => !person || person === accountHere()
