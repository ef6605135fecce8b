import { LEVEL_ORDER, type LevelKey } from '../../engine/levels.ts'
import type { ChallengeId, Three } from './challenges.ts'
import type { ExerciseId } from './exercises.ts'
import { CURRICULUM, NEW_EXERCISES, POOLS } from './level-pools.ts'
import type { Pattern } from './patterns.ts'
import type { GameLetter } from './session-types.ts'

/** What fills the blanks of an instruction. */
export type Params = Record<string, string>

/** An exercise that a table places, with its dose and challenge. Without a dose a stretch takes the person's own. */
export interface PlacedItem {
  ex: ExerciseId
  dose?: number
  ch?: ChallengeId | null
  level?: number
  params?: Params
  /** Takes the place of the item's instruction. */
  say?: string
}

export interface Phase {
  id: 1 | 2 | 3
  days: readonly [number, number]
  fa: string
}

export interface LevelTables {
  PHASES: readonly Phase[]
  /** Seconds and challenge level of the closing game, by phase. */
  GAME_SEC: Three<number>
  GAME_LEVEL: Three<number>
  GAME_LEVEL_BY_TYPE?: Partial<Record<GameLetter, number>>
  /** Seconds of rest after each item of the skill block. */
  SKILL_REST: number
  FINISHER: readonly ExerciseId[]
  /** Work and rest of a timed circuit, in seconds. */
  INTERVAL: readonly [number, number]
  /** Challenge level by phase. */
  LEVEL_BASE: Three<number>
  /** How many answers are asked for again at the end. */
  RECALL_K: number
  TEST_DAYS: readonly [number, number]
  GAMES: Record<GameLetter, { ex: ExerciseId; ch: ChallengeId }>
  /** Jumps have no challenge. */
  SKILL: Record<GameLetter, readonly { ex: ExerciseId; ch: ChallengeId | null }[]>
  INTRO: readonly PlacedItem[]
  REST_PLAN: Three<readonly PlacedItem[]>
  WARMUP: Three<readonly PlacedItem[]>
  COOLDOWN: readonly PlacedItem[]
  POOLS: Record<Pattern, readonly ExerciseId[]>
  CURRICULUM: readonly (readonly [ChallengeId, number])[]
  ALLOWED_EX: readonly ExerciseId[]
  ALLOWED_CH: readonly ChallengeId[]
}

const phases = (...names: [string, string, string]): Phase[] => [
  { id: 1, days: [1, 10], fa: names[0] },
  { id: 2, days: [11, 20], fa: names[1] },
  { id: 3, days: [21, 30], fa: names[2] },
]

/** What a level has together with all levels before it. */
const upTo = <T>(index: number, lists: Record<LevelKey, readonly T[]>): T[] =>
  LEVEL_ORDER.slice(0, index + 1).flatMap(level => lists[level])

/** Counting twists on the cross-touch of the warm-up. */
const TWISTS = {
  a: 'همراه با حرکت بلند بشمارید و پس از هر پنج عدد یک بار دست بزنید.',
  b: 'با هر زانویی که بالا می‌آید، نام همان طرف را بگویید: «راست»، «چپ».',
  c: 'نام طرف مخالف را بگویید: با زانوی راست «چپ» و با زانوی چپ «راست».',
  d: 'به‌نوبت «زوج» و «فرد» بگویید و هر بار عددی مناسب آن: «زوج، ۸»، «فرد، ۳».',
  e: 'پس از هر سه تکرار، آرنج و زانوی یک طرف را به هم نزدیک کنید؛ سپس به حالت ضربدری برگردید.',
}

