/**
 * What an operator of the app may set. Values with a `meta` tag in the page documents (api-base) are read from
 * there, so that the same build can run behind different addresses.
 */
export const settings = {
  /** The party responsible for the data, and where people write about their data. */
  controllerName: 'زلو',
  contact: '',
  /** Where the terms and the privacy policy stand; an empty text leaves the link out. */
  termsUrl: '',
  privacyUrl: '',
  /** Public address of the app, for links that leave the phone; empty = the page's own origin. */
  publicUrl: '',
  /** Root of the reminder services, below the API base. */
  pushPrefix: '/api/push',
} as const

/** Version of the terms and of the consent that goes with them. */
export const CONSENT_VERSION = 'c5-2026-11'
export const PHOTO_CONSENT_VERSION = 'p1-2026-10'

/** The server's base address without a trailing slash: the page setting `api-base`, empty = same origin. */
export function apiBase(): string {
  const tag = document.querySelector<HTMLMetaElement>('meta[name="api-base"]')
  return (tag?.content ?? '').trim().replace(/\/$/, '')
}
