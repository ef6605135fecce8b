import { expect, test } from 'vitest'
import { normalCdf } from '../../lib/normal.ts'
import { motThreshold } from './game-tests.ts'
import { dprimeLoglinear, geomean, invNorm, mean, median, quantile, rounded, sd } from './statistics.ts'

// biome-ignore format: table
const CASES: [what: string, number | null, expected: number | null][] = [
  ['mean without gaps', mean([2, null, 4]), 3],
  ['mean of nothing', mean([undefined, Number.NaN, '3']), null],
  ['sd', sd([2, 4]), Math.SQRT2],
  ['sd of one', sd([5]), null],
  ['quantile', quantile([4, 1, 3, 2], 0.25), 1.75],
  ['median', median([4, 1, 3, 2]), 2.5],
  ['median of nothing', median([]), null],
  ['geomean of the positive', geomean([0, 4, 16]), 8],
  ['geomean of none', geomean([0, -1]), null],
  ['rounding halves up', rounded(2.5), 3],
  ['rounding negative halves up', rounded(-2.5), -2],
  ['inverse normal, middle', invNorm(0.5), 0],
  ['inverse normal, centre', invNorm(0.975), 1.959964],
  ['inverse normal, lower tail', invNorm(0.01), -2.326348],
  ['inverse normal, upper tail', invNorm(0.99), 2.326348],
  ['normal', normalCdf(1.959964), 0.975],
  ['normal, negative', normalCdf(-1), 0.158655],
  ['hit rate', dprimeLoglinear(20, 2, 2, 6).hit_rate_adj, 0.891304],
  ['false-alarm rate', dprimeLoglinear(20, 2, 2, 6).fa_rate_adj, 0.277778],
  ['threshold from turns', motThreshold([0.3, 0.375, 0.469, 0.375, 0.469, 0.375, 0.3].map(speed => ({ speed }))).threshold, Math.sqrt(0.375 * 0.469)],
  ['threshold from the last', motThreshold([9, 1, 2, 4, 8].map((speed, i) => ({ speed, practice: i === 0 }))).threshold, Math.sqrt(8)],
  ['threshold, speed held at a limit', motThreshold([1, 2, 2, 1, 2, 1].map(speed => ({ speed }))).reversals, 2],
]
test.each(CASES)('%s', (_, value, expected) => {
  if (expected === null) expect(value).toBeNull()
  else expect(value).toBeCloseTo(expected, 6)
})

test('the inverse normal is undefined at both ends', () => {
  expect([0, 1, -1, Number.NaN].map(invNorm)).toEqual([Number.NaN, Number.NaN, Number.NaN, Number.NaN])
})
