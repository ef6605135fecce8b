/*
 * Sends files of the served folder over HTTP. `sendFile` turns the request path into a file name,
 * checks that a regular file stands there, picks the headers by its extension and streams the
 * whole file or one byte range of it. An unusable path, a folder and a method other than GET or
 * HEAD all end in the same plain 404. Nothing is kept between calls.
 */
import { createReadStream, type Stats } from 'node:fs'
import { stat } from 'node:fs/promises'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { extname, join, resolve, sep } from 'node:path'

export const MAIN_PAGE = 'vorelin-fa_v7'

// biome-ignore format: table
const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.webmanifest': 'application/manifest+json; charset=utf-8',
  '.txt': 'text/plain; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
  '.woff': 'font/woff',
  '.wasm': 'application/wasm',
  '.mp4': 'video/mp4',
  '.webm': 'video/webm',
  '.mp3': 'audio/mpeg',
}

/** What a page cannot say in its own meta tag, or what should hold for every page alike. */
const PAGE_HEADERS = {
  'Content-Security-Policy': "frame-ancestors 'none'",
  'Referrer-Policy': 'same-origin',
  'Permissions-Policy': 'camera=(self), microphone=(), geolocation=()',
  'Cross-Origin-Opener-Policy': 'same-origin',
}

/** The file behind a path, or null when the path leaves the served folder. A name without a type is a page. */
function fileOf(root: string, path: string): string | null {
  let name: string
  try {
    name = decodeURIComponent(path)
  } catch {
    return null
  }
  if (name === '/') name = `/${MAIN_PAGE}`
  if (name.includes('\0')) return null
  const folder = resolve(root)
  const file = resolve(join(folder, extname(name) ? name : `${name}.html`))
  // The separator matters: with the folder `/srv/site`, a bare prefix test would also let
  // `/srv/site-old/a.txt` through.
  return file.startsWith(folder + sep) ? file : null
}

/** First and last byte that a Range header asks for; null without one, 'none' when the file has no such bytes. */
function byteRange(header: string | undefined, size: number): [number, number] | 'none' | null {
  const found = /^bytes=(\d*)-(\d*)$/.exec(header ?? '')
  // A list such as `bytes=0-1,4-5` does not match either, so it is answered with the whole file.
  if (!found || (!found[1] && !found[2])) return null
  // `bytes=-3` asks for the last three bytes: of 10 they are 7 to 9. Asking for more than there
  // are starts at 0.
  const first = found[1] ? Number(found[1]) : Math.max(0, size - Number(found[2]))
  const last = found[1] && found[2] ? Math.min(Number(found[2]), size - 1) : size - 1
  return first > last ? 'none' : [first, last]
}

export async function sendFile(
  root: string,
  url: URL,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  const file = request.method === 'GET' || request.method === 'HEAD' ? fileOf(root, url.pathname) : null
  const found: Stats | null = file ? await stat(file).catch(() => null) : null
  if (!file || !found?.isFile()) {
    response.writeHead(404, { 'Content-Type': 'text/plain', 'Cache-Control': 'no-store' }).end('Not found')
    return
  }
  const type = extname(file).toLowerCase()
  // An address with `v` may be kept for a year without asking again, so its `v` has to change with
  // the content.
  const headers: Record<string, string | number> = {
    'Content-Type': TYPES[type] ?? 'application/octet-stream',
    'X-Content-Type-Options': 'nosniff',
    'Cache-Control': url.searchParams.has('v') ? 'public, max-age=31536000, immutable' : 'no-cache',
    'Accept-Ranges': 'bytes',
    ...(type === '.html' ? PAGE_HEADERS : {}),
  }
  const range = byteRange(request.headers.range, found.size)
  if (range === 'none') {
    response.writeHead(416, { 'Content-Range': `bytes */${found.size}` }).end()
    return
  }
  const [start, end] = range ?? [0, found.size - 1]
  headers['Content-Length'] = end - start + 1
  if (range) headers['Content-Range'] = `bytes ${start}-${end}/${found.size}`
  response.writeHead(range ? 206 : 200, headers)
  // For an empty file `end` is -1 here, which a read stream does not accept.
  if (request.method === 'HEAD' || found.size === 0) {
    response.end()
    return
  }
  // Status and length are already sent, so a read error can only show as a cut connection.
  createReadStream(file, { start, end })
    .on('error', () => response.destroy())
    .pipe(response)
}
