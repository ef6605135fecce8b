/*
 * Runs the real server on a free local port, over a small site in a temporary folder, and checks
 * it through HTTP alone. One server and its records serve all tests, so each test that signs in
 * uses phone numbers of its own. The restart test puts a new server in place of the old one, and
 * the last test wipes the records. `ask` and `signIn` carry the API calls, `rawStatus` the odd
 * paths and headers.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { request } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startServer } from './server.ts'

const folder = mkdtempSync(join(tmpdir(), 'local-server-'))
const root = join(folder, 'site')
/**
 * Beside the served folder, not in it, as is `secret.txt` below.
 */
const dataFile = join(folder, 'data.json')
const lines: string[] = []
/**
 * Set anew by the restart test; the helpers read it at each call, since the port may change with
 * it.
 */
let server: Awaited<ReturnType<typeof startServer>>

/**
 * The same data file each time, so a second start finds what the first one saved.
 */
const start = () => startServer({ root, dataFile, log: line => lines.push(line) })

async function ask(method: string, path: string, body?: unknown, token?: string, headers = {}) {
  // A string goes out as it is, which lets a test send broken JSON; anything else is written as
  // JSON.
  const response = await fetch(server.url + path, {
    method,
    headers: { ...(token ? { Authorization: `Bearer ${token}` } : {}), ...headers },
    ...(body === undefined ? {} : { body: typeof body === 'string' ? body : JSON.stringify(body) }),
  })
  return { status: response.status, body: await response.json() }
}

/** The path exactly as written, which fetch would tidy up first. */
const rawStatus = (path: string, headers = {}) =>
  new Promise<number>((done, fail) => {
    // `resume` throws the body away, so that the unread answer does not hold the connection.
    request({ port: server.port, path, headers }, response => done(response.resume().statusCode!))
      .on('error', fail)
      .end()
  })

/**
 * Reads the code back through the `/_local/` controls, as no message is really sent.
 */
async function signIn(phone: string): Promise<string> {
  await ask('POST', '/api/auth/otp/send', { phone })
  const { code } = (await ask('GET', `/_local/code?phone=${phone}`)).body
  return (await ask('POST', '/api/auth/otp/verify', { phone, code })).body.token
}

beforeAll(async () => {
  mkdirSync(join(root, 'videos'), { recursive: true })
  writeFileSync(join(folder, 'secret.txt'), 'outside')
  const sheet = '<link rel="stylesheet" href="app.css?v=1">'
  writeFileSync(join(root, 'vorelin-fa_v7.html'), `<!doctype html>${sheet}<title>main</title>`)
  writeFileSync(join(root, 'cognitive.html'), '<!doctype html><title>cognitive</title>')
  writeFileSync(join(root, 'app.css'), '#a{top:0}@media print{#rpPrintDoc{display:block}}')
  writeFileSync(join(root, 'zelu.webmanifest'), '{}')
  // Each byte is the digit of its own position, so a range can be read off the answer: 2 to 4 is
  // `234`.
  writeFileSync(join(root, 'videos', 'one.mp4'), '0123456789')
  server = await start()
})

afterAll(async () => {
  // Closing writes a save that is still waiting, so the folder may go only afterwards.
  await server.close()
  rmSync(folder, { recursive: true })
})

