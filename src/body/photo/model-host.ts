import { type Delivery, fetchModel } from './model-files.ts'

/**
 * Runs one landmark model, wherever it is allowed to: in a worker, or on the page where a worker has no graphics.
 * The models are outside components that find their files themselves.
 */
export type ModelName = 'pose' | 'hands'

/** A landmark as the models return it: x and y as shares of the picture. */
export interface ModelPoint {
  x: number
  y: number
  z: number
  visibility?: number
}

export interface ModelResult {
  /** Of the one person, or of the first hand; null when there is none. */
  points: ModelPoint[] | null
  /** How likely each pixel belongs to the person, row by row, when it was asked for. */
  mask: Uint8Array | null
}

interface LoadRequest {
  load: ModelName
  baseUrl: string
  options: Record<string, unknown>
  /** Whether files that have arrived are worth keeping beside the browser's own cache. */
  keep: boolean
}

/** The first request loads the model, every further one brings a picture. */
export type ModelRequest =
  LoadRequest | { picture: ImageBitmap | HTMLCanvasElement; reset: boolean; withMask: boolean }

interface RawResult {
  poseLandmarks?: ModelPoint[]
  segmentationMask?: CanvasImageSource
  multiHandLandmarks?: ModelPoint[][]
}

interface OutsideModel {
  setOptions(options: Record<string, unknown>): void
  onResults(callback: (result: RawResult) => void): void
  initialize(): Promise<void>
  reset(): void
  send(input: { image: unknown }): Promise<void>
  close(): Promise<void>
}

const CONSTRUCTORS = { pose: 'Pose', hands: 'Hands' } as const

/** Spread of the mask over a sample of its pixels. */
function range(mask: Uint8Array): number {
  let low = 255
  let high = 0
  for (let i = 0; i < mask.length; i += 97) {
    low = Math.min(low, mask[i]!)
    high = Math.max(high, mask[i]!)
  }
  return high - low
}

/** The mask as one byte a pixel. Models keep it in the red channel or in the opacity. */
function maskToU8(picture: CanvasImageSource, W: number, H: number): Uint8Array {
  const canvas = Object.assign(document.createElement('canvas'), { width: W, height: H })
  const context = canvas.getContext('2d', { willReadFrequently: true })!
  context.drawImage(picture, 0, 0, W, H)
  const pixels = context.getImageData(0, 0, W, H).data
  const red = new Uint8Array(W * H)
  const alpha = new Uint8Array(W * H)
  for (let i = 0; i < W * H; i++) {
    alpha[i] = pixels[4 * i + 3]!
    // A canvas gives colours back at full strength, however faint they are: alone, red would count the faintest
    // doubt as body, and make the person some three per cent taller.
    red[i] = (pixels[4 * i]! * alpha[i]!) / 255
  }
  return range(red) >= range(alpha) ? red : alpha
}

/** `loadScript` runs a script of the app's own; the rest hears of the model's files while they arrive. */
export function modelHost(
  loadScript: (address: string) => void | Promise<void>,
  delivery: Pick<Delivery, 'onArrival' | 'onFile'>,
) {
  let model: OutsideModel | undefined
  const closed = new AbortController()
  /** Takes the result of the picture that is being looked at. */
  let take: (result: RawResult) => void

  async function load({ load: name, baseUrl, options, keep }: LoadRequest): Promise<void> {
    const locateFile = await fetchModel(name, `${baseUrl}${name}/`, options.modelComplexity, {
      ...delivery,
      signal: closed.signal,
      keep,
    })
    await loadScript(locateFile(`${name}.js`))
    const Model = (globalThis as unknown as Record<string, new (files: object) => OutsideModel>)[
      CONSTRUCTORS[name]
    ]!
    const loaded = new Model({ locateFile })
    loaded.setOptions(options)
    loaded.onResults(result => take(result))
    await loaded.initialize()
    model = loaded
  }

  async function answer(request: ModelRequest): Promise<ModelResult | null> {
    if ('load' in request) {
      await load(request)
      return null
    }
    const { picture, reset, withMask } = request
    if (reset)
      try {
        model!.reset()
      } catch {} // nothing was tracked yet
    let found: ModelResult = { points: null, mask: null }
    take = ({ poseLandmarks, multiHandLandmarks, segmentationMask }) => {
      found = {
        points: poseLandmarks ?? multiHandLandmarks?.[0] ?? null,
        mask: withMask && segmentationMask ? maskToU8(segmentationMask, picture.width, picture.height) : null,
      }
    }
    await model!.send({ image: picture })
    return found
  }

  return {
    answer,
    close() {
      closed.abort()
      void model?.close()
    },
  }
}
