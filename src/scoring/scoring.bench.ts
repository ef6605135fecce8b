/*
 * Times a full ranking of the catalogue for two ways of getting the scale moments: from linear
 * cell weights, or from scoring sampled peers. Both engines draw the same cells and signal values
 * from one seed, so they differ only in the moments. The data is made before `measure` gets the
 * function to run. The moments are worked out on the first run of an engine and kept for its later
 * runs.
 */
import { mulberry32 } from '../lib/random.ts'
import { measure, type SpeedRow } from '../testing/measure.ts'
import { createScale } from './common-scale.ts'
import { groupEquivalents, scorePeers, scoreSport, shownTop, TEMPER } from './evidence-scoring.ts'
import { SPORTS } from './sports.ts'
import type { CellSet, ScaleMoments, Tier } from './types.ts'

const CS = createScale()
const TIERS: Tier[] = ['quant', 'book', 'qual', 'extrap']

/** A made-up engine of the usual size: 34 sports, eight cells each on twelve signals. */
function engineOf(moments: (cells: Record<string, CellSet>, signals: string[]) => ScaleMoments) {
  const random = mulberry32(34)
  const signals = Array.from({ length: 12 }, (_, i) => `s${i}`)
  const cells: Record<string, CellSet> = {}
  for (const { id } of SPORTS) {
    cells[id] = {}
    for (let i = 0; i < 8; i++) {
      const tier = TIERS[Math.floor(random() * 4)]!
      // A signal drawn again overwrites its earlier cell, so eight draws give a sport at most
      // eight cells.
      cells[id][signals[Math.floor(random() * 12)]!] = { t: random(), tier, src: 'made up' }
    }
  }
  const z = Object.fromEntries(signals.map(sig => [sig, random() * 4 - 2]))
  let known: ScaleMoments | undefined
  return () => {
    const scored = SPORTS.map(({ id }) => ({ id, ...scoreSport(cells[id]!, z) }))
    known ??= moments(cells, signals)
    // Sports that cannot be assessed stay in the record with null, so the scale still receives
    // every id.
    const scores = Object.fromEntries(scored.map(row => [row.id, row.assessable ? row.score : null]))
    const fit = CS.scaleWith(known, scores)
    const ranked = scored.map(row => ({ ...row, fitZ: fit.z[row.id]!, pct: CS.pct(fit.z[row.id]) }))
    ranked.sort((a, b) => b.fitZ - a.fitZ)
    return shownTop(groupEquivalents(ranked, id => cells[id]!, z))
  }
}

const linear = () =>
  engineOf(cells => {
    const weights: Record<string, Record<string, number>> = {}
    for (const [id, set] of Object.entries(cells)) {
      weights[id] = {}
      for (const [sig, { t, tier }] of Object.entries(set)) weights[id][sig] = t * TEMPER[tier]
    }
    return CS.linearMoments(weights, CS.equi(0.3))
  })

const simulated = () =>
  engineOf((cells, signals) => {
    const peers = CS.sampleColumns(signals, CS.equi(0.3))
    return CS.momentsOf(
      Object.fromEntries(Object.entries(cells).map(([id, set]) => [id, scorePeers(set, peers)])),
    )
  })

export const rows: SpeedRow[] = [
  { name: 'rank 34 sports, linear engine', run: () => measure(linear()) },
  { name: 'rank 34 sports, 2,000 simulated peers', run: () => measure(simulated()) },
]
