import { CONSENT_VERSION, PHOTO_CONSENT_VERSION } from '../frame/settings.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { readJson } from '../lib/store.ts'

/** The sign-in writes both consents; here they are only read. One for older terms counts as none. */
const consent = () => {
  const stored = readJson(KEYS.consent)
  return stored?.version === CONSENT_VERSION ? stored : null
}

const photoConsent = () => {
  const stored = readJson(KEYS.photoConsent)
  return stored?.version === PHOTO_CONSENT_VERSION ? stored : null
}

/** A decision on the current terms exists, whatever it is. */
export const consentDecided = (): boolean => consent() !== null
export const consentGiven = (): boolean => consent()?.given === true
export const photoConsentGiven = (): boolean => consentGiven() && photoConsent()?.given === true

const text = (value: unknown): string | null => (typeof value === 'string' ? value : null)

/** What an upload says about the consent it was made with. */
export interface ConsentSummary {
  version: string | null
  ts: string | null
  by: string | null
}

export function consentSummary(): ConsentSummary {
  const given = consent()
  return { version: text(given?.version), ts: text(given?.ts), by: text(given?.by) }
}

export const photoConsentTime = (): string | null => text(photoConsent()?.ts)
