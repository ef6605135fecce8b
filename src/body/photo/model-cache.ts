/** Files of the landmark models, by their address with its version. The offline worker answers from here. */
export const MODEL_CACHE = 'zelu-models'

/** Whoever has less room than this gets the files from the network each time, so that the app itself has enough. */
const SPARE_BYTES = 200 * 1024 * 1024

export async function keepFile(address: string, file: Response): Promise<void> {
  try {
    const cache = await caches.open(MODEL_CACHE)
    if (await cache.match(address)) return
    const { quota = 0, usage = 0 } = await navigator.storage.estimate()
    if (quota - usage < SPARE_BYTES) return
    await cache.put(address, file)
  } catch {} // it comes from the network next time
}

/** Removes what earlier releases had in this folder. */
export async function dropOthers(folder: string, addresses: readonly string[]): Promise<void> {
  const whole = (address: string) => new URL(address, location.href).href
  const current = new Set(addresses.map(whole))
  try {
    const cache = await caches.open(MODEL_CACHE)
    for (const { url } of await cache.keys())
      if (url.startsWith(whole(folder)) && !current.has(url)) await cache.delete(url)
  } catch {}
}
