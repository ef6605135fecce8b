import { CONSENT_VERSION, PHOTO_CONSENT_VERSION } from '../frame/settings.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { type Json, parseRecord } from '../lib/record.ts'
import { localKeys } from './account-copy.ts'
import type { DeviceStore } from './device-store.ts'

/** A confirmed login, kept on the device so that the app opens offline. */
export interface AuthSession {
  token: string
  phone: string
  /** In the form of toISOString(), compared as text; without it the session never expires on the device. */
  expires_at?: string
  at: string
  /** Version of the terms that were accepted, and when. */
  terms: string
  terms_ts: string
}

export const isoTime = (ms: number): string => new Date(ms).toISOString()

export const readRecord = (store: DeviceStore, key: string): Json | null => parseRecord(store.read(key))

export function readSession(store: DeviceStore): AuthSession | null {
  const session = readRecord(store, KEYS.auth)
  return session?.token && session.phone ? (session as unknown as AuthSession) : null
}

export const writeSession = (store: DeviceStore, session: AuthSession): boolean =>
  store.write(KEYS.auth, JSON.stringify(session))

/**
 * What signing out takes off the device, beside the body photos: whatever follows the account, and the conversation with
 * the support, where people write about their health.
 */
export function clearRecords(store: DeviceStore): void {
  for (const key of [...localKeys(store), KEYS.support]) store.remove(key)
}

export const stillValid = (session: AuthSession, now: number): boolean =>
  !session.expires_at || session.expires_at > isoTime(now)

/** The ticked box at sign-in is the app's only consent: it covers data use and the body photo. */
export function ensureConsent(store: DeviceStore, now: number): void {
  const session = readSession(store)
  if (session?.terms !== CONSENT_VERSION) return
  const ts = session.terms_ts || isoTime(now)
  const given = (key: string, version: string) => {
    const record = readRecord(store, key)
    return record?.given === true && record.version === version
  }
  if (!given(KEYS.consent, CONSENT_VERSION))
    store.write(KEYS.consent, JSON.stringify({ given: true, ts, version: CONSENT_VERSION, by: 'login' }))
  if (!given(KEYS.photoConsent, PHOTO_CONSENT_VERSION))
    store.write(KEYS.photoConsent, JSON.stringify({ given: true, ts, version: PHOTO_CONSENT_VERSION }))
}
