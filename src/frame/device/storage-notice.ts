import './storage-notice.css'
import { html } from '../../lib/html.ts'
import { writeJson } from '../../lib/store.ts'

const ID = 'tarnovelStorageNotice'

const card = () => html`
  <div id="${ID}" class="storage-notice" role="alert">
    <p>اطلاعات ذخیره نشد. فضای حافظه مرورگر و مجوز ذخیره‌سازی را بررسی کنید و پیش از بستن صفحه، از اطلاعات موجود نسخه پشتیبان تهیه کنید.</p>
    <button type="button">تأیید</button>
  </div>`

function show(): void {
  if (document.getElementById(ID)) return
  document.body.insertAdjacentHTML('beforeend', card().text)
  const notice = document.getElementById(ID)!
  // A listener of its own, so that the notice works on every page and before anything else does.
  notice.querySelector('button')!.addEventListener('click', () => notice.remove())
}

/**
 * Tells the person that the browser refused to store something. Any code may call it at any moment; it never
 * throws and nothing has to wait for it.
 */
export function storageFailure(): void {
  try {
    if (document.body) show()
    else document.addEventListener('DOMContentLoaded', show, { once: true })
  } catch {}
}

/** Stores a record; when the store refuses it, the person is told and the answer is false. */
export function writeRecord(key: string, value: unknown): boolean {
  const stored = writeJson(key, value)
  if (!stored) storageFailure()
  return stored
}
