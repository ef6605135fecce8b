/**
 * One of the browser's own key-value stores. It may be full, or closed to the page: then it holds nothing, and says so
 * to whoever writes.
 */
const browserStorage = (storage: () => Storage) => ({
  keys(): string[] {
    try {
      const { length } = storage()
      return Array.from({ length }, (_, i) => storage().key(i) ?? '')
    } catch {
      return []
    }
  },
  read(key: string): string | null {
    try {
      return storage().getItem(key)
    } catch {
      return null
    }
  },
  write(key: string, text: string): boolean {
    try {
      storage().setItem(key, text)
      return true
    } catch {
      return false
    }
  },
  remove(key: string): boolean {
    try {
      storage().removeItem(key)
      return true
    } catch {
      return false
    }
  },
})

export const deviceStorage = browserStorage(() => localStorage)
/** Lasts as long as the tab. */
export const tabStorage = browserStorage(() => sessionStorage)