test('a code opens a session, wrong codes and an ended session are told apart', async () => {
  const phone = '09120000001'
  expect((await ask('POST', '/api/auth/otp/send', { phone: '912' })).status).toBe(400)
  expect((await ask('POST', '/api/auth/otp/send', { phone })).body).toEqual({
    ok: true,
    resend_after: 120,
    length: 5,
  })
  expect((await ask('POST', '/api/auth/otp/send', { phone })).body).toMatchObject({
    ok: false,
    error: 'wait',
  })
  const { code } = (await ask('GET', `/_local/code?phone=${phone}`)).body
  expect(lines.some(line => line.includes(code))).toBe(true)

  // The real code could be `00000` itself, and then the wrong one has to be another.
  const wrong = { phone, code: code === '00000' ? '00001' : '00000' }
  for (let i = 0; i < 5; i++)
    expect((await ask('POST', '/api/auth/otp/verify', wrong)).body.error).toBe('wrong')
  // After five wrong tries even the right code is refused.
  expect((await ask('POST', '/api/auth/otp/verify', { phone, code })).body.error).toBe('too_many')

  const token = await signIn('09120000002')
  const me = await ask('GET', '/api/auth/me', undefined, token)
  // Passes only for the exact form that `toISOString` writes, with milliseconds and `Z`.
  expect(new Date(me.body.expires_at).toISOString()).toBe(me.body.expires_at)
  // A little under 30 days, because some time has passed since the sign-in.
  expect(Date.parse(me.body.expires_at) - Date.now()).toBeGreaterThan(29.9 * 86_400_000)
  await ask('POST', '/api/auth/logout', {}, token)
  expect((await ask('GET', '/api/auth/me', undefined, token)).status).toBe(401)
  // A plain object would find `constructor` on its prototype; the sessions are a Map, which does
  // not.
  expect((await ask('GET', '/api/auth/me', undefined, 'constructor')).status).toBe(401)
})

test('an account copy takes partial writes against its revision and outlives a restart', async () => {
  const phone = '09120000003'
  const token = await signIn(phone)
  const put = (base_rev: number, data: object) =>
    ask('PUT', '/api/auth/state', { base_rev, partial: true, data }, token)
  expect((await ask('GET', '/api/auth/state', undefined, token)).body).toEqual({ ok: true, data: {}, rev: 0 })
  expect((await put(0, { a: '1', b: '2' })).body).toEqual({ ok: true, rev: 1 })
  // The copy is at revision 1 by now, so a write based on 0 changes nothing and gets the current
  // data back.
  expect(await put(0, { a: '9' })).toEqual({
    status: 409,
    body: { ok: false, data: { a: '1', b: '2' }, rev: 1 },
  })
  // Null removes the key, as the read after the restart shows: only `b` is left.
  expect((await put(1, { a: null })).body).toEqual({ ok: true, rev: 2 })
  expect((await put(2, { a: 7 })).status).toBe(400)

  // The old server must be closed first: that writes the waiting save which the new one loads. The
  // token stays valid because sessions are saved as well.
  await server.close()
  server = await start()
  expect((await ask('GET', '/api/auth/state', undefined, token)).body).toEqual({
    ok: true,
    data: { b: '2' },
    rev: 2,
  })
})

