import type { GymIntake } from './intake.ts'
import { type GymRecord, newProgress } from './progress-record.ts'

export const NOW = '2026-05-02T10:00:00Z'
export const ADULT: GymIntake = { age: 25, sex: 'boy', daysPerWeek: 3, goals: ['muscle'] }

/** A new record of an adult, changed as the case needs it. */
export const record = (intake: GymIntake = {}, changes: Partial<GymRecord> = {}): GymRecord =>
  Object.assign(newProgress({ ...ADULT, ...intake }, NOW), changes)

/** The same with some flags set. */
export const flagged = (
  flags: Partial<GymRecord['flags']>,
  intake: GymIntake = {},
  changes: Partial<GymRecord> = {},
): GymRecord => {
  const made = record(intake, changes)
  Object.assign(made.flags, flags)
  return made
}
