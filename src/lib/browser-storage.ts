/**
 * One of the browser's own key-value stores. It may be full, or closed to the page: then it holds nothing, and says so
 * to whoever writes.
 */
export const browserStorage = (name: 'localStorage' | 'sessionStorage') => ({
  keys(): string[] {
    try {
      return Object.keys(window[name])
    } catch {
      return []
    }
  },
  read(key: string): string | null {
    try {
      return window[name].getItem(key)
    } catch {
      return null
    }
  },
  write(key: string, text: string): boolean {
    try {
      window[name].setItem(key, text)
      return true
    } catch {
      return false
    }
  },
  remove(key: string): void {
    try {
      window[name].removeItem(key)
    } catch {}
  },
})
