/*
 * Stores photos in an IndexedDB queue and posts them to the server. `submitPhoto` checks consent,
 * shrinks an image that is too large, hashes the bytes that will really be sent and stores the
 * item under its photo id; only then does it start `flushPhotos`. The image is the bare request
 * body, so everything else about it travels in headers. These are built from the stored item, so a
 * late upload still carries the consent of the time of queueing.
 */
import { type DBSchema, type IDBPDatabase, openDB } from 'idb'
import { apiBase } from '../frame/settings.ts'
import { DATABASES } from '../frame/stored-keys.ts'
import { hexDigits } from '../lib/hex.ts'
import { request } from '../lib/request.ts'
import { sender } from '../lib/send-queue.ts'
import { childId, newChildId } from '../person/stored-profile.ts'
import { type ConsentSummary, consentSummary, photoConsentGiven, photoConsentTime } from './consent.ts'

/** What the server takes; a larger photo is made smaller first. */
const PHOTO_MAX_BYTES = 4 * 1024 * 1024
const LONGER_SIDE = 2000

interface PhotoOutboxItem {
  photo_id: string
  /** The event that the photo belongs to. */
  event_id: string | null
  token: string
  blob: Blob
  mime: string
  sha256: string | null
  w: number | null
  h: number | null
  kind: string
  client_ts: string
  consent: ConsentSummary
  photo_consent_ts: string | null
  tries: 0
}

export interface PhotoMeta {
  w?: number | null
  h?: number | null
  kind?: string
}

interface Outbox extends DBSchema {
  q: { key: string; value: PhotoOutboxItem }
}

/** Opened for each step only, so that no page keeps another one from anything. */
async function withOutbox<R>(work: (outbox: IDBPDatabase<Outbox>) => Promise<R>): Promise<R> {
  // The upgrade runs only where the browser has no database of this version yet, so a change to
  // the store needs a higher number.
  const outbox = await openDB<Outbox>(DATABASES.photoOutbox, 1, {
    upgrade: created => void created.createObjectStore('q', { keyPath: 'photo_id' }),
  })
  try {
    // Without this `await` the connection would be closed while `work` is still running, and a
    // transaction that it opens later would fail.
    return await work(outbox)
  } finally {
    outbox.close()
  }
}

/**
 * Missing consent values go out as empty strings, whereas an event id, digest or size that is
 * null, empty or 0 leaves its header out, since spreading a falsy value adds nothing.
 */
function headers(photo: PhotoOutboxItem): Record<string, string> {
  const { consent, event_id, sha256, w, h } = photo
  return {
    'Content-Type': photo.mime,
    'X-Child-Token': photo.token,
    'X-Photo-Id': photo.photo_id,
    'X-Photo-Consent': '1',
    'X-Consent-Version': consent.version ?? '',
    'X-Consent-Ts': consent.ts ?? '',
    'X-Consent-By': consent.by ?? '',
    'X-Photo-Consent-Ts': photo.photo_consent_ts ?? '',
    'X-Photo-Kind': photo.kind || 't_pose',
    'X-Client-Ts': photo.client_ts,
    ...(event_id && { 'X-Assessment-Id': event_id }),
    ...(sha256 && { 'X-Photo-Sha256': sha256 }),
    ...(w && { 'X-Photo-Width': String(w) }),
    ...(h && { 'X-Photo-Height': String(h) }),
  }
}

export const flushPhotos = sender<PhotoOutboxItem>({
  waiting: {
    // Items come in the order of their `photo_id`, the store's key, not in the order of queueing.
    all: () => withOutbox(outbox => outbox.getAll('q')),
    id: photo => photo.photo_id,
    has: photo => withOutbox(async outbox => (await outbox.getKey('q', photo.photo_id)) !== undefined),
    remove: photo => withOutbox(outbox => outbox.delete('q', photo.photo_id)),
  },
  async send(photo) {
    const address = `${apiBase()}/api/datacenter/photo`
    const options = { method: 'POST', headers: headers(photo), body: photo.blob }
    return (await request(address, options, 60_000)).status
  },
  rejected: 'photo upload rejected',
  goOn: false,
})

/** The photo within the server's limit; one that cannot be decoded stays as it is. */
async function fitPhoto(image: Blob, meta: PhotoMeta): Promise<{ blob: Blob; meta: PhotoMeta }> {
  if (image.size <= PHOTO_MAX_BYTES) return { blob: image, meta }
  try {
    const bitmap = await createImageBitmap(image)
    // The 1 keeps a picture from being enlarged: 4000 × 3000 gives 0.5 and so 2000 × 1500, while
    // 1600 × 1200 keeps its size and is only compressed anew.
    const scale = Math.min(1, LONGER_SIDE / Math.max(bitmap.width, bitmap.height))
    const canvas = document.createElement('canvas')
    canvas.width = Math.round(bitmap.width * scale)
    canvas.height = Math.round(bitmap.height * scale)
    canvas.getContext('2d')!.drawImage(bitmap, 0, 0, canvas.width, canvas.height)
    bitmap.close()
    const smaller = await new Promise<Blob | null>(done => canvas.toBlob(done, 'image/jpeg', 0.85))
    // The new size must replace the caller's, because the headers describe this blob.
    if (smaller) return { blob: smaller, meta: { ...meta, w: canvas.width, h: canvas.height } }
  } catch {}
  return { blob: image, meta }
}

/** The digest as hexadecimal digits; null where the browser does not offer it, as on an insecure page. */
async function sha256(blob: Blob): Promise<string | null> {
  try {
    return hexDigits(new Uint8Array(await crypto.subtle.digest('SHA-256', await blob.arrayBuffer())))
  } catch {
    return null
  }
}

export const newPhotoId = (): string => `ph${newChildId().slice(0, 26)}`

/** Queues a photo and starts sending; gives its id, or null when nothing was queued. */
export async function submitPhoto(
  photoId: string,
  eventId: string | null | undefined,
  image: Blob | null | undefined,
  meta: PhotoMeta = {},
): Promise<string | null> {
  if (!photoConsentGiven() || !image) return null
  // Read before the first `await`, so the photo carries the consent just checked even if the
  // stored one changes during shrinking and hashing.
  const consent = { consent: consentSummary(), photo_consent_ts: photoConsentTime() }
  try {
    const fitted = await fitPhoto(image, meta)
    const photo: PhotoOutboxItem = {
      photo_id: photoId,
      event_id: eventId || null,
      token: childId(),
      blob: fitted.blob,
      mime: fitted.blob.type || 'image/jpeg',
      sha256: await sha256(fitted.blob),
      w: fitted.meta.w ?? null,
      h: fitted.meta.h ?? null,
      kind: fitted.meta.kind || 't_pose',
      client_ts: new Date().toISOString(),
      ...consent,
      tries: 0,
    }
    // `put` replaces an item with the same id. It must finish before the flush, which reads the
    // store; if it fails, the caller gets null.
    await withOutbox(outbox => outbox.put('q', photo))
    void flushPhotos()
    return photoId
  } catch {
    return null
  }
}