test('support, centre requests, reminders and research data are stored as the app relies on', async () => {
  const phone = '09120000004'
  const token = await signIn(phone)
  const transcript = [{ sender: 'user', body: 'سلام' }]
  const sent = await ask('POST', '/api/support/message', { text: 'پرسش', context: {}, transcript }, token)
  // The acknowledgement takes the id right after the message; it is the `system` entry in the
  // thread below.
  expect(sent.body.ack_id).toBe(sent.body.id + 1)
  await ask('POST', '/_local/staff', { phone, body: 'پاسخ' })
  expect((await ask('GET', '/api/support/unread', undefined, token)).body.unread).toBe(1)
  // `after` leaves out the message with that id itself, and `seen=1` brings the unread count to 0.
  const thread = await ask('GET', `/api/support/thread?after=${sent.body.id}&seen=1`, undefined, token)
  expect(thread.body.messages.map((m: { sender: string }) => m.sender)).toEqual(['system', 'staff'])
  expect((await ask('GET', '/api/support/unread', undefined, token)).body.unread).toBe(0)

  const wish = { service: 'yoga', person: 'سارا', contact: phone, note: '', source: 'home' }
  expect((await ask('POST', '/api/center/request', wish, token)).body.id).toBeGreaterThan(0)
  expect((await ask('POST', '/api/center/request', { ...wish, service: 'x' }, token)).status).toBe(400)

  const t = Math.round(Date.now() / 1000)
  // Hour 18 wins with two of three. The two equal events both count, hence `n` is 3.
  const events = [17, 18, 18].map(h => ({ t, k: 'open', h, d: 1 }))
  expect((await ask('POST', '/api/activity', { events, state: {} }, token)).body).toMatchObject({
    hour: 18,
    n: 3,
  })
  // An uncompressed P-256 point: one leading byte and two coordinates of 32 bytes each.
  expect(
    Buffer.from((await ask('GET', '/api/push/key', undefined, token)).body.key, 'base64url'),
  ).toHaveLength(65)

  // The handlers want exactly 32 lowercase hex digits, and `a` is one.
  const child = { 'X-Child-Token': 'a'.repeat(32) }
  const event = { event_id: 'e1' }
  expect((await ask('POST', '/api/datacenter', event, undefined, child)).status).toBe(201)
  // The same id again is not stored twice, and 200 instead of 201 tells so.
  expect((await ask('POST', '/api/datacenter', event, undefined, child)).status).toBe(200)
  expect((await ask('POST', '/api/trials', '{', undefined, child)).status).toBe(400)
  expect((await ask('POST', '/api/nothing')).status).toBe(404)
})

test('a shared report is a page without anything that runs', async () => {
  const token = await signIn('09120000005')
  const share = async (html: string) => {
    const { path } = (await ask('POST', '/api/report/share', { html, lang: 'fa' }, token)).body
    return fetch(server.url + path)
  }
  // Cutting `<script></script>` out of the middle could join `<scr` and `ipt>` to a new tag. Here
  // the name is read as `scr<script`, which is dropped for its `<`, and `ipt>alert(1)` stays as
  // mere text.
  const html = `<h1 onclick="x()">کارنامه</h1><scr<script></script>ipt>alert(1)</script>
    <img alt="a > b" onerror=x()><svg><path d="M0 0" /></svg>`
  const response = await share(html)
  const page = await response.text()
  expect(response.headers.get('content-security-policy')).toContain("script-src 'none'")
  expect(page).toContain('<h1>کارنامه</h1>')
  // The page names the sheet as `app.css?v=1`; the report, which lives under `/r/`, gets it from
  // the root.
  expect(page).toContain('<link rel="stylesheet" href="/app.css?v=1">')
  expect(page).toContain('<style>#rpPrintDoc{display:block}')
  // The `>` inside the quotes does not end the tag, so `onerror` behind it is still seen as an
  // attribute and left out.
  expect(page).toContain('<img alt="a > b"><svg><path d="M0 0" /></svg>')
  expect(page).not.toMatch(/<script|onclick|onerror/)

  // Whatever a browser takes for the end of a comment, a style sheet or a value: no tag begins behind it.
  const hidden = '<img src=x onerror=x()>'
  // Pairs of what is shared and all that may stand in the report's element. The match is tied to
  // the markup on both sides, so leftovers before or behind would fail it.
  for (const [tricky, harmless] of [
    [`<!-- <b title="-->${hidden}">`, '&lt;!-- <b title="-->&lt;img src=x onerror=x()>">'],
    [`<style><b title="</style>${hidden}">`, '<style><b title="&lt;/style>&lt;img src=x onerror=x()>">'],
    [
      `<p x=y" z="><b title=">${hidden}">`,
      '<p x="y&quot;" z="&quot;"><b title=">&lt;img src=x onerror=x()>">',
    ],
    ['<a href=" java&#115;cript:x()">', '<a>'],
    ['<svg><a xlink:href="https://evil.example">', '<svg><a>'],
    ['<img src="//evil.example/x.png"><img src="brand/logo.png">', '<img><img src="brand/logo.png">'],
  ] as const)
    expect(await (await share(tricky)).text()).toContain(`>${harmless}</div></body>`)

  // What this process works, not what it waits while others do.
  const begin = process.cpuUsage()
  // Each part is repeated to about 480,000 characters, such as 60,000 times `<script>`. Tags and
  // quotes that never close would cost quadratic time if each one were searched to the end again.
  for (const part of ['<script>', '<a "', '<a onx=', '</script', ' ']) {
    const many = part.repeat(480_000 / part.length)
    expect(await (await share(many)).text()).not.toContain('<script')
  }
  // Microseconds of this process, which the server shares; divided by 1000 they are milliseconds,
  // for all five reports together.
  const { user } = process.cpuUsage(begin)
  expect(user / 1000, 'the time grows with the length').toBeLessThan(2000)
})

