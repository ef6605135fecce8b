import { install, ops } from '../frame/ops.ts'
import { defaultProfile, state } from '../frame/state.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { readJson, readText, writeJson } from '../lib/store.ts'
import { ageFromIso, numberIn, readBirth } from './birth/birth-date.ts'
import { changePerson, storeProfile } from './change-profile.ts'
import type { Age, BirthDate, CentralProfile, PersonPatch, Sex } from './person.ts'
import * as central from './stored-profile.ts'

declare module '../frame/ops.ts' {
  interface Ops {
    loadProfile(): central.StoredProfile | null
    /** Stores the page's profile; false when the store refuses it, which the person has then been told. */
    saveProfile(): boolean
    /** Takes over what another page or the account has stored since, unless the profile form is open. */
    refreshProfile(): void
    profBirth(): BirthDate | null
    profAge(): Age | null
    profSex(): Sex | null
    profHeight(): number | null
    profWeight(): number | null
    /** Adds personal data to the profile and saves it. */
    profUpdate(patch: PersonPatch): void
    newChildId(): string
    ensureChildId(): string
  }
}

/** The stored text that `state.profile` was last read from or written to. */
let known: string | null = null
const remember = () => {
  known = readText(KEYS.profile)
}

/**
 * The stored profile over the defaults, with the age of today. Numbers may have become text on the way; what is none
 * is missing.
 */
function readProfile(): CentralProfile {
  const defaults = defaultProfile()
  const read: CentralProfile = { ...defaults, ...central.profile() }
  if (typeof read.name !== 'string') read.name = defaults.name
  read.age = numberIn(read.age) ?? defaults.age
  read.height = numberIn(read.height) ?? defaults.height
  if ('heightCm' in read) read.heightCm = numberIn(read.heightCm)
  if ('weightKg' in read) read.weightKg = numberIn(read.weightKg)
  return central.applyPatch(read, {})
}

install({
  loadProfile: () => (readJson(KEYS.profile) ? central.profile() : null),

  saveProfile() {
    const stored = storeProfile(central.profile(), state.profile)
    if (stored) remember()
    return stored
  },

  refreshProfile() {
    if (state.screen === 'profileEdit' || readText(KEYS.profile) === known) return
    state.profile = readProfile()
    remember()
  },

  profBirth: () => central.birth(state.profile),
  profAge: () => ageFromIso(ops.profBirth()?.iso),
  profSex: () => central.sex(state.profile),
  profHeight: () => central.heightCm(state.profile),
  profWeight: () => central.weightKg(state.profile),

  profUpdate(patch) {
    ops.refreshProfile()
    changePerson(state.profile, patch)
    ops.saveProfile()
  },

  newChildId: central.newChildId,

  ensureChildId() {
    ops.refreshProfile()
    if (!central.isChildId(state.profile.childId)) {
      state.profile.childId = central.newChildId()
      ops.saveProfile()
    }
    return state.profile.childId!
  },
})

/**
 * A birth date that only the body assessment knows moves into the profile. Nothing else is worth a write: the account
 * would bring its own text back, and the page would start again for it.
 */
function openProfile(): void {
  ops.refreshProfile()
  const birth = ops.profBirth()
  if (!birth || readBirth(state.profile.birth)) return
  central.applyPatch(state.profile, { birth })
  // The person is the same as before, and nobody is waiting for this: no notice when the store refuses it.
  writeJson(KEYS.profile, state.profile)
  remember()
}

openProfile()

// The browser may bring the page back from memory as it was before another page changed the profile.
addEventListener('pageshow', event => {
  if (!event.persisted) return
  ops.refreshProfile()
  ops.render()
})
