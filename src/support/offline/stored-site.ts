import { MODEL_CACHE } from '../../body/photo/model-cache.ts'
import { request } from '../../lib/request.ts'
import { isFile, routeOf } from './routing.ts'
import { worker } from './worker-events.ts'

/**
 * The app's files in the worker's cache. A page is only stored together with every script and style sheet that it
 * names, and these stay until no stored page names them any more. So whatever happens in the middle of a release (the
 * line breaks, the disk is full, the person leaves), the phone holds either the whole old app or the whole new one.
 */

export const SITE_CACHE = 'zelu-v1'

/** Pictures and fonts of home and hubs, put in by the build. */
declare const SHELL_PICTURES: readonly string[]

/** The pages of the app, beside the worker. The first one stands in for a page that is not stored. */
const PAGES = ['vorelin-fa_v7', 'cognitive', 'psychological']

/** How long a page may take to arrive before the stored one is shown. */
const PATIENCE_MS = 6000

const here = (address: string) => new URL(address, worker.location.href)
export const MAIN_PAGE = here(PAGES[0]!).href
const isPageOfApp = (address: string) => PAGES.some(name => here(name).href === address)
const site = () => caches.open(SITE_CACHE)
const versionOf = (address: string) => new URL(address).searchParams.get('v')

/**
 * What stands between phone and server (a proxy, maintenance) sometimes answers in its place, with a page of its own and
 * status 200. Kept as a script, that would lock the app.
 */
const isForeign = (address: string, { headers }: Response) =>
  isFile(new URL(address).pathname) && !!headers.get('Content-Type')?.startsWith('text/html')

/** What is stored under an address. When the disk is damaged the browser refuses to look: then there is nothing. */
async function find(address: string): Promise<Response | undefined> {
  const stored = await caches.match(address, { cacheName: SITE_CACHE }).catch(() => undefined)
  if (!stored || isForeign(address, stored)) return undefined
  return isPageOfApp(address) && !isOwnPage(await stored.clone().text()) ? undefined : stored
}

/** Whether a text is a page of the app, and the whole of it. */
const isOwnPage = (text: string) => text.includes('zelu.webmanifest') && text.includes('</html>')

/** The build ends every script and style sheet with its version. */
const versionIn = async (answer: Response) => /\/\*v=(\w+)\*\/\s*$/.exec(await answer.clone().text())?.[1]

/** A page has one address, with or without its ending and whatever it is asked. */
function pageAddress(address: string): string {
  const { origin, pathname } = new URL(address)
  const path = pathname.replace(/\.html$/i, '')
  return path === here('./').pathname ? MAIN_PAGE : origin + path
}

/** An answer that came over a redirect must not answer the opening of a page, so it is packed anew. */
const plain = ({ body, headers }: Response) => new Response(body, { headers })

/** Stores an answer; false when it is none of the app's own or the disk is full. */
async function put(address: string, answer: Response): Promise<boolean> {
  if (answer.status !== 200 || answer.type !== 'basic' || isForeign(address, answer)) return false
  try {
    await (await site()).put(address, answer.redirected ? plain(answer) : answer)
    return true
  } catch (error) {
    // The app comes before the models of the body photo. There is room for it the next time.
    if ((error as Error).name === 'QuotaExceededError') await caches.delete(MODEL_CACHE).catch(() => false)
    return false
  }
}

interface Fetched {
  /** Null when the server has another version by now: that belongs to another release, and both together would break. */
  answer: Response | null
  /** Whether it is what the address names. When the line breaks, a proxy may pass half of a file for the whole. */
  whole: boolean
}

/** Fetches a file as the page that asks for it needs it. */
async function fetchOfRelease(address: string): Promise<Fetched> {
  const version = versionOf(address)
  if (!version) return { answer: await fetch(address, { cache: 'no-cache' }), whole: true }
  let answer = await fetch(address)
  let found = await versionIn(answer)
  // The browser may have kept a wrong one, under an address that it never asks for again.
  if (answer.ok && found !== version) {
    answer = await fetch(address, { cache: 'reload' })
    found = await versionIn(answer)
  }
  const whole = found === version
  const wrong = answer.ok && !whole && (found || isForeign(address, answer))
  return { answer: wrong ? null : answer, whole }
}

/** A script, style sheet or picture: from the cache, or else from the network and then kept. */
export async function answerAsset(
  { url }: Request,
  later: (work: Promise<unknown>) => void,
): Promise<Response> {
  const stored = await find(url)
  if (!stored) {
    const { answer, whole } = await fetchOfRelease(url)
    // The page then says that something is missing, and starts anew when the person tries again.
    if (!answer) return Response.error()
    if (whole) later(put(url, answer.clone()))
    return answer
  }
  // Without a version nobody can tell whether it is still the same.
  if (!versionOf(url)) {
    // On a silent line it must not take the place of what the person waits for: browsers ask for a few files at a time.
    const refresh = async () => put(url, await request(url, { cache: 'no-cache' }))
    later(refresh().catch(() => {}))
  }
  return stored
}

