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

// A file that is missing would be taken for a damaged model, which nobody hears of.
const { fetch } = self
const fetchOrFail: typeof fetch = async (...request) => {
  const response = await fetch(...request)
  if (!response.ok) throw new Error(`script:${response.url}`)
  return response
}

Object.assign(self, { window: self, document: page, fetch: fetchOrFail })

const { answer } = modelHost(loadScript)

addEventListener('message', async ({ data }: MessageEvent<ModelRequest>) => {
  try {
    const result = await answer(data)
    postMessage({ result }, { transfer: result?.mask ? [result.mask.buffer] : [] })
  } catch (error) {
    postMessage({ error: error instanceof Error ? error.message : String(error) })
  }
})
