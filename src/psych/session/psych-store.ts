import { isNum } from '../../lib/number.ts'
import { fieldsOf, isRecord, type Json } from '../../lib/record.ts'
import { sessionStore } from '../../sub-page/session-store.ts'
import { newParticipant, newSession, type PsychSession } from './psych-session.ts'

/** A stored session with everything that the page relies on; what is missing or damaged starts afresh. */
function repaired(stored: Json): PsychSession {
  const { scored, pos } = stored
  return {
    ...newSession(),
    ...stored,
    participant: { ...newParticipant(), ...fieldsOf(stored.participant) },
    responses: fieldsOf(stored.responses),
    rts: fieldsOf(stored.rts),
    scored: isRecord(scored) && scored.scales && scored.quality ? scored : null,
    pos: isNum(pos) && pos >= 0 ? Math.floor(pos) : 0,
  } as PsychSession
}

export const { loadStore, newerSession, storeSession, archiveCurrent } = sessionStore(repaired, session =>
  Boolean(session.scored),
)
