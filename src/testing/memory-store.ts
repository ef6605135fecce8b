import { vi } from 'vitest'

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
