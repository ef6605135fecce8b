import { install, ops } from '../../frame/ops.ts'
import { isNum, round } from '../../lib/number.ts'
import { CFG } from '../data/photo-limits.ts'
import { HND, P } from '../data/pose-landmarks.ts'
import { SIDES } from '../engine/points.ts'
import type { ImagePoint, PhotoAnalysis, PosePoint, Silhouette } from '../engine/types.ts'
import { loadImage } from './picture.ts'

declare module '../../frame/ops.ts' {
  interface Ops {
    /** Draws the photo at this address, at most `maxW` pixels wide, with what was found on it. */
    taDrawPhotoWithOverlay(
      canvas: HTMLCanvasElement | null,
      url: string,
      analysis: PhotoAnalysis | null,
      maxW: number,
    ): Promise<void>
    taDrawOverlay(context: CanvasRenderingContext2D, k: number, analysis: PhotoAnalysis): void
  }
}

/** Landmarks that are joined by a line: shoulders, arms, sides of the trunk, hips, legs. */
export const TA_BONES: readonly (readonly [number, number])[] = [
  [P.L_SH, P.R_SH],
  [P.L_SH, P.L_EL],
  [P.L_EL, P.L_WR],
  [P.R_SH, P.R_EL],
  [P.R_EL, P.R_WR],
  [P.L_SH, P.L_HIP],
  [P.R_SH, P.R_HIP],
  [P.L_HIP, P.R_HIP],
  [P.L_HIP, P.L_KNEE],
  [P.L_KNEE, P.L_ANK],
  [P.R_HIP, P.R_KNEE],
  [P.R_KNEE, P.R_ANK],
]

const JOINTS = SIDES.flatMap(({ shoulder, elbow, wrist, hip, knee, ankle }) => [
  shoulder,
  elbow,
  wrist,
  hip,
  knee,
  ankle,
])

/** Light enough to stand out on skin, clothes and walls alike. */
export const PHOTO_COLOURS = {
  bone: 'rgb(64 150 255 / 0.8)',
  joint: '#ff6b5b',
  outline: '#2fd18a',
  crotch: '#f2c14e',
} as const

type Context = CanvasRenderingContext2D

export function line(context: Context, from: ImagePoint, to: ImagePoint): void {
  context.beginPath()
  context.moveTo(from.x, from.y)
  context.lineTo(to.x, to.y)
  context.stroke()
}

export function dot(context: Context, { x, y }: ImagePoint, radius: number): void {
  context.beginPath()
  context.arc(x, y, radius, 0, 2 * Math.PI)
  context.fill()
}

export const scaled = ({ x, y }: ImagePoint, k: number): ImagePoint => ({ x: x * k, y: y * k })

/** Dashed lines across crown and soles; `unit` is the length of a pixel of the drawing. */
export function drawHeightLines(context: Context, k: number, sil: Silhouette, W: number, unit = 1): void {
  context.strokeStyle = PHOTO_COLOURS.outline
  context.lineWidth = 1.5 * unit
  context.setLineDash([6 * unit, 5 * unit])
  const left = Math.max(0, sil.left - 10) * k
  const right = Math.min(W, sil.right + 10) * k
  for (const y of [sil.top * k, sil.bottom * k]) line(context, { x: left, y }, { x: right, y })
  context.setLineDash([])
}

/** The tips of the middle fingers that were found, each with its wrist. */
export const fingertips = ({ hands }: PhotoAnalysis): { wrist: ImagePoint; tip: ImagePoint }[] =>
  [hands?.L, hands?.R].flatMap(hand => {
    const [wrist, tip] = [hand?.[HND.WRIST], hand?.[HND.MIDDLE_TIP]]
    return wrist && tip ? [{ wrist, tip }] : []
  })

install({
  taDrawOverlay(context, k, analysis) {
    const { lm, sil, W } = analysis
    const seen = (index: number): PosePoint | null => ((lm[index]?.v ?? 0) >= CFG.minVis ? lm[index]! : null)

    context.strokeStyle = PHOTO_COLOURS.bone
    context.lineWidth = 2
    for (const [a, b] of TA_BONES) {
      const [from, to] = [seen(a), seen(b)]
      if (from && to) line(context, scaled(from, k), scaled(to, k))
    }
    context.fillStyle = PHOTO_COLOURS.joint
    for (const index of JOINTS) {
      const joint = seen(index)
      if (joint) dot(context, scaled(joint, k), 3.2)
    }
    if (sil) {
      drawHeightLines(context, k, sil, W)
      if (isNum(sil.crotchY)) {
        context.strokeStyle = PHOTO_COLOURS.crotch
        context.setLineDash([6, 5])
        const y = sil.crotchY * k
        line(context, { x: sil.left * k, y }, { x: sil.right * k, y })
        context.setLineDash([])
      }
    }
    context.strokeStyle = PHOTO_COLOURS.outline
    context.fillStyle = PHOTO_COLOURS.outline
    context.lineWidth = 2
    for (const { wrist, tip } of fingertips(analysis)) {
      line(context, scaled(wrist, k), scaled(tip, k))
      dot(context, scaled(tip, k), 3.5)
    }
  },

  async taDrawPhotoWithOverlay(canvas, url, analysis, maxW) {
    if (!canvas) return
    const photo = await loadImage(url).catch(() => null)
    if (!photo) return
    const k = Math.min(1, maxW / photo.width)
    canvas.width = round(photo.width * k)
    canvas.height = round(photo.height * k)
    const context = canvas.getContext('2d')!
    context.drawImage(photo, 0, 0, canvas.width, canvas.height)
    if (analysis) ops.taDrawOverlay(context, canvas.width / analysis.W, analysis)
  },
})
