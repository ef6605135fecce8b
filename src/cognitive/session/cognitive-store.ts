import { fieldCount, isRecord, type Json } from '../../lib/record.ts'
import { sessionStore } from '../../sub-page/session-store.ts'
import { type CognitiveSession, newParticipant, newSession } from './cognitive-session.ts'

const inside = (value: unknown): Json => (isRecord(value) ? value : {})

const repaired = (stored: Json) =>
  ({
    ...newSession(),
    ...stored,
    participant: { ...newParticipant(), ...inside(stored.participant) },
    tests: inside(stored.tests),
    device: inside(stored.device),
  }) as CognitiveSession

/** A session is worth keeping as soon as it holds a test. */
export const { loadStore, newerSession, storeSession, archiveCurrent } = sessionStore(
  repaired,
  ({ tests }) => fieldCount(tests) > 0,
)
