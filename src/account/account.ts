import { CONSENT_VERSION } from '../frame/settings.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { type Answer, fitsKeepAlive, type RequestOptions, requestKept } from '../lib/request.ts'
import { localKeys } from './account-copy.ts'
import { createAccountSync } from './account-sync.ts'
import type { DeviceStore } from './device-store.ts'
import { type AuthSession, ensureConsent, isoTime, readSession, stillValid, writeSession } from './session.ts'
import { ownerOf } from './sync-notes.ts'

const LAST_PUSH_MS = 8000
/** A line may go silent for good, and nothing else is sent meanwhile. Whole accounts take their time on a slow one. */
const GIVE_UP_MS = 20_000
const GIVE_UP_LONG_MS = 120_000
/** After so long a break the person may have gone on with another device. */
const AWAY_MS = 5 * 60_000

/** What the account needs of the device and the page it runs on. */
export interface AccountParts {
  store: DeviceStore
  /** Lives as long as the browser tab. */
  visit: DeviceStore
  /** False for a page opened from a local file: there is no server then, and nothing to ask it. */
  served: boolean
  /** Sends a request below /api/auth; rejects when no answer arrives. */
  request(path: string, options: RequestOptions): Promise<Answer>
  now(): number
  wait(ms: number): Promise<void>
  /** False only when the device knows that it has no network. */
  online(): boolean
  forgetPhotos(): void
  page: {
    showGate(): void
    showTermsGate(): void
    /** Opens the app after a sign-in. */
    unlock(): void
    /**
     * Starts the page again, because it still shows what stood on the device before. False while something is under
     * way on it: then it starts again when that has ended.
     */
    reload(): boolean
    /** Starts again for somebody else, after so many milliseconds. */
    leave(delay: number): void
    announce(phone: string): void
    /** From now on the account is saved from time to time. */
    startSync(): void
    confirmLoss(): Promise<boolean>
  }
}

export interface AcceptedCode {
  token: string
  phone: string
  expires_at?: string
}

export type Account = ReturnType<typeof createAccount>

const bearer = (token: string) => ({ Authorization: `Bearer ${token}` })