// biome-ignore format: one row a line
export const LEVELS: Record<LevelKey, LevelTables> = {
  beginner: {
    PHASES: phases('آشنایی', 'تقویت', 'ترکیب'),
    GAME_SEC: { 1: 60, 2: 75, 3: 90 },
    GAME_LEVEL: { 1: 1, 2: 2, 3: 3 },
    SKILL_REST: 30,
    FINISHER: ['M15', 'M14', 'M16'],
    INTERVAL: [25, 35],
    LEVEL_BASE: { 1: 1, 2: 2, 3: 3 },
    RECALL_K: 3,
    TEST_DAYS: [1, 30],
    GAMES: {
      A: { ex: 'M15L', ch: 'C13' },
      B: { ex: 'M25', ch: 'C22' },
      C: { ex: 'M24', ch: 'C15' },
    },
    SKILL: {
      A: [{ ex: 'M24', ch: 'C15' }],
      B: [{ ex: 'M25', ch: 'C22' }],
      C: [{ ex: 'M18', ch: null }],
    },
    INTRO: [
      { ex: 'M01', dose: 8, ch: 'C06', level: 1, params: { cat: 'میوه' } },
      { ex: 'M02', dose: 8, ch: 'C01', level: 1 },
      { ex: 'M10', dose: 15, ch: 'C18', level: 1, params: { topic: 'غذای موردعلاقه شما' } },
    ],
    REST_PLAN: {
      1: [{ ex: 'M22', dose: 10, ch: 'C11', level: 1 }, { ex: 'M19', dose: 20, ch: 'C06', level: 1, params: { cat: 'میوه' } }, { ex: 'CD4', dose: 60 }],
      2: [{ ex: 'M22', dose: 10, ch: 'C11', level: 2 }, { ex: 'M19', dose: 25, ch: 'C21', level: 1 }, { ex: 'CD4', dose: 60 }],
      3: [{ ex: 'M22', dose: 10, ch: 'C11', level: 3 }, { ex: 'M19', dose: 30, ch: 'C06', level: 2, params: { cat: 'شهر ایران' } }, { ex: 'CD4', dose: 60 }],
    },
    WARMUP: {
      1: [{ ex: 'W1', dose: 40 }, { ex: 'W2', dose: 30 }, { ex: 'W3', dose: 30, say: TWISTS.a }, { ex: 'W5', dose: 20 }, { ex: 'W4', dose: 8 }],
      2: [{ ex: 'W1', dose: 40 }, { ex: 'W3', dose: 30, say: TWISTS.b }, { ex: 'W6', dose: 8 }, { ex: 'W7', dose: 4 }, { ex: 'W4', dose: 8 }],
      3: [{ ex: 'W3', dose: 40, say: TWISTS.c }, { ex: 'W6', dose: 10 }, { ex: 'W7', dose: 5 }, { ex: 'W8', dose: 30 }, { ex: 'W4', dose: 10 }],
    },
    COOLDOWN: [{ ex: 'CD1' }, { ex: 'CD2' }, { ex: 'CD3', dose: 5 }, { ex: 'CD4', dose: 40 }],
    POOLS: POOLS.beginner,
    CURRICULUM: CURRICULUM.beginner,
    ALLOWED_EX: upTo(0, NEW_EXERCISES),
    ALLOWED_CH: upTo(0, CURRICULUM).map(([id]) => id),
  },
  intermediate: {
    PHASES: phases('تثبیت', 'افزایش', 'اوج'),
    GAME_SEC: { 1: 90, 2: 105, 3: 120 },
    GAME_LEVEL: { 1: 1, 2: 2, 3: 3 },
    SKILL_REST: 40,
    FINISHER: ['M37', 'M16', 'M15', 'M34'],
    INTERVAL: [30, 30],
    LEVEL_BASE: { 1: 2, 2: 3, 3: 3 },
    RECALL_K: 4,
    TEST_DAYS: [1, 30],
    GAMES: {
      A: { ex: 'M25', ch: 'C26' },
      B: { ex: 'M25', ch: 'C22' },
      C: { ex: 'M24', ch: 'C27' },
    },
    SKILL: {
      A: [{ ex: 'M35', ch: 'C19' }, { ex: 'M24', ch: 'C27' }],
      B: [{ ex: 'M24', ch: 'C27' }, { ex: 'M36', ch: 'C13' }],
      C: [{ ex: 'M31', ch: null }, { ex: 'M35', ch: null }],
    },
    INTRO: [
      { ex: 'M26', dose: 5, ch: 'C06', level: 1, params: { cat: 'میوه' } },
      { ex: 'M28', dose: 5, ch: 'C01', level: 1 },
      { ex: 'M35', dose: 6, ch: 'C04', level: 1 },
    ],
    REST_PLAN: {
      1: [{ ex: 'M22', dose: 12, ch: 'C23', level: 1 }, { ex: 'M36', dose: 25, ch: 'C21', level: 2 }, { ex: 'CD4', dose: 60 }],
      2: [{ ex: 'M22', dose: 12, ch: 'C23', level: 2 }, { ex: 'M36', dose: 30, ch: 'C06', level: 2, params: { cat: 'شهر ایران' } }, { ex: 'CD4', dose: 60 }],
      3: [{ ex: 'M22', dose: 12, ch: 'C23', level: 3 }, { ex: 'M36', dose: 35, ch: 'C21', level: 3 }, { ex: 'CD4', dose: 60 }],
    },
    WARMUP: {
      1: [{ ex: 'W1', dose: 40 }, { ex: 'W3', dose: 40, say: TWISTS.c }, { ex: 'W6', dose: 10 }, { ex: 'W7', dose: 5 }, { ex: 'W8', dose: 30 }, { ex: 'W4', dose: 10 }],
      2: [{ ex: 'W1', dose: 40 }, { ex: 'W3', dose: 40, say: TWISTS.d }, { ex: 'W6', dose: 10 }, { ex: 'W7', dose: 5 }, { ex: 'M35', dose: 5 }, { ex: 'W4', dose: 10 }],
      3: [{ ex: 'W1', dose: 40 }, { ex: 'W3', dose: 45, say: TWISTS.e }, { ex: 'W6', dose: 12 }, { ex: 'W7', dose: 6 }, { ex: 'M35', dose: 6 }, { ex: 'W4', dose: 10 }],
    },
    COOLDOWN: [{ ex: 'CD1' }, { ex: 'CD2' }, { ex: 'CD3', dose: 6 }, { ex: 'CD4', dose: 60 }],
    POOLS: POOLS.intermediate,
    CURRICULUM: CURRICULUM.intermediate,
    ALLOWED_EX: upTo(1, NEW_EXERCISES),
    ALLOWED_CH: upTo(1, CURRICULUM).map(([id]) => id),
  },
  advanced: {
    PHASES: phases('قدرت و فرود', 'توان و واکنش', 'اوج'),
    GAME_SEC: { 1: 120, 2: 135, 3: 150 },
    GAME_LEVEL: { 1: 1, 2: 2, 3: 3 },
    GAME_LEVEL_BY_TYPE: { B: 3, C: 3 },
    SKILL_REST: 45,
    FINISHER: ['M59', 'M37', 'M16', 'M34'],
    INTERVAL: [40, 20],
    LEVEL_BASE: { 1: 3, 2: 3, 3: 3 },
    RECALL_K: 5,
    TEST_DAYS: [1, 30],
    GAMES: {
      A: { ex: 'M52', ch: 'C28' },
      B: { ex: 'M25', ch: 'C26' },
      C: { ex: 'M24', ch: 'C27' },
    },
    SKILL: {
      A: [{ ex: 'M35', ch: 'C24' }, { ex: 'M52', ch: 'C28' }],
      B: [{ ex: 'M52', ch: 'C15' }, { ex: 'M24', ch: 'C27' }],
      C: [{ ex: 'M40', ch: null }, { ex: 'M41', ch: null }, { ex: 'M42', ch: null }],
    },
    INTRO: [
      { ex: 'M44', dose: 4, ch: 'C06', level: 1, params: { cat: 'میوه' } },
      { ex: 'M45', dose: 4, ch: 'C01', level: 1 },
      { ex: 'M40', dose: 4 },
    ],
    REST_PLAN: {
      1: [{ ex: 'M22', dose: 12, ch: 'C30', level: 1 }, { ex: 'M50', dose: 25, ch: 'C21', level: 2 }, { ex: 'CD4', dose: 60 }],
      2: [{ ex: 'M22', dose: 12, ch: 'C30', level: 2 }, { ex: 'M50', dose: 30, ch: 'C06', level: 2, params: { cat: 'شهر ایران' } }, { ex: 'CD4', dose: 60 }],
      3: [{ ex: 'M22', dose: 12, ch: 'C30', level: 3 }, { ex: 'M50', dose: 35, ch: 'C21', level: 3 }, { ex: 'CD4', dose: 60 }],
    },
    WARMUP: {
      1: [{ ex: 'W1', dose: 40 }, { ex: 'W3', dose: 40, say: TWISTS.c }, { ex: 'W6', dose: 10 }, { ex: 'W7', dose: 5 }, { ex: 'W8', dose: 30 }, { ex: 'M35', dose: 5 }, { ex: 'W4', dose: 10 }],
      2: [{ ex: 'W1', dose: 40 }, { ex: 'W3', dose: 45, say: TWISTS.e }, { ex: 'W6', dose: 12 }, { ex: 'W7', dose: 6 }, { ex: 'W8', dose: 30 }, { ex: 'M35', dose: 6 }, { ex: 'W4', dose: 10 }],
      3: [{ ex: 'W1', dose: 40 }, { ex: 'W3', dose: 45, say: TWISTS.d }, { ex: 'W6', dose: 12 }, { ex: 'W7', dose: 6 }, { ex: 'W8', dose: 30 }, { ex: 'M35', dose: 6 }, { ex: 'W4', dose: 10 }],
    },
    COOLDOWN: [{ ex: 'CD1' }, { ex: 'CD2' }, { ex: 'CD3', dose: 6 }, { ex: 'CD4', dose: 60 }],
    POOLS: POOLS.advanced,
    CURRICULUM: CURRICULUM.advanced,
    ALLOWED_EX: upTo(2, NEW_EXERCISES),
    ALLOWED_CH: upTo(2, CURRICULUM).map(([id]) => id),
  },
}

/** The warm-up from 65 on, by phase. */
// biome-ignore format: one row a line
export const WARMUP_OLDER: Three<readonly PlacedItem[]> = {
  1: [{ ex: 'W1', dose: 60 }, { ex: 'W2', dose: 30 }, { ex: 'W5', dose: 30 }, { ex: 'W4', dose: 8 }, { ex: 'W6', dose: 8 }],
  2: [{ ex: 'W1', dose: 60 }, { ex: 'W2', dose: 30 }, { ex: 'W3', dose: 30, say: TWISTS.b }, { ex: 'W4', dose: 10 }, { ex: 'W6', dose: 8 }],
  3: [{ ex: 'W1', dose: 60 }, { ex: 'W3', dose: 40, say: TWISTS.c }, { ex: 'W5', dose: 30 }, { ex: 'W4', dose: 10 }, { ex: 'W6', dose: 10 }],
}
