import { isRecord } from '../../lib/record.ts'
import { personName } from '../assessment-person.ts'
import type { AssessmentPerson } from '../person.ts'
import { profile, type StoredProfile } from '../stored-profile.ts'

/**
 * People whose birth date was put right. Records that a phone without a network has written meanwhile, or a tab that
 * still shows the earlier date, name them by the wrong one.
 */
const corrected = ({ corrected }: StoredProfile = profile()): Record<string, string> =>
  isRecord(corrected) ? (corrected as Record<string, string>) : {}

/** The same person by the right date. */
export function asCorrected(person: AssessmentPerson): AssessmentPerson {
  const right = corrected()[personName(person)]
  return right ? { ...person, birth: right.split('_')[0]! } : person
}

/** What else somebody was called by a wrong date. */
export const formerNames = (person: AssessmentPerson): string[] =>
  Object.entries(corrected()).flatMap(([wrong, right]) => (right === personName(person) ? [wrong] : []))

/** Notes in a profile that a birth date was put right. */
export function noteCorrection(profile: StoredProfile, wrong: AssessmentPerson, right: AssessmentPerson) {
  const [before, now] = [personName(wrong), personName(right)]
  forgetCorrection(profile, right)
  const others = Object.entries(corrected(profile)).map(([name, meant]) => [
    name,
    meant === before ? now : meant,
  ])
  profile.corrected = { ...Object.fromEntries(others), [before]: now }
}

/** Somebody really has a birth date that was wrong for another one. */
export function forgetCorrection(profile: StoredProfile, person: AssessmentPerson) {
  const { [personName(person)]: _, ...others } = corrected(profile)
  if (profile.corrected) profile.corrected = others
}
