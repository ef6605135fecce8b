/*
 * Runs the sport ranking from end to end on rows built from a pose fixture and a stature, and
 * checks its z values, ranked rows and counts. An adult without parents, a boy with both and calls
 * without options each open a different set of signals. One test places the scores again by a
 * slower calculation over the same peers, and another alters a result to see that the next call
 * does not notice.
 */
import { describe, expect, it } from 'vitest'
import { SPORTS } from '../../scoring/sports.ts'
import type { FitRow } from '../../scoring/types.ts'
import { rho } from './photo-ratios.ts'
import { SportFitEngine } from './sport-fit-engine.ts'
import { tPose } from './t-pose.fixture.ts'
import { TalentEngine } from './talent-engine.ts'
import type { BodyFitOptions, PhotoAnalysis } from './types.ts'

const { computeSportFit, cellsFor, CS, _core, TEMPER } = SportFitEngine
/**
 * At 300 months he is read from the last chart row (240) and has lost no stature yet. Without
 * parents he gets neither `mphz` nor `pah`.
 */
const man: BodyFitOptions = { sex: 'M', ageMonths: 300, weightKg: 75 }
const boy: BodyFitOptions = { sex: 'M', ageMonths: 144, weightKg: 40, fatherCm: 178, motherCm: 164 }
const rowsOf = (photo: PhotoAnalysis, heightCm: number) => TalentEngine.computeAll(photo, heightCm).rows
const rowOf = (rows: FitRow[], id: string) => rows.find(row => row.id === id)

