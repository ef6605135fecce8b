import { expect, test } from 'vitest'
import { SPORTS } from '../../scoring/sports.ts'
import type { CellSet } from '../../scoring/types.ts'
import { type PooledEngines, TalentFit } from './pooled-ranking.ts'

const cell = (t: number) => ({ t, tier: 'quant' as const, src: '' })
const sports = SPORTS.slice(0, 4)
const [a, b, c, d] = sports.map(sport => sport.id) as [string, string, string, string]
const bodyCells: Record<string, CellSet> = {
  [a]: { hz: cell(1) },
  [b]: { hz: cell(1) },
  [c]: { hz: cell(0.5) },
  [d]: {},
}
const abilityCells: Record<string, CellSet> = {
  [a]: { x: cell(1) },
  [b]: { x: cell(1) },
  [c]: { x: cell(1) },
}

const engines: PooledEngines = {
  body: {
    computeSportFit: (_rows, heightCm) => ({ z: { hz: (heightCm - 150) / 10, bz: null }, body: { hz: 1 } }),
    cellsFor: id => bodyCells[id]!,
    SIGNAL_LABELS: { hz: 'height' },
  },
  cog: {
    PREDICTIVE_READY: true,
    CELLS: abilityCells,
    lrCells: (id, lambda) => ({ x: cell(lambda?.x ?? 1), ...(id === c && { y: cell(0.5) }) }),
    SIGNALS_DEF: { x: { name: 'memory' } },
  },
  psy: {
    PREDICTIVE_READY: true,
    CELLS: abilityCells,
    lrCells: id => abilityCells[id]!,
    SIGNALS_DEF: { x: 'calm' },
  },
}
const body = { rows: [], heightCm: 160 }

test('scores the evidence of all sections at once', () => {
  const result = TalentFit.combine(engines, { body, cogZ: { x: 5, y: Number.NaN }, psyZ: {} }, sports)
  expect(result).toMatchObject({
    have: { body: true, cog: true, psy: false },
    z: { hz: 1, 'c:x': 3.5 },
    excluded: [d],
    body: { hz: 1 },
    assessableCount: 3,
    all: [
      {
        id: a,
        pct: 97,
        score: 3.5,
        evidence: 6,
        confidence: 'پایین',
        modules: ['body', 'cog'],
        equivalents: [b],
      },
      { id: b, equivalents: [a] },
      { id: c, score: 3.375, equivalents: [] },
    ],
  })
  expect(result.all[0]!.drivers.map(driver => [driver.module, driver.name])).toEqual([
    ['cog', 'memory'],
    ['body', 'height'],
  ])
  expect(Object.keys(result.z)).toEqual(['hz', 'c:x'])
})

test('without results there is nothing to rank', () => {
  const nothing = { all: [], top: [], spread: 0, have: { body: false, cog: false, psy: false }, body: null }
  expect(TalentFit.combine({}, { body, cogZ: { x: 1 } }, sports)).toMatchObject(nothing)
  expect(TalentFit.combine(engines, { body: { rows: [], heightCm: null } }, sports)).toMatchObject(nothing)
  expect(TalentFit.combine(engines, {}, [])).toMatchObject({ ...nothing, excluded: [] })
})

test('the evidence behind a sport counts every declared cell', () => {
  const rows = TalentFit.evidenceMatrix(engines, sports)
  expect(rows.map(row => row.evidence)).toEqual([9, 9, 12, 0])
  expect(Object.keys(rows[2]!.cells)).toEqual(['hz', 'c:x', 'c:y', 'p:x'])
})
