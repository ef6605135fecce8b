import type { HomeIntake } from './intake.ts'
import { type HomeRecord, newProgress, type TestRecord } from './progress-record.ts'

export const NOW = '2026-05-02T10:00:00Z'
export const ADULT: HomeIntake = { age: 25, sex: 'boy', daysPerWeek: 3, goals: ['fitness'] }
export const TEST: TestRecord = { T1: 20, T2: 12, T2variant: 'knee', T3: 30, T4: [20, 20] }

/** A new record of an adult, changed as the case needs it. */
export const record = (intake: HomeIntake = {}, changes: Partial<HomeRecord> = {}): HomeRecord =>
  Object.assign(newProgress({ ...ADULT, ...intake }, NOW), changes)

/** The same after the first test. */
export const tested = (test: TestRecord, intake: HomeIntake = {}, changes: Partial<HomeRecord> = {}) =>
  record(intake, { tests: { d1: { ...TEST, ...test }, d30: null }, ...changes })
