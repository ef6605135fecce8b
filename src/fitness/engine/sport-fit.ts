import { isNum } from '../../lib/number.ts'
import { createScale } from '../../scoring/common-scale.ts'
import { createFitCore } from '../../scoring/evidence-scoring.ts'
import type { SportEntry } from '../../scoring/sports.ts'
import type { Correlation, ScaleMoments } from '../../scoring/types.ts'
import { COMPONENTS, type ComponentId } from '../data/components.ts'
import type { EvidenceCode, Weights } from '../data/demands.ts'
import { DEMANDS, sportWeights } from './demands.ts'
import { Phi } from './normal.ts'
import { type ComponentScore, type FitnessScore, VERSION } from './score.ts'

/**
 * Which sports suit a person's measured fitness: for each sport the mean of the component percentiles, weighted
 * by the sport's demands, and its standing among simulated peers who are measured on the same components.
 */

export const CORE = createFitCore()
export const CS = createScale()

/** A sport with less summed weight than this, or without one important component, is not rated. */
export const MIN_DEMAND = 3
const MIN_LARGEST_WEIGHT = 2
/** The share of a sport's weight that must be measured before it is listed. */
export const MIN_COVERAGE = 0.5
const PRIMARY = 3

type Components = Partial<Record<ComponentId, Partial<ComponentScore>>>

export interface ComponentDriver {
  comp: ComponentId
  name: string
  w: number
  z: number | undefined
  pct: number
  /** What the component adds to the index or takes from it. */
  contrib: number
}

/** The demand-weighted percentile index of one sport; null in `pct` when nothing of it is measured. */
export interface DemandIndex {
  pct: number | null
  /** Bounds in which a missing component counts as percentile 0 and 100. */
  low: number
  high: number
  sumW: number
  covered: number
  coverage: number
  maxW: number
  missing: ComponentId[]
  drivers: ComponentDriver[]
}

export interface SportFitRow {
  id: string
  name: string
  /** Common-scale percentage, 0 to 100. */
  pct: number
  rawPct: number
  fitZ: number
  f: number
  peerZ: number
  pctLow: number
  pctHigh: number
  coverage: number
  listed: boolean
  evidence: EvidenceCode | 'catalogue'
  weightBasis: 'unvalidated_expert_ordinal'
  calibration: 'descriptive_not_probability'
  missingComponents: ComponentId[]
  missingPrimary: ComponentId[]
  numericReferencesVerified: boolean
  measurementErrorKnown: boolean
  /** The index under two other reasonable weightings. */
  alternatives: { equal: number | null; primary: number | null }
  drivers: ComponentDriver[]
  /** Listed rows only: the range of the index over missing data and weightings, and what follows for the rank. */
  sensitivityLow?: number
  sensitivityHigh?: number
  rankBest?: number
  rankWorst?: number
  distinguishable?: boolean
}

export interface FitnessSportFit {
  version: string
  ranked: SportFitRow[]
  top: SportFitRow[]
  scoreMeaning: 'common_fit_scale_v2 (raw: demand_weighted_percentile_index in rawPct)'
  /** The person's general level. */
  general: number
  boundsMeaning: 'missing_data_and_design_sensitivity_not_ci'
  calibration: 'exploratory_not_outcome_validated'
  availableSports: number
}

const percentileOf = (row: Partial<ComponentScore> | undefined): number | null =>
  isNum(row?.pct) ? row.pct : isNum(row?.z) ? 100 * Phi(row.z) : null

export function fitOne(weights: Partial<Weights>, components: Components): DemandIndex {
  let [sumW, covered, maxW, total, low, high] = [0, 0, 0, 0, 0, 0]
  const missing: ComponentId[] = []
  const drivers: ComponentDriver[] = []
  for (const { id: comp, fa: name } of COMPONENTS) {
    const w = weights[comp]
    if (!w) continue
    sumW += w
    maxW = Math.max(maxW, w)
    const row = components[comp]
    const pct = percentileOf(row)
    if (pct === null) {
      missing.push(comp)
      high += 100 * w
      continue
    }
    covered += w
    total += w * pct
    low += w * (isNum(row?.pctLow) ? row.pctLow : pct)
    high += w * (isNum(row?.pctHigh) ? row.pctHigh : pct)
    drivers.push({ comp, name, w, z: row?.z, pct, contrib: w * (pct - 50) })
  }
  for (const driver of drivers) driver.contrib /= covered
  drivers.sort((a, b) => b.contrib - a.contrib)
  return {
    pct: covered ? total / covered : null,
    low: sumW ? low / sumW : 0,
    high: sumW ? high / sumW : 100,
    sumW,
    covered,
    coverage: sumW ? covered / sumW : 0,
    maxW,
    missing,
    drivers,
  }
}

/** Tests of children share one general factor, flexibility apart. */
const peerCorrelation: Correlation = (a, b) => (a === 'flexibility' || b === 'flexibility' ? 0.1 : 0.35)

const momentsCache = new Map<string, ScaleMoments>()

