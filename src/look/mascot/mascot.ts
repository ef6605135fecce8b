import './mascot.css'
import { locked } from '../../frame/draw/router.ts'
import { install, ops } from '../../frame/ops.ts'
import { state } from '../../frame/state.ts'
import { html, type Markup, raw } from '../../lib/html.ts'
import { round } from '../../lib/number.ts'
import { wantsStillness } from '../stillness.ts'
import { keyPixels } from './chroma-key.ts'
import { MASCOT_SVG_BOY, MASCOT_SVG_GIRL } from './mascot-drawing.ts'

/**
 * The mascot: a boy, a girl, or both until the profile names a sex. It lives as a green-screen clip that is cut out
 * frame by frame on a drawing surface; where the clip is missing, the drawing of the same child takes its place.
 */

export type MascotKey = 'boy' | 'girl' | 'both'

export interface MascotGeometry {
  /** The part of the clip frame that is shown, in its pixels. */
  left: number
  top: number
  width: number
  height: number
  surfaceWidth: number
  surfaceHeight: number
}

declare module '../../frame/ops.ts' {
  interface Ops {
    /** The mascot for the profile of now; what screens use. */
    mascotSVG(): Markup
    mascotKey(): MascotKey
    mascotMarkup(key: MascotKey): Markup
    mascotFallbackHTML(key: MascotKey): Markup
    mascotVideoUrl(key: string): string | null
    mascotGeometry(key: string, videoWidth: number, videoHeight: number): MascotGeometry
    /** Starts every mascot that is on the page and has room there; call it when a hidden one is shown. */
    mountMascotCanvases(): void
    startMascotCanvas(canvas: HTMLCanvasElement): void
  }
}

const MASCOT_VIDEO_BASE = 'videos/mascot/'
const MASCOT_VIDEO_FILES = { boy: 'boy.mp4', girl: 'girl.mp4', both: 'both.mp4' }
const MASCOT_CANVAS_MAX_W = 320
const MASCOT_SRC_W = 720
const MASCOT_SRC_H = 1280

/**
 * Where the character stands in its clip, as fractions of the frame (left, top, right, bottom): its bounds over all
 * frames with a small margin. Measure again when a clip is replaced.
 */
const MASCOT_CROPS: Record<MascotKey, readonly [number, number, number, number]> = {
  boy: [0.134, 0.052, 0.949, 0.972],
  girl: [0.016, 0.039, 0.841, 0.973],
  both: [0.034, 0.149, 0.983, 0.962],
}

export function mascotGeometry(key: string, videoWidth: number, videoHeight: number): MascotGeometry {
  const [x0, y0, x1, y1] = MASCOT_CROPS[Object.hasOwn(MASCOT_CROPS, key) ? (key as MascotKey) : 'both']
  const width = (x1 - x0) * videoWidth
  const height = (y1 - y0) * videoHeight
  const scale = Math.min(1, MASCOT_CANVAS_MAX_W / width)
  const surface = (side: number) => Math.max(1, round(side * scale))
  return {
    left: x0 * videoWidth,
    top: y0 * videoHeight,
    width,
    height,
    surfaceWidth: surface(width),
    surfaceHeight: surface(height),
  }
}

const mascotVideoUrl = (key: string): string | null =>
  Object.hasOwn(MASCOT_VIDEO_FILES, key) ? MASCOT_VIDEO_BASE + MASCOT_VIDEO_FILES[key as MascotKey] : null

/** Clips that failed once in this visit. */
const missing = new Set<string>()

let surfaces = 0

function mascotMarkup(key: MascotKey): Markup {
  const url = mascotVideoUrl(key)
  if (!url || missing.has(url) || wantsStillness()) return ops.mascotFallbackHTML(key)
  const { surfaceWidth, surfaceHeight } = mascotGeometry(key, MASCOT_SRC_W, MASCOT_SRC_H)
  return html`<canvas class="mascot-video" id="mascotCv${++surfaces}" width="${surfaceWidth}" height="${surfaceHeight}" data-mascot-key="${key}" data-mascot-url="${url}" aria-hidden="true"></canvas>`
}

