import { on, self } from '../../frame/actions.ts'
import { afterDraw } from '../../frame/draw/after-draw.ts'
import { inSecondFrame } from '../../frame/draw/second-frame.ts'
import { install } from '../../frame/ops.ts'
import { html, type Markup, raw } from '../../lib/html.ts'
import { childOfPictures } from '../../look/pictures.ts'
import { wantsStillness } from '../../look/stillness.ts'
import { motionSVG } from './motion-figures.ts'

/**
 * Short silent clips of the movements and styles that the interest test asks about. Any of them may be missing: a
 * movement then shows its figure, a style pair goes without.
 */

const VIDEO_BASE_URL = 'videos/'
/** Files that are not named after their step. */
const VIDEO_FILES: Record<'boy' | 'girl', Record<string, string>> = { boy: {}, girl: {} }

declare module '../../frame/ops.ts' {
  interface Ops {
    videoUrlFor(stageId: string): string
    /** For the error event of a clip. */
    heroVideoFallback(video: HTMLVideoElement): void
  }
}

function videoUrlFor(stageId: string): string {
  const folder = childOfPictures()
  return `${VIDEO_BASE_URL}${folder}/${VIDEO_FILES[folder][stageId] || `${stageId}.mp4`}`
}

/** Clips that did not load in this visit; they are not tried again on every step back and forth. */
const missing = new Set<string>()

/** The box with the clip of a step. `motion` is the figure that stands in for it, null when there is none. */
export function clipBox(stageId: string, motion: string | null): Markup {
  const address = videoUrlFor(stageId)
  if (missing.has(address))
    return motion ? html`<div class="quiz-clip figure">${motionSVG(motion)}</div>` : html``
  const clip = html`<video src="${address}" data-motion="${motion}" ${raw(wantsStillness() ? '' : 'autoplay aria-hidden="true"')} muted loop playsinline disablepictureinpicture ${on('error', 'heroVideoFallback', self)}></video>`
  return html`<div class="quiz-clip">${inSecondFrame(clip)}</div>`
}

/** Whoever wants stillness starts the clip. The player's controls take as long to draw as the screen, so they follow it. */
export function addControls(): void {
  if (!wantsStillness()) return
  afterDraw(() => {
    const clip = document.querySelector<HTMLVideoElement>('.quiz-clip video')
    if (clip) clip.controls = true
  })
}

/**
 * Fetches a clip while the person still looks at the step before it. So it starts at once, and a missing one is known
 * before its step is laid out.
 */
export function fetchClip(stageId: string): void {
  const address = videoUrlFor(stageId)
  if (missing.has(address)) return
  const clip = document.createElement('video')
  clip.muted = true
  clip.preload = 'auto'
  clip.addEventListener('error', () => missing.add(address))
  clip.src = address
}

install({
  videoUrlFor,

  heroVideoFallback(video) {
    missing.add(video.getAttribute('src')!)
    const box = video.parentElement!
    const { motion } = video.dataset
    if (!motion) return box.remove()
    box.classList.add('figure')
    box.innerHTML = motionSVG(motion).text
  },
})
