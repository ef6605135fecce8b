import './scan-overlay.css'
import { stayAwake } from '../../frame/device/stay-awake.ts'
import { install, ops } from '../../frame/ops.ts'
import { html } from '../../lib/html.ts'
import { round } from '../../lib/number.ts'
import { CFG } from '../data/photo-limits.ts'
import { P } from '../data/pose-landmarks.ts'
import type { PhotoAnalysis } from '../engine/types.ts'
import { dot, drawHeightLines, fingertips, line, PHOTO_COLOURS, scaled, TA_BONES } from './photo-drawing.ts'
import { loadingText, modelsArrived } from './talent-vision.ts'

/** Covers the page while a photo is analysed, and shows the person's own photo with what is found on it. */

export interface ScanHandle {
  ov: HTMLElement
  /** The canvas for the points, over the one with the photo. */
  pts: HTMLCanvasElement
  stepIdx: number
  /** Moves the progress on while the models say nothing. */
  timer: ReturnType<typeof setInterval>
  pct: number
}

declare module '../../frame/ops.ts' {
  interface Ops {
    taSleep(ms: number): Promise<void>
    taScanOpen(photo: HTMLCanvasElement): ScanHandle
    taScanSet(scan: ScanHandle, stage: number, percent?: number): void
    /** Shows the points that were found, one by one. */
    taScanPoints(scan: ScanHandle, analysis: PhotoAnalysis): Promise<void>
    taScanDone(scan: ScanHandle): Promise<void>
    taScanClose(scan: ScanHandle | null | undefined): void
  }
}

const TA_SCAN_STEPS = [
  'شناسایی بدن در عکس',
  'شناسایی سر و شانه‌ها',
  'اندازه‌گیری دست‌ها',
  'اندازه‌گیری پاها',
  'محاسبه نسبت‌های بدن',
] as const

/** The nose stands for the head. */
const TA_SCAN_POINTS = [
  P.NOSE,
  P.L_SH,
  P.R_SH,
  P.L_EL,
  P.R_EL,
  P.L_WR,
  P.R_WR,
  P.L_HIP,
  P.R_HIP,
  P.L_KNEE,
  P.R_KNEE,
  P.L_ANK,
  P.R_ANK,
] as const

/** How long each look of a new point stays. */
const PULSE_MS = 32
const REST_MS = 70

const pixelRatio = () => Math.min(2, devicePixelRatio || 1)

const stageOf = (n: number) => [3, 7, 11].filter(first => n >= first).length + 1

const text = (scan: ScanHandle, place: 'title' | 'now', words: string) => {
  const line = scan.ov.querySelector(`.ta-scan-${place}`)!
  // A screen reader says everything that is written, changed or not.
  if (line.textContent !== words) line.textContent = words
}

/** What is going on, and how far the bar is at least. */
function show(scan: ScanHandle, words: string, percent: number): void {
  scan.pct = Math.max(scan.pct, percent)
  text(scan, 'now', words)
  scan.ov.querySelector<HTMLElement>('.ta-scan-bar i')!.style.width = `${scan.pct}%`
}

function drawPoints(
  { pts }: ScanHandle,
  { lm, W }: PhotoAnalysis,
  shown: readonly number[],
  pulse: number,
): void {
  const context = pts.getContext('2d')!
  const unit = pixelRatio()
  const k = pts.width / W
  const at = (index: number) => scaled(lm[index]!, k)
  context.clearRect(0, 0, pts.width, pts.height)
  context.strokeStyle = 'rgb(255 255 255 / 0.75)'
  context.lineWidth = 2.5 * unit
  for (const [a, b] of TA_BONES) if (shown.includes(a) && shown.includes(b)) line(context, at(a), at(b))
  for (const [i, index] of shown.entries()) {
    const grown = i === shown.length - 1 ? pulse : 0
    context.fillStyle = PHOTO_COLOURS.joint
    if (grown > 0) {
      context.globalAlpha = 0.35 * (1 - grown)
      dot(context, at(index), (5 + 4 * grown + 10 * grown) * unit)
      context.globalAlpha = 1
    }
    dot(context, at(index), (5 + 4 * grown) * unit)
    context.strokeStyle = '#ffffff'
    context.lineWidth = 2 * unit
    context.stroke()
  }
}

