// The spoken tasks that go with held positions and slow movements: what there is, who gets which, and the prompts.
import { clamp, persianDigits } from '../../lib/number.ts'
import type { Random } from '../../lib/random.ts'
import { pick, seeded } from './seeded.ts'
import type { LiveStimulus, StimulusFrame } from './stimulus.ts'

export type AgeSet = 'kid' | 'std' | 'older'

export interface DualTask {
  fa: string
  sets: readonly AgeSet[]
  /** Whether the app shows prompts; otherwise the person keeps count alone. */
  live: boolean
  /** The instruction of levels 1, 2 and 3. */
  ins: readonly [string, string, string]
}

export type DualTaskId = 'K1' | 'K2' | 'K3' | 'K4' | 'K5' | 'K6'

// biome-ignore format: one task a line
export const TASKS: Record<DualTaskId, DualTask> = {
  K1: { fa: 'شمارش معکوس', sets: ['std', 'older'], live: false, ins: ['از ۲۰ یکی‌یکی معکوس بشمارید.', 'از ۵۰ سه‌تا سه‌تا معکوس بشمارید.', 'از ۱۰۰ هفت‌تا هفت‌تا معکوس بشمارید.'] },
  K2: { fa: 'نام رنگ را بگویید، نه واژه را', sets: ['std', 'kid'], live: true, ins: ['نام رنگ را با صدای بلند بگویید.', 'رنگ نوشته را بگویید، نه خود واژه را.', 'اگر واژه قاب داشت، واژه را بگویید؛ در غیر این صورت رنگ را.'] },
  K3: { fa: 'یک مورد قبل', sets: ['std', 'older'], live: true, ins: ['عدد نمایش‌داده‌شده را با صدای بلند بگویید.', 'عدد قبلی را بگویید (نه عدد فعلی).', 'عدد دو مورد قبل را بگویید.'] },
  K4: { fa: 'جمع ذهنی', sets: ['std', 'older', 'kid'], live: true, ins: ['دو عدد را جمع کنید و پاسخ را بگویید.', 'دو عدد را جمع کنید و پاسخ را بگویید.', 'اگر زمینه آبی بود جمع، و اگر نارنجی بود تفریق کنید.'] },
  K5: { fa: 'اگر حیوان بود، بگویید «بله»', sets: ['kid', 'std', 'older'], live: true, ins: ['اگر تصویر حیوان بود «بله» بگویید؛ در غیر این صورت سکوت کنید.', 'اگر تصویر حیوان بود «بله» بگویید؛ در غیر این صورت نام آن را بگویید.', 'اگر پرنده بود «بله»، اگر حیوان دیگری بود «نه» بگویید و در سایر موارد سکوت کنید.'] },
  K6: { fa: 'جهت پیکان', sets: ['kid', 'std', 'older'], live: true, ins: ['جهت پیکان را بگویید.', 'جهت مخالف پیکان را بگویید.', 'پیکان سبز: همان جهت؛ پیکان قرمز: جهت مخالف.'] },
}

/** The tasks for an age set, in the order of the table. */
export const tasksFor = (ageSet: AgeSet): DualTaskId[] =>
  (Object.keys(TASKS) as DualTaskId[]).filter(id => TASKS[id].sets.includes(ageSet))

export interface TaskPlace {
  day: number
  /** Index of the programme's level, from 0. */
  level: number
  cycle: number
  week: number
  /** Place of the item in its block, from 0. */
  index: number
  /** How far the person's answers have moved the tasks up or down. */
  offset: number
  /** Highest level for the person's age. */
  most: number
}

/** The task of one item. It changes from item to item and from day to day. */
export function chooseTask(
  list: readonly DualTaskId[],
  { day, level, cycle, week, index, offset, most }: TaskPlace,
): { id: DualTaskId; level: number } {
  const turn = 7 * day + 31 * level + 53 * (cycle - 1) + index
  return { id: list[turn % list.length]!, level: clamp(week - 1 + level + offset, 1, most) }
}

/** What a task adds to the exercise that it goes with. */
export interface TaskFields {
  challenge: DualTaskId
  chName: string
  chLevel: number
  instruction: string
  /** Whether prompts are shown; otherwise the person keeps count alone. */
  stim: 'live' | null
  /** Milliseconds from prompt to prompt. */
  pace: number
}