describe('body fit', () => {
  it('ranks nothing when nothing is known', () => {
    expect(computeSportFit(null, null, SPORTS)).toMatchObject({
      z: {},
      top: [],
      all: [],
      assessableCount: 0,
      excludedCount: 34,
      maturity: null,
    })
  })

  it('ranks an adult by size, and sports only on enough evidence', () => {
    const { all, top, z, assessableCount, excludedCount } = computeSportFit([], 180, SPORTS, man)
    expect(Object.keys(z)).toEqual(['hz', 'bz'])
    expect(rowOf(all, 'SP-005')).toMatchObject({ evidence: 5, confidence: 'پایین' })
    expect(rowOf(all, 'SP-051')).toBeUndefined()
    expect(top).toEqual(all.slice(0, 10))
    expect([assessableCount, excludedCount]).toEqual([all.length, 34 - all.length])
    all.slice(1).forEach((row, i) => {
      expect(all[i]!.fitZ).toBeGreaterThanOrEqual(row.fitZ)
    })
  })

  it('adds what the photo shows, without the rows that the photo check rejected', () => {
    const full = computeSportFit(rowsOf(tPose(), 180), 180, SPORTS, man)
    // Photo signals come first, body signals last. The order must hold, because it decides which
    // peers the person meets.
    expect(Object.keys(full.z).slice(-2)).toEqual(['hz', 'bz'])
    expect(rowOf(full.all, 'SP-005')).toMatchObject({ evidence: 11, confidence: 'متوسط' })

    const sloping = tPose({ L_EL: { y: 265.9 }, L_WR: { y: 304.1 } })
    const { ratios, z } = computeSportFit(rowsOf(sloping, 180), 180, SPORTS, man)
    expect(Object.keys(ratios)).toEqual(['crural', 'hipsh', 'legh', 'handw', 'handl'])
    expect(z).not.toHaveProperty('armspan')
  })

  it('ranks on the photo alone when the person is unknown', () => {
    const { all } = computeSportFit(rowsOf(tPose(), 180), 180, SPORTS)
    expect(rowOf(all, 'SP-005')).toMatchObject({ evidence: 5 })
    expect(rowOf(all, 'SP-004')).toBeUndefined()
  })

  it('leaves out a sport without stature evidence for the sex', () => {
    const girl: BodyFitOptions = { ...boy, sex: 'F' }
    expect(rowOf(computeSportFit(rowsOf(tPose(), 150), 150, SPORTS, girl).all, 'SP-054')).toBeUndefined()
    expect(rowOf(computeSportFit(rowsOf(tPose(), 150), 150, SPORTS, boy).all, 'SP-054')).toBeDefined()
  })

  it('sets limbs against the stature of youth', () => {
    // At 70 years a woman has lost 5 / 1600 · 40² = 5 cm. A span of 165 gives 165 / 160 = 1.03125,
    // and rescaling by 160 / 165 brings it back to 1.
    const rows = rowsOf(tPose(), 160).map(row => (row.id === 'arm_span' ? { ...row, value: 165 } : row))
    const { ratios, z } = computeSportFit(rows, 160, SPORTS, { sex: 'F', ageMonths: 840, weightKg: 60 })
    expect(ratios.armspan).toBeCloseTo(1, 12)
    // At 165 cm, not at 160.
    const { mean, sd } = SportFitEngine.refPhoto('armspan', { sex: 'F', ageMonths: 300, heightCm: 165 })!
    expect(z.armspan).toBeCloseTo((1 - mean) / sd, 9)
  })

  it('stands where a plain calculation over all peers puts it', () => {
    const options = { ...boy, heightCm: 150 }
    const { all, z } = computeSportFit(rowsOf(tPose(), 150), 150, SPORTS, boy)
    const ids = all.map(({ id }) => id)
    const cells = Object.fromEntries(ids.map(id => [id, cellsFor(id, options)]))
    // Scores each peer one signal at a time: the weight of the tier, times `k` (1 if absent),
    // times `cellLLR`. Signals that were not measured add nothing. The keys of `z` are passed in
    // their own order, or other peers would be drawn.
    const peers = CS.sample(Object.keys(z), rho).map(peer =>
      Object.fromEntries(
        ids.map(id => [
          id,
          Object.entries(cells[id]!).reduce(
            (total, [signal, cell]) =>
              signal in peer
                ? total + TEMPER[cell.tier] * (cell.k ?? 1) * _core.cellLLR(peer[signal]!, cell)
                : total,
            0,
          ),
        ]),
      ),
    )
    const { mu, sd, max } = CS.moments(peers, ids)
    const placed = CS.scaleWith({ mu, sd, max }, Object.fromEntries(all.map(({ id, score }) => [id, score])))
    for (const row of all) {
      expect(row.fitZ).toBeCloseTo(placed.z[row.id]!, 9)
      expect(row.pct).toBe(CS.pct(placed.z[row.id]))
    }
  })

  it('gives every caller objects of its own', () => {
    const first = computeSportFit([], 180, SPORTS, man)
    // The copy is taken before the changes, since `first` itself is altered. The second call has
    // the same key and meets the kept reference, so anything a row shared with it would show.
    const kept = structuredClone(first)
    first.all.reverse()
    first.all[0]!.drivers.length = 0
    first.all[0]!.equivalents.push('SP-000')
    expect(computeSportFit([], 180, SPORTS, man)).toEqual(kept)
  })

  it('stays finite on absurd input', () => {
    const rows = rowsOf(tPose(), 150)
    for (const heightCm of [-150, 0, 1, 60, 1e9, Number.NaN, Number.POSITIVE_INFINITY])
      for (const ageMonths of [-100, 0, 50, 144, 1e5, Number.NaN])
        for (const weightKg of [-5, 11, 199, 1e9]) {
          const fit = computeSportFit([null, ...rows], heightCm, SPORTS, {
            ...boy,
            sex: 'F',
            ageMonths,
            weightKg,
          })
          const numbers = [...Object.values(fit.z), ...fit.all.flatMap(row => [row.fitZ, row.pct, row.score])]
          // `Number.isFinite` is false for null as well, so a `pct` left at its initial null
          // fails. A fit that ranks nothing is judged on its z values alone.
          expect(numbers.every(Number.isFinite)).toBe(true)
        }
  })

  it('counts a sport that the catalogue lacks as excluded', () => {
    const { all, excludedCount } = computeSportFit([], 180, SPORTS.slice(0, 5), man)
    // Counted against the 34 sports with cells, not against the five given: 34 − 5 = 29.
    expect([all.length, excludedCount]).toEqual([5, 29])
  })
})
