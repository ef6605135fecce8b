import { needsGuardian } from '../../engine/guardian.ts'
import type { LevelKey } from '../../engine/levels.ts'

/** What an age allows. */
export interface AgeBand {
  id: 'Y1' | 'Y2' | 'Y3' | 'AD' | 'MA' | 'OA'
  fa: string
  /** Last whole year. */
  to: number
  /** A guardian agrees before the training begins. */
  needsGuardian?: boolean
  /** A qualified coach has to be there, or should be. */
  supervise?: 'required' | 'recommended'
  /** Lifting days a week. */
  maxDays: number
  levelCap: LevelKey
  /** Fewest repetitions of any range, and fewest repetitions in reserve. */
  repFloor: number
  rirMin: number
  /** Sets of one exercise, minutes of a session. */
  maxSets: number
  maxMin: number
  /** Protocol of the strength tests. */
  test: 'rir3' | 'rm10' | 'rm8' | 'rm5'
  /** Fast lifting and balance belong to every session. */
  power?: boolean
  balance?: boolean
}

/** The first band begins at this age. */
export const YOUNGEST = 10

// biome-ignore format: table
export const AGE_BANDS: readonly AgeBand[] = [
  { id: 'Y1', fa: '۱۰ تا ۱۳ سال', to: 13, needsGuardian: needsGuardian(13), supervise: 'required', maxDays: 3, levelCap: 'intermediate', repFloor: 8, rirMin: 3, maxSets: 3, maxMin: 60, test: 'rir3' },
  { id: 'Y2', fa: '۱۴ تا ۱۵ سال', to: 15, needsGuardian: needsGuardian(15), supervise: 'required', maxDays: 4, levelCap: 'intermediate', repFloor: 6, rirMin: 2, maxSets: 4, maxMin: 75, test: 'rm8' },
  { id: 'Y3', fa: '۱۶ تا ۱۷ سال', to: 17, needsGuardian: needsGuardian(17), supervise: 'recommended', maxDays: 5, levelCap: 'advanced', repFloor: 4, rirMin: 1, maxSets: 5, maxMin: 90, test: 'rm5' },
  { id: 'AD', fa: '۱۸ تا ۴۹ سال', to: 49, maxDays: 6, levelCap: 'advanced', repFloor: 2, rirMin: 0, maxSets: 5, maxMin: 90, test: 'rm5' },
  { id: 'MA', fa: '۵۰ تا ۶۴ سال', to: 64, maxDays: 5, levelCap: 'advanced', repFloor: 5, rirMin: 1, maxSets: 4, maxMin: 90, test: 'rm8', power: true },
  { id: 'OA', fa: '۶۵ سال و بالاتر', to: Number.POSITIVE_INFINITY, maxDays: 3, levelCap: 'advanced', repFloor: 6, rirMin: 2, maxSets: 3, maxMin: 60, test: 'rm10', power: true, balance: true },
]
