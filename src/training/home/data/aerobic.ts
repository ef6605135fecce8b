/*
 * Holds the rest day game as plain data: for each of three phases, an ordered list of exercise
 * blocks. Blocks with a challenge alternate with shorter ones without, and a challenge's level
 * equals the phase number.
 */
import type { ChallengeId, Three } from './challenges.ts'
import type { ExerciseId } from './exercises.ts'

/**
 * Challenge and level are either both set or both null. The challenges used here list `sec` among
 * their units.
 */
type Block = readonly [ex: ExerciseId, dose: number, ch: ChallengeId | null, level: number | null]

/** The optional game of a rest day, by phase. */
// biome-ignore format: table
export const AEROBIC: { note: string; blocks: Three<readonly Block[]> } = {
  note: 'شدت: گفتن جمله‌های کوتاه ممکن باشد، اما آوازخواندن نه (آزمون گفت‌وگو). در صورت تنگی نفس شدید، درجا راه بروید.',
  blocks: {
    1: [
      ['M15L', 75, 'C13', 1], ['M14L', 24, null, null], ['M24', 75, 'C15', 1], ['M20', 24, null, null],
      ['M15L', 75, 'C22', 1], ['M14L', 24, null, null], ['M24', 60, 'C15', 1], ['M20', 24, null, null],
    ],
    2: [
      ['M15L', 75, 'C13', 2], ['M14L', 24, null, null], ['M24', 75, 'C15', 2], ['M20', 24, null, null],
      ['M25', 75, 'C22', 2], ['M14L', 24, null, null], ['M15L', 60, 'C13', 2],
    ],
    3: [
      ['M15L', 90, 'C13', 3], ['M14L', 28, null, null], ['M24', 90, 'C15', 3], ['M20', 28, null, null],
      ['M25', 90, 'C22', 3], ['M14L', 28, null, null], ['M15L', 75, 'C13', 3], ['M20', 28, null, null],
    ],
  },
}
