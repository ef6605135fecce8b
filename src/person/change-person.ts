import { writeRecord } from '../frame/device/storage-notice.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { isRecord } from '../lib/record.ts'
import {
  assessmentPerson,
  personName,
  preserveAssessmentPeople,
  sameAssessmentPerson,
} from './assessment-person.ts'
import { nameOwnRecords } from './own-records.ts'
import type { AssessmentPerson, PersonPatch } from './person.ts'
import * as central from './profile-record.ts'

/**
 * Changes of the profile. Another birth date or sex makes another person of it, another child say, who takes over
 * neither measures nor results.
 */

/** Stores a changed profile, with the earlier records given to the earlier person first. */
export function storeProfile(before: central.StoredProfile, after: central.StoredProfile): boolean {
  const [person, next] = [assessmentPerson(before), assessmentPerson(after)]
  const named = personName(person) === personName(next) || nameOwnRecords(person)
  return named && preserveAssessmentPeople(before, after) && writeRecord(KEYS.profile, after)
}

/** What was measured on somebody who was in the profile earlier. */
export function earlierMeasures(profile: central.StoredProfile, person: AssessmentPerson): PersonPatch {
  const measures = isRecord(profile.measures) ? profile.measures[personName(person)] : null
  return isRecord(measures) ? measures : {}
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
    const measures = { heightCm: central.heightCm(before), weightKg: central.weightKg(before) }
    if (measures.heightCm || measures.weightKg)
      profile.measures = { ...profile.measures, [personName(person)]: measures }
    delete profile.weightKg
    delete profile.heightCm
    profile.heightKnown = false
    central.applyPatch(profile, earlierMeasures(profile, next))
  }
  return central.applyPatch(profile, patch)
}

/** Adds personal data to the stored profile; gives the profile as it stands afterwards. */
export function updateProfile(patch: PersonPatch): central.StoredProfile {
  const before = central.profile()
  const after = changePerson({ ...before }, patch)
  return storeProfile(before, after) ? after : before
}
