/*
 * Opens a camera dialog, judges its frames with the pose model and takes a photo once a person has
 * held the T pose. Opening gets the stream, loads the models and starts a loop of looks, each
 * planned when the last has ended. Enough good frames in a row start a countdown, and a last good
 * look leads to the capture, which closes the dialog and hands the canvas on in `state.taPending`.
 * The steps share one `taLive` object. As the dialog may close during any wait, they check after
 * it that their own camera is still open.
 */
import './guided-camera.css'
import { act } from '../../frame/actions.ts'
import { stayAwake } from '../../frame/device/stay-awake.ts'
import { install, ops } from '../../frame/ops.ts'
import { state } from '../../frame/state.ts'
import { html } from '../../lib/html.ts'
import { persianDigits } from '../../lib/number.ts'
import { CFG } from '../data/photo-limits.ts'
import type { LiveVerdict } from '../engine/live-pose.ts'
import { TalentEngine } from '../engine/talent-engine.ts'
import type { ModelPoint } from './model-host.ts'
import { line, PHOTO_COLOURS, TA_BONES } from './photo-drawing.ts'
import { toCanvas } from './picture.ts'
import { LOADING, loadingText, modelsArrived } from './talent-vision.ts'

/** The camera that tells a person how to stand and takes the photo by itself. */

interface LiveCamera {
  ov: HTMLElement
  video: HTMLVideoElement
  /** The figure to fill, drawn over the video. */
  guide: HTMLCanvasElement
  /**
   * Null until the browser has granted the camera, so a close before that has no tracks to stop.
   */
  stream: MediaStream | null
  stop: boolean
  /** Good frames in a row. */
  ok: number
  /** The countdown and its last check are running. */
  cd: boolean
  /** A frame is being looked at. */
  busy: boolean
  timer: ReturnType<typeof setTimeout> | undefined
  /** Size of the video's frames at the last layout. */
  vw: number
  vh: number
}

/**
 * Null stands for a look that found nobody to judge. The points are shares of the picture, which
 * is why drawing multiplies them by the canvas size.
 */
type Frame = { lm: readonly ModelPoint[]; W: number; H: number } | null

declare module '../../frame/ops.ts' {
  interface Ops {
    taOpenLive(): Promise<void>
    taLiveLayout(): void
    /** Looks at one frame and plans the next look. */
    taLiveTick(): Promise<void>
    taLiveCountdown(): Promise<void>
    taLiveCapture(): Promise<void>
    taLiveShutter(): void
    taLiveDraw(frame: Frame, ok: boolean): void
    taLiveMsg(text: string, good?: boolean): void
    /** Closes the guided camera. */
    taLiveClose?(): void
  }
}

const FRAMES_TO_HOLD = 4
const BETWEEN_FRAMES_MS = 100
const COUNT_MS = 900
const LIVE_SIDE = 640
const PHOTO_SIDE = 1920

/** The open camera; everything that waits for something compares it with the one that it began with. */
let taLive: LiveCamera | null = null

/**
 * Both halves count: closing sets `stop` on the object that waiting code still holds, and a camera
 * opened afterwards is another object.
 */
const isOpen = (live: LiveCamera) => live === taLive && !live.stop

const overlay = () => html`
  <div class="ta-live" id="taLive" role="dialog" aria-modal="true" aria-label="دوربین راهنما">
    <header><button type="button" class="ta-live-close" ${act('taLiveClose')}>بستن</button><b>وضعیت T</b></header>
    <div class="ta-live-stage"><video muted playsinline autoplay></video><canvas></canvas><span class="ta-live-count" aria-hidden="true"></span></div>
    <footer>
      <p id="taLiveMsg" role="status">در حال آماده‌سازی…</p>
      <button type="button" id="taLiveShutter" aria-label="عکس‌برداری" ${act('taLiveShutter')}></button>
    </footer>
  </div>`

/**
 * A frame without a person counts as a bad one, so it also breaks a row of good frames.
 */
const judge = (frame: Frame): LiveVerdict =>
  frame
    ? TalentEngine.evaluateLive(frame.lm, frame.W, frame.H)
    : { ok: false, msg: 'تمام بدن را در کادر قرار دهید.' }

const showCount = ({ ov }: LiveCamera, count: string) => {
  ov.querySelector('.ta-live-count')!.textContent = count
}

