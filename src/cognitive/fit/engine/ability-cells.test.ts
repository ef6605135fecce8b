/*
 * Holds the evidence cells of the sports to a table of expected targets and tiers, then checks the
 * steps that lead there. The cells of 59 sports from buildCells are merged into the 34 of CELLS,
 * the squad frame shifts processing speed for sports with a squad, and lrCells scales targets by
 * the reliability of the short tests.
 */
import { expect, test } from 'vitest'
import { sum } from '../../../lib/number.ts'
import { WEIGHT } from '../../../scoring/evidence-scoring.ts'
import { CATALOG_IDS } from '../../../scoring/sports-rated-as-one.ts'
import { buildCells, CELLS, FAMILY, lrCells, NAMES } from './ability-cells.ts'
import { SQUAD_PS_FRAME } from './squad-speed.ts'

// Target and tier of every ability, and the evidence of all cells together. The order is that of the families before
// the merge, which is why SP-047 stands among the speed sports.
// biome-ignore format: table
const SPORTS: [id: string, family: string, ps: string, inh: string, wm: string, flex: string, mot: string | null, cat: string, declared: number][] = [
  ['SP-004', 'racket', '0.39 quant', '0.27 quant', '0.3 extrap', '0 extrap', null, '0 qual', 10],
  ['SP-010', 'racket', '0.39 qual', '0.27 quant', '0.3 extrap', '0 extrap', null, '0 qual', 9],
  ['SP-011', 'racket', '0.483 quant', '0.59 quant', '0.3 extrap', '0 extrap', null, '0 qual', 10],
  ['SP-051', 'racket', '0.39 qual', '0.27 qual', '0.3 extrap', '0 extrap', null, '0 extrap', 7],
  ['SP-006', 'striking', '0.39 quant', '0.27 quant', '0.3 extrap', '0 extrap', null, '0 extrap', 9],
  ['SP-007', 'striking', '0.39 qual', '0.27 qual', '0.3 extrap', '0 extrap', null, '0 extrap', 7],
  ['SP-028', 'striking', '0.39 qual', '0.27 quant', '0.3 extrap', '0 extrap', null, '0 extrap', 8],
  ['SP-043', 'striking', '0.39 qual', '0.27 qual', '0.3 extrap', '0 extrap', null, '0 extrap', 7],
  ['SP-055', 'striking', '0.39 qual', '0.26 qual', '0.19 qual', '0.2 extrap', null, '0.2 extrap', 8],
  ['SP-012', 'grappling', '0.39 extrap', '0.27 extrap', '0.3 qual', '0 extrap', null, '0 extrap', 6],
  ['SP-037', 'grappling', '0.39 extrap', '0.27 extrap', '0.3 qual', '0 extrap', null, '0 extrap', 6],
  ['SP-057', 'grappling', '0.295 extrap', '0.26 qual', '0.2 qual', '0.2 extrap', null, '0.2 extrap', 7],
  ['SP-005', 'team', '0.986 quant', '0.75 qual', '0.51 qual', '0.65 qual', '0 quant', '0 extrap', 13],
  ['SP-031', 'team', '0.39 extrap', '0.75 qual', '0.51 qual', '0.65 qual', '0 qual', '0 extrap', 10],
  ['SP-032', 'team', '0.39 extrap', '0.75 qual', '0.51 qual', '0.65 qual', '0 qual', '0 extrap', 10],
  ['SP-033', 'team', '0.39 extrap', '0.75 quant', '0.51 qual', '0.75 quant', '0 qual', '0 extrap', 12],
  ['SP-039', 'team', '0.452 quant', '0.75 quant', '0.51 quant', '0 quant', '0 qual', '0 extrap', 15],
  ['SP-041', 'team', '0.39 extrap', '0.75 quant', '0.51 qual', '0.65 qual', null, '0 extrap', 9],
  ['SP-042', 'team', '0.39 extrap', '0.75 qual', '0.51 qual', '0.65 qual', '0 qual', '0 extrap', 10],
  ['SP-054', 'team', '0.39 extrap', '0.75 extrap', '0.51 extrap', '0.65 extrap', '0 extrap', '0 extrap', 6],
  ['SP-008', 'precision', '0.295 quant', '0.25 qual', '0.08 extrap', '0.2 extrap', null, '0.2 extrap', 8],
  ['SP-020', 'aesthetic', '0.312 quant', '0.25 qual', '0.08 qual', '0.2 extrap', null, '0.2 extrap', 9],
  ['SP-013', 'endurance', '0.2 extrap', '0.25 qual', '0.1 qual', '0.273 qual', null, '0.2 extrap', 8],
  ['SP-017', 'endurance', '0 extrap', '0.25 qual', '0.1 qual', '0.31 qual', null, '0 extrap', 8],
  ['SP-030', 'endurance', '0 extrap', '0.25 extrap', '0.1 qual', '0.31 qual', null, '0 extrap', 7],
  ['SP-036', 'endurance', '0.2 extrap', '0.25 qual', '0.1 qual', '0.273 qual', null, '0.2 extrap', 8],
  ['SP-001', 'speedpow', '0.2 extrap', '0.25 qual', '0.1 qual', '0.255 qual', null, '0.2 extrap', 8],
  ['SP-016', 'speedpow', '0 extrap', '0.25 qual', '0.1 qual', '0 extrap', null, '0 extrap', 7],
  ['SP-018', 'speedpow', '0 extrap', '0.25 qual', '0.1 qual', '0 extrap', null, '0 extrap', 7],
  ['SP-047', 'other', '0.248 extrap', '0.25 qual', '0.195 qual', '0.2 extrap', null, '0.2 extrap', 7],
  ['SP-019', 'strength', '0 extrap', '0.25 qual', '0.1 extrap', '0 extrap', null, '0 extrap', 6],
  ['SP-040', 'strength', '0 extrap', '0.25 qual', '0.1 extrap', '0 extrap', null, '0 extrap', 6],
  ['SP-025', 'other', '0.2 extrap', '0.25 qual', '0.3 qual', '0.2 extrap', null, '0.2 extrap', 7],
  ['SP-044', 'other', '0.2 extrap', '0.25 qual', '0.233 qual', '0.2 extrap', null, '0.2 extrap', 7],
]

