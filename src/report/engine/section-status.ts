import type { SectionKey } from '../../frame/sections.ts'
import type { InterestAnswers } from '../../interest/engine/interest-scoring.ts'
import type { PersonDifference } from '../../person/person.ts'
import type { Signals } from '../../scoring/types.ts'

/**
 * - `done`: finished, and at least one sport is rated
 * - `partial`: begun, or finished without a usable result
 * - `recorded`: finished, but no sport can be rated
 * - `invalid`: the answers were not plausible
 * - `other`: the result belongs to somebody else
 */
export type SectionState = 'done' | 'partial' | 'recorded' | 'invalid' | 'todo' | 'other'

/** How far a section is, as every screen shows it. */
export interface SectionStatus {
  state: SectionState
  /** ISO time of the result. */
  date?: string | null
  /** What tells the other person from this one. */
  why?: Partial<PersonDifference>
  // What the report tells of a finished section, by section:
  answers?: InterestAnswers
  /** The body was measured from a photo too. */
  photo?: boolean
  bodyZ?: Signals
  z?: Signals
  strengths?: readonly unknown[]
  /** Leaning towards team or individual sports, in words. */
  lean?: string | null
  comps?: Readonly<Record<string, { z: number } | undefined>>
}

export type SectionStatuses = Record<SectionKey, SectionStatus>
