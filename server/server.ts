import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { parseRecord } from '../src/lib/record.ts'
import { control, type Desk, takeRule } from './controls.ts'
import { type Call, refused } from './exchange.ts'
import { sendFile } from './files.ts'
import { emptyRecords, loadRecords, saveRecords } from './records.ts'
import { REPORT_POLICY, reportPage } from './reports.ts'
import { answer } from './routes.ts'

const MAX_BODY = 32 * 1024 * 1024
const MAX_SEEN = 1000
/** Requests larger than this are listed without their body. */
const MAX_SEEN_BODY = 64 * 1024
const HOSTS = /^(localhost|127\.0\.0\.1)(:\d+)?$/

/** The API may stand behind a path prefix (page setting `api-base`); the prefix is dropped here. */
const withoutPrefix = (path: string) => path.replace(/^(?:\/[^/]+)*?(?=\/api\/|\/r\/[\w-]+$)/, '')

async function readBytes(request: IncomingMessage): Promise<Buffer | null> {
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of request) {
    size += chunk.length
    if (size <= MAX_BODY) chunks.push(chunk)
  }
  return size > MAX_BODY ? null : Buffer.concat(chunks)
}

/** The body as a record: {} when there is none or it is a picture, null when it is no JSON record. */
function readBody(bytes: Buffer, type = ''): Call['body'] | null {
  return !bytes.length || type.startsWith('image/') ? {} : parseRecord(bytes.toString('utf8'))
}

interface Answer {
  status: number
  body: unknown
  /** Kind of content; JSON unless told otherwise. */
  type?: string
}

function send(response: ServerResponse, { status, body, type = 'application/json' }: Answer): void {
  response
    .writeHead(status, {
      'Content-Type': `${type}; charset=utf-8`,
      'Cache-Control': 'no-store',
      'X-Content-Type-Options': 'nosniff',
    })
    .end(typeof body === 'string' ? body : JSON.stringify(body))
}

/** Only pages of this very server may ask: the browser names the page's origin when it is another one. */
function isOwn({ headers }: IncomingMessage): boolean {
  const { host = '', origin } = headers
  return HOSTS.test(host) && (origin === undefined || origin === `http://${host}`)
}

/** Serves the built site and answers everything the app asks of its origin, on this machine only. */
export async function startServer(options: {
  /** Folder with the built site. */
  root: string
  /** 0 takes any free port. */
  port?: number
  /** Keeps accounts and everything else over a restart. */
  dataFile?: string
  log?: (line: string) => void
}): Promise<{ port: number; url: string; close(): Promise<void> }> {
  const { root, port = 0, dataFile, log = console.log } = options
  const records = dataFile ? loadRecords(dataFile) : emptyRecords()
  const desk: Desk = { rules: [], seen: [] }

  let saving: NodeJS.Timeout | undefined
  const saveNow = () => {
    clearTimeout(saving)
    saving = undefined
    if (dataFile) saveRecords(dataFile, records)
  }
  const saveSoon = () => {
    if (dataFile) saving ??= setTimeout(saveNow, 200)
  }

  async function handle(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const { method = 'GET', url: target = '/' } = request
    if (!isOwn(request)) return send(response, refused(403))
    // Put together as a text, because "//" alone would name a host.
    if (!target.startsWith('/')) return send(response, refused(400))
    const url = new URL(`http://localhost${target}`)
    const bytes = await readBytes(request)
    if (!bytes) return send(response, refused(413))

    const path = withoutPrefix(url.pathname)
    const headers = request.headers as Call['headers']
    const body = readBody(bytes, headers['content-type'])
    const call = { method, path, query: url.searchParams, headers, size: bytes.length, now: Date.now(), log }
    if (path.startsWith('/_local/')) {
      saveSoon()
      return send(response, body ? control({ ...call, body }, records, desk) : refused(400))
    }
    const seenBody = bytes.length > MAX_SEEN_BODY ? null : body
    desk.seen.push({ time: call.now, method, path, query: url.search, headers, body: seenBody })
    if (desk.seen.length > MAX_SEEN) desk.seen.shift()

    const rule = takeRule(desk, method, path)
    if (rule?.silent) return
    let reply: Answer | null = null
    if (rule && (rule.status !== undefined || rule.body !== undefined))
      reply = { status: rule.status ?? 200, body: rule.body ?? {}, type: rule.type }
    else if (path.startsWith('/api/')) {
      reply = answer({ ...call, body }, records)
      saveSoon()
    }
    if (rule?.delay) await new Promise(done => setTimeout(done, rule.delay).unref())
    if (reply) return send(response, reply)

    const report = path.startsWith('/r/') && method === 'GET' ? records.reports.get(path.slice(3)) : undefined
    if (!report) return sendFile(root, url, request, response)
    response
      .writeHead(200, {
        'Content-Type': 'text/html; charset=utf-8',
        'Cache-Control': 'no-store',
        'Content-Security-Policy': REPORT_POLICY,
        'Referrer-Policy': 'no-referrer',
      })
      .end(reportPage(root, report))
  }

  const server = createServer((request, response) => {
    handle(request, response).catch(error => {
      log(`${request.method} ${request.url}: ${error instanceof Error ? error.stack : error}`)
      if (!response.headersSent) send(response, refused(500))
      else response.destroy()
    })
  })
  await new Promise<void>((done, fail) => {
    server.once('error', fail)
    server.listen(port, '127.0.0.1', done)
  })
  const actual = (server.address() as AddressInfo).port
  return {
    port: actual,
    url: `http://localhost:${actual}`,
    async close() {
      const closed = new Promise(done => server.close(done))
      server.closeAllConnections()
      await closed
      if (saving) saveNow()
    },
  }
}
