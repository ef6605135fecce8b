// What the app shows and says for a challenge: a sequence to remember before the set, or prompts during it.
// The order of the draws is fixed: the same seed gives the same prompts.
import { persianDigits, round } from '../../../lib/number.ts'
import type { Random } from '../../../lib/random.ts'
import { pick, seeded } from '../../engine/seeded.ts'
import type { LiveStimulus, StimulusFrame } from '../../engine/stimulus.ts'
import type { ChallengeId } from '../data/challenges.ts'

export interface MemorySequence {
  kind: 'pre'
  sequence: string[]
  text: string
  sub?: string
  showMs: number
}

const INK = '#1F2A44'
const PAPER = '#fff'

interface Colour {
  name: string
  hex: string
}

const RED: Colour = { name: 'قرمز', hex: '#E53935' }
const BLUE: Colour = { name: 'آبی', hex: '#1E63D6' }
const GREEN: Colour = { name: 'سبز', hex: '#2E9E5B' }
const YELLOW: Colour = { name: 'زرد', hex: '#F2B705' }
const PURPLE: Colour = { name: 'بنفش', hex: '#7B3FB8' }
const ORANGE: Colour = { name: 'نارنجی', hex: '#F07C1B' }
const COLOURS = [RED, BLUE, GREEN, YELLOW, PURPLE, ORANGE]

interface Direction {
  name: string
  arrow: string
}

const FORWARD: Direction = { name: 'جلو', arrow: '↑' }
const BACK: Direction = { name: 'عقب', arrow: '↓' }
const RIGHT: Direction = { name: 'راست', arrow: '→' }
const LEFT: Direction = { name: 'چپ', arrow: '←' }
const DIRECTIONS = [FORWARD, BACK, RIGHT, LEFT]

const OPPOSITES = [
  ['بالا', 'پایین'],
  ['روز', 'شب'],
  ['گرم', 'سرد'],
  ['بزرگ', 'کوچک'],
  ['باز', 'بسته'],
  ['تند', 'آهسته'],
  ['پر', 'خالی'],
  ['جلو', 'عقب'],
]

/** Words of three, four and five letters. */
const WORDS = [
  ['توپ', 'سیب', 'میز', 'کیف', 'ماه', 'شیر', 'دست', 'برف', 'نان', 'گرگ'],
  ['کتاب', 'ورزش', 'مداد', 'دفتر', 'درخت', 'قاشق', 'بالش'],
  ['پرنده', 'ستاره', 'باران', 'مدرسه', 'گنجشک', 'زرافه'],
]

const ACTIONS = ['دست‌ها بالا', 'اسکوات', 'دست به زانو', 'یک دور چرخش', 'لمس پنجه‌های پا', 'دست‌زدن بالای سر']

const ANIMALS_AND_FRUITS = ['گربه', 'سیب', 'اسب', 'موز', 'شیر', 'انار', 'هلو', 'خرس', 'گیلاس']
const DIGITS = Array.from({ length: 9 }, (_, i) => persianDigits(i + 1))

const MOVES: [Colour, string][] = [
  [RED, 'اسکوات'],
  [BLUE, 'دست‌ها بالا'],
  [GREEN, 'گام به راست'],
  [YELLOW, 'گام به چپ'],
]

interface Stream {
  random: Random
  /** 1, 2 or 3. */
  level: number
  /** Milliseconds of one repetition, long enough to read and answer. */
  pace: number
  /** Seconds of one repetition. */
  tpr: number
}

/** The value for a level, from a list for levels 1, 2 and 3. */
const at = <T>(level: number, ...values: [T, T, T]): T => values[level - 1]!

const between = (random: Random, low: number, high: number): number => round(low + random() * (high - low))

/** Picks from a list, never the same entry twice in a row. */
function changing<T>(random: Random): (list: readonly T[]) => T {
  let last: T | undefined
  return list => {
    let next = pick(random, list)
    while (next === last) next = pick(random, list)
    last = next
    return next
  }
}

/** Makes the frames of a stream; what is set up before the first frame stays for all of them. */
type Prompter = (stream: Stream) => () => StimulusFrame

