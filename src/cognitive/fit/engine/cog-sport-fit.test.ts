import { build } from 'esbuild'
import { describe, expect, test } from 'vitest'
import { sampleRun } from '../../engine/sample-runs.fixture.ts'
import { type CognitiveTestResult, score } from '../../engine/score.ts'
import type { AbilityZ } from './ability-signals.ts'
import { CogSportFit } from './cog-sport-fit.ts'

const { computeFit, fitFromResults, coreStatus, familySummary, CORE } = CogSportFit
const level = (z: number): AbilityZ => ({ ps: z, inh: z, wm: z, flex: z, cat: z })

test('an average profile points nowhere', () => {
  const fit = computeFit(level(0))
  expect(fit).toMatchObject({ assessableCount: 34, excluded: [], scaleN: expect.closeTo(0.8273, 4) })
  expect(fit.general).toBeCloseTo(0)
  expect(fit.all.every(row => row.pct === 0 && row.neutral && Math.abs(row.fitZ) < 1e-12)).toBe(true)
  expect(fit.all.slice(0, 5).map(row => [row.id, row.evidence, row.declared])).toEqual([
    ['SP-039', 13, 15],
    ['SP-004', 10, 10],
    ['SP-005', 10, 13],
    ['SP-011', 10, 10],
    ['SP-033', 10, 12],
  ])
  expect(fit.top.map(row => row.id)).toEqual(['SP-039', 'SP-004', 'SP-005'])
})

describe('a quick, anticipating profile', () => {
  const z = { ps: 1.2, cat: 1.2, inh: 0.9, wm: -0.3, flex: -0.2, mot: -0.4 }
  const fit = computeFit(z)

  test('ranks the sports of quick reactions first', () => {
    expect(fit.top.map(row => `${row.id} ${row.pct}`).join(', ')).toBe(
      'SP-011 48, SP-004 39, SP-006 36, SP-008 36, SP-020 35, SP-010 31, SP-005 30, SP-028 27, SP-007 25, SP-043 25',
    )
    expect(fit).toMatchObject({
      scaleN: expect.closeTo(0.8511, 4),
      general: expect.closeTo(0.3685, 4),
      lambda: { ps: 0.7, cat: 0.75, inh: 0.284, wm: 1, flex: 0.791, mot: 1 },
    })
    expect(fit.z).toBe(z)
  })

  test('shows equal sports as one line, even one below the top list', () => {
    expect(fit.groups).toHaveLength(9)
    expect(fit.groups.at(-1)!.ids).toEqual(['SP-007', 'SP-043', 'SP-051'])
    expect(fit.all[10]!.id).toBe('SP-051')
  })

  test('says what speaks for a sport and against it', () => {
    expect(fit.all[0]!.drivers.map(({ sig, peerContrib }) => [sig, Number(peerContrib.toFixed(3))])).toEqual([
      ['ps', 0.477],
      ['inh', 0.177],
      ['cat', 0.127],
      ['wm', -0.037],
      ['flex', -0.013],
    ])
  })

  test('sums up the families', () => {
    expect(
      familySummary(z)
        .map(row => `${row.family} ${row.meanPct}`)
        .join(', '),
    ).toBe(
      'racket 36, precision 36, aesthetic 35, striking 27, strength 18, speedpow 13, grappling 9, endurance 7, other 6, team 5',
    )
  })
})

test('a high level all round favours the sports that ask for most', () => {
  const { top, groups } = computeFit(level(1))
  expect(top.map(row => `${row.id} ${row.pct}`).join(', ')).toBe(
    'SP-005 53, SP-033 51, SP-039 50, SP-041 47, SP-031 44, SP-032 44, SP-042 44, SP-011 42, SP-004 37, SP-054 37',
  )
  expect(groups).toHaveLength(8)
  expect(groups[4]!.ids).toEqual(['SP-031', 'SP-032', 'SP-042'])
})