install({
  async taOpenLive() {
    // A second tap while a camera is open changes nothing.
    if (taLive) return
    document.body.insertAdjacentHTML('beforeend', overlay().text.trim())
    const ov = document.body.lastElementChild as HTMLElement
    const live: LiveCamera = {
      ov,
      video: ov.querySelector('video')!,
      guide: ov.querySelector('canvas')!,
      stream: null,
      stop: false,
      ok: 0,
      cd: false,
      busy: false,
      timer: undefined,
      vw: 0,
      vh: 0,
    }
    // Set before the first wait, so that closing works while the browser is still asking for
    // permission.
    taLive = live
    addEventListener('resize', ops.taLiveLayout)
    stayAwake(true)
    ov.querySelector<HTMLElement>('.ta-live-close')!.focus()
    try {
      ops.taLiveMsg('در حال آماده‌سازی دوربین…')
      const stream = await navigator.mediaDevices.getUserMedia({
        video: { facingMode: { ideal: 'environment' }, width: { ideal: 1920 }, height: { ideal: 1080 } },
        audio: false,
      })
      // Closed while permission was being asked: `taLiveClose` had no stream then, so the tracks
      // must be stopped here or the camera would stay on.
      if (!isOpen(live)) {
        for (const track of stream.getTracks()) track.stop()
        return
      }
      live.stream = stream
      live.video.srcObject = stream
      await live.video.play()
      // The frame size is known only once the video plays; an earlier layout would return without
      // doing anything.
      ops.taLiveLayout()
      ops.taLiveMsg(LOADING)
      const progress = setInterval(() => {
        if (isOpen(live)) ops.taLiveMsg(loadingText(modelsArrived(false) ?? 1))
      }, 1300)
      await ops.TalentVision.load().finally(() => clearInterval(progress))
      if (!isOpen(live)) return
      ops.taLiveMsg('دست‌ها را به شکل حرف T باز کنید.')
      // Not awaited, as the loop plans its own next look and deals with its own errors.
      void ops.taLiveTick()
    } catch (error) {
      // Closing can itself make a waiting step fail, and then there is nobody left to tell.
      if (!isOpen(live)) return
      // Only a refusal gets the message about permission. Everything else, including a page where
      // `navigator.mediaDevices` does not exist, gets the general one. The dialog stays open with
      // it until the person closes it.
      const refused = ['NotAllowedError', 'SecurityError'].includes((error as DOMException).name)
      ops.taLiveMsg(
        refused
          ? 'مجوز دسترسی به دوربین صادر نشد. از دوربین دستگاه یا گالری استفاده کنید.'
          : 'دوربین یا مدل بارگذاری نشد. از دوربین دستگاه یا گالری استفاده کنید.',
      )
    }
  },

  taLiveLayout() {
    const { ov, video, guide } = taLive ?? {}
    if (!video?.videoWidth) return
    const { clientWidth, clientHeight } = ov!.querySelector('.ta-live-stage')!
    // The smaller ratio keeps the whole frame visible. A 1080 × 1920 video in a 360 × 600 stage
    // gives min(0.333, 0.3125), so both layers become 337 × 600.
    const scale = Math.min(clientWidth / video.videoWidth, clientHeight / video.videoHeight)
    const [width, height] = [Math.floor(video.videoWidth * scale), Math.floor(video.videoHeight * scale)]
    for (const layer of [video, guide!]) {
      layer.style.width = `${width}px`
      layer.style.height = `${height}px`
    }
    // Setting the size of a canvas also wipes it; the figure comes back with the next
    // `taLiveDraw`.
    guide!.width = width
    guide!.height = height
    // Kept so that the next look can notice when the frames change size, for example because the
    // phone was turned.
    taLive!.vw = video.videoWidth
    taLive!.vh = video.videoHeight
  },

  async taLiveTick() {
    const live = taLive
    if (!live) return
    const { video } = live
    // Without a size the video has no frame yet. During a countdown the loop keeps running but
    // leaves the model to the countdown's own last look.
    if (!live.busy && !live.cd && video.videoWidth) {
      live.busy = true
      try {
        if (video.videoWidth !== live.vw || video.videoHeight !== live.vh) ops.taLiveLayout()
        const frame = await ops.TalentVision.livePose(video, LIVE_SIDE)
        if (isOpen(live)) {
          const verdict = judge(frame)
          ops.taLiveDraw(frame, verdict.ok)
          if (!live.cd) {
            ops.taLiveMsg(verdict.msg, verdict.ok)
            live.ok = verdict.ok ? live.ok + 1 : 0
            // Not awaited: `busy` has to be released while the countdown runs. It sets `cd` before
            // its first wait, so the loop cannot start a second one.
            if (live.ok >= FRAMES_TO_HOLD) void ops.taLiveCountdown()
          }
        }
      } catch {} // the next frame may do better
      live.busy = false
    }
    // Planned only after the look has ended, so the 100 ms are a pause between looks and slow
    // looks do not pile up.
    if (isOpen(live)) live.timer = setTimeout(ops.taLiveTick, BETWEEN_FRAMES_MS)
  },

  async taLiveCountdown() {
    const live = taLive
    if (!live || live.cd) return
    live.cd = true
    // Three steps of 900 ms, 2.7 seconds in all. Closing the dialog, or taking the photo by hand,
    // ends the countdown at the next check.
    for (const count of [3, 2, 1]) {
      showCount(live, persianDigits(count))
      ops.taLiveMsg('ثابت بمانید…', true)
      await ops.taSleep(COUNT_MS)
      if (!isOpen(live)) return
    }
    showCount(live, '')
    // Nobody looked at the pose during the count, so it is judged once more. A failed look counts
    // as having moved.
    const held = await ops.TalentVision.livePose(live.video, LIVE_SIDE).then(
      frame => judge(frame).ok,
      () => false,
    )
    if (!isOpen(live)) return
    if (held) return ops.taLiveCapture()
    // Lets the loop look again; with `ok` back at 0 it takes four new good frames to start another
    // countdown.
    live.cd = false
    live.ok = 0
    ops.taLiveMsg('حرکت ثبت شد؛ دوباره ثابت بایستید.')
  },

  async taLiveCapture() {
    if (!taLive?.video.videoWidth) return
    // The picture must be copied before the close, which stops the tracks and clears `taLive`.
    const photo = toCanvas(taLive.video, PHOTO_SIDE)
    ops.taLiveClose!()
    state.taPending = photo
    void ops.taRenderPhotoBox()
    ops.taRefresh()
  },

  taLiveShutter: () => void ops.taLiveCapture(),

  taLiveDraw(frame, ok) {
    if (!taLive) return
    const { guide, vw, vh } = taLive
    const context = guide.getContext('2d')!
    const { width: w, height: h } = guide
    context.clearRect(0, 0, w, h)

    // The figure's height on the canvas. With a fill of 0.5 on a 400 × 600 canvas, `body` is 300,
    // `top` 150 and `centre` 200.
    const body = TalentEngine.targetFill(vw, vh) * h
    const [top, centre] = [(h - body) / 2, w / 2]
    // Measures in body heights, from the middle of the top line. With the numbers above, the hand
    // at (0.53, 0.19) lands on (359, 207).
    const at = (x: number, y: number) => [centre + x * body, top + y * body] as const
    context.setLineDash([10, 8])
    context.lineWidth = 3
    context.strokeStyle = ok ? PHOTO_COLOURS.outline : 'rgb(255 255 255 / 0.75)'
    context.beginPath()
    const stroke = (from: readonly [number, number], to: readonly [number, number]) => {
      context.moveTo(...from)
      context.lineTo(...to)
    }
    for (const y of [top, top + body]) stroke([centre - 40, y], [centre + 40, y])
    const [headX, headY] = at(0, 0.07)
    // Moves to where the circle begins; otherwise `arc` would draw a line to it from the last
    // mark.
    context.moveTo(headX + 0.06 * body, headY)
    context.arc(headX, headY, 0.06 * body, 0, 2 * Math.PI)
    stroke(at(0, 0.13), at(0, 0.5))
    stroke(at(-0.09, 0.19), at(0.09, 0.19))
    for (const side of [-1, 1]) {
      stroke(at(side * 0.09, 0.19), at(side * 0.53, 0.19))
      stroke(at(side * 0.045, 0.5), at(side * 0.06, 1))
    }
    context.stroke()
    // The dashes would otherwise stay on for the bones.
    context.setLineDash([])

    context.lineWidth = 2
    context.strokeStyle = PHOTO_COLOURS.bone
    for (const [a, b] of frame ? TA_BONES : []) {
      const [from, to] = [frame!.lm[a], frame!.lm[b]]
      // A point that is missing or has no visibility counts as 0, so bones with an uncertain end
      // are left out.
      if ((from?.visibility ?? 0) >= CFG.minVis && (to?.visibility ?? 0) >= CFG.minVis)
        line(context, { x: from!.x * w, y: from!.y * h }, { x: to!.x * w, y: to!.y * h })
    }
  },

  taLiveMsg(text, good = false) {
    const message = document.getElementById('taLiveMsg')
    if (!message) return
    // Said again only when it has changed, or a screen reader would never stop.
    if (message.textContent !== text) message.textContent = text
    message.classList.toggle('good', good)
  },

  taLiveClose() {
    if (!taLive) return
    const { ov, stream, timer } = taLive
    // Set on the object before `taLive` lets go of it, for the steps that still hold it after a
    // wait.
    taLive.stop = true
    clearTimeout(timer)
    for (const track of stream?.getTracks() ?? []) track.stop()
    // Needs the same function that was added on opening, or the listener would stay.
    removeEventListener('resize', ops.taLiveLayout)
    stayAwake(false)
    ov.remove()
    taLive = null
  },
})
