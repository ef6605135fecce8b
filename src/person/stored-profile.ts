import { writeRecord } from '../frame/device/storage-notice.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { hexDigits } from '../lib/hex.ts'
import { round } from '../lib/number.ts'
import { readJson } from '../lib/store.ts'
import { ageFromIso, numberIn, readBirth } from './birth/birth-date.ts'
import type { Age, BirthDate, CentralProfile, PersonPatch, Sex } from './person.ts'

/**
 * The central profile as it is stored, shared by all pages. Nothing is kept in memory: every reader reads the store
 * anew unless it is given a profile. Sections write through `applyPatch`, which never clears anything.
 */
export type StoredProfile = Partial<CentralProfile>

/** Letters that the form takes. A much longer name, wherever it came from, would stop every screen that shows it. */
export const NAME_MAX = 20

export function profile(): StoredProfile {
  const stored = (readJson(KEYS.profile) as StoredProfile | null) ?? {}
  if (typeof stored.name === 'string') stored.name = stored.name.slice(0, NAME_MAX)
  return stored
}

const asSex = (value: unknown): Sex | null => (value === 'boy' || value === 'girl' ? value : null)

/** What the profile lacks may stand in the body assessment. */
export const birth = (p: StoredProfile = profile()): BirthDate | null =>
  readBirth(p.birth) ?? readBirth(readJson(KEYS.body)?.birth)

export const sex = (p: StoredProfile = profile()): Sex | null =>
  asSex(p.gender) ?? asSex(readJson(KEYS.body)?.sex)

export const age = (p: StoredProfile = profile()): Age | null => ageFromIso(birth(p)?.iso)

/** The height that older profile forms started from; nobody measured it. */
const UNTOUCHED_HEIGHT = 133

/** A height that somebody really entered. */
export function heightCm(p: StoredProfile = profile()): number | null {
  if (p.heightKnown === false || (p.heightKnown == null && !p.name)) return null
  const measured = numberIn(p.heightCm) ?? 0
  const height = numberIn(p.height) ?? 0
  if (measured <= 0 && p.heightKnown !== true && height === UNTOUCHED_HEIGHT) return null
  const known = measured || height
  return known > 0 ? known : null
}

export function weightKg(p: StoredProfile = profile()): number | null {
  const weight = numberIn(p.weightKg)
  return weight !== null && weight > 0 ? weight : null
}

export const profileReady = (p: StoredProfile = profile()): boolean =>
  typeof p.name === 'string' && p.name.trim() !== '' && birth(p) !== null && sex(p) !== null

/** Merges what is known about the person into a profile, in place. */
export function applyPatch<P extends StoredProfile>(p: P, patch: PersonPatch): P {
  const changed: StoredProfile = p
  const newBirth = readBirth(patch.birth)
  if (newBirth) changed.birth = newBirth
  if (patch.gender === 'other' || asSex(patch.gender)) changed.gender = patch.gender
  const height = numberIn(patch.heightCm) ?? 0
  if (height > 0) {
    changed.heightCm = round(height, 1)
    changed.height = round(height)
    changed.heightKnown = true
  }
  const weight = numberIn(patch.weightKg) ?? 0
  if (weight > 0) changed.weightKg = round(weight, 1)
  const ownAge = ageFromIso(readBirth(changed.birth)?.iso)
  if (ownAge) changed.age = ownAge.years
  return p
}

/** 32 hexadecimal digits that say nothing about the person. */
export function newChildId(): string {
  const bytes = new Uint8Array(16)
  try {
    crypto.getRandomValues(bytes)
  } catch {
    bytes.forEach((_, i) => {
      bytes[i] = Math.random() * 256
    })
  }
  return hexDigits(bytes)
}

export const isChildId = (value: unknown): value is string =>
  typeof value === 'string' && /^[0-9a-f]{32}$/.test(value)

/** The pseudonymous id that goes with every upload; made and stored when there is none. */
export function childId(): string {
  const stored = profile()
  if (isChildId(stored.childId)) return stored.childId
  const id = newChildId()
  writeRecord(KEYS.profile, { ...stored, childId: id })
  return id
}
