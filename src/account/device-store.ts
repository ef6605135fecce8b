import { deviceStorage } from '../lib/browser-storage.ts'

/** A key-value store as the account works with it: the browser's own, or one in memory. */
export interface DeviceStore {
  keys(): string[]
  read(key: string): string | null
  /** False when the store refuses the text; it then still holds the earlier one. */
  write(key: string, text: string): boolean
  remove(key: string): void
}

export const browserStore: DeviceStore = deviceStorage
