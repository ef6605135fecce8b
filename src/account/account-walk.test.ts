import { expect, test } from 'vitest'
import { emptyRecords, type Records } from '../../server/records.ts'
import { answer } from '../../server/routes.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { mulberry32, type Random } from '../lib/random.ts'
import { parseRecord } from '../lib/record.ts'
import { type Around, Device, Page, type Sent } from './browser.fixture.ts'
import { History, knows, made, name, type Version, type Versions, watched } from './record-history.fixture.ts'

/**
 * Random walks of two families through several phones and tabs: they write the same records, lose answers, fill their
 * stores, sleep, come back, sign out and hand the phone on. The sign-in is the app's own, and so are the rules of the
 * server. `record-history.fixture.ts` says what counts as a loss.
 *
 * Pages read a record before they change it. A longer walk: WALK_SEED=1000 WALKS=2500 npm test -- src/account
 */

const MINUTE = 60_000
const DAY = 1440 * MINUTE
const START = Date.UTC(2026, 10, 24)
const PHONES = ['09120000001', '09120000002'] as const
const RECORDS = 5

/** What can come in a family's way. Each walk has a mix of its own, so that some faults show alone. */
const TROUBLES = [
  'restarts',
  'lost answers',
  'no network',
  'refused sessions',
  'expired sessions',
  'damaged sessions',
  'early writes',
  'tabs',
  'sub pages',
  'sleep',
  'full stores',
  'removals',
  'sign-outs',
  'two people',
  'new forms',
  'late saves',
  'late requests',
] as const
type Trouble = (typeof TROUBLES)[number]

class Walk implements Around {
  private readonly dice: Random
  private readonly records: Records = emptyRecords()
  private readonly history = new History()
  private readonly devices: Device[]
  private readonly events: { at: number; run: () => void }[] = []
  private readonly about = new Map<Device, About>()
  private readonly troubles: Set<Trouble>
  private time = START
  private perfect = false
  private served = 0
  private fault: Error | null = null
  readonly did: Record<string, number> = {}
  /** What has happened, to be read when a walk fails. */
  readonly log: string[] = []

  constructor(seed: number, only?: readonly Trouble[]) {
    this.dice = mulberry32(seed)
    this.troubles = new Set(only ?? TROUBLES.filter(() => this.chance(0.6)))
    this.devices = Array.from({ length: 1 + this.random(3) }, (_, i) => new Device(i, this))
    for (const device of this.devices) {
      this.about.set(device, {
        removed: new Map(),
        sent: new Map(),
        copy: new Map(),
        heard: 0,
        holder: null,
        met: null,
        agreed: false,
      })
      new Page(device, 'main')
    }
  }

  now = () => this.time
  random = (below: number) => Math.floor(this.dice() * below)
  private chance = (p: number) => this.dice() < p
  private pick = <T>(list: readonly T[]): T => list[this.random(list.length)]!
  private note(what: string): void {
    this.did[what] = (this.did[what] ?? 0) + 1
  }

  private tell(device: Device, what: () => string): void {
    if (walks > 1) return
    this.log.push(`${((this.time - START) / 1000).toFixed(1).padStart(7)} s  device ${device.id}  ${what()}`)
  }

  later(ms: number, run: () => void): void {
    const at = this.time + ms
    let i = this.events.length
    while (i > 0 && this.events[i - 1]!.at > at) i--
    this.events.splice(i, 0, { at, run })
  }

  // The server and the way to it