/** Sign-in, the kept session and the records behind it, apart from everything that is drawn. */
export function createAccount(parts: AccountParts) {
  const { store, visit, request, now, page } = parts

  /** Who is signed in on this page; another tab may have gone on. */
  let signedIn: string | undefined
  /** Whose records its scripts have in memory, also after the session has ended. */
  let person = ownerOf(store)
  let leftAt = now()
  /** Whether this page has compared its records with the account. */
  let compared = false

  function closeApp(): void {
    signedIn = undefined
    page.showGate()
  }

  const sync = createAccountSync({
    store,
    wait: parts.wait,
    online: parts.online,
    forgetPhotos: parts.forgetPhotos,
    onRefused: endSession,
    async api(method, token, body, timeout) {
      const short = body !== undefined && fitsKeepAlive(body)
      const limit = timeout ?? (short ? GIVE_UP_MS : GIVE_UP_LONG_MS)
      const options = { method, headers: bearer(token), body, timeout: limit }
      return short ? requestKept('/state', options, request) : request('/state', options)
    },
  })

  /** The server has refused the session. Records and notes stay: the same person goes on where they were. */
  function endSession(): void {
    store.remove(KEYS.auth)
    closeApp()
  }

  /** One reload is enough: a page that rewrites its records at every start must not go round in circles. */
  function reloadOnce(): void {
    if (visit.read(KEYS.syncReload) === '1') visit.remove(KEYS.syncReload)
    else {
      visit.write(KEYS.syncReload, '1')
      page.reload()
    }
  }

  /** Asks the server whether the session still holds. Only a clear no signs out. */
  async function checkSession(token: string): Promise<void> {
    const { status, body } = await request('/me', { headers: bearer(token), timeout: GIVE_UP_MS })
    const session = readSession(store)
    if (session?.token !== token) return
    if (status === 401) return endSession()
    if (body.ok !== true) return
    if (typeof body.expires_at === 'string' && body.expires_at !== session.expires_at)
      writeSession(store, { ...session, expires_at: body.expires_at })
    const changed = await sync.pull(false)
    compared = true
    ensureConsent(store, now())
    if (changed) reloadOnce()
    else visit.remove(KEYS.syncReload)
  }

  let checking: Promise<void> | null = null
  /** Resolves also when no answer came. */
  function check(): Promise<void> {
    const session = readSession(store)
    if (!session) return Promise.resolve()
    checking ??= checkSession(session.token)
      .catch(() => {})
      .finally(() => {
        checking = null
      })
    return checking
  }

  /** True when the account holds everything that is on this device; without a session nobody can tell. */
  async function saved(session: AuthSession | null): Promise<boolean> {
    const consents: string[] = [KEYS.consent, KEYS.photoConsent]
    if (!session || !sync.hasMet(session.phone)) return localKeys(store).every(key => consents.includes(key))
    return Promise.race([sync.push(), parts.wait(LAST_PUSH_MS).then(() => false)])
  }

  function empty(token: string | undefined): void {
    store.remove(KEYS.auth)
    sync.empty()
    if (token && parts.served)
      request('/logout', { method: 'POST', headers: bearer(token), body: {}, keepalive: true }).catch(
        () => {},
      )
    page.leave(150)
  }

  let signingOut: Promise<void> | null = null

  return {
    push: sync.push,

    /** Saves what has changed. A page that has started without the account first looks into it. */
    async save(): Promise<void> {
      if (compared) await sync.push()
      else if (parts.online()) await check()
    },

    start(): void {
      const session = readSession(store)
      if (!session || !stillValid(session, now()) || !sync.claim(session.phone)) {
        store.remove(KEYS.auth)
        closeApp()
      } else {
        person = signedIn = session.phone
        if (session.terms !== CONSENT_VERSION) page.showTermsGate()
        else ensureConsent(store, now())
        void check()
        page.startSync()
      }
      sync.pageStarts()
    },

    /**
     * Takes a confirmed login: stores it, fetches the person's records and opens the app. False when the store has no
     * room for it; then everything is as before.
     */
    async signIn({ token, phone, expires_at }: AcceptedCode, agreedAt: string | null): Promise<boolean> {
      const at = isoTime(now())
      const session = { token, phone, expires_at, at, terms: CONSENT_VERSION, terms_ts: agreedAt ?? at }
      // Before anything is asked: nobody may see the records of the person before them, whatever the server answers.
      if (!writeSession(store, session) || !sync.claim(phone)) {
        store.remove(KEYS.auth)
        return false
      }
      const another = person !== null && person !== phone
      person ??= phone
      signedIn = phone
      ensureConsent(store, now())
      // The code has just gone through, so a lost copy is worth a second try.
      const pull = () => sync.pull(true)
      const changed = await pull()
        .catch(pull)
        .catch(() => false)
      ensureConsent(store, now())
      compared = sync.hasMet(phone)
      page.announce(phone)
      page.startSync()
      if (changed || another) visit.write(KEYS.syncReload, '1')
      if (another) page.leave(0)
      else if (!changed || !page.reload()) page.unlock()
      return true
    },

    /** Makes up for a copy that did not come at the sign-in, now that nobody is disturbed when the page starts again. */
    pageHidden(): void {
      leftAt = now()
      const session = readSession(store)
      if (session && !sync.hasMet(session.phone)) void check()
      else void sync.push()
    },

    /**
     * Phones keep a page for days. Whoever comes back to it goes on from what the account holds by now; records that
     * they continued without it would replace what was done elsewhere.
     */
    pageShown(): void {
      if (now() - leftAt > AWAY_MS) void check()
    },

    /** Another tab has signed in or out: this one must not go on with somebody else's records. */
    follow(): void {
      const phone = readSession(store)?.phone
      if (ownerOf(store) !== person || (phone && phone !== person)) page.leave(0)
      else if (phone !== signedIn) {
        // Refused there, or renewed. It is the same person, who may have a test under way here.
        signedIn = phone
        if (!phone) page.showGate()
        else if (!page.reload()) page.unlock()
      }
    },

    /** False once the device is somebody else's or nobody's: what this page has in memory must not be stored then. */
    ownsRecords: () => ownerOf(store) === person,

    /** False when the session has ended meanwhile. */
    acceptTerms(): boolean {
      const session = readSession(store)
      if (!session) return false
      writeSession(store, { ...session, terms: CONSENT_VERSION, terms_ts: isoTime(now()) })
      ensureConsent(store, now())
      return true
    },

    /** Empties the device; asks first when something here is not in the account yet. */
    signOut(): Promise<void> {
      signingOut ??= (async () => {
        const session = readSession(store)
        if (parts.served && !(await saved(session))) {
          // Refused meanwhile: the login card has taken over, and the records wait for the same person.
          if (session && !readSession(store)) return
          if (!(await page.confirmLoss())) return
        }
        empty(session?.token)
      })().finally(() => {
        signingOut = null
      })
      return signingOut
    },
  }
}
