import { shuffled } from '../../../lib/random.ts'
import type { Side } from '../frame/answer-buttons.ts'

/** The trials of a block, in the order in which they come. */

export interface FlankerTrial {
  congruent: boolean
  direction: Side
}

/** Every kind of trial equally often, in random order. */
export const flankerTrials = (count: number): FlankerTrial[] =>
  shuffled(
    Array.from({ length: count }, (_, i) => ({
      congruent: i % 2 === 0,
      direction: (i >> 1) % 2 === 0 ? 'L' : 'R',
    })),
  )

export type Signal = 'go' | 'nogo'

const longestRun = (list: readonly Signal[]): number =>
  Math.max(
    ...list
      .join(' ')
      .split(/\bgo\b/)
      .map(run => run.split('nogo').length - 1),
  )

/** Begins with a go and never holds too many no-go signals in a row, unless chance refuses 200 times. */
export function goNoGoOrder(nGo: number, nNoGo: number, maxNoGoRun: number): Signal[] {
  const signals = [...Array<Signal>(nGo).fill('go'), ...Array<Signal>(nNoGo).fill('nogo')]
  let order = signals
  for (let tries = 0; tries < 200; tries++) {
    order = shuffled(signals)
    if (order[0] === 'go' && longestRun(order) <= maxNoGoRun) break
  }
  return order
}

export type Rule = 'color' | 'shape'

export interface RuleTrial {
  block: 'pure' | 'mixed'
  rule: Rule
  transition: 'pure' | 'first' | 'switch' | 'repeat'
  color: 'red' | 'blue'
  shape: 'circle' | 'square'
}

const oneOf = <T>(a: T, b: T): T => (Math.random() < 0.5 ? a : b)
const stimulus = () => ({ color: oneOf('red', 'blue'), shape: oneOf('circle', 'square') }) as const

export const pureTrials = (rule: Rule, count: number): RuleTrial[] =>
  Array.from({ length: count }, () => ({ block: 'pure', rule, transition: 'pure', ...stimulus() }))

/** As many changes of the rule as repeats, or one more. */
export function mixedTrials(count: number): RuleTrial[] {
  const steps = Array.from({ length: count - 1 }, (_, i) =>
    i % 2 ? ('repeat' as const) : ('switch' as const),
  )
  let rule: Rule = oneOf('color', 'shape')
  return (['first', ...shuffled(steps)] as const).map(transition => {
    if (transition === 'switch') rule = rule === 'color' ? 'shape' : 'color'
    return { block: 'mixed', rule, transition, ...stimulus() }
  })
}