function mascotFallbackHTML(key: MascotKey): Markup {
  if (key === 'both')
    return raw(`<div class="mascot-both-fallback">${MASCOT_SVG_BOY}${MASCOT_SVG_GIRL}</div>`)
  return raw(key === 'girl' ? MASCOT_SVG_GIRL : MASCOT_SVG_BOY)
}

function showDrawing(canvas: HTMLCanvasElement): void {
  if (canvas.isConnected)
    canvas.outerHTML = ops.mascotFallbackHTML(canvas.dataset.mascotKey as MascotKey).text
}

/** A clip element that plays unseen. It must be on the page, or some browsers stop it. */
function playHidden(url: string): HTMLVideoElement {
  const video = document.createElement('video')
  video.src = url
  video.muted = video.loop = video.playsInline = video.autoplay = true
  video.setAttribute('aria-hidden', 'true')
  video.style.cssText =
    'position:absolute;width:1px;height:1px;opacity:0;pointer-events:none;clip-path:inset(50%)'
  document.body.append(video)
  video.play().catch(() => {}) // refused: the mascot stands still
  return video
}

function release(video: HTMLVideoElement): void {
  video.pause()
  video.removeAttribute('src')
  video.load()
  video.remove()
}

function startMascotCanvas(canvas: HTMLCanvasElement): void {
  const { mascotKey: key = 'both', mascotUrl: url = '' } = canvas.dataset
  if (missing.has(url)) {
    showDrawing(canvas)
    return
  }
  canvas.dataset.mounted = '1'
  const video = playHidden(url)
  const context = canvas.getContext('2d', { willReadFrequently: true })!
  let running = true
  let drawnAt = -1

  function draw(): void {
    const geometry = mascotGeometry(key, video.videoWidth, video.videoHeight)
    const { left, top, width, height, surfaceWidth, surfaceHeight } = geometry
    if (canvas.width !== surfaceWidth) canvas.width = surfaceWidth
    if (canvas.height !== surfaceHeight) canvas.height = surfaceHeight
    context.clearRect(0, 0, surfaceWidth, surfaceHeight)
    context.drawImage(video, left, top, width, height, 0, 0, surfaceWidth, surfaceHeight)
    const frame = context.getImageData(0, 0, surfaceWidth, surfaceHeight)
    keyPixels(frame.data)
    context.putImageData(frame, 0, 0)
  }

  function step(): void {
    if (!running) return
    if (locked() || !canvas.isConnected) {
      running = false
      delete canvas.dataset.mounted
      release(video)
      return
    }
    const ready = video.readyState >= HTMLMediaElement.HAVE_CURRENT_DATA && video.videoWidth > 0
    // The clip has fewer frames than the screen; the same one is not cut out twice.
    if (ready && video.currentTime !== drawnAt) {
      drawnAt = video.currentTime
      draw()
    }
    requestAnimationFrame(step)
  }

  video.addEventListener('error', () => {
    if (!running) return
    running = false
    missing.add(url)
    showDrawing(canvas)
    video.remove()
  })
  requestAnimationFrame(step)
}

function mountMascotCanvases(): void {
  if (locked()) return
  const waiting = document.querySelectorAll<HTMLCanvasElement>(
    '.mascot-video[data-mascot-url]:not([data-mounted])',
  )
  for (const canvas of waiting) {
    // One that stands by behind a picture would cost a clip of its own and be seen by nobody.
    if (canvas.getClientRects().length > 0) ops.startMascotCanvas(canvas)
  }
}

install({
  mascotSVG: () => ops.mascotMarkup(ops.mascotKey()),
  mascotKey() {
    const { gender } = state.profile
    return gender === 'boy' || gender === 'girl' ? gender : 'both'
  },
  mascotMarkup,
  mascotFallbackHTML,
  mascotVideoUrl,
  mascotGeometry,
  mountMascotCanvases,
  startMascotCanvas,
})

/** Starts mascots that any script puts into the page; runs once, when the body stands. */
export function watchForMascots(): void {
  new MutationObserver(() => ops.mountMascotCanvases()).observe(document.body, {
    childList: true,
    subtree: true,
  })
}
