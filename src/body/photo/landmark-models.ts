import type { ModelName, ModelRequest, ModelResult } from './model-host.ts'
import { modelHost } from './model-host.ts'

/**
 * The two landmark models as the app uses them: loaded when first needed, one picture at a time over both, and given
 * back with all their memory when nobody needs them any more.
 */

/** Found out when first asked for; null where it cannot be. */
function lazily<T>(find: () => T): () => T | null {
  let found: T | null | undefined
  return () => {
    if (found === undefined)
      try {
        found = find()
      } catch {
        found = null
      }
    return found
  }
}

/** Wherever a model runs, it answers one request after the other. */
interface Session {
  ask(request: ModelRequest): Promise<ModelResult | null>
  end(): void
}

function inWorker(): Session {
  const worker = new Worker('landmark-worker.js')
  return {
    ask: request =>
      new Promise((done, fail) => {
        worker.onmessage = ({ data }) =>
          data.error === undefined ? done(data.result) : fail(new Error(data.error))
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

const onPage = (): Session => ({ ask: modelHost(loadScript), end() {} })

/** What a worker can draw with; null for older iPhones, whose page stands still while a model works. */
const graphics = lazily(() => new OffscreenCanvas(1, 1).getContext('webgl2'))

/**
 * Apple's devices compute wrong with their graphics, and graphics that are only simulated are slow: there the
 * processor does the work.
 */
const useCpuInference = lazily(() => {
  const names = graphics()?.getExtension('WEBGL_debug_renderer_info')
  const renderer = names ? String(graphics()!.getParameter(names.UNMASKED_RENDERER_WEBGL)) : ''
  const apple = navigator.userAgent.includes('Mac') && 'ontouchend' in document
  return apple || /SwiftShader|llvmpipe|Software|Basic Render/i.test(renderer)
})

let last: Promise<unknown> = Promise.resolve()

/** Starts only when all earlier work has ended, however it ended. */
function inTurn<T>(work: () => Promise<T>): Promise<T> {
  const run = last.then(work)
  last = run.catch(() => {})
  return run
}

export function landmarkModel(
  name: ModelName,
  /** The longest that loading, or one picture, may take. */
  limit: number,
  settings: () => { baseUrl: string; options: Record<string, unknown> },
) {
  let session: Session | null = null
  let loading: Promise<unknown> | null = null
  let abandon: (reason: Error) => void = () => {}

  /** What the model was doing ends with the reason; the next call loads it anew. */
  function close(reason = 'stopped'): void {
    session?.end()
    session = null
    loading = null
    abandon(new Error(reason))
  }

  async function ask(request: ModelRequest): Promise<ModelResult | null> {
    const asked = session
    const stopped = new Promise<never>((_, fail) => {
      abandon = fail
    })
    const timer = setTimeout(close, limit, 'timeout')
    try {
      return await Promise.race([asked!.ask(request), stopped])
    } catch (error) {
      // Whatever state it is in: a fresh one is sure to work.
      if (session === asked) close()
      throw error
    } finally {
      clearTimeout(timer)
    }
  }

  function load(): Promise<unknown> {
    if (loading) return loading
    session = graphics() ? inWorker() : onPage()
    const { baseUrl, options } = settings()
    const processor = useCpuInference() ? { useCpuInference: true } : {}
    loading = ask({ load: name, baseUrl, options: { ...options, ...processor } })
    return loading
  }

  return {
    load,
    close,
    /** Looks at one picture. `reset` forgets what was tracked on earlier ones. */
    run: (canvas: HTMLCanvasElement, { reset = true, withMask = false } = {}): Promise<ModelResult> =>
      inTurn(async () => {
        await load()
        const picture = graphics() ? await createImageBitmap(canvas) : canvas
        return (await ask({ picture, reset, withMask }))!
      }),
  }
}
