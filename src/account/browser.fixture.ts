import { compileFunction } from 'node:vm'
import { build } from 'esbuild'

/**
 * As much of a browser as the sign-in needs: tabs that share a store, sleep, close and start again. The page runs the
 * built `login.ts`; only the card, which is all drawing, hands its services over instead.
 */

const CARD = `
export const createLoginCard = services => {
  const show = step => () => { window.card ||= step }
  Object.assign(window, { services, card: '' })
  return { showGate: show('phone'), showTermsGate: show('terms'), close: () => { window.card = '' } }
}`

/** What the scripts find around them, by name; everything else is Node's own. */
const GLOBALS = [
  ...['window', 'document', 'location', 'navigator', 'localStorage', 'sessionStorage', 'indexedDB'],
  ...['addEventListener', 'CustomEvent', 'MutationObserver', 'fetch', 'Date', 'Math'],
  ...['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval'],
] as const
type Globals = Record<(typeof GLOBALS)[number], unknown>

async function bundle(contents: string): Promise<(around: Globals) => void> {
  const { outputFiles } = await build({
    stdin: { contents, resolveDir: import.meta.dirname, loader: 'ts' },
    bundle: true,
    write: false,
    format: 'iife',
    target: 'es2022',
    loader: { '.css': 'empty' },
    plugins: [
      {
        name: 'card',
        setup: ({ onLoad }) => onLoad({ filter: /login-card\.ts$/ }, () => ({ contents: CARD })),
      },
    ],
  })
  const run = compileFunction(outputFiles[0]!.text, GLOBALS)
  return around => run(...GLOBALS.map(name => around[name]))
}

const SCRIPTS = {
  main: await bundle(`
    import { ZELU_AUTH } from './login.ts'
    import { ops } from '../frame/ops.ts'
    import { removeKey, writeText } from '../lib/store.ts'
    Object.assign(window, { ZELU_AUTH, ops, removeKey, writeText })`),
  sub: await bundle(`
    import { followPerson } from './follow-person.ts'
    import { removeKey, writeText } from '../lib/store.ts'
    Object.assign(window, { removeKey, writeText })
    followPerson()`),
}
export type Kind = keyof typeof SCRIPTS

/** What a page offers to the one who uses it. */
interface Window {
  /** The step that the card shows; nothing while the app is open. */
  card?: string
  document: { hidden: boolean }
  ops: Record<string, unknown>
  services: {
    signIn(accepted: object, agreedAt: string | null): Promise<unknown>
    acceptTerms(): boolean
  }
  ZELU_AUTH: { logout(): Promise<void> }
  writeText(key: string, text: string): boolean
  removeKey(key: string): boolean
}

export interface Sent {
  path: string
  method: string
  token: string | undefined
  body: Record<string, unknown>
  keepalive: boolean
}

/** The world around a page. */
export interface Around {
  now(): number
  later(ms: number, run: () => void): void
  random(below: number): number
  /** Resolves to an answer; rejects when none comes. */
  fetch(page: Page, sent: Sent): Promise<{ status: number; body: unknown }>
  /** Something other than the person is about to change the store. */
  stored(device: Device, key: string, text: string | null): void
  askedForLoss(page: Page): boolean
  /** The scripts of a page have run; what they do to records at every start belongs here. */
  started(page: Page): void
}

export class Device {
  readonly texts = new Map<string, string>()
  pages: Page[] = []
  online = true
  room = Number.POSITIVE_INFINITY
  /** Set while a person changes a record: everything else is the account's doing. */
  byHand = false

  constructor(
    readonly id: number,
    readonly around: Around,
  ) {}

  size(): number {
    let size = 0
    for (const [key, text] of this.texts) size += key.length + text.length
    return size
  }

  write(key: string, text: string): void {
    const held = this.texts.get(key)
    const growth = text.length - (held?.length ?? -key.length)
    if (growth > 0 && this.size() + growth > this.room) throw new Error('the store is full')
    if (held === text) return
    if (!this.byHand) this.around.stored(this, key, text)
    this.texts.set(key, text)
    this.tell()
  }

  remove(key: string): void {
    if (!this.texts.has(key)) return
    if (!this.byHand) this.around.stored(this, key, null)
    this.texts.delete(key)
    this.tell()
  }

  /** Other tabs hear of a change a little later. The page that made it hears too, which does no harm. */
  tell(): void {
    for (const page of this.pages) {
      if (page.told) continue
      page.told = true
      page.later(this.around.random(500), () => {
        page.told = false
        page.fire('storage')
      })
    }
  }
}

const storage = (
  texts: Map<string, string>,
  write: (k: string, t: string) => void,
  remove: (k: string) => void,
) => ({
  get length() {
    return texts.size
  },
  key: (i: number) => [...texts.keys()][i] ?? null,
  getItem: (key: string) => texts.get(key) ?? null,
  setItem: write,
  removeItem: remove,
})

