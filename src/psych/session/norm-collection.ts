import { KEYS } from '../../frame/stored-keys.ts'
import { normCollection } from '../../sub-page/norm-collection.ts'
import { PsychEngine } from '../engine/psych-engine.ts'
import { MODULE_VERSION, type Participant, type PsychSession } from './psych-session.ts'

/** What a data collection for norms keeps of one participant, on this device only. */
interface ResearchSession
  extends Pick<
    PsychSession,
    'session_id' | 'module_version' | 'engine_version' | 'form' | 'responses' | 'rts' | 'scored'
  > {
  code: string
  saved_at: string
  participant: Pick<Participant, 'ageYears' | 'sex' | 'respondent'>
}

const collection = normCollection<ResearchSession, 'tarnovel-psych-research'>(
  KEYS.psychResearch,
  'tarnovel-psych-research',
)

export const { load: loadCollection, clear: clearCollection } = collection

/** Adds a session to the collection; false when the store has no room for it. */
export function addToCollection(session: PsychSession): boolean {
  const { session_id, form, responses, rts, scored, participant } = session
  const { ageYears, sex, respondent } = participant
  return collection.add({
    session_id,
    code: participant.code.trim(),
    saved_at: new Date().toISOString(),
    module_version: MODULE_VERSION,
    engine_version: PsychEngine.VERSION,
    form,
    participant: { ageYears, sex, respondent },
    responses,
    rts,
    scored,
  })
}
