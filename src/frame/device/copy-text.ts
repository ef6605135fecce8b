import { install } from '../ops.ts'

declare module '../ops.ts' {
  interface Ops {
    /** Copies a text; the button that was pressed then says how it went. */
    zlCopyText(text: string, button?: HTMLElement | null): Promise<boolean>
  }
}

/** The way of browsers without a clipboard for pages: select the text in a field that nobody sees, and copy. */
function copySelected(text: string): boolean {
  const field = document.createElement('textarea')
  field.value = text
  field.readOnly = true
  field.style.cssText = 'position:fixed;inset:0 auto auto 0;opacity:0'
  document.body.append(field)
  try {
    field.select()
    return document.execCommand('copy')
  } catch {
    return false
  } finally {
    field.remove()
  }
}

async function copy(text: string): Promise<boolean> {
  if (!isSecureContext || !navigator.clipboard) return copySelected(text)
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return copySelected(text)
  }
}

install({
  async zlCopyText(text, button) {
    const copied = await copy(text)
    if (button) button.textContent = copied ? 'رونوشت شد' : 'کد را انتخاب و رونوشت کنید.'
    return copied
  },
})