export class Page {
  alive = true
  asleep = false
  told = false
  loaded = false
  leaving = false
  /** Whose records the page has in memory. */
  person: string | null = null
  readonly window: Window
  private readonly missed: (() => void)[] = []
  private readonly listeners = new Map<string, ((event: object) => void)[]>()

  constructor(
    readonly device: Device,
    readonly kind: Kind,
    /** What lasts as long as the tab. */
    readonly visit = new Map<string, string>(),
  ) {
    device.pages.push(this)
    const { around } = device
    const listen = (name: string, run: (event: object) => void) => {
      this.listeners.set(name, [...(this.listeners.get(name) ?? []), run])
    }
    const go = (kind: Kind) => () => this.later(0, () => this.open(kind))
    const timers = new Set<number>()
    let timer = 0
    const setTimer = (again: boolean) => (run: () => void, ms: number) => {
      const id = ++timer
      const tick = () => {
        if (!timers.has(id)) return
        if (again) this.later(ms, tick)
        else timers.delete(id)
        run()
      }
      timers.add(id)
      this.later(ms, tick)
      return id
    }
    const gone: (() => void)[] = []
    const global = {
      location: { protocol: 'https:', pathname: '/', search: '', reload: go(kind), replace: go('main') },
      navigator: {
        get onLine() {
          return device.online
        },
      },
      document: {
        body: {},
        hidden: false,
        documentElement: { classList: { add: () => (this.leaving = true), remove() {} } },
        querySelector: () => null,
        addEventListener: listen,
        dispatchEvent() {},
      },
      addEventListener: listen,
      localStorage: storage(
        device.texts,
        (key, text) => device.write(key, text),
        key => device.remove(key),
      ),
      sessionStorage: storage(
        visit,
        (key, text) => void visit.set(key, text),
        key => void visit.delete(key),
      ),
      indexedDB: { deleteDatabase() {} },
      CustomEvent: class {},
      MutationObserver: class {
        constructor(readonly run: () => void) {}
        observe = () => gone.push(this.run)
        disconnect() {}
      },
      setTimeout: setTimer(false),
      setInterval: setTimer(true),
      clearTimeout: (id: number) => timers.delete(id),
      clearInterval: (id: number) => timers.delete(id),
      fetch: (path: string, options: RequestInit) => this.fetch(path, options),
      Date: class extends Date {
        static override now = around.now
      },
      Math: Object.assign(Object.create(Math), { random: () => around.random(1e9) / 1e9 }),
    }
    this.window = global as unknown as Window
    SCRIPTS[kind]({ ...global, window: global })
    around.started(this)
    if (kind === 'sub') {
      this.loaded = true
      return
    }
    Object.assign(this.window.ops, {
      sectionsReady: new Promise<void>(done => this.later(around.random(500), done)),
      render() {},
      u2Modal: ({ onYes }: { onYes(): void }) => {
        const card = { isConnected: true }
        this.later(around.random(5000), () => {
          if (around.askedForLoss(this)) onYes()
          card.isConnected = false
          for (const run of gone.splice(0)) run()
        })
        return card
      },
    })
    const ready = around.random(1000)
    this.later(ready, () => this.fire('load'))
    this.later(Math.max(ready, 500), () => {
      this.loaded = true
    })
  }

  /** Runs something after a while, unless the page has gone by then; a sleeping page does it when it wakes. */
  later(ms: number, run: () => void): void {
    this.device.around.later(ms, () => {
      if (!this.alive) return
      if (this.asleep) this.missed.push(run)
      else run()
    })
  }

  fire(name: string, event: object = {}): void {
    for (const run of this.listeners.get(name) ?? []) run(event)
  }

  /** The person looks elsewhere, or comes back. */
  turn(): void {
    const { document } = this.window
    document.hidden = !document.hidden
    this.fire('visibilitychange')
  }

  wake(): void {
    this.asleep = false
    this.fire('pageshow', { persisted: true })
    for (const run of this.missed.splice(0)) this.later(0, run)
  }

  close(): void {
    if (!this.alive) return
    this.fire('pagehide')
    this.alive = false
    this.device.pages.splice(this.device.pages.indexOf(this), 1)
  }

  /** Another page takes this one's place in the tab. */
  open(kind: Kind): void {
    if (!this.alive) return
    this.close()
    this.device.around.later(0, () => new Page(this.device, kind, this.visit))
  }

  private fetch(path: string, options: RequestInit): Promise<object> {
    const headers = options.headers as Record<string, string>
    return new Promise((resolve, reject) => {
      options.signal?.addEventListener('abort', () => reject(new Error('aborted')))
      const sent = {
        path,
        method: options.method ?? 'GET',
        token: headers.Authorization,
        body: JSON.parse(String(options.body ?? '{}')),
        keepalive: options.keepalive === true,
      }
      this.device.around
        .fetch(this, sent)
        .then(({ status, body }) => resolve({ status, text: async () => JSON.stringify(body) }), reject)
    })
  }
}
