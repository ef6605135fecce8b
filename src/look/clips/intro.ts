import './intro.css'
import { html, type Markup, raw } from '../../lib/html.ts'
import { wantsStillness } from '../stillness.ts'

/**
 * Short muted clips that introduce a section in place of its written welcome. They speak Persian, so they show in
 * the Persian display only.
 *
 * A clip that cannot load gives way: its block disappears and what follows it among its siblings in an element of
 * class `zl-intro-text` appears. From then on `on()` is false, so the next draw of any screen is the written one.
 */

const VERSION = '1.1.0'
const KEYS = ['interest', 'body', 'fit', 'tp', 'gym', 'cx', 'ab', 'cog', 'psy', 'mind', 'card-sort'] as const
export type IntroKey = (typeof KEYS)[number]

let missing = false

export const ZeluIntro = {
  /** Whether welcome screens show clips; if not, they show their text and the mascot. */
  on: (): boolean => !missing && !window.ZeluI18n.alt,

  /** The clip of a section, followed by the text that stands in for it; that text alone while clips are off. */
  html(key: IntroKey, written: Markup | string = ''): Markup {
    if (!ZeluIntro.on() || !KEYS.includes(key)) return html`${written}`
    const file = `videos/intro/${key}`
    const still = wantsStillness()
    return html`<div class="zl-intro" data-no-i18n><video src="${file}.mp4?v=${VERSION}" poster="${file}.jpg?v=${VERSION}" ${raw(still ? '' : 'autoplay')} muted playsinline preload="auto" disablepictureinpicture aria-label="ویدئوی معرفی و آموزش این بخش"></video><button type="button" class="zl-intro-replay" ${raw(still ? '' : 'hidden')}>▶ پخش دوباره</button></div>${written === '' ? '' : html`<div class="zl-intro-text">${written}</div>`}`
  },
}

const blockOf = (target: EventTarget | null) =>
  target instanceof Element ? target.closest<HTMLElement>('.zl-intro') : null

const replayButton = (block: Element) => block.querySelector<HTMLElement>('.zl-intro-replay')!

function play(video: HTMLVideoElement): void {
  video.play().catch(() => {}) // refused: the poster stays until somebody taps
}

/** Markup that was put in as text does not start by itself everywhere. */
function startNewClips(): void {
  for (const video of document.querySelectorAll<HTMLVideoElement>('.zl-intro video:not([data-k])')) {
    video.dataset.k = '1'
    video.muted = true
    if (!wantsStillness()) play(video)
  }
}

/** Asks once whether the clips are there at all, so that the first welcome screen is drawn right. */
function lookForClips(): void {
  fetch(`videos/intro/interest.mp4?v=${VERSION}`, { method: 'HEAD' }).then(
    ({ ok }) => {
      if (!ok) missing = true
    },
    () => {}, // offline: the device may still have them
  )
}

/**
 * Starts what all clips of a page share; runs once. `redraw` draws the screen again when its clip turned out to be
 * missing, so that it also gets what it had left out.
 */
export function startIntroClips(redraw: () => void = () => {}): void {
  lookForClips()
  // Media events do not bubble, so they are caught on their way down.
  const onMedia = (kind: 'ended' | 'error', run: (block: HTMLElement) => void) =>
    document.addEventListener(
      kind,
      event => {
        const block = event.target instanceof HTMLVideoElement ? blockOf(event.target) : null
        if (block) run(block)
      },
      true,
    )
  onMedia('ended', block => {
    replayButton(block).hidden = false
  })
  onMedia('error', block => {
    missing = true
    block.hidden = true
    redraw()
  })
  document.addEventListener('click', event => {
    const button =
      event.target instanceof Element ? event.target.closest<HTMLElement>('.zl-intro-replay') : null
    const video = blockOf(button)?.querySelector('video')
    if (!button || !video) return
    button.hidden = true
    video.currentTime = 0
    play(video)
  })
  new MutationObserver(startNewClips).observe(document.documentElement, { childList: true, subtree: true })
  startNewClips()
}