/** A file of the landmark models, once the body photo has put it there. */
export const answerModel = async (request: Request): Promise<Response> =>
  (await caches.match(request.url, { cacheName: MODEL_CACHE }).catch(() => undefined)) ?? fetch(request)

/**
 * A page: from the network, or the stored one when there is no network, the server is in trouble or it takes too long.
 * Where one is stored, the files of the new one must arrive in that time too: without its scripts, it helps nobody when
 * the line breaks.
 */
export async function answerPage(
  request: Request,
  later: (work: Promise<unknown>) => void,
): Promise<Response> {
  const address = pageAddress(request.url)
  const fresh = fetch(request).then(answer => {
    if (mayKeep(address, answer)) later(put(address, answer.clone()))
    return answer
  })
  const stored = await find(address)
  if (stored) {
    const copy = stored.clone()
    const whole = fresh.then(answer => withItsFiles(address, answer, copy)).catch(() => null)
    // What comes too late for this start is there for the next one.
    later(whole)
    const patience = new Promise<null>(done => setTimeout(done, PATIENCE_MS, null))
    return (await Promise.race([whole, patience])) ?? stored
  }
  // A slow answer is better than none.
  const answer = await fresh.catch(() => null)
  if (answer && answer.status < 500) return answer
  return (await find(MAIN_PAGE)) ?? fresh
}

/** The app's own pages are stored with their files, in `warm`; any other page as it is, unless it forbids that. */
const mayKeep = (address: string, answer: Response) =>
  !isPageOfApp(address) && !answer.headers.get('Cache-Control')?.includes('no-store')

/** The scripts and style sheets that a page names, those that it loads later included. */
const filesOf = (text: string): string[] =>
  [...text.matchAll(/<(?:script|link)\b[^>]*?\s(?:src|href)="([^"#?]+\.(?:js|css)(?:\?[^"#]*)?)"/gi)]
    .map(([, address]) => here(address!.replaceAll('&amp;', '&')).href)
    .filter(address => address.startsWith(worker.location.origin))

/** Fetches and stores a file unless it is there already; fails when it cannot be had. False when the disk is full. */
async function grab(address: string): Promise<boolean> {
  if (await find(address)) return true
  const { answer, whole } = await fetchOfRelease(address)
  if (!answer?.ok || !whole) throw new Error(`missing: ${address}`)
  return put(address, answer)
}

/** A page once its files are there too. Those of the stored page are. Fails when it is none of the server's. */
async function withItsFiles(address: string, answer: Response, stored: Response): Promise<Response> {
  // The app's own pages are always there: whoever says otherwise is none of the app, or is just being renewed.
  if (answer.status >= (isPageOfApp(address) ? 400 : 500)) throw new Error(`trouble: ${address}`)
  if (!answer.ok) return answer
  const text = await answer.clone().text()
  if (isPageOfApp(address) && !isOwnPage(text)) throw new Error(`foreign: ${address}`)
  if (text !== (await stored.text())) await Promise.all(filesOf(text).map(grab))
  return answer
}

/** Stores a page as the server has it now, once all of its files are there. */
async function keepPage(name: string): Promise<boolean> {
  const address = here(name).href
  const answer = await fetch(address, { cache: 'no-cache' })
  const text = answer.ok ? await answer.clone().text() : ''
  if (!isOwnPage(text)) return false
  for (const file of filesOf(text)) if (!(await grab(file))) return false
  return put(address, answer)
}

/**
 * Removes the scripts and style sheets of releases that no stored page belongs to any more. What the open page has
 * used stays too: the dictionary of a display language is named by no document.
 */
async function dropOldFiles(used: string[]): Promise<void> {
  const cache = await site()
  const addresses = (await cache.keys()).map(({ url }) => url)
  const needed = new Set(used)
  for (const address of addresses) {
    const answer = await cache.match(address)
    if (answer?.headers.get('Content-Type')?.startsWith('text/html'))
      for (const file of filesOf(await answer.text())) needed.add(file)
  }
  for (const address of addresses) if (versionOf(address) && !needed.has(address)) await cache.delete(address)
}

let warming: Promise<void> = Promise.resolve()

/** Stores what the app needs without a network: what the page has used, all pages with their files, then pictures. */
export function storeAhead(addresses: string[]): Promise<void> {
  const grabAll = async (all: readonly string[]) => {
    for (const address of all)
      if (routeOf(new Request(here(address)), worker.location) === 'asset')
        await grab(here(address).href).catch(() => {})
  }
  const work = async () => {
    await grabAll(addresses)
    let whole = true
    for (const name of PAGES) whole = (await keepPage(name).catch(() => false)) && whole
    // What has arrived of a page that is not whole yet waits for the next time.
    if (!whole) return
    await dropOldFiles(addresses)
    await grabAll(SHELL_PICTURES)
  }
  warming = warming.then(work).catch(() => {})
  return warming
}
