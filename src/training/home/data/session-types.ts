import type { Pattern } from './patterns.ts'

export type SessionType = 'FB-A' | 'FB-B' | 'FB-C' | 'L' | 'U' | 'C' | 'SKL' | 'BAL'
export type GameLetter = 'A' | 'B' | 'C'
export type ScheduleGroup = 'adult' | 'muscle' | 'youth' | 'older'

/** Movement patterns of each type in order; "?" marks those taken only while there is time. */
// biome-ignore format: table
export const TEMPLATES: Record<SessionType, readonly (Pattern | `?${Pattern}`)[]> = {
  'FB-A': ['knee', 'push', 'hinge', 'pull', 'core', 'corer', '?calf', '?cond'],
  'FB-B': ['push', 'knee', 'pull', 'hinge', 'corer', 'core', '?vpush', '?bal'],
  'FB-C': ['knee', 'push', 'hinge', 'pull', 'cond', 'corer', '?agil', '?bal'],
  L: ['knee', 'core', 'hinge', 'corer', 'knee', 'calf', '?hinge', '?bal'],
  U: ['push', 'pull', 'vpush', 'pull', 'tri', 'core', '?corer', '?push'],
  C: ['cond', 'knee', 'push', 'pull', 'cond', 'corer', '?agil', '?hinge'],
  SKL: ['agil', 'bal', 'knee', 'push', 'core', '?cond', '?pull'],
  BAL: ['bal', 'knee', 'bal', 'pull', 'core', '?agil', '?hinge'],
}

export const TYPE_FA: Record<SessionType, string> = {
  'FB-A': 'کل بدن — تأکید پایین‌تنه',
  'FB-B': 'کل بدن — تأکید بالاتنه',
  'FB-C': 'کل بدن — ورزشی و چابکی',
  L: 'پایین‌تنه و مرکز بدن',
  U: 'بالاتنه و مرکز بدن',
  C: 'توان، آمادگی قلبی‌ـ‌تنفسی و چابکی',
  SKL: 'مهارت حرکتی، تعادل و بازی',
  BAL: 'تعادل، قدرت عملکردی و تحرک',
}

/** Which skill block and closing game go with a type. */
// biome-ignore format: table
export const TYPE_GAME: Record<SessionType, GameLetter> = {
  'FB-A': 'A', 'FB-B': 'B', 'FB-C': 'C', L: 'A', U: 'B', C: 'C', SKL: 'C', BAL: 'B',
}

/** Places of the training days in a week, by their number. */
export const WEEK_PATTERN: Record<number, readonly number[]> = {
  2: [0, 3],
  3: [0, 2, 4],
  4: [0, 1, 3, 4],
  5: [0, 1, 2, 4, 5],
  6: [0, 1, 2, 3, 4, 5],
}

/** The types that follow each other, by training days a week. */
// biome-ignore format: table
export const SCHED_TYPES: Record<ScheduleGroup, Record<number, readonly SessionType[]>> = {
  adult: {
    2: ['FB-A', 'FB-B'],
    3: ['FB-A', 'FB-B', 'FB-C'],
    4: ['L', 'U', 'C', 'FB-B'],
    5: ['L', 'U', 'C', 'L', 'U'],
    6: ['L', 'U', 'C', 'L', 'U', 'C'],
  },
  muscle: {
    2: ['FB-A', 'FB-B'],
    3: ['FB-A', 'FB-B', 'FB-C'],
    4: ['L', 'U', 'L', 'U'],
    5: ['L', 'U', 'C', 'L', 'U'],
    6: ['L', 'U', 'C', 'L', 'U', 'C'],
  },
  youth: {
    2: ['FB-A', 'FB-B'],
    3: ['FB-A', 'FB-B', 'FB-C'],
    4: ['FB-A', 'SKL', 'FB-B', 'SKL'],
    5: ['FB-A', 'SKL', 'FB-B', 'SKL', 'FB-C'],
    6: ['FB-A', 'SKL', 'FB-B', 'SKL', 'FB-C', 'SKL'],
  },
  older: {
    2: ['FB-A', 'FB-B'],
    3: ['FB-A', 'FB-B', 'FB-C'],
    4: ['FB-A', 'BAL', 'FB-B', 'BAL'],
    5: ['FB-A', 'BAL', 'FB-B', 'BAL', 'FB-C'],
    6: ['FB-A', 'BAL', 'FB-B', 'BAL', 'FB-C', 'BAL'],
  },
}

/** Minutes that a session is longer or shorter, by training days a week. */
export const DAYS_ADJ: Record<number, number> = { 2: 10, 3: 0, 4: -5, 5: -10, 6: -10 }

/** Factor of the dose by week of the level. */
export const WEEK_FACTOR: Record<number, number> = { 1: 0.9, 2: 1, 3: 1.1, 4: 1.1 }
