import { expect, test } from 'vitest'
import { emptyRecords, type Records } from '../../server/records.ts'
import { answer } from '../../server/routes.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { mulberry32, type Random } from '../lib/random.ts'
import type { Answer, RequestOptions } from '../lib/request.ts'
import { memoryStore } from '../testing/memory-store.ts'
import { type Account, createAccount } from './account.ts'
import { syncable } from './account-copy.ts'
import type { DeviceStore } from './device-store.ts'
import { readSession } from './session.ts'

/**
 * Random walks of several devices through the whole life of accounts, against the local server's own logic and a
 * network that delays, loses and garbles. Every text names the person it was written for and carries a rising
 * number, so that the server's copies can be judged after every write.
 */

const DAY = 86_400_000
const PHONES = ['09120000001', '09120000002'] as const

interface Text {
  of: string
  n: number
}

interface Page {
  account: Account
  alive: boolean
  loaded: boolean
  locked: boolean
  saving: boolean
  leaving: boolean
  /** Whose records the page still has in memory: it writes for this person whatever the session says. */
  person: string | null
}

class Device {
  readonly texts = new Map<string, string>()
  room = Number.POSITIVE_INFINITY
  online = true
  visit = memoryStore()
  pages: Page[] = []
  store: DeviceStore
  constructor(readonly id: number) {
    this.store = memoryStore(this.texts, () => this.room)
  }
}

class Walk {
  readonly random: Random
  readonly records: Records = emptyRecords()
  readonly devices: Device[]
  now = Date.UTC(2026, 10, 24)
  perfect = false
  /** Stores run full in some walks. A device that never got an account's text may then lose its own to it. */
  readonly tight: boolean
  count = 0
  events: { at: number; run: () => void }[] = []
  /** Last thing that a device did to a key of its own, as long as nothing excuses its loss. */
  readonly expected = new Map<string, number | null>()
  readonly removed = new Set<string>()
  /** Accounts that a device has joined with records of its own: it may bring back what was deleted elsewhere. */
  readonly joined = new Set<string>()
  readonly newest = new Map<string, number>()
  readonly did: Record<string, number> = {}

  constructor(seed: number) {
    this.random = mulberry32(seed)
    this.tight = seed % 3 === 0
    this.devices = Array.from({ length: 2 + this.below(2) }, (_, i) => new Device(i))
    for (const device of this.devices) this.open(device)
  }

  below = (n: number) => Math.floor(this.random() * n)
  chance = (p: number) => this.random() < p
  pick = <T>(list: readonly T[]): T => list[this.below(list.length)]!
  later = (ms: number, run: () => void) => this.events.push({ at: this.now + ms, run })
  note = (what: string) => {
    this.did[what] = (this.did[what] ?? 0) + 1
  }

  // The server and the way to it

  serve(path: string, { method = 'GET', headers = {}, body }: RequestOptions): Answer {
    const before = Object.fromEntries(PHONES.map(p => [p, { ...this.records.accounts.get(p)?.data }]))
    const reply = answer(
      {
        method,
        path: `/api/auth${path}`,
        query: new URLSearchParams(),
        headers: { authorization: headers.Authorization },
        body: structuredClone((body ?? {}) as Record<string, unknown>),
        size: 0,
        now: this.now,
        log() {},
      },
      this.records,
    )
    for (const phone of PHONES) this.judge(phone, before[phone]!)
    return structuredClone(reply)
  }

  judge(phone: string, before: Record<string, string>): void {
    const data = this.records.accounts.get(phone)?.data ?? {}
    for (const [key, text] of Object.entries(data)) {
      if (before[key] === text || key.includes('consent')) continue
      const { of, n } = JSON.parse(text) as Text
      if (of !== phone) throw new Error(`${key} of ${of} has moved to ${phone}`)
      const name = `${phone} ${key}`
      if (key.startsWith('tarnovel_d') && !this.removed.has(name) && n < (this.newest.get(name) ?? 0))
        throw new Error(`${name} fell back from ${this.newest.get(name)} to ${n}`)
      this.newest.set(name, n)
    }
    for (const key of Object.keys(before))
      if (!Object.hasOwn(data, key) && !this.removed.has(`${phone} ${key}`))
        throw new Error(`${phone} ${key} has vanished from the account`)
  }