test('every catalogue sport has its evidence, in the order of the families', () => {
  const built = Object.entries(CELLS).map(([id, { family, cells }]) => {
    const shown = ['ps', 'inh', 'wm', 'flex', 'mot', 'cat'].map(ability => {
      // An ability may have no cell at all: handball, SP-041, loses mot through REMOVE, and
      // COG_BASE has no mot to fall back on, hence null.
      const cell = cells[ability]
      return cell ? `${Number(cell.z!.toFixed(3))} ${cell.tier}` : null
    })
    // The tiers weigh 3 for quant, 2 for qual and 1 for extrap: SP-004 has two quant, one qual and
    // two extrap cells, which gives 6 + 2 + 2 = 10.
    return [id, family, ...shown, sum(Object.values(cells).map(({ tier }) => WEIGHT[tier]))]
  })
  expect(built).toEqual(SPORTS)
})

test('only catalogue sports are left after the merge', () => {
  expect(Object.keys(NAMES).sort()).toEqual(CATALOG_IDS)
  expect(Object.values(FAMILY).flatMap(({ sports }) => sports)).toHaveLength(34)
  expect(FAMILY.other!.sports).toEqual(['SP-025', 'SP-044', 'SP-047'])
  const before = buildCells()
  expect(Object.keys(before)).toHaveLength(59)
  // Polo belongs to its family by analogy only.
  expect(before['SP-059']!.cells.inh).toMatchObject({ z: 0.75, tier: 'extrap' })
  // REMOVE drops the family cell and the base cell has the same 0.25, so only the tier, extrap
  // instead of qual, shows that the study without a difference counted.
  expect(before['SP-002']!.cells.inh).toMatchObject({ z: 0.25, tier: 'extrap' })
})

test('squads count by their difference from the other squads', () => {
  const { grand, offset, tau2, shrink, dev } = SQUAD_PS_FRAME
  // The grand mean weighs each squad by its size, and the offset is its distance from the
  // population in standard deviations: (108.519 - 100) / 10 = 0.8519.
  expect([grand, offset, tau2].map(x => Number(x.toFixed(4)))).toEqual([108.519, 0.8519, 0.0905])
  // The factor is tau2 / (tau2 + 1 / n), so small squads are pulled harder towards the mean: with
  // n = 75, 0.0905 / (0.0905 + 0.0133) gives 0.8716 for basketball.
  expect(shrink).toMatchObject({
    basketball: expect.closeTo(0.8716, 4),
    volleyball: expect.closeTo(0.9413, 4),
    tabletennis: expect.closeTo(0.7836, 4),
  })
  // The shrunken distance from the grand mean: basketball has 0.8716 × (115.36 - 108.519) / 10 =
  // 0.5963. Added to the 0.39 of its family, this gives the 0.986 in SPORTS.
  expect(dev).toMatchObject({
    basketball: expect.closeTo(0.5963, 4),
    volleyball: expect.closeTo(0.0622, 4),
    tabletennis: expect.closeTo(0.0925, 4),
    artistic: expect.closeTo(-0.1846, 4),
    rhythmic: expect.closeTo(-0.1248, 4),
    trampoline: expect.closeTo(0.0759, 4),
  })
})

test('short tests show only a part of every difference', () => {
  const usual = lrCells('SP-004')
  // λ is sqrt(0.0323 / 0.4) = 0.284, where 0.0323 is the Spearman-Brown reliability of 12 trials
  // instead of 240; 0.27 × 0.284 = 0.0767.
  expect(usual.inh!.t).toBeCloseTo(0.0767, 4)
  expect(usual.wm!.t).toBe(0.3)
  // SPORTS lists this target as 0, which says only that the direction is documented; here it
  // counts with a size above zero.
  expect(usual.flex!.t).toBeCloseTo(0.1582, 4)
  expect(usual.inh!.src).toMatch(/\[×λ 0\.28: test reliability\]$/)
  // Factors given by the caller are held between 0 and 1: 2 leaves the 0.27 whole, and -1 brings
  // ps down to 0.
  expect(lrCells('SP-004', { inh: 2, ps: -1 })).toMatchObject({ inh: { t: 0.27 }, ps: { t: 0 } })
})
