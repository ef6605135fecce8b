import { clamp, isNum, mean, round } from '../../../lib/number.ts'
import { createScale } from '../../../scoring/common-scale.ts'
import { type EvidenceRow, rankRows } from '../../../scoring/evidence-rows.ts'
import type { CellSet, FitDriver, FitResult, ScaleMoments, SportScore } from '../../../scoring/types.ts'
import { ABILITIES, type Ability, SIGNALS_DEF } from '../data/abilities.ts'
import { CELLS, core, FAMILY, lrCells, NAMES } from './ability-cells.ts'
import type { AbilityZ } from './ability-signals.ts'
import { normCdf } from './published-reference.ts'
import { type Loadings, lambdaOf } from './reliability.ts'

/** From the z values of a person's abilities to ranked sports. */

export const VERSION = '9.5.0'
export const BASIS = 'probable_fit'
export const METHOD = 'common_fit_scale_v2'
export const CS = createScale()

/** Correlation of any two abilities among the reference peers: executive tasks correlate by .1 to .3. */
const PEER_R = 0.2
/** Evidence from which a row's confidence is moderate. */
const MODERATE_EVIDENCE = 9
/** Below this percentage a sport says nothing about the person. */
const NEUTRAL_PCT = 10

const ids = Object.keys(CELLS)

export interface AbilityDriver extends FitDriver {
  name: string
  /** What a standard deviation of the ability is worth in this sport, and what the person's own z adds. */
  weight: number
  peerContrib: number
}

export interface AbilityFitRow extends EvidenceRow {
  /** How much the sport asks of the measured abilities, against the sport that asks most. */
  relevance: number
  neutral: boolean
  drivers: AbilityDriver[]
}

type Shown = 'pct' | 'fitZ' | 'peerZ' | 'neutral' | 'confidence' | 'family' | 'familyName' | 'drivers'

/** Sports that the evidence cannot tell apart, as one line. */
export type FitGroup = { ids: string[]; names: string[] } & Pick<AbilityFitRow, Shown>

export interface AbilityFit extends FitResult<AbilityFitRow> {
  kind: typeof BASIS
  method: typeof METHOD
  predictiveReady: true
  z: AbilityZ
  lambda: Loadings
  scaleN: number
  /** The general level of the profile. */
  general: number
  groups: FitGroup[]
  excluded: string[]
}

export interface AbilityFitOptions {
  /** How far the person's tests show each ability; without it the usual loadings count. */
  lambda?: Loadings | null
  topN?: number
}

/** What a fit compares a person with. It depends on what was measured and how well, not on the values. */
interface Reference {
  cells: Record<string, CellSet>
  /** Weight of every measured ability, and the length of these weights as a vector. */
  weights: Record<string, Record<string, number>>
  norms: Record<string, number>
  scaleN: number
  moments?: ScaleMoments
}

const momCache = new Map<string, Reference>()

function referenceFor(z: AbilityZ, lambda: Loadings | null | undefined): Reference {
  const measured = ABILITIES.filter(ability => isNum(z[ability]))
  // Cells of abilities that were not measured count only in the declared evidence, whatever their loading.
  const key = measured.map(ability => `${ability}:${lambdaOf(ability, lambda)}`).join()
  const known = momCache.get(key)
  if (known) return known

  const reference: Reference = { cells: {}, weights: {}, norms: {}, scaleN: 0 }
  for (const id of ids) {
    const cells = lrCells(id, lambda)
    const weights = measured.flatMap(ability => {
      const cell = cells[ability]
      return cell ? [[ability, core.TEMPER[cell.tier] * cell.t] as const] : []
    })
    reference.cells[id] = cells
    reference.weights[id] = Object.fromEntries(weights)
    reference.norms[id] = Math.hypot(...weights.map(([, w]) => w))
    reference.scaleN = Math.max(reference.scaleN, reference.norms[id])
  }
  momCache.set(key, reference)
  return reference
}

/** The length of the longest weight vector: what the most demanding sport asks of the measured abilities. */
export const commonScale = (z: AbilityZ, lambda?: Loadings | null): number => referenceFor(z, lambda).scaleN