  request = (device: Device, page: Page) => (path: string, options: RequestOptions) =>
    new Promise<Answer>((resolve, reject) => {
      const settle = (ms: number, run: () => void) => this.later(ms, () => page.alive && run())
      const fail = () => reject(new Error('no answer'))
      if (options.timeout) settle(options.timeout, fail)
      if (this.perfect) return settle(1, () => resolve(this.serve(path, options)))
      if (!device.online || this.chance(0.1)) return settle(this.below(3000), fail)
      if (this.chance(0.05))
        return settle(200, () => resolve({ status: this.pick([200, 404, 409, 503]), body: {} }))
      const lost = this.chance(0.1)
      const silent = this.chance(0.02)
      this.later(this.below(2000), () => {
        if (!page.alive && !options.keepalive) return
        const reply = this.serve(path, options)
        if (!silent) settle(this.below(this.chance(0.1) ? 30_000 : 2000), lost ? fail : () => resolve(reply))
      })
    })

  // Pages

  open(device: Device): void {
    const held = [...device.texts].find(([key]) => syncable(key) && !key.includes('consent'))
    const page = {
      alive: true,
      loaded: false,
      locked: false,
      saving: false,
      leaving: false,
      person: held ? (JSON.parse(held[1]) as Text).of : null,
    } as Page
    device.pages.push(page)
    page.account = createAccount({
      store: device.store,
      visit: device.visit,
      served: true,
      request: this.request(device, page),
      now: () => this.now,
      wait: ms => new Promise(done => this.later(ms, () => page.alive && done())),
      online: () => device.online,
      forgetPhotos() {},
      page: {
        showGate: () => {
          page.locked = true
          this.excuse(device)
        },
        showTermsGate() {},
        unlock: () => {
          page.locked = false
        },
        reload: () => this.reload(device, page),
        leave: delay => {
          if (page.leaving) return
          Object.assign(page, { locked: true, loaded: false, leaving: true })
          // A timer of the page that saves once more before it ends.
          const last = JSON.stringify({ of: page.person, n: 0 })
          if (page.person && delay > 50)
            this.later(50, () => page.alive && device.store.write('tarnovel_last_v1', last))
          this.later(delay, () => page.alive && this.reload(device, page))
        },
        announce() {},
        startSync: () => {
          page.saving = true
        },
        confirmLoss: async () => {
          const yes = this.chance(0.5)
          if (yes) this.excuse(device)
          return yes
        },
      },
    })
    page.account.start()
    this.later(this.below(1000), () => {
      page.account.pageLoaded()
      page.loaded = true
    })
  }

  reload(device: Device, page: Page): void {
    page.account.sweep()
    page.alive = false
    device.pages.splice(device.pages.indexOf(page), 1)
    this.open(device)
  }

  /** Unsent changes of this device may be lost from here on: somebody agreed, or the session was refused. */
  excuse(device: Device): void {
    for (const name of this.expected.keys())
      if (name.includes(` tarnovel_d${device.id}_`)) this.expected.delete(name)
  }

  // What people do

  change(device: Device, page: Page): void {
    const session = readSession(device.store)
    // Nobody works in one tab while another one is still starting.
    if (page.locked || !session || !device.pages.every(p => p.loaded)) return
    page.person ??= session.phone
    const key = `tarnovel_d${device.id}_${this.below(6)}`
    const name = `${page.person} ${key}`
    const common = JSON.parse(device.store.read(KEYS.sync) ?? '{}').h
    if (this.chance(0.15)) {
      if (!device.texts.delete(key)) return
      this.removed.add(name)
      // A text that came and went between two exchanges leaves the account as it is.
      if (common && key in common) this.expected.set(name, null)
      else this.expected.delete(name)
    } else {
      const n = ++this.count
      const text: Text & { rest: string } = { of: page.person, n, rest: 'x'.repeat(this.below(60)) }
      if (!device.store.write(key, JSON.stringify(text))) return
      this.expected.set(name, n)
    }
    // Before the first copy has arrived, the account's own texts win.
    if (!common) {
      this.expected.delete(name)
      this.joined.add(page.person)
    }
  }

