import './demo-clip.css'
import { install } from '../../../frame/ops.ts'
import { html } from '../../../lib/html.ts'
import { wantsStillness } from '../../../look/stillness.ts'

/** The clip that shows an exercise, or a card that says why there is none. */

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** Fills a box with a silent clip that plays again and again. */
    zlMountDemoVideo(box: Element | null, address: string): void
  }
}

/** A clip without a picture after this many milliseconds does not come. */
const PATIENCE = 8000

const offlineCard = html`
  <div class="zl-vid-err" role="alert">
    <span aria-hidden="true">📶</span>
    <p>اتصال اینترنت برقرار نیست؛ برای دیدن ویدیوی حرکت به اینترنت وصل شوید.</p>
    <button type="button" class="btn-secondary zl-vid-retry">تلاش دوباره</button>
  </div>`

function mount(box: Element, address: string): void {
  let patience = 0
  let waitsForLine = false

  const settle = () => {
    clearTimeout(patience)
    removeEventListener('online', again)
    waitsForLine = false
  }
  const again = () => (box.isConnected ? start() : settle())

  const showCard = () => {
    if (!box.isConnected) return settle()
    clearTimeout(patience)
    box.removeAttribute('aria-hidden')
    box.innerHTML = offlineCard.text
    // The box lives as long as this card, and the card is not drawn by a screen.
    box.querySelector('.zl-vid-retry')!.addEventListener('click', start)
    if (!waitsForLine) addEventListener('online', again)
    waitsForLine = true
  }

  function start(): void {
    clearTimeout(patience)
    if (navigator.onLine === false) showCard()
    else play()
  }

  function play(): void {
    const video = document.createElement('video')
    Object.assign(video, { autoplay: !wantsStillness(), muted: true, loop: true, playsInline: true })
    video.controls = false
    video.setAttribute('aria-label', 'آموزش تصویری حرکت')
    const fail = () => {
      if (!box.isConnected) return settle()
      // A clip that was replaced has nothing to say any more.
      if (video.parentElement !== box) return
      video.pause()
      video.removeAttribute('src')
      video.load()
      showCard()
    }
    video.addEventListener('error', fail, { once: true })
    video.addEventListener(
      'loadeddata',
      () => {
        if (video.parentElement === box) settle()
      },
      { once: true },
    )
    box.removeAttribute('aria-hidden')
    box.replaceChildren(video)
    patience = window.setTimeout(() => {
      if (video.readyState < HTMLMediaElement.HAVE_CURRENT_DATA) fail()
    }, PATIENCE)
    video.src = address
    if (!wantsStillness()) video.play().catch(() => {})
  }

  start()
}

install({
  zlMountDemoVideo(box, address) {
    if (box) mount(box, address)
  },
})
