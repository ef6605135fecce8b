import { KEYS } from '../../frame/stored-keys.ts'
import { fieldCount, isRecord } from '../../lib/record.ts'
import { assessmentPerson } from '../../person/assessment-person.ts'
import { sharesResults } from '../../person/birth/corrected-birth.ts'
import { age, childId, sex } from '../../person/stored-profile.ts'
import { RESEARCH } from '../../sub-page/texts.ts'
import { isTestId } from '../engine/protocol.ts'
import { deviceInfo } from '../runners/frame/device.ts'
import { measureRefresh } from '../runners/frame/display.ts'
import { RUNNERS } from '../runners/runners.ts'
import { type CognitiveSession, newSession, type TestEntry } from './cognitive-session.ts'
import { archiveCurrent, loadStore, newerSession, storeSession } from './cognitive-store.ts'

/** The one session that the page works on, and the person that it belongs to. */

const storeKey = (): string => (RESEARCH ? KEYS.cognitiveResearchCurrent : KEYS.cognitive)

export let session: CognitiveSession = newSession()

export const saveSession = (): void => storeSession(storeKey(), session)

/** What another tab has made of the session meanwhile. */
export const othersSession = (): CognitiveSession | null => newerSession(storeKey(), session)

export const storedSession = (): CognitiveSession | null => loadStore(storeKey()).current

export const hasTests = (): boolean => fieldCount(session.tests) > 0

/** Until it holds a test, a session belongs to whoever the profile describes. */
export function syncAssessmentPerson(): void {
  if (!RESEARCH && !hasTests()) session.assessmentPerson = assessmentPerson()
}

export function prefillParticipant(): void {
  if (RESEARCH || hasTests()) return
  syncAssessmentPerson()
  const { participant } = session
  const known = sex()
  if (known) participant.sex = known === 'boy' ? 'M' : 'F'
  const now = age()
  if (now) Object.assign(participant, { ageYears: now.years, ageMonths: now.months, source: 'birth_date' })
  else if (participant.source !== 'birth_date') Object.assign(participant, { ageYears: null, ageMonths: 0 })
}

/** Whether the tests belong to somebody whom the profile no longer describes. */
export const changedParticipant = (): boolean =>
  !RESEARCH && !sharesResults(assessmentPerson(), session.assessmentPerson)

const usable = (id: string, entry: unknown): entry is TestEntry =>
  isTestId(id) &&
  Object.hasOwn(RUNNERS, id) &&
  isRecord(entry) &&
  isRecord(entry.result) &&
  Boolean(entry.result.metrics && entry.result.primary)

/** Takes up the stored session, without what no screen could show. */
export function restoreSession(): void {
  const current = storedSession()
  if (current?.module !== 'cognitive') return
  session = current
  session.tests = Object.fromEntries(Object.entries(session.tests).filter(([id, entry]) => usable(id, entry)))
}

/** Writes down what the page runs on; the refresh rate follows when enough frames have been counted. */
export async function describeDevice(): Promise<void> {
  session.device = deviceInfo()
  const refresh = await measureRefresh()
  session.device.refresh_hz = refresh
}

function replaceSession(participant: Partial<CognitiveSession['participant']>): void {
  session = newSession()
  Object.assign(session.participant, participant)
}

/** Puts a session with tests into the archive and starts a new one; false when the store refused. */
export function startAfresh(): boolean {
  if (!archiveCurrent(storeKey())) return false
  replaceSession({ hand: session.participant.hand })
  prefillParticipant()
  session.device = deviceInfo()
  saveSession()
  return true
}

/** The next participant of a data collection, on the same device. */
export function startNextParticipant(): void {
  const { device, participant } = session
  replaceSession({ hand: participant.hand })
  session.device = device
  saveSession()
}

/** Whose attempts and progress are counted. */
export function userId(): string {
  try {
    return childId()
  } catch {
    return 'local'
  }
}