  signIn(device: Device, page: Page): void {
    if (!page.locked || !device.pages.every(p => p.loaded) || readSession(device.store)) return
    const phone = this.pick(PHONES)
    this.records.codes.delete(phone)
    const post = (path: string, body: object) => this.serve(path, { method: 'POST', body }).body
    post('/otp/send', { phone })
    const { code } = this.records.codes.get(phone)!
    const { token, expires_at } = post('/otp/verify', { phone, code }) as Record<string, string>
    const meta = JSON.parse(device.store.read(KEYS.sync) ?? '{}')
    if (meta.phone !== phone) this.excuse(device)
    if (!meta.h && device.texts.size > 2) this.joined.add(phone)
    this.note('sign-in')
    page.account.signIn({ token: token!, phone, expires_at }, null)
  }

  step(): void {
    const device = this.pick(this.devices)
    const page = this.pick(device.pages)
    const dice = this.below(1000)
    if (dice < 450) this.change(device, page)
    else if (dice < 650) page.saving && device.online && page.account.push()
    else if (dice < 850) this.signIn(device, page)
    else if (dice < 900) this.reload(device, page)
    else if (dice < 930) device.online = !device.online
    else if (dice < 960 && this.tight)
      device.room = this.chance(0.5) ? Number.POSITIVE_INFINITY : 900 + this.below(900)
    else if (dice < 970) device.pages.length < 2 && this.open(device)
    else if (dice < 990) page.locked || page.account.signOut()
    else if (dice < 992) this.records.sessions.clear()
    else if (dice < 999) return
    else this.now += 31 * DAY
    this.followSessions()
  }

  /** Browsers tell every tab what another one has written. */
  followSessions(): void {
    for (const device of this.devices) for (const page of device.pages) page.account.follow()
  }

  async pass(ms: number): Promise<void> {
    const end = this.now + ms
    for (;;) {
      await new Promise(setImmediate)
      this.events.sort((a, b) => a.at - b.at)
      if (!this.events.length || this.events[0]!.at > end) break
      const event = this.events.shift()!
      this.now = Math.max(this.now, event.at)
      event.run()
      this.followSessions()
    }
    this.now = Math.max(this.now, end)
  }

  async settle(): Promise<void> {
    await this.pass(60_000)
    this.perfect = true
    for (const device of this.devices) Object.assign(device, { online: true, room: Number.POSITIVE_INFINITY })
    for (let round = 0; round < 3; round++)
      for (const device of this.devices) {
        for (const page of device.pages.slice()) this.reload(device, page)
        await this.pass(20_000)
      }
  }

  compare(): void {
    for (const device of this.devices) {
      const session = readSession(device.store)
      if (!session) continue
      this.note('compared')
      const { data } = this.records.accounts.get(session.phone)!
      const here = Object.fromEntries([...device.texts].filter(([key]) => syncable(key)))
      expect(here).toEqual(data)
      for (const [name, n] of this.expected) {
        const [phone, key] = name.split(' ') as [string, string]
        if (this.tight || phone !== session.phone || !key.startsWith(`tarnovel_d${device.id}_`)) continue
        if (this.removed.has(name) && this.joined.has(phone)) continue
        this.note('kept')
        expect(data[key] === undefined ? null : JSON.parse(data[key]).n, name).toBe(n)
      }
    }
  }
}

const first = Number(process.env.WALK_SEED ?? 1)
const walks = Number(process.env.WALKS ?? 320)

test(`accounts survive random walks (seeds ${first} to ${first + walks - 1})`, async () => {
  const total: Record<string, number> = {}
  for (let seed = first; seed < first + walks; seed++) {
    const walk = new Walk(seed)
    try {
      for (let i = 0; i < 400; i++) {
        walk.step()
        await walk.pass(walk.below(1500))
      }
      await walk.settle()
      walk.compare()
    } catch (error) {
      throw new Error(`seed ${seed}: ${(error as Error).message}`, { cause: error })
    }
    for (const [what, n] of Object.entries(walk.did)) total[what] = (total[what] ?? 0) + n
  }
  // A walk in which nobody ever signs in would pass too.
  expect(total.compared).toBeGreaterThan(walks)
  expect(total.kept).toBeGreaterThan(walks)
}, 60_000)
