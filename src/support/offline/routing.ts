const KEPT = /\.(?:js|css|webp|png|jpe?g|svg|woff2?|webmanifest|json|ico)$/i
/** A withdrawn norm file must not go on counting on some phones. */
const NORMS = /\/(?:cog|psych|fitness)-norms\.json$/
/** Script, program and data of the landmark models belong together: only exact versions are ever kept. */
const MODELS = /\/assets\/mediapipe\//

/** Whether a path names a file that the worker keeps, and no page. */
export const isFile = (path: string): boolean => KEPT.test(path)

/** How the offline worker answers a request: as a page, as a file that it keeps, as one of a model, or not at all. */
export function routeOf(
  { url, method, mode, cache, headers }: Request,
  worker: { href: string; origin: string; pathname: string },
): 'page' | 'asset' | 'model' | null {
  const { origin, pathname, searchParams } = new URL(url)
  if (method !== 'GET' || cache === 'no-store' || headers.has('Range')) return null
  if (origin !== worker.origin || pathname === worker.pathname) return null
  if (/^\/api\//.test(pathname) || NORMS.test(pathname)) return null
  if (MODELS.test(pathname)) return searchParams.has('v') && cache !== 'reload' ? 'model' : null
  if (mode === 'navigate' || /(?:\.html|\/)$/i.test(pathname)) return 'page'
  return isFile(pathname) ? 'asset' : null
}
