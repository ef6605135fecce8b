/*
 * Checks the way from component percentiles to a weighted index for each sport, and from there to
 * its standing, listing and rank. The components from `scoreOf` have no spread in their bounds, so
 * a range in those cases comes from missing data or from the choice of weights. The last case
 * rebuilds the peers' indices one peer at a time through `fitOne` and expects the same standing as
 * the column-wise sums in `sportFit`.
 */
import { expect, test } from 'vitest'
import { type InterestItem, SPORTS } from '../../scoring/sports.ts'
import { COMPONENTS, type ComponentId } from '../data/components.ts'
import { sportWeights } from './demands.ts'
import { type ComponentScore, MIN_COMPONENTS } from './score.ts'
import { CS, fitOne, sportFit } from './sport-fit.ts'

/** A score with the given percentiles, as audited references without measurement error would give it. */
function scoreOf(percentiles: Partial<Record<ComponentId, number>>) {
  // The z of 0 has no effect on the index, which reads z only when `pct` is not a number.
  const components = Object.fromEntries(
    Object.entries(percentiles).map(([id, pct]) => [
      id,
      { pct, pctLow: pct, pctHigh: pct, z: 0, verified: true, measurementErrorKnown: true } as ComponentScore,
    ]),
  )
  return { components, enough: Object.keys(components).length >= MIN_COMPONENTS }
}
const everywhere = (pct: number, except: Partial<Record<ComponentId, number>> = {}) =>
  scoreOf({ ...Object.fromEntries(COMPONENTS.map(({ id }) => [id, pct])), ...except })

test('missing components widen the bounds and leave the index alone', () => {
  // A weight of 0 takes a component out altogether: balance is neither summed nor reported as
  // missing.
  const weights = { power: 3, upper: 3, trunk: 3, speed: 3, balance: 0 }
  const got = fitOne(weights, scoreOf({ power: 60, upper: 60, trunk: 60 }).components)
  // The weights sum to 12, of which 9 are measured. The low bound is 540 / 12 = 45; the high one
  // adds 3 times 100 for speed, 840 / 12 = 70.
  expect(got).toMatchObject({ pct: 60, low: 45, high: 70, coverage: 0.75, missing: ['speed'], maxW: 3 })
  // A row of an older kind has only its z.
  expect(fitOne(weights, { power: { z: 1 } }).pct).toBeCloseTo(84.13, 2)
  expect(fitOne(weights, {})).toMatchObject({ pct: null, low: 0, high: 100, coverage: 0, drivers: [] })
})

test('every sport but riding is rated; it is listed once half of it is measured', () => {
  const { ranked, availableSports } = sportFit(scoreOf({ power: 70, trunk: 50, endurance: 30 }), SPORTS)
  expect(ranked.map(row => row.id).sort()).toEqual(
    SPORTS.map(sport => sport.id).filter(id => id !== 'SP-025'),
  )
  const byId = new Map(ranked.map(row => [row.id, row]))
  expect(byId.get('SP-016')).toMatchObject({ coverage: 0.45, listed: false, missingPrimary: ['speed'] })
  // Ranks are set on listed rows only, and 0.45 is below the minimum coverage of 0.5.
  expect(byId.get('SP-016')).not.toHaveProperty('rankBest')
  expect(byId.get('SP-017')).toMatchObject({ coverage: 4 / 7, listed: true, evidence: 'R' })
  expect(availableSports).toBe(ranked.filter(row => row.listed).length)
  // A contribution is the weight times the distance from 50, divided by the measured weight, so
  // the sum starting at 50 must give the raw index back.
  for (const { rawPct, drivers } of ranked)
    expect(drivers.reduce((total, driver) => total + driver.contrib, 50)).toBeCloseTo(rawPct)
  // No primary index although no primary component is missing: these sports have no weight of 3 at
  // all.
  const unweighted = ranked.filter(
    row => row.alternatives.primary === null && row.missingPrimary.length === 0,
  )
  expect(
    unweighted
      .map(row => row.id)
      .sort()
      .join(' '),
  ).toBe('SP-001 SP-008 SP-011 SP-013 SP-020 SP-036 SP-042 SP-047 SP-055')
})

