import { storageFailure } from '../frame/device/storage-notice.ts'
import { install, ops, wrap } from '../frame/ops.ts'
import { apiBase } from '../frame/settings.ts'
import { state } from '../frame/state.ts'
import { DATABASES, KEYS } from '../frame/stored-keys.ts'
import { U2P_TEXT } from '../i18n/page-texts.ts'
import { tabStorage } from '../lib/browser-storage.ts'
import { requestJson } from '../lib/request.ts'
import { storeOnlyWhile } from '../lib/store.ts'
import { isChildId } from '../person/stored-profile.ts'
import { createAccount } from './account.ts'
import { syncable } from './account-copy.ts'
import { browserStore } from './device-store.ts'
import { createLoginCard } from './login-card.ts'
import { TEXT } from './login-texts.ts'
import { readRecord, readSession } from './session.ts'
import { ownerOf } from './sync-notes.ts'

declare module '../frame/ops.ts' {
  interface Ops {
    ZELU_AUTH: typeof ZELU_AUTH
  }
}

const POST_TIMEOUT_MS = 15_000
const SAVE_EVERY_MS = 15_000

const served = location.protocol === 'http:' || location.protocol === 'https:'
const root = `${apiBase()}/api/auth`

const post = (path: string, body: unknown, headers = {}) =>
  requestJson(root + path, { method: 'POST', body, headers, timeout: POST_TIMEOUT_MS })

/**
 * The pseudonymous id ties the account to what the person has already sent. It is never created here, and that of
 * somebody who was signed in before stays out.
 */
function childToken(phone: string): Record<string, string> {
  const owner = ownerOf(browserStore)
  if (owner && owner !== phone) return {}
  const id = readRecord(browserStore, KEYS.profile)?.childId
  return isChildId(id) ? { 'X-Child-Token': id } : {}
}

function whenParsed(run: () => void): void {
  if (document.body) run()
  else document.addEventListener('DOMContentLoaded', run, { once: true })
}

/** Whoever closes the card in any other way than with yes keeps what is unsaved. */
const confirmLoss = (): Promise<boolean> =>
  new Promise(resolve => {
    const { notice, ok, cancel } = U2P_TEXT
    const onYes = () => resolve(true)
    const card = ops.u2Modal({ title: notice, text: TEXT.unsaved, yes: ok, no: cancel, onYes })
    const watch = new MutationObserver(() => {
      if (card.isConnected) return
      watch.disconnect()
      resolve(false)
    })
    watch.observe(document.body, { childList: true })
  })

let saving = false

/** Saves the account from time to time and whenever the person may be about to leave; looks into it when they return. */
function startSync(): void {
  if (saving) return
  saving = true
  const save = () => void account.save()
  setInterval(save, SAVE_EVERY_MS)
  document.addEventListener('visibilitychange', () =>
    document.hidden ? account.pageHidden() : account.pageShown(),
  )
  addEventListener('pagehide', () => void account.push())
  addEventListener('online', save)
}

/** Only from home the page starts again: a test or a training session would lose what the person has done in it. */
function reload(): boolean {
  const atHome = () => state.screen === 'home'
  if (atHome()) location.reload()
  else wrap('render', render => () => (atHome() ? location.reload() : render()))
  return atHome()
}

/** Starts the page again for the next person. */
function leave(delay: number): void {
  document.documentElement.classList.add('zelu-locked')
  setTimeout(() => location.reload(), delay)
}

const account = createAccount({
  store: browserStore,
  visit: tabStorage,
  served,
  request: (path, options) => requestJson(root + path, options),
  now: Date.now,
  wait: ms => new Promise(done => setTimeout(done, ms)),
  online: () => navigator.onLine !== false,
  forgetPhotos() {
    try {
      indexedDB.deleteDatabase(DATABASES.bodyPhotos)
    } catch {}
  },
  page: {
    showGate: () => whenParsed(card.showGate),
    showTermsGate: () => whenParsed(card.showTermsGate),
    unlock,
    reload,
    leave,
    announce: phone =>
      document.dispatchEvent(new CustomEvent('zelu:login', { detail: { phone }, bubbles: true })),
    startSync,
    confirmLoss,
  },
})

const card = createLoginCard({
  sendCode: phone => post('/otp/send', { phone }),
  checkCode: (phone, code) => post('/otp/verify', { phone, code }, childToken(phone)),
  async signIn(accepted, agreedAt) {
    const entered = await account.signIn(accepted, agreedAt)
    if (!entered) storageFailure()
    return entered
  },
  acceptTerms() {
    if (!account.acceptTerms()) return false
    unlock()
    void account.push()
    return true
  },
})

function unlock(): void {
  card.close()
  try {
    ops.render()
  } catch {}
}

export const ZELU_AUTH = {
  /** The signed-in number, or null. */
  phone: (): string | null => readSession(browserStore)?.phone ?? null,
  token: (): string | null => readSession(browserStore)?.token ?? null,
  /** Saves the account now; false when something stays unsent. */
  sync: (): Promise<boolean> => account.push(),
  logout: (): Promise<void> => account.signOut(),
}

install({ ZELU_AUTH })
if (served) {
  account.start()
  storeOnlyWhile(key => !syncable(key) || account.ownsRecords())
  addEventListener('storage', account.follow)
  // Comes back as it was left, from the browser's memory.
  addEventListener('pageshow', ({ persisted }) => persisted && account.follow())
}
