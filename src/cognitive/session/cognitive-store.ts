import { fieldCount, fieldsOf, type Json } from '../../lib/record.ts'
import { sessionStore } from '../../sub-page/session-store.ts'
import { type CognitiveSession, newParticipant, newSession } from './cognitive-session.ts'

const repaired = (stored: Json) =>
  ({
    ...newSession(),
    ...stored,
    participant: { ...newParticipant(), ...fieldsOf(stored.participant) },
    tests: fieldsOf(stored.tests),
    device: fieldsOf(stored.device),
  }) as CognitiveSession

/** A session is worth keeping as soon as it holds a test. */
export const { loadStore, newerSession, storeSession, archiveCurrent } = sessionStore(
  repaired,
  ({ tests }) => fieldCount(tests) > 0,
)