test('the strong side decides the order', () => {
  const top = (strong: Partial<Record<ComponentId, number>>) =>
    sportFit(everywhere(45, strong), SPORTS)
      .top.slice(0, 3)
      .map(row => row.id)
  expect(top({ endurance: 95 })).toContain('SP-017')
  expect(top({ speed: 95, power: 95 })).toContain('SP-016')
  expect(top({ upper: 95 })).toContain('SP-044')
})

test('a person who is average or fit everywhere is not told that every sport fits', () => {
  const average = sportFit(everywhere(50), SPORTS)
  expect(average.top).toHaveLength(3)
  // With 50 everywhere, the weighted mean is 50 under any weights. The common scale must not turn
  // that into a good fit.
  for (const row of average.ranked) {
    expect(row.rawPct).toBeCloseTo(50)
    expect(row.pct).toBeLessThan(3)
  }
  const fit = sportFit(everywhere(90), SPORTS)
  expect(fit.general).toBeGreaterThan(1)
  expect(fit.top).toHaveLength(10)
  expect(Math.max(...fit.ranked.map(row => row.pct))).toBeLessThan(80)
})

test('a rank is certain only when nothing could change it', () => {
  // Every range is the single point 60. No other range lies above it, so the best rank is 1, but
  // all 32 others reach it, so the worst is 33.
  for (const row of sportFit(everywhere(60), SPORTS).ranked)
    expect(row).toMatchObject({ rankBest: 1, rankWorst: 33, distinguishable: false })
  // With no other sport to compare, both ranks are 1, and the verified references and known errors
  // allow a certain rank.
  const [alone] = sportFit(everywhere(60), SPORTS.slice(0, 1)).ranked
  expect(alone).toMatchObject({ rankBest: 1, rankWorst: 1, distinguishable: true })
})

test('too few components, no score, no sports', () => {
  // One component is enough to rate sports but not to suggest them, so the rows are there and
  // `top` is empty.
  const one = sportFit(scoreOf({ endurance: 80 }), SPORTS)
  expect([one.ranked.length, one.top.length]).toEqual([33, 0])
  for (const none of [sportFit(null, SPORTS), sportFit(everywhere(50), undefined)])
    expect(none).toMatchObject({ ranked: [], top: [], general: 0, availableSports: 0 })
})

test('a sport without a demand row is rated from its catalogue entry', () => {
  const core: InterestItem[] = ['balance']
  const inv: InterestItem[] = ['strength', 'jump']
  // The new id has no demand row, whatever the copied entry has, which forces the weights to come
  // from `core` and `inv`.
  const sport = { ...SPORTS[0]!, id: 'SP-099', core, inv }
  expect(Object.values(sportWeights(sport))).toEqual([2, 0, 1, 1, 1, 0, 0, 0])
  expect(sportFit(everywhere(50), [sport]).ranked[0]).toMatchObject({ evidence: 'catalogue' })
})

test('the standing comes from the peers of the common scale', () => {
  const measured: ComponentId[] = ['power', 'trunk', 'endurance']
  const { ranked } = sportFit(scoreOf({ power: 70, trunk: 50, endurance: 30 }), SPORTS)
  // Repeats the correlation that `sportFit` uses for its peers; a change there must be made here
  // too.
  const peers = CS.sample(measured, (a, b) => (a === 'flexibility' || b === 'flexibility' ? 0.1 : 0.35))
  // SP-025 is left out because `sportFit` does not rate it, and both sides must cover the same
  // sports. The peers have only z values, which `fitOne` turns into percentiles.
  const index = (peer: Record<string, number>) =>
    Object.fromEntries(
      SPORTS.filter(sport => sport.id !== 'SP-025').map(sport => {
        const components = Object.fromEntries(measured.map(id => [id, { z: peer[id]! }]))
        return [sport.id, fitOne(sportWeights(sport), components).pct!]
      }),
    )
  const slow = CS.scale(peers.map(index), Object.fromEntries(ranked.map(row => [row.id, row.rawPct])))
  for (const row of ranked) expect(row.fitZ).toBeCloseTo(slow.z[row.id]!, 12)
})
