import { KEYS } from '../core/keys.ts'
import { CONSENT_VERSION } from '../core/settings.ts'
import type { Answer, RequestOptions } from '../lib/request.ts'
import { localKeys } from './account-copy.ts'
import { createAccountSync } from './account-sync.ts'
import type { DeviceStore } from './device-store.ts'
import { ensureConsent, isoTime, readSession, stillValid, writeSession } from './session.ts'

const LAST_PUSH_MS = 8000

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
    askForPhone(): void
    askForTerms(): void
    /** Opens the app after a sign-in. */
    unlock(): void
    /** Starts the page again, because it still shows what stood on the device before. */
    reload(): void
    /** Leaves the emptied device to the next person. */
    leave(): void
    announce(phone: string): void
    /** From now on the account is saved from time to time. */
    startSaving(): void
    confirmLoss(): Promise<boolean>
    storageRefused(): void
  }
}

export interface AcceptedCode {
  token: string
  phone: string
  expires_at?: string
}

export type Account = ReturnType<typeof createAccount>

const bearer = (token: string) => ({ Authorization: `Bearer ${token}` })

/** Browsers refuse larger bodies on requests that outlive their page. */
function fitsKeepAlive(body: unknown): boolean {
  const text = JSON.stringify(body)
  return text.length < 60_000 && new TextEncoder().encode(text).length < 60_000
}

/** Sign-in, the kept session and the records behind it, apart from everything that is drawn. */
export function createAccount(parts: AccountParts) {
  const { store, visit, request, now, page } = parts

  const sync = createAccountSync({
    store,
    wait: parts.wait,
    online: parts.online,
    forgetPhotos: parts.forgetPhotos,
    onRefused: page.askForPhone,
    async send(method, token, body, timeout) {
      const options = { method, headers: bearer(token), body, timeout }
      if (body === undefined || !fitsKeepAlive(body)) return request('/state', options)
      // The browser may also refuse for other requests that are still under way.
      return request('/state', { ...options, keepalive: true }).catch(() => request('/state', options))
    },
  })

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
    const { status, body } = await request('/me', { headers: bearer(token) })
    const session = readSession(store)
    if (session?.token !== token) return
    if (status === 401) {
      store.remove(KEYS.auth)
      sync.keepPhoneOnly()
      return page.askForPhone()
    }
    if (body.ok !== true) return
    if (typeof body.expires_at === 'string' && body.expires_at !== session.expires_at)
      writeSession(store, { ...session, expires_at: body.expires_at })
    try {
      const changed = await sync.pull(session.phone, false)
      ensureConsent(store, now())
      if (changed) reloadOnce()
      else visit.remove(KEYS.syncReload)
    } finally {
      page.startSaving()
    }
  }

  /** True when the account holds everything that is on this device. */
  async function saved(phone: string): Promise<boolean> {
    const consents: string[] = [KEYS.consent, KEYS.photoConsent]
    if (!sync.hasMet(phone) && localKeys(store).some(key => !consents.includes(key))) return false
    return Promise.race([sync.push(), parts.wait(LAST_PUSH_MS).then(() => false)])
  }

  function empty(token: string | undefined): void {
    store.remove(KEYS.auth)
    store.remove(KEYS.sync)
    sync.clearLocal()
    parts.forgetPhotos()
    if (token && parts.served)
      request('/logout', { method: 'POST', headers: bearer(token), body: {}, keepalive: true }).catch(
        () => {},
      )
    page.leave()
  }

  /** Whose records the page has in memory. */
  let shown: string | null = null
  let signingOut: Promise<void> | null = null

  return {
    push: sync.push,
    pageLoaded: sync.pageLoaded,

    start(): void {
      const session = readSession(store)
      if (!session || !stillValid(session, now())) {
        store.remove(KEYS.auth)
        page.askForPhone()
        return
      }
      shown = session.phone
      if (session.terms !== CONSENT_VERSION) page.askForTerms()
      else ensureConsent(store, now())
      checkSession(session.token).catch(() => {})
    },

    /** Takes a confirmed login: stores it, fetches the person's records and opens the app. */
    async signIn({ token, phone, expires_at }: AcceptedCode, agreedAt: string | null): Promise<void> {
      const at = isoTime(now())
      const session = { token, phone, expires_at, at, terms: CONSENT_VERSION, terms_ts: agreedAt ?? at }
      // What another person left goes first, which also makes room.
      const another = sync.clearOthers(phone) || (shown !== null && shown !== phone)
      shown = phone
      if (!writeSession(store, session)) page.storageRefused()
      ensureConsent(store, now())
      sync.claim(phone)
      // The code has just gone through, so a lost copy is worth a second try.
      const pull = () => sync.pull(phone, true)
      const changed = await pull()
        .catch(pull)
        .catch(() => false)
      ensureConsent(store, now())
      page.announce(phone)
      page.startSaving()
      if (!changed && !another) return page.unlock()
      visit.write(KEYS.syncReload, '1')
      page.reload()
    },

    /**
     * Last act of a page whose person has signed out here or in another tab: its scripts may have saved something
     * on their way, which must not join the next person's account.
     */
    sweep(): void {
      if (!readSession(store) && !store.read(KEYS.sync)) sync.clearLocal()
    },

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
        if (session && parts.served && !(await saved(session.phone))) {
          // Refused meanwhile: the login card has taken over, and the records wait for the same person.
          if (!readSession(store)) return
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
