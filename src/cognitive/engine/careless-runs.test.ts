import { expect, test } from 'vitest'
import { mulberry32 } from '../../lib/random.ts'
import { COG_CORE_TESTS, faultsOf } from '../../person/cognitive-core-tests.ts'
import { CAREFUL_AT_SEVEN, CARELESS, runOf } from './players.fixture.ts'
import { score } from './score.ts'

const RUNS = 400

/** How many of a player's runs count, in percent. */
function counted(id: (typeof COG_CORE_TESTS)[number], player: (typeof CAREFUL_AT_SEVEN)['C05']): number {
  const random = mulberry32(20261013)
  const results = Array.from({ length: RUNS }, () => {
    const { trials, meta } = runOf(id, player, random)
    return score(id, trials, meta)
  })
  expect(results.filter(({ quality }) => quality.rejectedRecords)).toEqual([])
  return (100 * results.filter(result => !faultsOf(id, result).length).length) / RUNS
}

test.each(COG_CORE_TESTS)('%s counts for a careful child of seven, not for careless taps', id => {
  expect(counted(id, CAREFUL_AT_SEVEN[id])).toBeGreaterThan(95)
  for (const [kind, player] of Object.entries(CARELESS[id]))
    expect([kind, counted(id, player) < 10]).toEqual([kind, true])
})
