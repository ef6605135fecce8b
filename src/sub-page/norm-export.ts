import { act } from '../frame/actions.ts'
import { install } from '../frame/ops.ts'
import { html, type Markup, raw } from '../lib/html.ts'

/** Collected data may be deleted only after a file was made of all of it in the same visit. */

declare module '../frame/ops.ts' {
  interface Ops {
    /** Asks, and then deletes what was collected on this device. */
    researchClear(): void
  }
}

declare global {
  interface Window {
    /** A file was made of the collection as it stands, in this visit. */
    __zlExported?: boolean
  }
}

export const clearButton = (): Markup =>
  html`<button type="button" class="btn-secondary" data-needs-export ${raw(window.__zlExported ? '' : 'disabled')} ${act('researchClear')}>پاک‌کردن داده‌های این دستگاه (فقط پس از تهیه نسخه پشتیبان)</button>`

export const FILE_REFUSED = 'دریافت فایل انجام نشد.'

/** Lets the collection be deleted when its file or a copy of the text got out, and says which of them did. */
export function noteExport({ file, copy = false }: { file: boolean; copy?: boolean }): string {
  if (!file && !copy) return FILE_REFUSED
  window.__zlExported = true
  for (const button of document.querySelectorAll<HTMLButtonElement>('[data-needs-export]'))
    button.disabled = false
  if (file) return copy ? 'فایل دریافت و متن رونوشت شد.' : 'فایل دریافت شد.'
  return 'متن رونوشت شد.'
}

/** Gives the button its work: `clear` deletes the collection, `redraw` shows that. */
export const startClearButton = (clear: () => void, redraw: () => void) =>
  install({
    researchClear() {
      if (
        !confirm('آیا از داده‌ها نسخه پشتیبان تهیه کرده‌اید؟ همه داده‌های گردآوری‌شده در این دستگاه پاک می‌شود.')
      )
        return
      clear()
      redraw()
    },
  })
