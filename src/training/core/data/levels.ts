import type { LevelKey } from '../../engine/levels.ts'
import type { ExerciseId } from './exercises.ts'
import type { FamilyKey } from './families.ts'

export const LEVEL_FA: Record<LevelKey, string> = {
  beginner: 'مبتدی',
  intermediate: 'متوسط',
  advanced: 'پیشرفته',
}

export const GOAL_FA: Record<LevelKey, string> = {
  beginner: 'کاهش چربی شکم و آماده‌سازی بدن',
  intermediate: 'شکل‌دهی و تقویت عضلات شکم',
  advanced: 'نمایان‌شدن عضلات شکم',
}

/** The same under 14: strength, not looks. */
export const GOAL_FA_YOUNG: Record<LevelKey, string> = {
  beginner: 'شکم قوی‌تر و بدن آماده‌تر',
  intermediate: 'شکم و کمر قوی و پایدار',
  advanced: 'قدرت و کنترل کامل مرکز بدن',
}

/** What a session works on most. The types take turns. */
export const TYPE_FA = {
  A: 'جلوی شکم و مقاومت در برابر گودشدن کمر',
  B: 'پهلوها و مقاومت در برابر چرخش',
  C: 'پشت (عضلات راست‌کننده ستون مهره)، باسن و پایداری',
}

export type SessionType = keyof typeof TYPE_FA

/** One value for each of the four weeks. */
export type Weeks = readonly [number, number, number, number]

/** An exercise with its seconds or repetitions. */
export type Amount = readonly [id: ExerciseId, amount: number]

export interface CircuitSlot {
  fam: FamilyKey
  /** Place on the ladder of the family, before it is fitted to the person. */
  rung: number
  /** Seconds of work, on each side if the exercise has sides. */
  work: Weeks
  /** From this week on, one rung higher. */
  bump?: number
}

export interface LevelTemplate {
  rounds: Weeks
  /** Seconds of rest between exercises and between rounds. */
  restEx: Weeks
  restRound: number
  warmup: readonly Amount[]
  cooldown: readonly Amount[]
  /** Intervals at the end of some types: seconds of work and rest, how many, and rungs of the cardio ladder. */
  finisher: {
    types: readonly SessionType[]
    work: number
    rest: number
    rounds: Weeks
    rungs: readonly number[]
  } | null
  circuits: Record<SessionType, readonly CircuitSlot[]>
  /** Days of active recovery: minutes of brisk walking, and what follows it. */
  walk: Weeks
  active: readonly Amount[]
}