/** The fields of a chosen task. `counted`: one answer goes with each repetition. */
export function taskFields(
  { id, level }: ReturnType<typeof chooseTask>,
  counted: boolean,
  pace: number,
): TaskFields {
  const { fa, ins, live } = TASKS[id]
  return {
    challenge: id,
    chName: fa,
    chLevel: level,
    instruction: ins[level - 1]! + (counted ? ' هر پاسخ معادل یک تکرار است.' : ''),
    stim: live ? 'live' : null,
    pace,
  }
}

const INK = '#1F2A44'
const PAPER = '#fff'
const RED = '#E5484D'
const GREEN = '#2E9E5B'
const COLOURS = [
  { name: 'قرمز', ink: '#E5484D' },
  { name: 'آبی', ink: '#1E63D6' },
  { name: 'سبز', ink: '#2E9E5B' },
  { name: 'زرد', ink: '#E8A400' },
]
const BIRDS = ['کبوتر', 'عقاب', 'گنجشک']
const THINGS = ['میز', 'توپ', 'کتاب', 'ماشین', 'کفش', 'سیب']
const ARROWS = ['↑', '↓', '→', '←']
const SAY_WHICH = ['بگویید: همین', 'بگویید: قبلی', 'بگویید: دو مورد قبل']

/** Makes the next prompt. The order of its draws is fixed: the same seed shows the same prompts. */
type Prompter = (random: Random, level: number, pace: number, shown: number[]) => StimulusFrame

const colourWord: Prompter = (random, level, pace) => {
  const word = pick(random, COLOURS)
  const ink =
    level === 1
      ? word
      : pick(
          random,
          COLOURS.filter(colour => colour !== word),
        )
  const frame = level === 3 && random() < 0.4
  return { text: word.name, color: ink.ink, bg: PAPER, big: false, frame, ms: pace }
}

const digitsBack: Prompter = (random, level, pace, shown) => {
  let digit: number
  do digit = 1 + Math.floor(random() * 9)
  while (digit === shown.at(-1))
  shown.push(digit)
  const sub = shown.length < level ? 'آماده…' : SAY_WHICH[level - 1]!
  return { text: persianDigits(digit), sub, color: INK, bg: PAPER, big: true, ms: pace + 300 }
}

/** Least value and number of values of the two numbers, by level. A difference always stays above 0. */
const SUMS = [
  [1, 5, 1, 4],
  [2, 8, 2, 8],
  [6, 9, 1, 5],
] as const

const sum: Prompter = (random, level, pace) => {
  const [leastA, countA, leastB, countB] = SUMS[level - 1]!
  const a = leastA + Math.floor(random() * countA)
  const b = leastB + Math.floor(random() * countB)
  const minus = level === 3 && random() < 0.5
  return {
    text: persianDigits(`${a}  ${b}`),
    sub: minus ? 'تفریق' : 'جمع',
    color: level < 3 ? INK : PAPER,
    bg: level < 3 ? PAPER : minus ? '#F07C1B' : '#1E63D6',
    big: true,
    ms: pace + 600,
  }
}

const arrow: Prompter = (random, level, pace) => {
  const text = pick(random, ARROWS)
  const color = level < 3 ? INK : random() < 0.5 ? RED : GREEN
  return { text, color, bg: PAPER, big: true, ms: pace }
}

/**
 * Prompts for a task. The list of animals belongs to the programme, since another list would change every stream
 * that draws from it.
 */
export function taskStream(animals: readonly string[]) {
  const animalOrNot: Prompter = (random, level, pace) => {
    const draw = random()
    const list =
      level < 3 ? (draw < 0.5 ? animals : THINGS) : draw < 0.33 ? BIRDS : draw < 0.66 ? animals : THINGS
    return { text: pick(random, list), color: INK, bg: PAPER, big: false, ms: pace }
  }
  const prompters: Record<string, Prompter> = {
    K2: colourWord,
    K3: digitsBack,
    K4: sum,
    K5: animalOrNot,
    K6: arrow,
  }
  return function createStimulus(
    id: string,
    level?: number,
    seed?: number,
    { paceMs = 2000 }: { paceMs?: number } = {},
  ): LiveStimulus | null {
    const prompter = Object.hasOwn(prompters, id) ? prompters[id] : undefined
    if (!prompter) return null
    const random = seeded(seed || 1)
    const step = clamp(level || 1, 1, 3)
    const shown: number[] = []
    return { kind: 'live', next: () => prompter(random, step, paceMs, shown) }
  }
}
