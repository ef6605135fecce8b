/**
 * While a clip is on its way over the network, a pulsing Wi-Fi sign on light blue says so. The sign is part of the
 * script and costs no request.
 */

const PULSE =
  '<style>.p{opacity:.18;animation:p 1.6s infinite}@keyframes p{0%,15%,85%,to{opacity:.18}30%,70%{opacity:1}}@media(prefers-reduced-motion:reduce){.p{opacity:1;animation:none}}</style>'

/** Arcs over the dot at (24, 34): half their span, the height of their ends, their radius. */
const ARCS = [
  [6, 27.5, 8.5],
  [11.5, 22, 16],
  [17, 16.5, 23.5],
  [22.2, 11, 31],
] as const

const arcs = ARCS.map(
  ([half, y, r], i) =>
    `<path class="p" style="animation-delay:${(i + 1) * 0.2}s" d="M${24 - half} ${y}A${r} ${r} 0 0 1 ${24 + half} ${y}"/>`,
).join('')

const SIGN =
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-136 -100 320 240">${PULSE}` +
  `<circle class="p" cx="24" cy="34" r="3" fill="#1E88E5"/>` +
  `<g fill="none" stroke="#1E88E5" stroke-width="3.2" stroke-linecap="round">${arcs}</g></svg>`

const WIFI_POSTER = `data:image/svg+xml,${encodeURIComponent(SIGN)}`
const BACKDROP = '#F3FBFF'

/** Clips from the network; not the brand's own, nor pictures that are on the device already. */
const comesFromNetwork = (address: string): boolean =>
  address !== '' && !/^(?:blob|data):/.test(address) && !address.includes('brand/')

const seen = new WeakSet<HTMLVideoElement>()

function treat(video: HTMLVideoElement): void {
  if (seen.has(video) || !comesFromNetwork(video.getAttribute('src') ?? '')) return
  if (video.style.opacity === '0') return // a hidden helper that only feeds a drawing
  seen.add(video)
  if (video.readyState >= HTMLMediaElement.HAVE_CURRENT_DATA) return

  const parent = video.parentElement === document.body ? null : video.parentElement
  const painted = [video, parent].flatMap(element =>
    element ? [{ element, before: element.style.background }] : [],
  )
  for (const { element } of painted) element.style.background = BACKDROP
  video.poster = WIFI_POSTER
  const restore = () => {
    for (const { element, before } of painted.splice(0)) element.style.background = before
  }
  video.addEventListener('loadeddata', restore, { once: true })
  video.addEventListener('error', restore, { once: true })
}

function treatAll(root: Element | Document): void {
  if (root instanceof HTMLVideoElement) treat(root)
  else for (const video of root.querySelectorAll('video')) treat(video)
}

/** Watches the page for clips; runs once, after every other script. */
export function startVideoPosters(): void {
  treatAll(document)
  new MutationObserver(changes => {
    for (const { type, target, addedNodes } of changes) {
      if (type === 'attributes') {
        if (target instanceof HTMLVideoElement) treat(target)
      } else for (const node of addedNodes) if (node instanceof Element) treatAll(node)
    }
  }).observe(document.documentElement, {
    childList: true,
    subtree: true,
    attributes: true,
    attributeFilter: ['src'],
  })
}
