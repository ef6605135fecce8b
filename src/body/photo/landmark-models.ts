import type { ModelName, ModelRequest, ModelResult } from './model-host.ts'
import { modelHost } from './model-host.ts'

/**
 * The two landmark models as the app uses them: loaded when first needed, one picture at a time over both, and given
 * back with all their memory when nobody needs them any more.
 */

/** Wherever a model runs, it answers one request after the other. */
interface Session {
  ask(request: ModelRequest): Promise<ModelResult | null>
  end(): void
}

/** Gets the share of a model's files that has arrived, again and again while they load. */
type OnArrival = (share: number) => void

/** Address of the worker's script with its version; the build fills it in. */
declare const LANDMARK_WORKER: string

function inWorker(onArrival: OnArrival): Session {
  const worker = new Worker(LANDMARK_WORKER)
  return {
    ask: request =>
      new Promise((done, fail) => {
        worker.onmessage = ({ data }) => {
          if (data.arrived !== undefined) onArrival(data.arrived)
          else if (data.error === undefined) done(data.result)
          else fail(new Error(data.error))
        }
        worker.onerror = ({ message }) => fail(new Error(message || 'worker'))
        const picture = 'picture' in request ? request.picture : null
        worker.postMessage(request, picture instanceof ImageBitmap ? [picture] : [])
      }),
    end: () => worker.terminate(),
  }
}

/** The script element of the page; it stays when it has loaded, so that no script runs twice. */
const loadScript = (address: string): Promise<void> =>
  new Promise((done, fail) => {
    if (document.querySelector(`script[data-model="${address}"]`)) return done()
    const script = document.createElement('script')
    script.async = true
    script.dataset.model = address
    script.src = address
    script.onload = () => done()
    script.onerror = () => {
      script.remove()
      fail(new Error(`script:${address}`))
    }
    document.head.append(script)
  })

function onPage(onArrival: OnArrival): Session {
  const { answer, close } = modelHost(loadScript, { onArrival })
  return { ask: answer, end: close }
}

/** How the models run on this device. */
interface Means {
  /** Older iPhones have no graphics in workers; there the page stands still while a model works. */
  inWorker: boolean
  /** Apple's devices compute wrong with their graphics, and graphics that are only simulated are slow. */
  useCpuInference: boolean
}

let found: Means | undefined

function means(): Means {
  if (found) return found
  let context: WebGL2RenderingContext | null = null
  try {
    context = new OffscreenCanvas(1, 1).getContext('webgl2')
  } catch {}
  const names = context?.getExtension('WEBGL_debug_renderer_info')
  const renderer = names ? String(context!.getParameter(names.UNMASKED_RENDERER_WEBGL)) : ''
  context?.getExtension('WEBGL_lose_context')?.loseContext()
  const apple = navigator.userAgent.includes('Mac') && 'ontouchend' in document
  found = {
    inWorker: context !== null,
    useCpuInference: apple || /SwiftShader|llvmpipe|Software|Basic Render/i.test(renderer),
  }
  return found
}

const STEP_MS = 1000

let last: Promise<unknown> = Promise.resolve()

/** Starts only when all earlier work has ended, however it ended. */
function inTurn<T>(work: () => Promise<T>): Promise<T> {
  const run = last.then(work)
  last = run.catch(() => {})
  return run
}

export function landmarkModel(
  name: ModelName,
  /** The longest that one picture may take, and that nothing may be heard of while the model loads. */
  limit: number,
  settings: () => { baseUrl: string; options: Record<string, unknown> },
) {
  let session: Session | null = null
  let loading: Promise<unknown> | null = null
  let arrived = 0
  let abandon: (reason: Error) => void = () => {}
  /** How long nothing was heard of the model. Counted in steps, so that a time in which the phone sleeps is none. */
  let silence = 0

  /** What the model was doing ends with the reason; the next call loads it anew. */
  function close(reason = 'stopped'): void {
    session?.end()
    session = null
    loading = null
    abandon(new Error(reason))
  }

  async function ask(request: ModelRequest): Promise<ModelResult | null> {
    const asked = session
    if (!asked) throw new Error('stopped')
    const stopped = new Promise<never>((_, fail) => {
      abandon = fail
    })
    silence = 0
    const timer = setInterval(() => {
      silence += STEP_MS
      if (silence >= limit) close('timeout')
    }, STEP_MS)
    try {
      return await Promise.race([asked.ask(request), stopped])
    } catch (error) {
      // Whatever state it is in: a fresh one is sure to work.
      if (session === asked) close()
      throw error
    } finally {
      clearInterval(timer)
    }
  }

  function load(): Promise<unknown> {
    if (loading) return loading
    arrived = 0
    const started = (means().inWorker ? inWorker : onPage)(share => {
      if (session !== started) return
      arrived = share
      silence = 0
    })
    session = started
    const { baseUrl, options } = settings()
    const processor = means().useCpuInference ? { useCpuInference: true } : {}
    const keep = Boolean(navigator.serviceWorker?.controller)
    loading = ask({ load: name, baseUrl, options: { ...options, ...processor }, keep })
    return loading
  }

  return {
    load,
    close,
    /** Share of its files that has arrived; null while nobody waits for them. */
    arrived: () => (session && arrived < 1 ? arrived : null),
    /** Looks at one picture. `reset` forgets what was tracked on earlier ones. */
    run: (canvas: HTMLCanvasElement, { reset = true, withMask = false } = {}): Promise<ModelResult> =>
      inTurn(async () => {
        await load()
        const picture = means().inWorker ? await createImageBitmap(canvas) : canvas
        return (await ask({ picture, reset, withMask }))!
      }),
  }
}