  fetch(page: Page, sent: Sent): Promise<{ status: number; body: unknown }> {
    const { device } = page
    // A removal travels without a text: what it knew of is noted when it leaves.
    const about = this.about.get(device)!
    const content = JSON.stringify([sent.token, sent.body])
    const removed = about.sent.get(content) ?? new Map(about.removed)
    about.sent.set(content, removed)
    return new Promise((resolve, reject) => {
      const fail = () => reject(new Error('no answer'))
      const reply = () => {
        const { copies, ...given } = this.serve(sent, removed)
        const order = ++this.served
        this.tell(device, () => `${sent.method} ${sent.path} ${JSON.stringify(sent.body)}: ${given.status}`)
        return () => {
          this.tell(device, () => `hears of ${sent.method} ${sent.path}: ${JSON.stringify(given)}`)
          // An answer to a session that has ended meanwhile is not heeded.
          const session = parseRecord(device.texts.get(KEYS.auth) ?? null)
          const heeded = session?.phone && session.token === sent.token?.slice(7)
          if (heeded && sent.path.endsWith('/state') && order > about.heard)
            Object.assign(about, { copy: copies, heard: order })
          resolve(given)
        }
      }
      if (this.perfect) return page.later(1, () => reply()())
      const unsafe = this.troubles.has('lost answers')
      if (!device.online || (unsafe && this.chance(0.1))) return page.later(this.random(3000), fail)
      if (unsafe && this.chance(0.05))
        return page.later(200, () => resolve({ status: this.pick([200, 404, 409, 503]), body: {} }))
      const lost = unsafe && this.chance(0.15)
      const silent = unsafe && this.chance(0.02)
      const late = this.troubles.has('late requests') && this.chance(0.6)
      this.later(this.random(late ? 30_000 : this.chance(0.05) ? 60_000 : 2000), () => {
        if (!page.alive && !sent.keepalive) return
        const give = reply()
        if (!silent) page.later(this.random(this.chance(0.1) ? 30_000 : 2000), lost ? fail : give)
      })
    })
  }

  private serve({ path, method, token, body }: Sent, removed: Versions) {
    const phone = this.records.sessions.get(token?.slice(7) ?? '')?.phone ?? ''
    const reply = answer(
      {
        method,
        path,
        query: new URLSearchParams(),
        headers: { authorization: token },
        body,
        size: 0,
        now: this.time,
        log() {},
      },
      this.records,
    )
    if (method === 'PUT' && reply.status === 200)
      for (const [key, text] of Object.entries(body.data as Record<string, string | null>))
        if (watched(key))
          this.judge(() =>
            this.history.arrived(phone, key, text === null ? removed.get(key) : this.history.read(text)),
          )
    return { ...structuredClone(reply), copies: new Map(this.history.account(phone)) }
  }

  /** Faults inside the app's own promises would be caught there. */
  private judge(check: () => void): void {
    try {
      check()
    } catch (error) {
      this.fault ??= error as Error
    }
  }

  // What the account does to the records of a device

  stored(device: Device, key: string, text: string | null): void {
    const about = this.about.get(device)!
    const signedOut = !device.texts.has(KEYS.auth)
    if (key === KEYS.sync) {
      about.met = null
      const met = (notes: string | null | undefined) => !!parseRecord(notes ?? null)?.h
      // The account's own texts rule from the first copy on, also where a full store goes on holding others.
      if (met(text) && !met(device.texts.get(key)))
        for (const [ruled, theirs] of about.copy) {
          const ours = this.version(device, ruled)
          if (ours && ours !== theirs) ours.late = true
        }
      // The notes are written first: what the first copy itself replaces is covered by its rule.
      this.later(0, () => {
        const notes = parseRecord(device.texts.get(key) ?? null)
        about.met = notes?.h ? String(notes.phone) : null
      })
      if (text !== null) return
      for (const [gone, removal] of about.removed)
        this.judgeLeaving(device, gone, removal, signedOut, undefined)
      about.removed.clear()
    }
    if (!watched(key)) return
    const before = this.version(device, key)
    this.tell(device, () => `account puts ${text ?? 'nothing'} into ${key}, held ${name(before)}`)
    const held = about.copy.get(key)
    const after = text !== null ? this.history.read(text) : held?.gone ? held : undefined
    if (text === null && after && !signedOut) about.removed.set(key, after)
    else about.removed.delete(key)
    if (before && (signedOut || about.met === before.of))
      this.judgeLeaving(device, key, before, signedOut, after)
  }

  /** A version leaves a device, for another one or because somebody signs out. */
  private judgeLeaving(
    device: Device,
    key: string,
    before: Version,
    signedOut: boolean,
    after: Version | undefined,
  ): void {
    const { agreed, holder } = this.about.get(device)!
    if (before.late || agreed || holder !== before.of) return
    const rules = signedOut ? this.history.account(before.of).get(key) : after
    // Only what it has removed itself must not come back; anything else was written without knowing of the removal.
    const kept = before.gone ? !rules || rules.gone || !knows(before, rules) : knows(rules, made(before))
    if (kept) return
    const what = signedOut ? 'emptied' : before.gone ? 'returned' : 'replaced'
    this.fault ??= new Error(
      `${what}: ${key} of ${before.of} on device ${device.id}, ${name(before)} gave way to ${name(rules)}`,
    )
  }

  private version(device: Device, key: string): Version | undefined {
    return this.history.read(device.texts.get(key)) ?? this.about.get(device)!.removed.get(key)
  }

