import type { LevelKey } from '../../engine/levels.ts'
import type { GoalKey } from './goals.ts'
import type { DayLabel } from './splits.ts'
import type { Role } from './templates.ts'

/** Low and high bound. */
export type Range = readonly [number, number]

/** The tables of doses know the levels by a letter. */
export const LEVEL_LETTER = { beginner: 'B', intermediate: 'I', advanced: 'A' } as const satisfies Record<
  LevelKey,
  string
>
type ByLevel<T> = Readonly<Record<(typeof LEVEL_LETTER)[LevelKey], T>>

interface Repetitions extends Record<Role, ByLevel<Range>> {
  /** Main lifts on heavy, moderate and light days. */
  dup?: Record<DayLabel, Range>
  /** Explosive exercises, whatever the goal. */
  pow?: ByLevel<Range>
}

// biome-ignore format: table
export const REPS: Record<GoalKey, Repetitions> = {
  muscle: {
    main: { B: [8, 12], I: [6, 10], A: [6, 10] },
    sec: { B: [10, 12], I: [8, 12], A: [8, 12] },
    acc: { B: [12, 15], I: [10, 15], A: [10, 20] },
    dup: { H: [5, 8], M: [8, 12], L: [12, 15] },
  },
  strength: {
    main: { B: [6, 8], I: [4, 6], A: [3, 5] },
    sec: { B: [8, 10], I: [6, 8], A: [5, 8] },
    acc: { B: [10, 12], I: [8, 12], A: [8, 12] },
    dup: { H: [3, 5], M: [5, 7], L: [8, 10] },
  },
  fatloss: {
    main: { B: [10, 12], I: [8, 12], A: [8, 12] },
    sec: { B: [12, 15], I: [10, 15], A: [10, 15] },
    acc: { B: [12, 15], I: [12, 15], A: [12, 20] },
    dup: { H: [6, 8], M: [8, 12], L: [12, 15] },
  },
  health: {
    main: { B: [10, 12], I: [8, 12], A: [8, 12] },
    sec: { B: [10, 12], I: [10, 12], A: [8, 12] },
    acc: { B: [12, 15], I: [12, 15], A: [10, 15] },
  },
  endurance: {
    main: { B: [12, 15], I: [15, 20], A: [15, 20] },
    sec: { B: [12, 15], I: [15, 20], A: [15, 25] },
    acc: { B: [15, 20], I: [15, 20], A: [15, 25] },
    dup: { H: [10, 12], M: [15, 20], L: [20, 25] },
  },
  power: {
    main: { B: [6, 8], I: [4, 6], A: [3, 5] },
    sec: { B: [8, 10], I: [6, 8], A: [6, 8] },
    acc: { B: [10, 12], I: [8, 12], A: [8, 12] },
    dup: { H: [3, 5], M: [4, 6], L: [6, 8] },
    pow: { B: [5, 6], I: [3, 5], A: [3, 5] },
  },
}

/** Repetitions in reserve: how many more the person could do at the end of a set. */
// biome-ignore format: table
export const RIR: Record<GoalKey, Record<Role, ByLevel<number>>> = {
  muscle: { main: { B: 3, I: 2, A: 2 }, sec: { B: 2, I: 2, A: 1 }, acc: { B: 2, I: 1, A: 1 } },
  strength: { main: { B: 3, I: 2, A: 2 }, sec: { B: 3, I: 2, A: 2 }, acc: { B: 2, I: 2, A: 2 } },
  fatloss: { main: { B: 3, I: 2, A: 2 }, sec: { B: 2, I: 2, A: 2 }, acc: { B: 2, I: 1, A: 1 } },
  health: { main: { B: 3, I: 3, A: 2 }, sec: { B: 3, I: 2, A: 2 }, acc: { B: 3, I: 2, A: 2 } },
  endurance: { main: { B: 3, I: 2, A: 2 }, sec: { B: 3, I: 2, A: 2 }, acc: { B: 2, I: 2, A: 1 } },
  power: { main: { B: 3, I: 2, A: 2 }, sec: { B: 3, I: 2, A: 2 }, acc: { B: 2, I: 2, A: 2 } },
}

/** Seconds between sets; `pow` for explosive exercises. */
// biome-ignore format: table
export const REST: Record<GoalKey, Record<Role | 'pow', number>> = {
  muscle: { main: 150, sec: 120, acc: 75, pow: 150 },
  strength: { main: 210, sec: 150, acc: 90, pow: 180 },
  fatloss: { main: 90, sec: 75, acc: 60, pow: 120 },
  health: { main: 105, sec: 90, acc: 75, pow: 120 },
  endurance: { main: 60, sec: 45, acc: 30, pow: 120 },
  power: { main: 180, sec: 120, acc: 75, pow: 150 },
}

/** Wanted sets a week of each major muscle. */
// biome-ignore format: table
export const VOLUME: Record<GoalKey, ByLevel<Range>> = {
  muscle: { B: [8, 12], I: [10, 16], A: [12, 20] },
  strength: { B: [6, 10], I: [8, 12], A: [9, 14] },
  fatloss: { B: [6, 10], I: [8, 12], A: [10, 14] },
  health: { B: [4, 8], I: [6, 10], A: [8, 12] },
  endurance: { B: [6, 10], I: [8, 12], A: [10, 14] },
  power: { B: [6, 9], I: [8, 12], A: [9, 14] },
}

export const BASE_SETS: Record<Role, ByLevel<number>> = {
  main: { B: 3, I: 4, A: 4 },
  sec: { B: 3, I: 3, A: 3 },
  acc: { B: 2, I: 3, A: 3 },
}

/** Session lengths to choose from. */
export const MINUTE_OPTIONS = [30, 45, 60, 75, 90]

/** Repetitions until nothing more goes, and the share of the one-repetition maximum that allows them. */
export const RF_ANCHORS: readonly Range[] = [
  [1, 1],
  [4, 0.9],
  [9, 0.8],
  [14, 0.7],
  [19, 0.6],
  [24, 0.5],
  [29, 0.4],
]

/** Warm-up sets before a main lift: per cent of its load, and repetitions. */
export const RAMP: Record<'first' | 'later' | 'test', readonly Range[]> = {
  first: [
    [50, 8],
    [75, 5],
  ],
  later: [
    [40, 10],
    [60, 6],
    [80, 3],
  ],
  test: [
    [50, 8],
    [70, 5],
    [85, 2],
  ],
}

export const WEEK_FA: Record<LevelKey, readonly [string, string, string, string]> = {
  beginner: ['آشنایی و یادگیری فرم صحیح', 'افزایش تدریجی بار', 'افزایش تدریجی بار', 'افزایش تدریجی بار'],
  intermediate: ['تناوب روزانه شدت', 'تناوب روزانه شدت', 'حجم بیشتر', 'کاهش حجم پیش از آزمون'],
  advanced: ['انباشت (حجم زیاد)', 'انباشت (حجم زیاد)', 'تشدید (بار سنگین‌تر)', 'کاهش حجم و اوج‌گیری'],
}
