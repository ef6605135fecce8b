import type { SectionKey } from '../core/person.ts'

export type SectionState = 'done' | 'partial' | 'recorded' | 'invalid' | 'todo' | 'other'

/** How far a section is, as every screen shows it. */
export interface SectionStatus {
  state: SectionState
  date?: string | null
  /** Why a section of another person is left out: which detail differs. */
  why?: { birth?: boolean; sex?: boolean }
  /** What the report shows of a finished section. */
  answers?: Record<string, number>
  photo?: boolean
  bodyZ?: Record<string, number | null>
  z?: Record<string, number | null>
  strengths?: unknown[]
  lean?: string | null
  comps?: Record<string, { z: number | null }>
}

export type SectionStatuses = Record<SectionKey, SectionStatus>

declare module '../core/ops.ts' {
  interface Ops {
    /** The states of the five sections for the person of the report. */
    rpStatus?(): SectionStatuses
    /** Opens a section by its key. */
    rpGoModule?(section: string): void
    enterReport?(): void
    /** Small card with the best five sports, or how much is missing; '' when there is nothing to say. */
    rpPreviewHTML?(title?: string): import('../lib/html.ts').Markup
  }
}
