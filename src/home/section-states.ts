import { ops } from '../frame/ops.ts'
import { SECTIONS, type SectionKey } from '../frame/sections.ts'
import { U2_TEXT } from '../i18n/shell-texts.ts'
import { fillText } from '../lib/fill-text.ts'
import { persianDigits } from '../lib/number.ts'
import { fieldCount } from '../lib/record.ts'
import { leadsToSports } from '../person/sections/next-section.ts'
import { COG_TOTAL_TESTS } from '../person/sections/stored-sessions.ts'
import type { SectionState, SectionStatuses } from '../report/engine/section-status.ts'

/** How far the five sections are, as home, talent hub and profile page tell it. */
export type States = Record<SectionKey, SectionState>

export function sectionStates(): States {
  let statuses: Partial<SectionStatuses> = {}
  try {
    statuses = ops.rpStatus?.() ?? {}
  } catch (error) {
    // A record that the engines cannot work with; the screens must open all the same.
    console.error(error)
  }
  return Object.fromEntries(SECTIONS.map(key => [key, statuses[key]?.state ?? 'todo'])) as States
}

export const doneCount = (states: States): number => SECTIONS.filter(key => states[key] === 'done').length
export const anyBegun = (states: States): boolean => SECTIONS.some(key => states[key] !== 'todo')

/** How much of an unfinished section there is: the text, how many, and of how many. */
function progress(section: SectionKey): [text: string, n: number, t?: number] | null {
  if (section === 'cog') return [U2_TEXT.partCog, ops.cogDoneCount(), COG_TOTAL_TESTS]
  if (section === 'psy') return [U2_TEXT.partPsy, fieldCount(ops.psyCurrent()?.responses)]
  if (section === 'fit')
    return [U2_TEXT.partFit, fieldCount(ops.ftCurrent?.()?.records), ops.FitnessEngine?.TESTS.length]
  return null
}

export function stateText(section: SectionKey, state: SectionState): string {
  const [text, n, t] = (state === 'partial' && progress(section)) || []
  if (text && n) return fillText(text, { n: persianDigits(n), t: persianDigits(t) })
  if (state === 'todo' && !leadsToSports(section)) return U2_TEXT.notNeeded
  // All tests were taken; that this age has no references is no fault of anybody.
  if (section === 'fit' && state === 'recorded') return 'انجام شده'
  return U2_TEXT.states[state] ?? U2_TEXT.states.todo!
}
