import './turning-slides.css'
import { install } from '../frame/ops.ts'
import { html, type Markup } from '../lib/html.ts'

/**
 * Slides that turn one after another. One timer serves every set on the page, whatever is redrawn. A picture loads
 * while the slide before it shows, so that a draw costs one picture a set.
 */

declare module '../frame/ops.ts' {
  interface Ops {
    u2Flip(slides: readonly (Markup | null)[], seconds: number, cls?: string): Markup
  }
}

const TICK = 250

/** When each set turned last. A new one stands for a whole period first. */
const turnedAt = new WeakMap<Element, number>()

function loadPicture(slide: Element | undefined): void {
  const picture = slide?.querySelector('img')
  if (picture) picture.loading = 'eager'
}

function turn(set: HTMLElement): void {
  set.dataset.turned = ''
  const slides = [...set.children]
  const current = Math.max(
    0,
    slides.findIndex(slide => slide.classList.contains('on')),
  )
  const next = slides[(current + 1) % slides.length]!
  for (const slide of slides) slide.classList.remove('out')
  slides[current]!.classList.replace('on', 'out')
  next.classList.add('on')
  loadPicture(slides[(current + 2) % slides.length])
  const video = next.querySelector('video')
  if (!video) return
  video.currentTime = 0
  video.play().catch(() => {}) // refused: its first frame stands
}

setInterval(() => {
  if (document.hidden) return
  const now = performance.now()
  for (const set of document.querySelectorAll<HTMLElement>('.u2-flip')) {
    if (set.children.length < 2) continue
    const since = turnedAt.get(set)
    if (since !== undefined && now - since < 1000 * Number(set.dataset.seconds)) continue
    turnedAt.set(set, now)
    if (since === undefined) loadPicture(set.children[1])
    else turn(set)
  }
}, TICK)

install({
  u2Flip: (slides, seconds, cls = '') =>
    html`<div class="u2-flip ${cls}" data-seconds="${seconds}" aria-hidden="true">${slides.map(
      (slide, i) => html`<div class="u2-flip-i ${i === 0 && 'on'}">${slide}</div>`,
    )}</div>`,
})
