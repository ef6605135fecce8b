import { type ModelRequest, modelHost } from './model-host.ts'

/**
 * The models expect a page around them: they add script elements to it and draw on canvas elements. Here such an
 * element is a script that is run at once, or a canvas off the screen.
 */

declare const importScripts: (address: string) => void

function scriptElement() {
  const listeners: Record<string, () => void> = {}
  let address = ''
  return {
    setAttribute(name: string, value: string) {
      if (name === 'src') address = value
    },
    addEventListener(kind: string, listener: () => void) {
      listeners[kind] = listener
    },
    run() {
      loadScript(address)
      listeners.load?.()
    },
  }
}

function loadScript(address: string): void {
  try {
    importScripts(address)
  } catch {
    throw new Error(`script:${address}`)
  }
}

const nothing = () => {}
const page = {
  createElement: (name: string) => (name === 'script' ? scriptElement() : new OffscreenCanvas(1, 1)),
  body: { appendChild: (element: { run?(): void }) => element.run?.() },
  addEventListener: nothing,
}
Object.assign(OffscreenCanvas.prototype, { style: {} })

/** What has arrived, until the model asks for it. */
const files = new Map<string, Response>()

const { fetch } = self
async function take(address: string): Promise<Response> {
  const response = files.get(address) ?? (await fetch(address))
  files.delete(address)
  // A file that is missing would be taken for a damaged model, which nobody hears of.
  if (!response.ok) throw new Error(`script:${response.url}`)
  return response
}

/** As much of it as the models use for their packed data. */
class PackedDataRequest {
  status = 0
  response: ArrayBuffer | null = null
  address = ''
  onload = nothing
  onerror = nothing

  open(_method: string, address: string): void {
    this.address = address
  }

  async send(): Promise<void> {
    this.response = await take(this.address)
      .then(file => file.arrayBuffer())
      .catch(() => null)
    this.status = this.response ? 200 : 0
    // Beside this promise, which would keep to itself what goes wrong there.
    queueMicrotask(() => (this.response ? this.onload() : this.onerror()))
  }
}

Object.assign(self, { window: self, document: page, fetch: take, XMLHttpRequest: PackedDataRequest })

const { answer } = modelHost(loadScript, {
  onArrival: arrived => postMessage({ arrived }),
  onFile: (address, file) => files.set(address, file),
})

addEventListener('message', async ({ data }: MessageEvent<ModelRequest>) => {
  try {
    const result = await answer(data)
    postMessage({ result }, { transfer: result?.mask ? [result.mask.buffer] : [] })
  } catch (error) {
    postMessage({ error: error instanceof Error ? error.message : String(error) })
  }
})
