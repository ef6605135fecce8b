import { type Random, shuffled } from '../../lib/random.ts'

const COLORS = ['red', 'green', 'yellow', 'blue'] as const
const SHAPES = ['triangle', 'star', 'cross', 'circle'] as const
const NUMBERS = [1, 2, 3, 4] as const
const RULES = ['color', 'shape', 'number'] as const

export interface SortCard {
  color: (typeof COLORS)[number]
  shape: (typeof SHAPES)[number]
  number: (typeof NUMBERS)[number]
}
export type SortRule = (typeof RULES)[number]

/** The cards above the four piles; no two of them share anything. */
export const BCST_KEYS: readonly SortCard[] = COLORS.map((color, i) => ({
  color,
  shape: SHAPES[i]!,
  number: NUMBERS[i]!,
}))

export const bcstMatch = (card: SortCard, pile: number, rule: SortRule): boolean =>
  BCST_KEYS[pile]?.[rule] === card[rule]

/** The order of the rules: each three times, never twice in a row. */
export function bcstRules(random: Random = Math.random): SortRule[] {
  const blocks = RULES.flatMap(rule => [rule, rule, rule])
  for (let tries = 0; tries < 1000; tries++) {
    const order = shuffled(blocks, random)
    if (order.every((rule, i) => rule !== order[i - 1])) return order
  }
  return [...RULES, ...RULES, ...RULES]
}

/** The shuffled deck: every combination of colour, shape and number twice. */
export function bcstDeck(random: Random = Math.random): SortCard[] {
  const run = () =>
    COLORS.flatMap(color => SHAPES.flatMap(shape => NUMBERS.map(number => ({ color, shape, number }))))
  return shuffled([...run(), ...run()], random)
}
