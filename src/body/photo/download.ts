/** Takes a large file over a line that may be slow, break, or fall silent. */

/** After a hole in the line a new connection is up at once, and the old one may take a minute to find out. */
const STALL_MS = 15_000
const PAUSE_MS = 1000
/** So often a line is tried that has not carried anything yet. */
const FIRST_TRIES = 10

/** The browser's own: where the landmark models run in a worker, they get another one. */
const { fetch } = globalThis

interface Download {
  address: string
  /** Bytes that the file must have. */
  size: number
  cache: RequestCache
  /** Ends it; as long as it does not, a line that has carried something is waited for. */
  signal: AbortSignal
  /** Gets the number of bytes that are there, again and again. */
  onArrival(length: number): void
}

/** The file, or null when the server has one of another size. Fails when there is no line, or no file. */
export async function download({ address, size, cache, signal, onArrival }: Download): Promise<{
  bytes: Uint8Array<ArrayBuffer>
  type: string
} | null> {
  const missing = () => new Error(`script:${address.replace(/\?.*/, '')}`)
  const bytes = new Uint8Array(size)
  let length = 0
  let type = ''
  let tries = 0

  /** Goes on where the connection before broke off. Gives whether the file can still be the right one. */
  async function connect(connection: AbortSignal, heard: () => void): Promise<boolean> {
    const headers: HeadersInit = length ? { Range: `bytes=${length}-` } : {}
    const answer = await fetch(address, { cache, headers, signal: connection })
    if (!answer.ok) throw missing()
    if (answer.status !== 206) length = 0
    type = answer.headers.get('Content-Type') ?? ''
    const reader = answer.body!.getReader()
    for (let part = await reader.read(); !part.done; part = await reader.read()) {
      if (length + part.value.length > size) return false
      bytes.set(part.value, length)
      length += part.value.length
      heard()
      onArrival(length)
    }
    return length === size
  }

  while (length < size) {
    const connection = new AbortController()
    const hangUp = () => connection.abort()
    let stall = setTimeout(hangUp, STALL_MS)
    signal.addEventListener('abort', hangUp)
    try {
      const right = await connect(connection.signal, () => {
        clearTimeout(stall)
        stall = setTimeout(hangUp, STALL_MS)
      })
      if (!right) return null
    } catch (error) {
      const broken = error instanceof TypeError || connection.signal.aborted
      if (signal.aborted || !broken) throw error
      if (!length && (globalThis.navigator?.onLine === false || ++tries === FIRST_TRIES)) throw missing()
      await new Promise(done => setTimeout(done, PAUSE_MS))
    } finally {
      clearTimeout(stall)
      signal.removeEventListener('abort', hangUp)
    }
  }
  return { bytes, type }
}
