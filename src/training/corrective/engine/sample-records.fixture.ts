import type { CorrectiveIntake } from './intake.ts'
import { type CorrectiveRecord, newProgress } from './progress-record.ts'

export const NOW = '2026-05-02T10:00:00Z'
export const ADULT: CorrectiveIntake = { age: 30, sex: 'boy', cats: ['KY'], floor: true }

/** A new record of an adult with a rounded back, changed as the case needs it. */
export const record = (
  intake: CorrectiveIntake = {},
  changes: Partial<CorrectiveRecord> = {},
): CorrectiveRecord => Object.assign(newProgress({ ...ADULT, ...intake }, NOW), changes)
