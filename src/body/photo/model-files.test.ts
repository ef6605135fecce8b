/*
 * Checks how `fetchModel` gets the files of a model over a bad line and from a server with another
 * release. A made-up `fetch` answers from `server` or `kept`, fails as `breaks` tells it and notes
 * every request in `asked`. Each test changes these shared variables, which are reset before the
 * next one, and then calls `load`.
 */
import { createHash } from 'node:crypto'
import { afterAll, beforeEach, expect, test, vi } from 'vitest'

/** A release with a small model, and a server that has it. */
const RELEASE: Record<string, string> = {
  'pose.js': 'the script',
  'pose_landmark_full.tflite': 'a long list of numbers',
  'pose_landmark_lite.tflite': 'a shorter one',
  'pose_solution_simd_wasm_bin.wasm': 'the program',
  'pose_solution_wasm_bin.wasm': 'the program of older phones',
}
/**
 * Must be built as `isVersion` checks it: the first four bytes of the SHA-256 digest, as eight hex
 * digits.
 */
const version = (content: string) => createHash('sha256').update(content).digest('hex').slice(0, 8)
/**
 * The length in characters serves as the size in bytes because the texts are plain ASCII.
 */
const described = Object.entries(RELEASE).map(([name, text]) => [name, [version(text), text.length]])

let server: Record<string, string>
/** Gives what the browser has kept under an address, and says after how many bytes the line breaks. */
let kept: (file: string) => string | undefined
let breaks: Record<string, number>
let asked: string[]

vi.stubGlobal('MODEL_FILES', { pose: Object.fromEntries(described) })
vi.stubGlobal('fetch', async (address: string, { cache, headers }: RequestInit) => {
  const file = /pose\/(.*)\?v=/.exec(address)![1]!
  // Without a `Range` header the file is sent from byte 0.
  const from = Number(/\d+/.exec(new Headers(headers).get('Range') ?? '')?.[0] ?? 0)
  asked.push(from ? `${file} from ${from}` : file)
  // Only a request with the `default` cache mode may get the kept file; `reload` goes past it to
  // the server.
  const content = (cache === 'default' ? kept(file) : undefined) ?? server[file]
  // A 0 stays in force until the test changes it, while a later break happens once and is deleted
  // below.
  if (breaks[file] === 0) throw new TypeError('Failed to fetch')
  if (content === undefined) return new Response(null, { status: 404 })
  const end = breaks[file]
  delete breaks[file]
  const body = new ReadableStream({
    start(stream) {
      stream.enqueue(new TextEncoder().encode(content.slice(from, end)))
      if (end === undefined) stream.close()
    },
    // Called only after the first piece has been read, so the reader gets those bytes before the
    // line breaks.
    pull: stream => stream.error(new TypeError('network error')),
  })
  return new Response(body, { status: from ? 206 : 200 })
})
afterAll(() => vi.unstubAllGlobals())

beforeEach(() => {
  server = { ...RELEASE }
  kept = () => undefined
  breaks = {}
  asked = []
})

async function load() {
  const { fetchModel } = await import('./model-files.ts')
  const shares: number[] = []
  const files = new Map<string, Response>()
  const locate = await fetchModel('pose', 'models/pose/', 1, {
    onArrival: share => shares.push(share),
    onFile: (address, file) => files.set(address, file),
    signal: new AbortController().signal,
    keep: false,
  })
  return { locate, shares, files }
}

/**
 * Grade 1 picks the `full` data, and a machine that can run the SIMD program leaves the other one
 * out. The script comes first.
 */
const NEEDED = ['pose.js', 'pose_landmark_full.tflite', 'pose_solution_simd_wasm_bin.wasm']

test('a line that breaks is taken up where it broke', async () => {
  breaks = { 'pose_landmark_full.tflite': 9 }
  const { locate, shares, files } = await load()
  // The first request brings the 9 bytes "a long li"; the second asks only for the rest.
  expect(asked).toEqual([NEEDED[0], NEEDED[1], `${NEEDED[1]} from 9`, NEEDED[2]])
  for (const name of NEEDED) expect(await files.get(locate(name))!.text()).toBe(RELEASE[name])
  // Equal to its sorted copy, so the share does not fall back when a download is resumed.
  expect(shares).toEqual([...shares].sort((a, b) => a - b))
  expect(shares.at(-1)).toBe(1)
})

test('files of two releases never come together', async () => {
  // Ten characters, just like the right script, so only the digest can tell them apart.
  kept = file => (file === 'pose.js' ? 'an old one' : undefined)
  expect((await load()).locate('pose.js'), 'the server has the right one').toContain('pose.js?v=')
  server['pose_solution_simd_wasm_bin.wasm'] = 'the new one'
  const { locate } = await load()
  // The script and the data still matched, yet they too must come from plain addresses once the
  // program is found to differ.
  expect(NEEDED.map(locate)).toEqual(NEEDED.map(name => `models/pose/${name}`))
})

test('a hole in the line before the first byte is waited for', async () => {
  breaks = { 'pose.js': 0 }
  const loading = load()
  // The line is mended only after one request has failed, so success proves that another was made.
  await vi.waitFor(() => expect(asked).toHaveLength(1))
  breaks = {}
  expect((await loading).locate('pose.js')).toContain('?v=')
})

test('without a line, or without the model, nobody is kept waiting', async () => {
  breaks = { 'pose.js': 0 }
  vi.stubGlobal('navigator', { onLine: false })
  await expect(load()).rejects.toThrow('script:models/pose/pose.js')
  breaks = {}
  // Now the server answers, but with a 404, and that must end the loading as well.
  delete server['pose.js']
  await expect(load()).rejects.toThrow('script:models/pose/pose.js')
})
