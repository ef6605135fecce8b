import { round } from '../../lib/number.ts'

/** Pictures as canvases: upright, and no larger than needed. */

export function newCanvas(width: number, height: number): [HTMLCanvasElement, CanvasRenderingContext2D] {
  const canvas = document.createElement('canvas')
  canvas.width = width
  canvas.height = height
  return [canvas, canvas.getContext('2d')!]
}

const sizeOf = (source: Exclude<CanvasImageSource, SVGImageElement | VideoFrame>): [number, number] => {
  if (source instanceof HTMLVideoElement) return [source.videoWidth, source.videoHeight]
  if (source instanceof HTMLImageElement) return [source.naturalWidth, source.naturalHeight]
  return [source.width, source.height]
}

/** The source on a canvas of its own, with a longer side of at most `maxSide` pixels. */
export function toCanvas(source: Parameters<typeof sizeOf>[0], maxSide: number): HTMLCanvasElement {
  const [width, height] = sizeOf(source)
  const scale = Math.min(1, maxSide / Math.max(width, height))
  const [canvas, context] = newCanvas(round(width * scale), round(height * scale))
  context.imageSmoothingQuality = 'high'
  context.drawImage(source, 0, 0, canvas.width, canvas.height)
  return canvas
}

export async function loadImage(address: string): Promise<HTMLImageElement> {
  const image = new Image()
  image.src = address
  await image.decode()
  return image
}

async function decodeAsImage(file: Blob): Promise<HTMLImageElement> {
  const address = URL.createObjectURL(file)
  try {
    return await loadImage(address)
  } finally {
    URL.revokeObjectURL(address)
  }
}

/** Decodes a picture file as it was held when it was taken; rejects with "decode" when it is none. */
export async function fileToCanvas(file: Blob, maxSide = 1920): Promise<HTMLCanvasElement> {
  try {
    const decoded = await createImageBitmap(file, { imageOrientation: 'from-image' }).catch(() =>
      decodeAsImage(file),
    )
    const canvas = toCanvas(decoded, maxSide)
    if (decoded instanceof ImageBitmap) decoded.close()
    return canvas
  } catch {
    throw new Error('decode')
  }
}
