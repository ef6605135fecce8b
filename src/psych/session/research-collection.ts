import { KEYS } from '../../frame/stored-keys.ts'
import { readJson, removeKey, writeJson } from '../../lib/store.ts'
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

interface ResearchCollection {
  format: 'tarnovel-psych-research'
  v: 1
  sessions: ResearchSession[]
}

const FORMAT = 'tarnovel-psych-research'

export function loadResearch(): ResearchCollection {
  const stored = readJson(KEYS.psychResearch)
  const sessions = stored?.format === FORMAT && Array.isArray(stored.sessions) ? stored.sessions : []
  return { format: FORMAT, v: 1, sessions }
}

/** Adds a session to the collection; false when the store has no room for it. */
export function addToResearch(session: PsychSession): boolean {
  const { session_id, form, responses, rts, scored, participant } = session
  const { ageYears, sex, respondent } = participant
  const collection = loadResearch()
  collection.sessions.push({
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
  return writeJson(KEYS.psychResearch, collection)
}

export const clearResearch = (): boolean => removeKey(KEYS.psychResearch)
