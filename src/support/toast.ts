import './toast.css'
import { html } from '../lib/html.ts'

const STAYS_MS = 5200

let toast: HTMLElement | undefined
let timer: ReturnType<typeof setTimeout>

/** A short message above the bottom bar, which goes by itself. There is one at a time: a new one takes its place. */
export function showToast(title: string, message = ''): void {
  clearTimeout(timer)
  toast?.remove()
  document.body.insertAdjacentHTML(
    'beforeend',
    html`<div class="zlx-toast" role="status"><b>${title}</b>${message && html`<span>${message}</span>`}</div>`
      .text,
  )
  toast = document.body.lastElementChild as HTMLElement
  timer = setTimeout(() => toast?.remove(), STAYS_MS)
}