install({
  taSleep: ms => new Promise(done => setTimeout(done, ms)),

  taScanOpen(photo) {
    const scale = Math.min(
      Math.min(innerWidth - 40, 420) / photo.width,
      Math.max(220, innerHeight - 230) / photo.height,
    )
    const [width, height] = [round(photo.width * scale), round(photo.height * scale)]
    const pixels = html`width="${round(width * pixelRatio())}" height="${round(height * pixelRatio())}"`
    document.body.insertAdjacentHTML(
      'beforeend',
      html`
      <div class="ta-scan" role="dialog" aria-modal="true" aria-label="تحلیل عکس" tabindex="-1">
        <div class="ta-scan-stage" style="width:${width}px;height:${height}px">
          <canvas ${pixels}></canvas>
          <canvas ${pixels}></canvas>
          <div class="ta-scan-line"></div>
        </div>
        <div class="ta-scan-info">
          <b class="ta-scan-title">در حال تحلیل بدن</b>
          <span class="ta-scan-now" role="status"></span>
          <div class="ta-scan-bar" aria-hidden="true"><i></i></div>
        </div>
      </div>`.text.trim(),
    )
    const ov = document.body.lastElementChild as HTMLElement
    const [picture, pts] = ov.querySelectorAll('canvas')
    picture!.getContext('2d')!.drawImage(photo, 0, 0, picture!.width, picture!.height)
    const scan: ScanHandle = { ov, pts: pts!, stepIdx: 0, timer: 0 as never, pct: 0 }
    scan.timer = setInterval(() => {
      const arrived = modelsArrived(true)
      if (arrived !== null) return show(scan, loadingText(arrived), 8 + 18 * arrived)
      const stage = Math.min(3, scan.stepIdx + 1)
      ops.taScanSet(scan, stage, 8 + 6 * stage)
    }, 1300)
    ops.taScanSet(scan, 0, 8)
    // On a slow line the models take minutes, and a phone that sleeps loads nothing.
    stayAwake(true)
    ov.focus({ preventScroll: true })
    // Nothing below the overlay can be used meanwhile; it is left as by phone Back.
    ov.addEventListener('keydown', event => {
      if (event.key === 'Tab') event.preventDefault()
      if (event.key === 'Escape') void ops.taRemovePhoto()
    })
    return scan
  },

  taScanSet(scan, stage, percent = round((100 * (stage + 1)) / 6)) {
    scan.stepIdx = stage
    show(scan, TA_SCAN_STEPS[stage]!, percent)
  },

  async taScanPoints(scan, analysis) {
    clearInterval(scan.timer)
    const visible = TA_SCAN_POINTS.filter(index => (analysis.lm[index]?.v ?? 1) >= CFG.minVis)
    const shown: number[] = []
    for (const [n, index] of visible.entries()) {
      shown.push(index)
      ops.taScanSet(scan, stageOf(n), round(30 + (60 * (n + 1)) / visible.length))
      for (const pulse of [0.25, 0.5, 0.75, 1]) {
        drawPoints(scan, analysis, shown, pulse)
        await ops.taSleep(PULSE_MS)
      }
      drawPoints(scan, analysis, shown, 0)
      await ops.taSleep(REST_MS)
      if (!scan.ov.isConnected) return
    }
    const context = scan.pts.getContext('2d')!
    const k = scan.pts.width / analysis.W
    context.fillStyle = PHOTO_COLOURS.outline
    for (const { tip } of fingertips(analysis)) dot(context, scaled(tip, k), 4 * pixelRatio())
    if (analysis.sil) drawHeightLines(context, k, analysis.sil, analysis.W, pixelRatio())
    ops.taScanSet(scan, 4, 100)
    await ops.taSleep(350)
  },

  async taScanDone(scan) {
    scan.ov.classList.add('done')
    text(scan, 'title', 'تحلیل کامل شد.')
    text(scan, 'now', 'در حال آماده‌سازی نتیجه…')
    await ops.taSleep(700)
  },

  taScanClose(scan) {
    if (!scan) return
    clearInterval(scan.timer)
    stayAwake(false)
    scan.ov.remove()
  },
})
