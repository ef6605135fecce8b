import { isNum } from '../../lib/number.ts'
import { createScale } from '../../scoring/common-scale.ts'
import { createFitCore, scorePeers } from '../../scoring/evidence-scoring.ts'
import type { CellSet, ScaleMoments } from '../../scoring/types.ts'
import { maturity } from './adult-stature.ts'
import { ALL_SPORTS, cellsForAll } from './body-cells.ts'
import { bodyZ } from './body-size.ts'
import { statureLossCm } from './growth.ts'
import { type RowsById, ratiosFromRows, rho, zScores } from './photo-ratios.ts'
import type {
  BodyComponentRow,
  BodyFitOptions,
  BodyFitResult,
  BodyFitRow,
  BodySignal,
  PhotoRatios,
} from './types.ts'

export const VERSION = '7.3.1-experimental'

export const core = createFitCore()
export const CS = createScale()

/** Evidence from which a row's confidence is moderate. */
const MODERATE_EVIDENCE = 9

/** Limbs do not shrink with the spine, so these ratios to stature grow with age by themselves. */
const TO_STATURE = ['armspan', 'legh', 'reach', 'handl'] as const

function rescale(ratios: PhotoRatios, statureCm: number, lossCm: number): void {
  for (const signal of TO_STATURE)
    if (ratios[signal] !== undefined) ratios[signal] *= statureCm / (statureCm + lossCm)
}

/** What a fit compares a person with. */
interface Reference {
  cells: Record<string, CellSet>
  /** What the simulated peers score on the ranked sports. */
  moments?: ScaleMoments
}

// Screens ask for the same fit whenever they are drawn. The peers are what costs time, and they depend on the
// person's options and on what was measured, not on the values, so the last few references are kept.
const references = new Map<string, Reference>()
const KEPT_REFERENCES = 8

function referenceFor(
  person: BodyFitOptions,
  signals: readonly string[],
  catalogue: Iterable<string>,
): Reference {
  const { sex, ageMonths, heightCm, weightKg, fatherCm, motherCm } = person
  const key = [sex, ageMonths, heightCm, weightKg, fatherCm, motherCm, ...signals, ...catalogue].join()
  const reference = references.get(key) ?? { cells: cellsForAll(person) }
  // The latest stands last, the oldest goes first.
  references.delete(key)
  references.set(key, reference)
  if (references.size > KEPT_REFERENCES) references.delete(references.keys().next().value!)
  return reference
}

/** The peers are scored with the very cells that score the person. */
function peerMoments(
  cells: Record<string, CellSet>,
  signals: readonly string[],
  ids: string[],
): ScaleMoments {
  const peers = CS.sampleColumns(signals, rho)
  const { mu, sd, max } = CS.momentsOf(Object.fromEntries(ids.map(id => [id, scorePeers(cells[id]!, peers)])))
  // Scores tell how far a body resembles the athletes', not how able it is, so the general level counts the
  // same for every sport: no `beta`.
  return { mu, sd, max }
}

/**
 * Ranks the sports of the catalogue by how typical the person's body is of their elite athletes. Photo, stature
 * and options may be missing; what is not known just does not count.
 */
export function computeSportFit(
  rows: readonly (BodyComponentRow | null | undefined)[] | null | undefined,
  statureCm: number | null | undefined,
  catalogue: readonly { id: string; name: string }[],
  options?: BodyFitOptions | null,
): BodyFitResult {
  const person: BodyFitOptions = { ...options, heightCm: statureCm }
  const byId: RowsById = {}
  for (const row of rows ?? []) if (row && !row.flags?.some(({ sev }) => sev === 'err')) byId[row.id] = row

  const ratios = ratiosFromRows(byId, statureCm)
  const loss = statureLossCm(person)
  if (loss > 0 && isNum(statureCm)) rescale(ratios, statureCm, loss)
  const body = bodyZ(statureCm, person)
  const z: Partial<Record<BodySignal, number>> = { ...zScores(ratios, person), ...body }
  const signals = Object.keys(z)
  const names = new Map(catalogue.map(({ id, name }) => [id, name]))
  const reference = referenceFor(person, signals, names.keys())
  const { cells } = reference

  const hasStature = z.hz !== undefined || z.pah !== undefined
  const ranked: BodyFitRow[] = []
  for (const id of ALL_SPORTS) {
    const name = names.get(id)
    // A sport without stature evidence for this sex is not ranked on the rest.
    if (name === undefined || (hasStature && !cells[id]!.hz && !cells[id]!.pah)) continue
    const scored = core.scoreSport(cells[id]!, z, core.MIN_EVIDENCE)
    if (!scored.assessable) continue
    const { score, evidence, drivers } = scored
    const confidence = evidence >= MODERATE_EVIDENCE ? 'متوسط' : 'پایین'
    ranked.push({
      id,
      name,
      assessable: true,
      pct: null,
      fitZ: 0,
      peerZ: 0,
      score,
      evidence,
      confidence,
      drivers,
      equivalents: [],
    })
  }

  if (ranked.length) {
    reference.moments ??= peerMoments(
      cells,
      signals,
      ranked.map(({ id }) => id),
    )
    const placed = CS.scaleWith(
      reference.moments,
      Object.fromEntries(ranked.map(({ id, score }) => [id, score])),
    )
    for (const row of ranked) {
      row.fitZ = placed.z[row.id]!
      row.peerZ = placed.Z[row.id]!
      row.pct = CS.pct(row.fitZ)
    }
    ranked.sort((a, b) => b.fitZ - a.fitZ || b.score - a.score)
    core.groupEquivalents(ranked, id => cells[id]!, z)
  }

  return {
    engine: VERSION,
    ratios,
    z,
    body,
    maturity: maturity(statureCm, person),
    top: ranked.slice(0, core.TOP_N),
    all: ranked,
    assessableCount: ranked.length,
    excludedCount: ALL_SPORTS.length - ranked.length,
  }
}