function driversOf(
  scored: Extract<SportScore, { assessable: true }>,
  weights: Record<string, number>,
  scaleN: number,
): AbilityDriver[] {
  const drivers = scored.drivers.map(driver => {
    const weight = weights[driver.sig]!
    const peerContrib = scaleN ? (weight * driver.z) / scaleN : 0
    // The drivers are fresh, and copying them would cost as much as all the rest of a fit.
    return Object.assign(driver, { name: SIGNALS_DEF[driver.sig as Ability].name, weight, peerContrib })
  })
  return drivers.sort((a, b) => Math.abs(b.peerContrib) - Math.abs(a.peerContrib))
}

export function computeFit(zBySignal?: AbilityZ | null, opts?: AbilityFitOptions | null): AbilityFit {
  const z = zBySignal ?? {}
  const reference = referenceFor(z, opts?.lambda)
  const { cells, weights, norms, scaleN } = reference

  const all: AbilityFitRow[] = []
  const excluded: string[] = []
  const standings: Record<string, number> = {}
  for (const id of ids) {
    const scored = core.scoreSport(cells[id]!, z, core.MIN_EVIDENCE)
    if (!scored.assessable) {
      excluded.push(id)
      continue
    }
    const { score, evidence, declared, pct: lrPct } = scored
    const own = Object.entries(weights[id]!)
    const standing = own.reduce((total, [ability, w]) => total + w * z[ability as Ability]!, 0)
    standings[id] = standing
    const { family } = CELLS[id]!
    all.push({
      id,
      name: NAMES[id]!,
      family,
      familyName: FAMILY[family]!.name,
      assessable: true,
      pct: 0,
      fitZ: 0,
      peerZ: 0,
      score,
      lrPct,
      legacyPct: clamp(round(100 * normCdf(scaleN ? standing / scaleN : 0)), 1, 99),
      relevance: scaleN ? norms[id]! / scaleN : 0,
      evidence,
      declared,
      neutral: true,
      confidence: evidence >= MODERATE_EVIDENCE ? 'متوسط' : 'پایین',
      drivers: driversOf(scored, weights[id]!, scaleN),
      equivalents: [],
    })
  }

  reference.moments ??= CS.linearMoments(
    Object.fromEntries(all.map(({ id }) => [id, weights[id]!])),
    CS.equi(PEER_R),
  )
  const placed = CS.scaleWith(reference.moments, standings)
  rankRows(all, placed)
  for (const row of all) row.neutral = row.pct < NEUTRAL_PCT
  core.groupEquivalents(all, id => cells[id]!, z)

  const top = core.shownTop(all, undefined, opts?.topN)
  return {
    engine: VERSION,
    kind: BASIS,
    method: METHOD,
    predictiveReady: true,
    z,
    lambda: Object.fromEntries(
      ABILITIES.filter(ability => ability in z).map(ability => [
        ability,
        round(lambdaOf(ability, opts?.lambda), 3),
      ]),
    ),
    scaleN,
    general: placed.g,
    top,
    groups: groupRows(top, opts?.topN),
    all,
    assessableCount: all.length,
    excluded,
  }
}

/** The ranked sports with their equals beside them, which may come from further down the ranking. */
export function groupRows(ranked: readonly AbilityFitRow[], maxRows = core.TOP_N): FitGroup[] {
  const placed = new Set<string>()
  const groups: FitGroup[] = []
  for (const row of ranked) {
    if (groups.length >= maxRows) break
    if (placed.has(row.id)) continue
    const members = [row.id, ...row.equivalents]
    for (const id of members) placed.add(id)
    const { pct, fitZ, peerZ, neutral, confidence, family, familyName, drivers } = row
    const names = members.map(id => NAMES[id]!)
    groups.push({ ids: members, names, pct, fitZ, peerZ, neutral, confidence, family, familyName, drivers })
  }
  return groups
}

export interface FamilyRow {
  family: string
  name: string
  meanPct: number
  n: number
}

/** The families of ranked sports, best first. */
export function familiesOf(ranked: readonly AbilityFitRow[]): FamilyRow[] {
  const byFamily = new Map<string, number[]>()
  for (const { family, pct } of ranked) byFamily.set(family, [...(byFamily.get(family) ?? []), pct])
  return [...byFamily]
    .map(([family, pcts]) => ({
      family,
      name: FAMILY[family]!.name,
      meanPct: round(mean(pcts)!),
      n: pcts.length,
    }))
    .sort((a, b) => b.meanPct - a.meanPct)
}

export const familySummary = (zBySignal?: AbilityZ | null, opts?: AbilityFitOptions | null): FamilyRow[] =>
  familiesOf(computeFit(zBySignal, opts).all)
