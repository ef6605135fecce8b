import { clamp, isNum, round } from '../../lib/number.ts'
import { type EvidenceRow, rankRows } from '../../scoring/evidence-rows.ts'
import {
  groupEquivalents,
  MIN_EVIDENCE,
  scoreSport,
  shownTop,
  TEMPER,
  TOP_N,
} from '../../scoring/evidence-scoring.ts'
import type { CellSet, FitDriver, ScaleMoments } from '../../scoring/types.ts'
import { FAMILY_CELLS, TRAITS, type Trait } from '../data/trait-evidence.ts'
import { BASIS, CS } from './scale.ts'
import { CELLS, FAMILY, lrCells, lrOf, NAMES } from './trait-cells.ts'
import { consistency, type TraitValues, traitKeys } from './trait-profile.ts'

/** From seven trait z values to ranked sports and to the lean between team and individual sports. */

export const VERSION = '9.5.0'
const METHOD = 'common_fit_scale_v2'
/** Places that sports of one demand group may take before the others had their turn. */
const MAX_PER_GROUP = 2
/** Correlation between any two traits among the reference peers. */
const PEER_R = 0.2

export interface TraitFitRow extends EvidenceRow {
  why: { sig: string; name: string; z: number; dir: 1 | -1; share: number }[]
  drivers: FitDriver[]
  rank: number
  /** On shown rows: equal sports that were left out, those shown beside it, and its demand group. */
  sameAs?: string[]
  tiedShown?: string[]
  groupKey?: string
}

const ids = Object.keys(CELLS)
const plainCells: Record<string, CellSet> = Object.fromEntries(ids.map(id => [id, lrCells(id)]))

/** Sports of one family that ask for the same traits to the same degree, however well that is documented. */
const demandKeys = Object.fromEntries(
  ids.map(id => {
    const cells = plainCells[id]!
    const traits = Object.keys(cells).sort()
    return [id, `${CELLS[id]!.family}:${traits.map(trait => trait + round(20 * cells[trait]!.t)).join(',')}`]
  }),
)

const nameOf = (trait: string): string => TRAITS[trait as Trait]
const percentOf = (z: number): number => clamp(round(100 * CS.Phi(z)), 1, 99)

/** Weights of the measured cells, their sum over the person, and that sum in standard deviations. */
function peer(cells: CellSet, z: TraitValues) {
  const weights: Record<string, number> = {}
  let composite = 0
  let variance = 0
  for (const [trait, cell] of Object.entries(cells)) {
    const value = z[trait as Trait]
    if (!isNum(value)) continue
    const w = TEMPER[cell.tier] * (cell.k || 1) * cell.t
    weights[trait] = w
    composite += w * value
    variance += w * w
  }
  return variance > 0 ? { weights, composite, zc: composite / Math.sqrt(variance) } : null
}

const momCache = new Map<string, ScaleMoments>()

/** What the reference peers score; exact, because the scores are sums of weighted traits. */
function momentsFor(z: TraitValues, k: TraitValues, weights: Record<string, Record<string, number>>) {
  const measured = traitKeys.filter(trait => isNum(z[trait])).sort()
  const key = `${measured.join(',')}|${JSON.stringify(k)}`
  let moments = momCache.get(key)
  if (!moments) {
    moments = CS.linearMoments(weights, CS.equi(PEER_R))
    momCache.set(key, moments)
  }
  return moments
}

/** At most two sports of a demand group first, then the best of the rest, in the order of the ranking. */
function pickTop(ranked: TraitFitRow[]): TraitFitRow[] {
  const taken = new Set<TraitFitRow>()
  const perGroup = new Map<string, number>()
  for (const row of ranked) {
    if (taken.size >= TOP_N) break
    const key = demandKeys[row.id]!
    const count = (perGroup.get(key) ?? 0) + 1
    perGroup.set(key, count)
    if (count <= MAX_PER_GROUP) taken.add(row)
  }
  for (const row of ranked) {
    if (taken.size >= TOP_N) break
    taken.add(row)
  }
  const picked = ranked.filter(row => taken.has(row))
  const pickedIds = new Set(picked.map(row => row.id))
  for (const row of picked) {
    row.sameAs = row.equivalents.filter(id => !pickedIds.has(id))
    row.tiedShown = row.equivalents.filter(id => pickedIds.has(id))
    row.groupKey = demandKeys[row.id]!
  }
  return picked
}