const spellBackwards: Prompter = ({ random, level, tpr }) => {
  const next = changing<string>(random)
  return () => {
    const word = next(WORDS[level - 1]!)
    const then = { text: 'اکنون به‌ترتیب معکوس هجی کنید.', ms: round(word.length * tpr * 1000) }
    return { text: word, subject: 'هجی معکوس', sub: 'به خاطر بسپارید…', ms: 2500, then }
  }
}

const trafficLight: Prompter =
  ({ random, level }) =>
  () => {
    if (level === 3 && random() < 0.18)
      return {
        text: 'برعکس',
        bg: PURPLE.hex,
        color: PAPER,
        speak: 'برعکس',
        ms: between(random, 1800, 2600),
      }
    const x = random()
    const colour = level > 1 && x < 0.15 ? YELLOW : x < at(level, 0.3, 0.4, 0.4) ? RED : GREEN
    const { name, hex } = colour
    const color = colour === YELLOW ? INK : PAPER
    return { text: name, bg: hex, color, speak: name, ms: between(random, 1500, 3000) }
  }

const colourWords: Prompter =
  ({ random, level, pace }) =>
  () => {
    const word = pick(random, COLOURS)
    let ink = word
    if (random() < at(level, 0.25, 0.5, 0.5)) while (ink === word) ink = pick(random, COLOURS)
    const frame = level === 3 && random() < 0.5
    return { text: word.name, color: ink.hex, bg: PAPER, ...(frame && { frame }), ms: pace }
  }

const arrows: Prompter =
  ({ random, level }) =>
  () => {
    if (level === 3 && random() < 0.15)
      return { text: '⏸', color: INK, bg: PAPER, ms: between(random, 1500, 2200) }
    const opposite = level > 1 && random() < 0.3
    const { arrow } = pick(random, [RIGHT, LEFT, FORWARD, BACK])
    const color = opposite ? RED.hex : INK
    return { text: arrow, color, bg: PAPER, big: true, ms: between(random, 1800, 2800) }
  }

const opposites: Prompter =
  ({ random, level, pace }) =>
  () => {
    const pair = pick(random, level === 1 ? OPPOSITES.slice(0, 4) : OPPOSITES)
    const word = pick(random, pair)
    const text = level === 3 && random() < 0.35 ? `${word} ${word}` : word
    return { text, speak: text, subject: 'بیان متضاد', color: INK, bg: PAPER, ms: pace }
  }

const coachSays: Prompter =
  ({ random, level }) =>
  () => {
    const action = pick(random, level === 1 ? ACTIONS.slice(0, 4) : ACTIONS)
    const said = random() < at(level, 0.65, 0.55, 0.55)
    const denied = said && level === 3 && random() < 0.2
    const text = denied ? `مربی نمی‌گوید: ${action}` : said ? `مربی می‌گوید: ${action}` : `${action}!`
    const [low, high] = at(level, [3500, 4500], [3000, 4000], [2200, 3200])
    return { text, speak: text, color: INK, bg: PAPER, ms: between(random, low!, high!) }
  }

const ONE_BACK = 'بگویید: قبلی'
const TWO_BACK = 'بگویید: دو مورد قبل'
const START = 'بگویید «شروع»'

const itemsBack: Prompter = ({ random, level, pace }) => {
  const next = changing<string>(random)
  const back = at(level, 1, 1, 2)
  let shown = 0
  return () => {
    const text = next(level === 2 ? ANIMALS_AND_FRUITS : DIGITS)
    const sub = ++shown <= back ? START : back === 1 ? ONE_BACK : TWO_BACK
    return { text, sub, speak: text, color: INK, bg: PAPER, ms: pace }
  }
}

const ruleSwitch: Prompter = ({ random, level, pace }) => {
  const cues: [Colour, string][] = [
    [BLUE, 'زوج یا فرد؟'],
    [ORANGE, 'کوچک‌تر یا بزرگ‌تر از ۵؟'],
  ]
  let cue = random() < 0.5 ? 0 : 1
  let shown = 0
  return () => {
    if (shown && (level === 1 ? shown % 4 === 0 : random() < at(level, 0, 0.33, 0.5))) cue = 1 - cue
    shown++
    let digit = 5
    while (digit === 5) digit = 1 + Math.floor(random() * 9)
    const [{ name, hex }, sub] = cues[cue]!
    const text = persianDigits(digit)
    return { text, sub, bg: hex, color: PAPER, big: true, speak: `${name}، ${text}`, ms: pace }
  }
}

