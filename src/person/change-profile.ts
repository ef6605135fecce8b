import { writeRecord } from '../frame/device/storage-notice.ts'
import { copyFor, KEYS, TRAINING_KEYS } from '../frame/stored-keys.ts'
import { isRecord } from '../lib/record.ts'
import { readJson, removeKey, writeJson } from '../lib/store.ts'
import {
  assessmentPerson,
  personDifference,
  personName,
  preserveAssessmentPeople,
  sameAssessmentPerson,
} from './assessment-person.ts'
import { asCorrected, forgetCorrection, noteCorrection } from './birth/corrected-birth.ts'
import { nameOwnRecords, putInPlace, trainsHere } from './own-records.ts'
import type { AssessmentPerson, PersonPatch } from './person.ts'
import * as central from './stored-profile.ts'

/**
 * Changes of the profile. Another birth date or sex makes another person of it, another child say, who takes over
 * neither measures nor results. Only where the name stands beside the date can a wrong date be told from that.
 */

/** Stores a changed profile, with the earlier records given to the earlier person first. */
export function storeProfile(before: central.StoredProfile, after: central.StoredProfile): boolean {
  const [person, next] = [assessmentPerson(before), assessmentPerson(after)]
  const named = personName(person) === personName(next) || nameOwnRecords(person)
  if (!named || !preserveAssessmentPeople(before, after) || !writeRecord(KEYS.profile, after)) return false
  keepMeasures(after, next)
  if (after.corrected?.[personName(person)] === personName(next)) {
    removeKey(measuresOf(person))
    // They name the right date from now on. Until the store has room for that they are found by the wrong one.
    TRAINING_KEYS.forEach(putInPlace)
  }
  return true
}

/** Two phones may each write a profile with somebody else in it, of which the account keeps the later one. */
const measuresOf = (person: AssessmentPerson): string => copyFor(KEYS.profile, personName(person))

function keepMeasures(profile: central.StoredProfile, person: AssessmentPerson): void {
  const measures = measured(profile)
  if (!measures.heightCm && !measures.weightKg) return
  // In a full store those in the profile have to do.
  if (!writeJson(measuresOf(person), measures)) removeKey(measuresOf(person))
}

const measured = (profile: central.StoredProfile) => ({
  heightCm: central.heightCm(profile),
  weightKg: central.weightKg(profile),
})

/**
 * Whether a birth date was put right: name and sex are the same. Somebody of that date who has trained already keeps
 * their own plans.
 */
export function isCorrection(before: central.StoredProfile, after: central.StoredProfile): boolean {
  const [person, next] = [assessmentPerson(before), assessmentPerson(after)]
  const { birth, sex } = personDifference(person, next)
  const name = before.name?.trim()
  if (!birth || sex || !name || name !== after.name?.trim()) return false
  if (before.namedFor && before.namedFor !== personName(person)) return false
  return sameAssessmentPerson(asCorrected(next), person) || !trainsHere(next)
}

/** What was measured on somebody who was in the profile earlier. */
export function earlierMeasures(profile: central.StoredProfile, person: AssessmentPerson): PersonPatch {
  const measures = isRecord(profile.measures) ? profile.measures[personName(person)] : null
  return readJson(measuresOf(person)) ?? (isRecord(measures) ? measures : {})
}

/** Fills in what the profile lacks of them. */
function takeMeasures(profile: central.StoredProfile, person: AssessmentPerson): void {
  const { heightCm, weightKg } = earlierMeasures(profile, person)
  central.applyPatch(profile, {
    heightCm: central.heightCm(profile) ? null : heightCm,
    weightKg: central.weightKg(profile) ? null : weightKg,
  })
}

/**
 * Adds personal data to a profile, in place; `before` is the profile as it was, when the new person stands in it
 * already. What was measured on the person before waits until they are back: a slip of the finger costs nothing.
 */
export function changePerson<P extends central.StoredProfile>(
  profile: P,
  patch: PersonPatch,
  before: central.StoredProfile = { ...profile },
): P {
  const { birth, gender } = patch
  const person = assessmentPerson(before)
  const next = assessmentPerson(central.applyPatch({ ...profile }, { birth, gender }))
  if (!sameAssessmentPerson(person, next)) {
    forgetCorrection(profile, next)
    profile.namedFor ??= personName(person)
    const measures = measured(before)
    if (measures.heightCm || measures.weightKg)
      profile.measures = { ...profile.measures, [personName(person)]: measures }
    delete profile.weightKg
    delete profile.heightCm
    profile.heightKnown = false
  }
  takeMeasures(profile, next)
  return central.applyPatch(profile, patch)
}

/** The same for somebody whose birth date is put right, and who keeps everything. */
function correctPerson(profile: central.StoredProfile, patch: PersonPatch, before: central.StoredProfile) {
  const person = assessmentPerson(before)
  const next = assessmentPerson(central.applyPatch(profile, patch))
  noteCorrection(profile, person, next)
  takeMeasures(profile, next)
  const { [personName(person)]: _, ...others } = { ...profile.measures }
  profile.measures = others
}

/** The same from the profile form, where the name stands beside the date. The new name stands in the profile already. */
export function changeNamed(
  profile: central.StoredProfile,
  patch: PersonPatch,
  before: central.StoredProfile,
): void {
  const change = isCorrection(before, central.applyPatch({ ...profile }, patch))
    ? correctPerson
    : changePerson
  change(profile, patch, before)
  const name = personName(assessmentPerson(profile))
  if (profile.name !== before.name || name !== personName(assessmentPerson(before))) profile.namedFor = name
}

/** Adds personal data to the stored profile; gives the profile as it stands afterwards. */
export function updateProfile(patch: PersonPatch): central.StoredProfile {
  const before = central.profile()
  const after = changePerson({ ...before }, patch)
  return storeProfile(before, after) ? after : before
}
