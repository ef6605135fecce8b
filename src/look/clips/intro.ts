import './intro.css'
import { html, type Markup, raw } from '../../lib/html.ts'
import { wantsStillness } from '../stillness.ts'

/**
 * Short muted clips that introduce a section in place of its written welcome. They speak Persian, so they show in
 * the Persian display only.
 *
 * A clip that cannot load gives way: its block disappears and what follows it among its siblings in an element of
 * class `zl-intro-text` appears. From then on `on` is false for it, so the next draw of its screen is the written one.
 */

const VERSION = '1.1.0'
const KEYS = ['interest', 'body', 'fit', 'tp', 'gym', 'cx', 'ab', 'cog', 'psy', 'mind', 'card-sort'] as const
export type IntroKey = (typeof KEYS)[number]

const address = (key: IntroKey, kind = 'mp4') => `videos/intro/${key}.${kind}?v=${VERSION}`

const missing = new Set<string>()

export const ZeluIntro = {
  /** Whether a welcome screen shows its clip, or any does; if not, it shows its text and the mascot. */
  on: (key?: IntroKey): boolean =>
    !window.ZeluI18n.alt && (key ? !missing.has(key) : missing.size < KEYS.length),

  /** The clip of a section, followed by the text that stands in for it; that text alone while clips are off. */
  html(key: IntroKey, written: Markup | string = ''): Markup {
    if (!ZeluIntro.on(key) || !KEYS.includes(key)) return html`${written}`
    const still = wantsStillness()
    return html`<div class="zl-intro" data-key="${key}" data-no-i18n><video src="${address(key)}" poster="${address(key, 'jpg')}" ${raw(still ? '' : 'autoplay')} muted playsinline preload="auto" disablepictureinpicture aria-label="ویدئوی معرفی و آموزش این بخش"></video><button type="button" class="zl-intro-replay" ${raw(still ? '' : 'hidden')}>▶ پخش دوباره</button></div>${written === '' ? '' : html`<div class="zl-intro-text">${written}</div>`}`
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

/** Asks once for the clips, so that the first welcome screen is drawn right: when one is there, all should be. */
async function lookForClips(): Promise<void> {
  for (const key of KEYS) {
    const { ok } = await fetch(address(key), { method: 'HEAD' })
    if (ok) return
    missing.add(key)
  }
}

/**
 * Starts what all clips of a page share; runs once. `redraw` draws the screen again when its clip turned out to be
 * missing, so that it also gets what it had left out.
 */
export function startIntroClips(redraw: () => void = () => {}): void {
  lookForClips().catch(() => {}) // offline: the device may still have them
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
    missing.add(block.dataset.key!)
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