  askedForLoss(page: Page): boolean {
    const yes = this.chance(0.5)
    if (yes) this.about.get(page.device)!.agreed = true
    return yes
  }

  // What people and pages do

  started(page: Page): void {
    const { texts } = page.device
    this.tell(page.device, () => `starts a page: ${page.kind}`)
    const owner = (key: string) => (parseRecord(texts.get(key) ?? null)?.phone as string | undefined) ?? null
    page.person = owner(KEYS.auth) ?? owner(KEYS.sync)
    if (page.kind === 'main' && this.troubles.has('new forms') && this.chance(0.1))
      this.write(page, { form: true })
  }

  /** Changes a record of the page's person. */
  private write(page: Page, { form = false, removes = false } = {}): void {
    const { device, person: of } = page
    if (!of) return
    const about = this.about.get(device)!
    const key = `tarnovel_r${this.random(RECORDS)}`
    const owner = parseRecord(device.texts.get(KEYS.sync) ?? null)?.phone
    const before = this.version(device, key)
    if ((form || removes) && (!before || before.gone)) return
    const own = before?.of === of ? before : undefined
    // The new form of a text that is not known to be saved is a change like any other.
    if (form && !knows(about.copy.get(key), own)) form = false
    const version = this.history.add({ of, key, gone: removes, form, late: owner !== of }, own)
    device.byHand = true
    const done = removes
      ? page.window.removeKey(key)
      : page.window.writeText(key, JSON.stringify({ id: version.id, rest: 'x'.repeat(this.random(60)) }))
    device.byHand = false
    this.note(!done ? 'refused' : removes ? 'removal' : 'text')
    this.tell(
      device,
      () => `${of} writes ${key}: ${name(version)} after ${name(own)}, ${done ? 'done' : 'refused'}`,
    )
    if (!done) return
    if (removes) about.removed.set(key, version)
    else about.removed.delete(key)
  }

  private signIn(page: Page): void {
    const phone = this.troubles.has('two people') ? this.pick(PHONES) : PHONES[0]
    const post = (path: string, body: object) =>
      this.serve(
        { path: `/api/auth${path}`, method: 'POST', token: '', body: { ...body }, keepalive: false },
        new Map(),
      ).body as Record<string, string>
    this.records.codes.delete(phone)
    post('/otp/send', { phone })
    const { token, expires_at } = post('/otp/verify', { phone, code: this.records.codes.get(phone)!.code })
    this.tell(page.device, () => `${phone} signs in`)
    const { texts } = page.device
    const before = new Map(texts)
    Object.assign(this.about.get(page.device)!, { holder: phone, agreed: false })
    page.window.services.signIn({ token, phone, expires_at }, null).then(() => {
      // Whoever sees the app takes themselves for signed in.
      if (!page.window.card) page.person = phone
    })
    if (texts.get(KEYS.auth)?.includes(token!)) {
      this.note('sign-in')
      return
    }
    this.note('sign-in refused')
    for (const key of before.keys())
      if (watched(key) && !texts.has(key))
        this.fault ??= new Error(`emptied: ${key} by a sign-in that has failed`)
  }

  private step(): void {
    const device = this.pick(this.devices)
    const page = device.pages.length ? this.pick(device.pages) : new Page(device, 'main')
    if (page.asleep) {
      if (this.chance(0.3)) page.wake()
      return
    }
    const dice = this.dice()
    if (dice < 0.5) this.use(page)
    else if (dice < 0.65) {
      if (this.troubles.has('sleep') && this.chance(0.1)) this.time += 10 * MINUTE
      page.turn()
    } else this.disturb(this.pick([...this.troubles]), device, page)
  }

  /** What somebody does who holds the phone. */
  private use(page: Page): void {
    const { card } = page.window
    if (page.leaving || (!page.loaded && !this.troubles.has('early writes'))) return
    if (card === 'terms') page.window.services.acceptTerms()
    else if (card) page.device.texts.has(KEYS.auth) || this.signIn(page)
    else this.write(page, { removes: this.troubles.has('removals') && this.chance(0.2) })
  }

