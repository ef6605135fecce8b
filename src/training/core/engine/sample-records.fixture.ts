import type { CoreIntake } from './intake.ts'
import { type CoreRecord, newProgress } from './progress-record.ts'

export const NOW = '2026-05-02T10:00:00Z'

/** Somebody for whom nothing is adjusted at the beginning. */
export const ADULT: CoreIntake = {
  age: 25,
  sex: 'boy',
  trainingAge: 'lt6m',
  fitnessSelf: 'mid',
  plankSelf: 'knee',
  goal: 'strength',
  daysPerWeek: 4,
}

/** A new record of an adult, changed as the case needs it. */
export const record = (intake: CoreIntake = {}, changes: Partial<CoreRecord> = {}): CoreRecord =>
  Object.assign(newProgress({ ...ADULT, ...intake }, NOW, 'beginner'), changes)
