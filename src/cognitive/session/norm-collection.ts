import { KEYS } from '../../frame/stored-keys.ts'
import { normCollection } from '../../sub-page/norm-collection.ts'
import { VERSION } from '../engine/protocol.ts'
import { type CognitiveSession, MODULE_VERSION, type Participant } from './cognitive-session.ts'

/** What a data collection for norms keeps of one participant. The norm builder reads the exported file. */
interface ResearchRecord
  extends Pick<CognitiveSession, 'session_id' | 'module_version' | 'engine_version' | 'device' | 'tests'> {
  code: string
  saved_at: string
  participant: Pick<Participant, 'ageYears' | 'ageMonths' | 'sex' | 'hand'>
}

const collection = normCollection<ResearchRecord, 'tarnovel-cog-research'>(
  KEYS.cognitiveResearch,
  'tarnovel-cog-research',
)

export const { load: loadCollection, clear: clearCollection } = collection

/** Adds a session to the collection; false when the store has no room for it. */
export function addToCollection({ session_id, participant, device, tests }: CognitiveSession): boolean {
  const { code = '', ageYears, ageMonths, sex, hand } = participant
  return collection.add({
    session_id,
    code: code.trim(),
    saved_at: new Date().toISOString(),
    module_version: MODULE_VERSION,
    engine_version: VERSION,
    participant: { ageYears, ageMonths, sex, hand },
    device,
    tests,
  })
}
