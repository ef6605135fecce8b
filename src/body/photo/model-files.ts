import { hexDigits } from '../../lib/hex.ts'
import { sum } from '../../lib/number.ts'
import { download } from './download.ts'
import { dropOthers, keepFile } from './model-cache.ts'
import type { ModelName } from './model-host.ts'

/**
 * The files of the landmark models, some 16 MB for each: on a slow line they take minutes. So every byte that arrives
 * counts: a line that breaks is taken up where it broke, and a whole file is kept for the next time.
 */

type Files = Readonly<Record<string, readonly [version: string, bytes: number]>>

/** Every file of the models in this release, without its folder; the build fills it in. */
declare const MODEL_FILES: Readonly<Record<ModelName, Files>>

/** The models come with two programs, for processors that work on many numbers at once and for all others. */
const MANY_AT_ONCE = Uint8Array.of(
  ...[0, 97, 115, 109, 1, 0, 0, 0, 1, 4, 1, 96, 0, 0, 3, 2, 1, 0, 10, 9, 1, 7, 0, 65, 0, 253, 15, 26, 11],
)

/** What the model is going to ask for on this device, its script first. */
function neededFiles(name: ModelName, complexity: unknown): string[] {
  const other = WebAssembly.validate(MANY_AT_ONCE) ? /_solution_wasm_bin/ : /_simd_/
  const grade = ['lite', 'full', 'heavy'][Number(complexity)]
  const script = `${name}.js`
  const rest = Object.entries(MODEL_FILES[name]).filter(
    ([file, [, bytes]]) =>
      file !== script &&
      bytes > 0 &&
      !other.test(file) &&
      (!file.endsWith('.tflite') || file.endsWith(`${grade}.tflite`)),
  )
  return [script, ...rest.map(([file]) => file)]
}

/** Whether these are the bytes that the build has seen. Pages without a secure connection can only count them. */
async function isVersion(bytes: Uint8Array<ArrayBuffer>, version: string): Promise<boolean> {
  if (!globalThis.crypto?.subtle) return true
  const digest = new Uint8Array(await crypto.subtle.digest('SHA-256', bytes))
  return version === hexDigits(digest.slice(0, 4))
}

export interface Delivery {
  /** Gets the share that has arrived, again and again. */
  onArrival(share: number): void
  /** Gets each file. Without it, the browser's cache is all that the model can take it from. */
  onFile?(address: string, file: Response): void
  /** Ends it. */
  signal: AbortSignal
  /** There is somebody who will read what is kept. */
  keep: boolean
}

/**
 * Fetches what a model needs, and gives the addresses under which it will then find it at once.
 *
 * Script, program and data belong together. When the server has another file than this release knows, it has another
 * release by now: then all files come from there, under plain addresses, and none that was kept is mixed with them.
 */
export async function fetchModel(
  name: ModelName,
  folder: string,
  complexity: unknown,
  { onArrival, onFile, signal, keep }: Delivery,
): Promise<(file: string) => string> {
  const known = MODEL_FILES[name]
  const plain = (file: string) => folder + file
  const versioned = (file: string) => (known[file] ? `${folder}${file}?v=${known[file][0]}` : plain(file))
  const files = neededFiles(name, complexity)
  const all = sum(files.map(file => known[file]![1]))
  let before = 0

  /** The whole file; null when the server has another one. */
  async function fetchFile(file: string, cache: RequestCache): Promise<Response | null> {
    const [version, size] = known[file]!
    const address = versioned(file)
    const found = await download({
      address,
      size,
      cache,
      signal,
      onArrival: length => onArrival((before + length) / all),
    })
    if (!found || !(await isVersion(found.bytes, version))) return null
    return new Response(found.bytes, { headers: { 'Content-Type': found.type } })
  }

  for (const file of files) {
    // The browser may have kept a wrong one, under an address that it never asks for again.
    const arrived = (await fetchFile(file, 'default')) ?? (await fetchFile(file, 'reload'))
    if (!arrived) {
      // Nobody can tell how far these are.
      onArrival(1)
      return plain
    }
    if (keep) await keepFile(versioned(file), arrived.clone())
    onFile?.(versioned(file), arrived)
    before += known[file]![1]
  }
  if (keep) await dropOthers(folder, files.map(versioned))
  return versioned
}
