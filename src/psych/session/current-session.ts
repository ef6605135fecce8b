import { KEYS } from '../../frame/stored-keys.ts'
import { assessmentPerson } from '../../person/assessment-person.ts'
import { sharesResults } from '../../person/birth/corrected-birth.ts'
import { age, sex } from '../../person/stored-profile.ts'
import { RESEARCH } from '../../sub-page/texts.ts'
import { newSession, type Participant, type PsychSession } from './psych-session.ts'
import { archiveCurrent, loadStore, newerSession, storeSession } from './psych-store.ts'

/** The one session that the page works on, and the person that it belongs to. */

export const storeKey = (): string => (RESEARCH ? KEYS.psychResearchCurrent : KEYS.psych)

export let session: PsychSession = newSession()

export const saveSession = (): void => storeSession(storeKey(), session)

/** What another tab has made of the session meanwhile. */
export const othersSession = (): PsychSession | null => newerSession(storeKey(), session)

/** Until it is begun, a session belongs to whoever the profile describes. */
export function syncAssessmentPerson(): void {
  if (!RESEARCH && !session.started_at && !session.finished_at) session.assessmentPerson = assessmentPerson()
}

export function prefillParticipant(): void {
  if (RESEARCH || session.started_at || session.finished_at) return
  syncAssessmentPerson()
  const { participant } = session
  const known = sex()
  if (known) participant.sex = known === 'boy' ? 'M' : 'F'
  const years = age()?.years
  if (years !== undefined) Object.assign(participant, { ageYears: years, source: 'birth_date' })
  else if (participant.source !== 'birth_date') participant.ageYears = null
}

/** Takes up the stored session, or a new one; `known` tells whether its questionnaire can still be asked. */
export function restoreSession(known: (form: string | null) => boolean): void {
  const { current } = loadStore(storeKey())
  session = current?.module === 'psychological' ? current : newSession()
  // Only in memory: the store keeps the answers until a new session takes their place.
  if (!known(session.form)) Object.assign(session, { form: null, responses: {}, pos: 0 })
}

/** Starts a new session for `participant`, or else for the person of the profile. */
export function startAfresh(participant?: Participant): void {
  session = newSession()
  Object.assign(session.participant, participant)
  prefillParticipant()
}

/** Puts a finished session into the archive and starts a new one; false when the store refused. */
export function archiveAndReset(): boolean {
  if (!archiveCurrent(storeKey())) return false
  // Whoever collects data repeats a questionnaire with the participant who sits there.
  startAfresh(RESEARCH ? session.participant : undefined)
  return true
}

/** Whether the session was begun for somebody whom the profile no longer describes. */
export const isOtherPerson = (): boolean =>
  !RESEARCH && !sharesResults(assessmentPerson(), session.assessmentPerson)
