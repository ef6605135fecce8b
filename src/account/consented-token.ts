import { KEYS } from '../frame/stored-keys.ts'
import { browserStore } from './device-store.ts'
import { readRecord, readSession } from './session.ts'

/** The token for sending what a person does in the app: only with their consent to the terms they signed in with. */
export function consentedToken(): string | null {
  const session = readSession(browserStore)
  const consent = readRecord(browserStore, KEYS.consent)
  return session && consent?.given === true && consent.version === session.terms ? session.token : null
}
