/** A key-value store as the account works with it: the browser's own, or one in memory. */
export interface DeviceStore {
  keys(): string[]
  read(key: string): string | null
  /** False when the store refuses the text; it then still holds the earlier one. */
  write(key: string, text: string): boolean
  remove(key: string): void
}

const browserStorage = (name: 'localStorage' | 'sessionStorage'): DeviceStore => ({
  keys() {
    try {
      return Object.keys(window[name])
    } catch {
      return []
    }
  },
  read(key) {
    try {
      return window[name].getItem(key)
    } catch {
      return null
    }
  },
  write(key, text) {
    try {
      window[name].setItem(key, text)
      return true
    } catch {
      return false
    }
  },
  remove(key) {
    try {
      window[name].removeItem(key)
    } catch {}
  },
})

export const browserStore = browserStorage('localStorage')
/** Lasts as long as the tab. */
export const visitStore = browserStorage('sessionStorage')
