import { vi } from 'vitest'
import type { DeviceStore } from '../account/device-store.ts'

/** The browser's key-value store in memory, for tests in Node. `refuse` makes it turn writes down. */
export class MemoryStore implements Storage {
  readonly #entries = new Map<string, string>()
  refuse: (key: string) => boolean = () => false

  get length(): number {
    return this.#entries.size
  }
  key = (index: number): string | null => [...this.#entries.keys()][index] ?? null
  getItem = (key: string): string | null => this.#entries.get(key) ?? null
  removeItem = (key: string): void => void this.#entries.delete(key)
  clear = (): void => this.#entries.clear()

  setItem(key: string, text: string): void {
    if (this.refuse(key)) throw new Error('the store is full')
    this.#entries.set(key, text)
  }

  /** Puts records in as JSON; texts as they are. */
  put(records: Record<string, unknown>): void {
    for (const [key, value] of Object.entries(records))
      this.#entries.set(key, typeof value === 'string' ? value : JSON.stringify(value))
  }

  read(key: string): unknown {
    const text = this.getItem(key)
    return text === null ? null : JSON.parse(text)
  }
}

/** A fresh, empty store behind `localStorage`. */
export function useMemoryStore(): MemoryStore {
  const store = new MemoryStore()
  vi.stubGlobal('localStorage', store)
  return store
}

/** A key-value store in memory that refuses texts once it is full, as browsers do. */
export function memoryStore(
  texts = new Map<string, string>(),
  room = () => Number.POSITIVE_INFINITY,
): DeviceStore {
  return {
    keys: () => [...texts.keys()],
    read: key => texts.get(key) ?? null,
    write(key, text) {
      const growth = text.length - (texts.get(key)?.length ?? -key.length)
      const size = [...texts].reduce((sum, [k, t]) => sum + k.length + t.length, growth)
      if (growth > 0 && size > room()) return false
      texts.set(key, text)
      return true
    },
    remove: key => void texts.delete(key),
  }
}
