import { state } from '../../frame/state.ts'
import { KEYS } from '../../frame/stored-keys.ts'
import { tabStorage } from '../../lib/browser-storage.ts'
import { parseRecord } from '../../lib/record.ts'
import { type FitnessAssessment, ftLoad } from '../fitness-record.ts'

/**
 * Phones close pages in the background. A record that stands in its box and is not stored yet waits in the store of the
 * tab: nobody runs a shuttle run twice because somebody called.
 */

export const forgetDraft = (): void => void tabStorage.remove(KEYS.fitnessDraft)

/** What was left in the record box of a test of this assessment. */
export function keptDraft({ started_at }: FitnessAssessment, test: string): string | undefined {
  const left = parseRecord(tabStorage.read(KEYS.fitnessDraft))
  return left?.of === started_at && left?.test === test ? String(left.text) : undefined
}

function keepDraft(): void {
  const { screen, ftDraft: text, ftDraftFor: test } = state
  if (screen !== 'ft-test' || !text) return
  tabStorage.write(KEYS.fitnessDraft, JSON.stringify({ of: ftLoad().current?.started_at, test, text }))
}

document.addEventListener('visibilitychange', () => document.hidden && keepDraft())
addEventListener('pagehide', keepDraft)