test('files: pages without redirect, types, ranges, and nothing from outside the folder', async () => {
  // A redirect would show up as itself instead of being followed unnoticed.
  const get = (path: string, init?: RequestInit) => fetch(server.url + path, { redirect: 'manual', ...init })
  for (const path of ['/', '/vorelin-fa_v7', '/vorelin-fa_v7.html'])
    expect(await (await get(path)).text()).toContain('<title>main')
  expect(await (await get('/cognitive?n=1')).text()).toContain('<title>cognitive')
  expect((await get('/zelu.webmanifest')).headers.get('content-type')).toContain('application/manifest+json')
  const part = await get('/videos/one.mp4', { headers: { Range: 'bytes=2-4' } })
  expect([part.status, part.headers.get('content-range'), await part.text()]).toEqual([
    206,
    'bytes 2-4/10',
    '234',
  ])
  expect((await get('/videos/one.mp4', { headers: { Range: 'bytes=20-' } })).status).toBe(416)
  expect((await get('/videos/two.mp4', { method: 'HEAD' })).status).toBe(404)
  // The first two become `/secret.txt` when the URL is parsed, and the site has no such file.
  // `..%2f` survives until it is decoded and then fails the folder check. `/videos` is looked up
  // as `videos.html`.
  for (const path of [
    '/../secret.txt',
    '/%2e%2e/secret.txt',
    '/..%2fsecret.txt',
    '/a%00.txt',
    '/%',
    '/videos',
    '//',
  ])
    expect(await rawStatus(path), path).toBe(404)
})

test('only pages of this server are answered', async () => {
  expect(await rawStatus('/', { Host: 'evil.example' })).toBe(403)
  // The Host is the right one here, so the foreign Origin alone decides.
  expect(await rawStatus('/_local/requests', { Origin: 'http://evil.example' })).toBe(403)
})

test('rules replace answers, the paths also work behind a prefix, and reset forgets everything', async () => {
  const token = await signIn('09120000006')
  // Used up after one answer, so the second request reaches the real handler. The rule names the
  // path without its prefix, which is dropped before rules are matched.
  await ask('POST', '/_local/rule', { method: 'GET', path: '/api/auth/me', status: 503, times: 1 })
  expect((await ask('GET', '/some/prefix/api/auth/me', undefined, token)).status).toBe(503)
  expect((await ask('GET', '/some/prefix/api/auth/me', undefined, token)).status).toBe(200)
  await ask('POST', '/_local/rule', { method: 'GET', path: '/api/auth/me', silent: true })
  // A silent rule never answers, so only the time limit ends this request.
  await expect(fetch(`${server.url}/api/auth/me`, { signal: AbortSignal.timeout(100) })).rejects.toThrow()
  // Requests are noted before the rules apply, so the silent one is listed; calls to `/_local/`
  // are not, which makes it the last.
  const { requests } = (await ask('GET', '/_local/requests')).body
  expect(requests.at(-1)).toMatchObject({ method: 'GET', path: '/api/auth/me' })
  await ask('POST', '/_local/reset')
  // Also shows that the silent rule is gone: with it, no answer would come at all.
  expect((await ask('GET', '/api/auth/me', undefined, token)).status).toBe(401)
})