test('sports with the same evidence are exactly level, so that none ranks above the other by chance', () => {
  const { all } = computeFit({ ps: 1, wm: 0.5, cat: 0.8 })
  const fitZ = new Map(all.map(row => [row.id, row.fitZ]))
  expect(all.filter(row => row.equivalents.some(id => fitZ.get(id) !== row.fitZ))).toEqual([])
  expect(all.find(row => row.id === 'SP-001')!.equivalents).toContain('SP-016')
})

test('too little evidence ranks nothing', () => {
  const few = computeFit({ ps: 1, flex: 0, cat: -1, wm: null })
  expect(few.assessableCount).toBe(23)
  expect(few.excluded.join()).toBe(
    'SP-012,SP-037,SP-057,SP-054,SP-016,SP-018,SP-047,SP-019,SP-040,SP-025,SP-044',
  )
  for (const z of [null, {}, { ps: 3 }, { wm: Number.NaN }]) {
    const fit = computeFit(z)
    expect(fit).toMatchObject({ all: [], top: [], groups: [], general: 0, assessableCount: 0 })
    expect(fit.excluded).toHaveLength(34)
  }
})

test('a fit does not depend on the fits before it', () => {
  const first = computeFit(level(1), { lambda: { ps: 0.5 } })
  computeFit(level(-2), { lambda: { ps: 0.5 } })
  computeFit(level(1))
  expect(computeFit(level(1), { lambda: { ps: 0.5 } })).toEqual(first)
  expect(first.all).not.toEqual(computeFit(level(1)).all)
})

describe('from the results of the tests', () => {
  const results: Record<string, CognitiveTestResult> = {}
  for (const id of CORE) results[id] = score(id, sampleRun(id).trials, sampleRun(id).meta)
  const girl = { ageYears: 12.5, sex: 'F' }

  test('all five must be valid, unless the caller takes what there is', () => {
    const fit = fitFromResults(results, girl)!
    expect(fit.assessableCount).toBe(34)
    expect(Object.keys(fit.tests)).toHaveLength(6)
    expect(fit.families).toEqual(familySummary(fit.z, { lambda: fit.lambda }))
    expect(fit.strengths.map(row => row.sig).sort()).toEqual(['cat', 'flex', 'inh', 'ps', 'wm'])

    const interrupted = { ...results.C16!, flags: ['interrupted'] }
    const partial = { ...results, C08: null, C16: interrupted }
    expect(fitFromResults(partial, girl)).toBeNull()
    expect(fitFromResults(partial, girl, null, { requireCore: false })!.z.wm).toBeUndefined()
    expect(coreStatus(partial)).toEqual({
      core: CORE,
      done: ['C05', 'C14', 'C15', 'C16'],
      valid: ['C05', 'C14', 'C15'],
      missing: ['C08', 'C16'],
      complete: false,
    })
    expect(coreStatus(null).missing).toEqual(CORE)
    expect(fitFromResults(results, null)).toBeNull()
  })

  test('a reviewed local norm counts for the primary metric only, and in full', () => {
    const published = fitFromResults(results, girl)!
    const local = fitFromResults(results, girl, id => (id === 'C14' ? { z: 1 } : null))!
    expect(local.z.flex).not.toBe(published.z.flex)
    expect(local.z.ps).toBe(published.z.ps)
    expect(local.tests).toEqual(published.tests)
    expect(fitFromResults(results, girl, () => ({ z: null }))).toEqual(published)
  })
})

test('the main page gets the fit without the tests and the games', async () => {
  const entry = new URL('cog-sport-fit.ts', import.meta.url).pathname
  const { metafile } = await build({ entryPoints: [entry], bundle: true, write: false, metafile: true })
  const own = Object.keys(metafile.inputs).filter(file => file.includes('src/cognitive/'))
  const beside = own.filter(file => !file.includes('src/cognitive/fit/'))
  expect(beside).toEqual([])
})