export interface TraitFitOptions {
  /** Extra weight of a trait's cells. */
  k?: TraitValues | null
  age?: number | null
}

export function computeFit(z: TraitValues, opts?: TraitFitOptions | null) {
  const k = opts?.k ?? {}
  const rho = consistency(opts?.age)
  const excluded: string[] = []
  const rows: TraitFitRow[] = []
  const composites: Record<string, number> = {}
  const weights: Record<string, Record<string, number>> = {}

  for (const id of ids) {
    const cells = lrCells(id)
    for (const trait of traitKeys) if (cells[trait] && k[trait] !== undefined) cells[trait].k = k[trait]
    const result = scoreSport(cells, z, MIN_EVIDENCE)
    const standing = result.assessable ? peer(cells, z) : null
    if (!result.assessable || !standing) {
      excluded.push(id)
      continue
    }
    composites[id] = standing.composite
    weights[id] = standing.weights
    const why = Object.entries(standing.weights)
      .map(([sig, w]) => {
        const value = z[sig as Trait]!
        return {
          sig,
          name: nameOf(sig),
          z: value,
          dir: w >= 0 ? (1 as const) : (-1 as const),
          share: w * value,
        }
      })
      .sort((a, b) => Math.abs(b.share) - Math.abs(a.share))
      .slice(0, 2)
    const { family } = CELLS[id]!
    rows.push({
      id,
      name: NAMES[id]!,
      family,
      familyName: FAMILY[family]!.name,
      assessable: true,
      pct: 0,
      fitZ: 0,
      peerZ: 0,
      score: result.score,
      lrPct: result.pct,
      legacyPct: percentOf(rho * standing.zc),
      why,
      evidence: result.evidence,
      declared: result.declared,
      confidence: result.evidence >= 6 ? 'متوسط' : 'پایین',
      drivers: result.drivers.map(driver => Object.assign(driver, { name: nameOf(driver.sig) })),
      equivalents: [],
      rank: 0,
    })
  }

  const scaled = CS.scaleWith(momentsFor(z, k, weights), composites)
  rankRows(rows, scaled, rho)
  groupEquivalents(rows, id => plainCells[id]!, z)
  rows.forEach((row, i) => {
    row.rank = i + 1
  })
  return {
    engine: VERSION,
    kind: BASIS,
    method: METHOD,
    predictiveReady: true,
    z,
    consistency: rho,
    general: scaled.g,
    top: shownTop(pickTop(rows), undefined, TOP_N),
    all: rows,
    assessableCount: rows.length,
    excluded,
  }
}

const axisCells = {
  team: lrOf(FAMILY_CELLS.team),
  individual: lrOf(FAMILY_CELLS.individual),
  highrisk: lrOf(FAMILY_CELLS.highrisk),
  combat: lrOf(FAMILY_CELLS.combat),
}

function axis(cells: CellSet, z: TraitValues) {
  const score = scoreSport(cells, z, 0)
  const standing = peer(cells, z)
  if (!score.assessable || !standing) return null
  return { pct: percentOf(standing.zc), evidence: score.evidence, parts: score.drivers }
}

/** How near a person is to the athletes of each family, and whether team or individual sports are nearer. */
export function axes(z: TraitValues) {
  const team = axis(axisCells.team, z)
  const individual = axis(axisCells.individual, z)
  const diff = team && individual ? team.pct - individual.pct : null
  return {
    team,
    individual,
    highrisk: axis(axisCells.highrisk, z),
    combat: axis(axisCells.combat, z),
    teamVsIndividual:
      diff === null
        ? null
        : { diff, label: diff >= 15 ? 'تیمی' : diff <= -15 ? 'انفرادی' : 'متعادل (هر دو)' },
  }
}