const colourMoves: Prompter =
  ({ random, level }) =>
  () => {
    const [colour, sub] = pick(random, MOVES.slice(0, level + 1))
    const ms = level === 3 ? between(random, 1800, 2600) : between(random, 2600, 3600)
    const color = colour === YELLOW ? INK : PAPER
    return { text: colour.name, sub, bg: colour.hex, color, speak: colour.name, ms }
  }

const decideAndStep: Prompter = ({ random, level }) => {
  const [start, end] = at(level, [2800, 2000], [2600, 1600], [2400, 1300])
  let shown = 0
  return () => {
    const ms = round(start! - (start! - end!) * Math.min(1, ++shown / 20))
    const { arrow, name } = pick(random, [RIGHT, LEFT, FORWARD, BACK])
    const x = random()
    const colour = level === 3 && x < 0.15 ? BLUE : x < at(level, 0.35, 0.35, 0.45) ? RED : GREEN
    return {
      text: arrow,
      sub: colour.name,
      bg: colour.hex,
      color: PAPER,
      big: true,
      speak: `${colour.name}، ${name}`,
      ms,
    }
  }
}

const directionsBack: Prompter = ({ random, level, pace }) => {
  const next = changing<Direction>(random)
  const back = at(level, 1, 2, 2)
  let shown = 0
  return () => {
    const { arrow, name } = next(DIRECTIONS)
    const say = ++shown <= back ? START : at(level, ONE_BACK, TWO_BACK, 'متضاد دو مورد قبل')
    return { text: arrow, sub: `${name} — ${say}`, speak: name, color: INK, bg: PAPER, big: true, ms: pace }
  }
}

const quickSums: Prompter =
  ({ random, level, pace }) =>
  () => {
    const number = () => at(level, 1, 1, 2) + Math.floor(random() * at(level, 5, 9, 5))
    const [a, b] = [number(), number()].map(persianDigits)
    const times = level === 3 && random() < 0.5
    const colour = level === 3 ? (times ? ORANGE : BLUE) : null
    return {
      text: `${a}  ${b}`,
      sub: times ? 'ضرب' : 'جمع',
      bg: colour?.hex ?? PAPER,
      color: colour ? PAPER : INK,
      big: true,
      speak: `${colour ? `${colour.name}، ` : ''}${a} و ${b}`,
      ms: pace,
    }
  }

const LIVE: Partial<Record<ChallengeId, Prompter>> = {
  C12: spellBackwards,
  C13: trafficLight,
  C14: colourWords,
  C15: arrows,
  C16: opposites,
  C22: coachSays,
  C23: itemsBack,
  C24: ruleSwitch,
  C26: colourMoves,
  C28: decideAndStep,
  C30: directionsBack,
  C31: quickSums,
}

function colourOrDigitSequence({ random, level }: Stream): MemorySequence {
  const item = () => (level === 1 ? pick(random, COLOURS).name : pick(random, DIGITS))
  const sequence = Array.from({ length: level + 2 }, item)
  return { kind: 'pre', sequence, text: sequence.join(' ، '), showMs: 1500 * sequence.length }
}

function movementSequence({ random, level }: Stream): MemorySequence {
  const next = changing<Direction>(random)
  const steps = Array.from({ length: level + 2 }, () => next(DIRECTIONS))
  const sequence = steps.map(({ name }) => name)
  const text = steps.map(({ arrow }) => arrow).join('  ')
  return { kind: 'pre', sequence, text, sub: sequence.join('، '), showMs: 1500 * sequence.length }
}

export function createStimulus(
  chId: ChallengeId,
  level: number,
  seed?: number,
  tprSec?: number,
): LiveStimulus | MemorySequence | null {
  const tpr = tprSec || 3
  const stream = { random: seeded(seed || 1), level, pace: round(Math.max(2200, tpr * 1000)), tpr }
  if (chId === 'C10') return colourOrDigitSequence(stream)
  if (chId === 'C27') return movementSequence(stream)
  const prompter = LIVE[chId]
  return prompter ? { kind: 'live', next: prompter(stream) } : null
}