// biome-ignore format: one slot a line
export const LV: Record<LevelKey, LevelTemplate> = {
  beginner: {
    rounds: [2, 2, 3, 3],
    restEx: [35, 30, 25, 20],
    restRound: 60,
    warmup: [['AW1', 60], ['AW2', 30], ['AW3', 30], ['AW4', 6]],
    cooldown: [['AC1', 40], ['AC2', 30], ['AC3', 30]],
    finisher: null,
    circuits: {
      A: [
        { fam: 'CARDIO', rung: 1, work: [25, 30, 35, 40] },
        { fam: 'PLANK', rung: 0, work: [20, 25, 25, 30], bump: 3 },
        { fam: 'CARDIO', rung: 0, work: [25, 30, 35, 40] },
        { fam: 'FLEXL', rung: 1, work: [18, 24, 24, 30], bump: 3 },
        { fam: 'CARDIO', rung: 3, work: [20, 25, 30, 35] },
        { fam: 'BRIDGE', rung: 0, work: [30, 36, 42, 45] },
      ],
      B: [
        { fam: 'CARDIO', rung: 2, work: [25, 30, 35, 40] },
        { fam: 'SIDE', rung: 1, work: [12, 15, 20, 25] },
        { fam: 'ROT', rung: 0, work: [12, 15, 18, 21] },
        { fam: 'FLEXU', rung: 0, work: [28, 35, 40, 40] },
        { fam: 'CARDIO', rung: 4, work: [25, 30, 40, 50] },
        { fam: 'ROT', rung: 1, work: [12, 15, 18, 21] },
      ],
      C: [
        { fam: 'CARDIO', rung: 0, work: [25, 30, 35, 40] },
        { fam: 'BACK', rung: 0, work: [36, 36, 45, 54] },
        { fam: 'BACK', rung: 1, work: [18, 24, 30, 36] },
        { fam: 'CARDIO', rung: 1, work: [25, 30, 35, 40] },
        { fam: 'BRIDGE', rung: 0, work: [36, 42, 24, 32], bump: 3 },
        { fam: 'QUAD', rung: 0, work: [15, 20, 25, 30] },
      ],
    },
    walk: [20, 25, 30, 35],
    active: [['AW4', 8], ['AW3', 30], ['AC1', 40]],
  },
  intermediate: {
    rounds: [3, 3, 3, 3],
    restEx: [25, 20, 20, 15],
    restRound: 60,
    warmup: [['AW1', 45], ['AW3', 30], ['AW4', 6], ['AW5', 5]],
    cooldown: [['AC1', 40], ['AC2', 30], ['AC3', 30], ['AC4', 6]],
    finisher: { types: ['A', 'B'], work: 30, rest: 30, rounds: [4, 4, 5, 6], rungs: [3, 5, 6, 2] },
    circuits: {
      A: [
        { fam: 'PLANK', rung: 1, work: [30, 40, 45, 50] },
        { fam: 'FLEXL', rung: 3, work: [24, 30, 36, 42] },
        { fam: 'FLEXU', rung: 1, work: [36, 45, 54, 60] },
        { fam: 'HOLLOW', rung: 1, work: [32, 40, 40, 48] },
        { fam: 'HOLLOW', rung: 3, work: [20, 25, 30, 35] },
        { fam: 'PLANK', rung: 2, work: [16, 20, 24, 24] },
        { fam: 'BACK', rung: 1, work: [30, 36, 36, 45] },
      ],
      B: [
        { fam: 'SIDE', rung: 2, work: [20, 30, 24, 30], bump: 3 },
        { fam: 'ROT', rung: 2, work: [16, 20, 24, 28] },
        { fam: 'ROT', rung: 1, work: [18, 21, 24, 30] },
        { fam: 'ROT', rung: 3, work: [12, 15, 18, 21] },
        { fam: 'ROT', rung: 4, work: [12, 16, 20, 24] },
        { fam: 'BACK', rung: 0, work: [24, 24, 30, 30] },
        { fam: 'FLEXL', rung: 4, work: [24, 30, 36, 36] },
      ],
      C: [
        { fam: 'BACK', rung: 0, work: [24, 30, 30, 36] },
        { fam: 'BACK', rung: 3, work: [20, 25, 30, 40] },
        { fam: 'BRIDGE', rung: 0, work: [45, 45, 24, 30], bump: 3 },
        { fam: 'BACK', rung: 1, work: [36, 36, 45, 45] },
        { fam: 'QUAD', rung: 0, work: [30, 35, 40, 45] },
        { fam: 'BACK', rung: 2, work: [24, 32, 32, 40] },
        { fam: 'HOLLOW', rung: 2, work: [15, 20, 25, 30] },
      ],
    },
    walk: [25, 30, 30, 35],
    active: [['AW4', 8], ['AW5', 5], ['AC3', 30]],
  },
  advanced: {
    rounds: [3, 3, 3, 3],
    restEx: [20, 20, 15, 15],
    restRound: 60,
    warmup: [['AW1', 45], ['AW3', 30], ['AW5', 6], ['AW6', 8]],
    cooldown: [['AC1', 40], ['AC2', 30], ['AC3', 30], ['AC4', 6]],
    finisher: { types: ['A', 'B', 'C'], work: 20, rest: 10, rounds: [6, 8, 8, 8], rungs: [9, 8, 7, 6] },
    circuits: {
      A: [
        { fam: 'FLEXU', rung: 3, work: [24, 30, 36, 45] },
        { fam: 'FLEXL', rung: 5, work: [40, 48, 48, 60] },
        { fam: 'HOLLOW', rung: 4, work: [20, 25, 30, 40] },
        { fam: 'PLANK', rung: 4, work: [32, 40, 40, 48] },
        { fam: 'FLEXU', rung: 2, work: [36, 42, 48, 60] },
        { fam: 'HOLLOW', rung: 2, work: [30, 35, 40, 45] },
        { fam: 'BACK', rung: 3, work: [30, 35, 40, 45] },
        { fam: 'CARDIO', rung: 8, work: [30, 35, 40, 45] },
      ],
      B: [
        { fam: 'SIDE', rung: 4, work: [24, 24, 30, 36] },
        { fam: 'ROT', rung: 6, work: [18, 24, 24, 30] },
        { fam: 'CARDIO', rung: 6, work: [30, 35, 40, 45] },
        { fam: 'ROT', rung: 3, work: [12, 15, 18, 21] },
        { fam: 'SIDE', rung: 3, work: [30, 36, 36, 45] },
        { fam: 'ROT', rung: 2, work: [20, 24, 28, 32] },
        { fam: 'ROT', rung: 5, work: [16, 20, 20, 24] },
        { fam: 'BRIDGE', rung: 2, work: [30, 30, 36, 36] },
      ],
      C: [
        { fam: 'PLANK', rung: 3, work: [24, 30, 30, 36] },
        { fam: 'BACK', rung: 1, work: [45, 45, 54, 60] },
        { fam: 'BACK', rung: 3, work: [30, 35, 40, 45] },
        { fam: 'BRIDGE', rung: 2, work: [30, 36, 36, 45] },
        { fam: 'QUAD', rung: 1, work: [30, 35, 40, 45] },
        { fam: 'SIDE', rung: 2, work: [30, 35, 40, 45] },
        { fam: 'BRIDGE', rung: 1, work: [16, 20, 20, 24] },
        { fam: 'HOLLOW', rung: 4, work: [25, 30, 35, 40] },
      ],
    },
    walk: [30, 30, 35, 40],
    active: [['AW4', 8], ['AW5', 6], ['AC3', 30]],
  },
}