  private disturb(trouble: Trouble, device: Device, page: Page): void {
    if (trouble === 'restarts') page.open('main')
    else if (trouble === 'no network') {
      device.online = !device.online
      if (device.online) for (const each of device.pages) each.fire('online')
    } else if (trouble === 'refused sessions') {
      if (this.chance(0.2)) this.records.sessions.clear()
    } else if (trouble === 'expired sessions') {
      if (this.chance(0.05)) this.time += 31 * DAY
    } else if (trouble === 'damaged sessions') {
      const session = parseRecord(device.texts.get(KEYS.auth) ?? null)
      if (session && this.chance(0.1))
        device.texts.set(KEYS.auth, JSON.stringify({ ...session, phone: undefined }))
    } else if (trouble === 'tabs') {
      if (device.pages.length > 2) page.close()
      else new Page(device, 'main')
    } else if (trouble === 'sub pages') page.open('sub')
    else if (trouble === 'sleep') {
      page.fire('pagehide')
      page.asleep = true
    } else if (trouble === 'full stores') {
      device.room = this.chance(0.4) ? Number.POSITIVE_INFINITY : device.size() + this.random(300)
    } else if (trouble === 'sign-outs') {
      if (page.kind === 'main' && !page.window.card && !page.leaving) page.window.ZELU_AUTH.logout()
    } else if (trouble === 'late saves') this.write(page)
  }

  private async pass(ms: number): Promise<void> {
    const end = this.time + ms
    for (;;) {
      await new Promise(setImmediate)
      if (this.fault) throw this.fault
      if (!this.events.length || this.events[0]!.at > end) break
      const { at, run } = this.events.shift()!
      this.time = Math.max(this.time, at)
      run()
    }
    this.time = Math.max(this.time, end)
  }

  async run(steps: number): Promise<void> {
    for (let i = 0; i < steps; i++) {
      this.step()
      await this.pass(this.random(1500))
    }
    await this.pass(60_000)
    this.perfect = true
    for (const device of this.devices) {
      Object.assign(device, { online: true, room: Number.POSITIVE_INFINITY })
      for (const page of device.pages.slice()) page.close()
    }
    for (let round = 0; round < 3; round++)
      for (const device of this.devices) {
        for (const page of device.pages.slice()) page.close()
        new Page(device, 'main')
        await this.pass(20_000)
      }
    this.compare()
  }

  /** Once everything has come through, a device shows what the account holds. */
  private compare(): void {
    for (const { texts } of this.devices) {
      const phone = parseRecord(texts.get(KEYS.auth) ?? null)?.phone as string | undefined
      if (!phone) continue
      this.note('compared')
      const only = (entries: Iterable<[string, string]>) =>
        Object.fromEntries([...entries].filter(([key]) => watched(key)))
      expect(only(texts)).toEqual(only(Object.entries(this.records.accounts.get(phone)!.data)))
    }
  }
}

/** What the walk knows of a device beside its store. */
interface About {
  /** Removals that nothing has followed. */
  removed: Versions
  /** Body of a request -> the removals of that moment, also when it is sent a second time. */
  sent: Map<string, Versions>
  /** What stood in the account when the latest answer heard of left it, and which answer that was. */
  copy: Versions
  heard: number
  /** Who has signed in last. */
  holder: string | null
  /** Whose account the device has exchanged records with; before that, the account's own texts rule. */
  met: string | null
  /** The person signs out although something is unsaved. */
  agreed: boolean
}

const first = Number(process.env.WALK_SEED ?? 1)
const walks = Number(process.env.WALKS ?? 50)
const STEPS = 400
const only = process.env.TROUBLES?.split(',') as Trouble[] | undefined

test.each([
  ['in all kinds of trouble', walks, only],
  // Somebody signs out and in again while a request is on its way: too rare among all other troubles.
  ['with late requests', 2 * walks, ['late requests', 'sign-outs']],
] as const)(
  `accounts lose nothing on random walks %s (from seed ${first}, %i walks)`,
  async (_, count, kinds) => {
    const total: Record<string, number> = {}
    const faults: string[] = []
    for (let seed = first; seed < first + count; seed++) {
      const walk = new Walk(seed, kinds)
      await walk.run(STEPS).catch((error: Error) => {
        faults.push(`seed ${seed}: ${error.message}`)
        if (walks === 1) console.log(walk.log.slice(-500).join('\n'))
      })
      for (const [what, n] of Object.entries(walk.did)) total[what] = (total[what] ?? 0) + n
    }
    if (process.env.WALK_SEED) console.log(total)
    expect(faults).toEqual([])
    // A walk in which nobody ever signs in would pass too.
    expect(total.compared).toBeGreaterThan(count / 2)
  },
  3_600_000,
)