/** How the reference peers score on the rated sports when measured on the same components. */
function peerMoments(measured: readonly ComponentId[], sports: readonly SportEntry[]): ScaleMoments {
  const key = `${measured.join(',')}|${sports.map(sport => sport.id).join(',')}`
  const known = momentsCache.get(key)
  if (known) return known
  const peers = CS.sampleColumns(measured, peerCorrelation)
  const percentiles = measured.map(comp => [comp, peers[comp]!.map(z => 100 * Phi(z))] as const)
  const scores: Record<string, Float64Array> = {}
  for (const sport of sports) {
    const weights = sportWeights(sport)
    const index = new Float64Array(CS.M)
    let covered = 0
    for (const [comp, column] of percentiles) {
      const w = weights[comp]
      covered += w
      for (let peer = 0; peer < CS.M; peer++) index[peer]! += w * column[peer]!
    }
    scores[sport.id] = index.map(total => total / covered)
  }
  const moments = CS.momentsOf(scores)
  momentsCache.set(key, moments)
  return moments
}

const weightWhere = (weights: Weights, counts: (w: number) => boolean): Partial<Weights> =>
  Object.fromEntries(Object.entries(weights).map(([comp, w]) => [comp, counts(w) ? 1 : 0]))

/** Sets the ranges and ranks that the missing data and the choice of weights leave possible. */
function addRanks(listed: SportFitRow[]): void {
  const ranges = listed.map(row => {
    const others = Object.values(row.alternatives).filter(isNum)
    return { low: Math.min(row.pctLow, ...others), high: Math.max(row.pctHigh, ...others) }
  })
  listed.forEach((row, i) => {
    const own = ranges[i]!
    const others = ranges.filter((_, j) => j !== i)
    row.sensitivityLow = own.low
    row.sensitivityHigh = own.high
    row.rankBest = 1 + others.filter(other => other.low > own.high + 1e-9).length
    row.rankWorst = 1 + others.filter(other => other.high >= own.low - 1e-9).length
    row.distinguishable =
      row.rankBest === row.rankWorst && row.measurementErrorKnown && row.numericReferencesVerified
  })
}

export function sportFit(
  score: Pick<FitnessScore, 'components' | 'enough'> | null | undefined,
  sports: readonly SportEntry[] | null | undefined,
): FitnessSportFit {
  const components: Components = score?.components ?? {}
  const rated = (sports ?? []).flatMap(sport => {
    const weights = sportWeights(sport)
    const index = fitOne(weights, components)
    const { sumW, maxW, pct } = index
    return sumW < MIN_DEMAND || maxW < MIN_LARGEST_WEIGHT || pct === null
      ? []
      : [{ sport, weights, index, pct }]
  })

  const measured = COMPONENTS.map(({ id }) => id).filter(id => percentileOf(components[id]) !== null)
  const moments = peerMoments(
    measured,
    rated.map(({ sport }) => sport),
  )
  const onScale = CS.scaleWith(moments, Object.fromEntries(rated.map(({ sport, pct }) => [sport.id, pct])))

  const ranked = rated.map(({ sport, weights, index, pct }): SportFitRow => {
    const fitZ = onScale.z[sport.id]!
    const behind = index.drivers.map(driver => components[driver.comp]!)
    return {
      id: sport.id,
      name: sport.name,
      pct: CS.pct(fitZ)!,
      rawPct: pct,
      fitZ,
      f: fitZ,
      peerZ: onScale.Z[sport.id]!,
      pctLow: index.low,
      pctHigh: index.high,
      coverage: index.coverage,
      listed: index.coverage >= MIN_COVERAGE,
      evidence: DEMANDS[sport.id]?.ev ?? 'catalogue',
      weightBasis: 'unvalidated_expert_ordinal',
      calibration: 'descriptive_not_probability',
      missingComponents: index.missing,
      missingPrimary: index.missing.filter(comp => weights[comp] === PRIMARY),
      numericReferencesVerified: behind.every(row => row.verified === true),
      measurementErrorKnown: behind.every(row => row.measurementErrorKnown === true),
      alternatives: {
        equal: fitOne(
          weightWhere(weights, w => w > 0),
          components,
        ).pct,
        primary: fitOne(
          weightWhere(weights, w => w === PRIMARY),
          components,
        ).pct,
      },
      drivers: index.drivers,
    }
  })
  ranked.sort((a, b) => b.fitZ - a.fitZ || b.coverage - a.coverage || (a.id < b.id ? -1 : 1))
  const listed = ranked.filter(row => row.listed)
  addRanks(listed)
  return {
    version: VERSION,
    ranked,
    top: score?.enough ? CORE.shownTop(listed) : [],
    scoreMeaning: 'common_fit_scale_v2 (raw: demand_weighted_percentile_index in rawPct)',
    general: onScale.g,
    boundsMeaning: 'missing_data_and_design_sensitivity_not_ci',
    calibration: 'exploratory_not_outcome_validated',
    availableSports: listed.length,
  }
}
