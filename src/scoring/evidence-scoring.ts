import { clamp, isNum, round } from '../lib/number.ts'
import { CATALOG_IDS, CATALOG_MERGE, CATALOG_REMOVED } from './sports-rated-as-one.ts'
import type {
  CellSet,
  EvidenceCell,
  EvidenceTables,
  FitDriver,
  RawEvidenceCell,
  Signals,
  SportScore,
  Tier,
} from './types.ts'

/**
 * The one evidence-scoring method behind every sport ranking ("FIT CORE v3"). For other engines:
 *
 *   const core = createFitCore(tables)           every member below, and mergeCatalog() over `tables`
 *   scoreSport(cells, z, minEvidence?)           one person on one sport
 *   scorePeers(cells, columns)                   the same score for thousands of people at once
 *   groupEquivalents(rows, cellsOf, z)           marks sports that the measured evidence cannot tell apart
 *   shownTop(ranked, pctOf?, n?)                 the rows that a ranked list shows
 */

/** How much of a cell's likelihood ratio counts. */
export const TEMPER: Record<Tier, number> = { quant: 1, book: 0.8, qual: 0.6, extrap: 0.35 }
/** How much evidence a measured cell adds. */
export const WEIGHT: Record<Tier, number> = { quant: 3, book: 2.5, qual: 2, extrap: 1 }
const TIER_RANK: Record<Tier, number> = { quant: 4, book: 3, qual: 2, extrap: 1 }
/** One tier weaker, for a source that holds for the sport or the person only in part. */
export const DOWN: Record<Tier, Tier> = { quant: 'qual', book: 'qual', qual: 'extrap', extrap: 'extrap' }
/** Target for a source that states a direction and no number: a small effect. */
export const DIRECTION_ONLY_T = 0.2
export const MIN_EVIDENCE = 4
export const TOP_N = 10
export const SHOW_MIN = 3
export const SHOW_FLOOR = 3

/** ln N(z; t, s) − ln N(z; 0, 1): how much more typical z is of the sport's elite than of everybody. */
function cellLLR(z: number, cell: EvidenceCell): number {
  const s = cell.s || 1
  const d = (z - cell.t) / s
  return -0.5 * d * d - Math.log(s) + 0.5 * z * z
}

/** The mean of `cellLLR` over the general population. */
function cellExpect(cell: EvidenceCell): number {
  const s = cell.s || 1
  return (-0.5 * (1 + cell.t * cell.t)) / (s * s) - Math.log(s) + 0.5
}

export function scoreSport(cells: CellSet, z: Signals, minEvidence = 0): SportScore {
  let evidence = 0
  let declared = 0
  let score = 0
  const drivers: FitDriver[] = []
  for (const [sig, cell] of Object.entries(cells)) {
    const w = WEIGHT[cell.tier]
    declared += w
    const value = z[sig]
    if (!isNum(value)) continue
    evidence += w
    const factor = TEMPER[cell.tier] * (cell.k || 1)
    const llr = cellLLR(value, cell)
    const contrib = factor * (llr - cellExpect(cell))
    score += factor * llr
    drivers.push({
      sig,
      z: value,
      targetZ: cell.t,
      spread: cell.s || 1,
      tier: cell.tier,
      w,
      contrib,
      pos: 1 / (1 + Math.exp(-contrib)),
      src: cell.src,
    })
  }
  if (!drivers.length || evidence < minEvidence) return { assessable: false, evidence, declared }
  drivers.sort((a, b) => b.contrib - a.contrib)
  const pct = clamp(round(100 / (1 + Math.exp(-score))), 1, 99)
  return { assessable: true, pct, score, evidence, declared, drivers }
}

function addCell(scores: Float64Array, column: Float64Array, cell: EvidenceCell): void {
  const factor = TEMPER[cell.tier] * (cell.k || 1)
  const { t } = cell
  const s = cell.s || 1
  const logS = Math.log(s)
  for (let i = 0; i < scores.length; i++) {
    const z = column[i]!
    const d = (z - t) / s
    scores[i]! += factor * (-0.5 * d * d - logS + 0.5 * z * z)
  }
}

/**
 * The `score` of `scoreSport` for many people at once, to the last bit. A column holds one signal's
 * finite values, one person each; cells of signals without a column are not measured.
 */
export function scorePeers(cells: CellSet, columns: Record<string, Float64Array>): Float64Array {
  const scores = new Float64Array(Object.values(columns)[0]?.length ?? 0)
  for (const [sig, cell] of Object.entries(cells)) {
    const column = columns[sig]
    if (column) addCell(scores, column, cell)
  }
  return scores
}

/** Equal for two cell sets exactly when they give every person the same score; sources don't count. */
const cellSignature = (cells: CellSet): string =>
  JSON.stringify(
    Object.keys(cells)
      .sort()
      .map(sig => {
        const { t, s, tier, k } = cells[sig]!
        return [sig, round(t * 1000), round((s || 1) * 1000), tier, k || 1]
      }),
  )

/** Sets `equivalents` on every row: the ids of the other rows with the same measured evidence. */
export function groupEquivalents<Row extends { id: string; equivalents?: string[] }>(
  list: Row[],
  cellsOf: (id: string) => CellSet,
  z: Signals,
): Row[] {
  const groups = new Map<string, Row[]>()
  for (const row of list) {
    const measured = Object.entries(cellsOf(row.id)).filter(([sig]) => isNum(z[sig]))
    const signature = cellSignature(Object.fromEntries(measured))
    const group = groups.get(signature)
    if (group) group.push(row)
    else groups.set(signature, [row])
  }
  for (const group of groups.values())
    for (const row of group) row.equivalents = group.filter(other => other !== row).map(other => other.id)
  return list
}

/** The first rows of at least 3 %, and never fewer than three while there are any. */
export function shownTop<Row>(
  ranked: Row[],
  pctOf: (row: Row) => number | null | undefined = row => (row as { pct?: number | null }).pct,
  n?: number,
): Row[] {
  const most = n || TOP_N
  const shown = ranked
    .filter(row => {
      const pct = pctOf(row)
      return isNum(pct) && pct >= SHOW_MIN
    })
    .slice(0, most)
  return shown.length >= SHOW_FLOOR ? shown : ranked.slice(0, Math.min(SHOW_FLOOR, most))
}

/** The strongest tier; of equal ones the first listed. */
export const bestTier = (tiers: readonly Tier[]): Tier =>
  tiers.reduce((best, tier) => (TIER_RANK[tier] > TIER_RANK[best] ? tier : best))

/** The family of most members; on a tie the representative's own, else the first met. */
function votedFamily(id: string, members: string[], cells: EvidenceTables['CELLS']): string {
  const votes = new Map<string, number>()
  for (const member of members) {
    const { family } = cells[member]!
    votes.set(family, (votes.get(family) ?? 0) + 1)
  }
  const most = Math.max(...votes.values())
  const tied = [...votes.keys()].filter(family => votes.get(family) === most)
  const own = cells[id]?.family
  return own !== undefined && tied.includes(own) ? own : tied[0]!
}

/** One signal of a merged sport, whose athletes are a mixture of its members' athletes. */
function mixedCell(cells: RawEvidenceCell[], members: number): RawEvidenceCell {
  const mixed = { ...cells[0]!, tier: bestTier(cells.map(cell => cell.tier)) }
  if (members < 2) return mixed
  const total = cells.reduce((sum, { z = 0 }) => sum + (z > 0 ? z : DIRECTION_ONLY_T), 0)
  mixed.z = round(total / members, 3)
  const sources = cells.map(cell => cell.src).join(' || ')
  mixed.src = `merged (${cells.length}/${members} sub-sports; target = mixture mean, 0 for sub-sports without this cell): ${sources}`
  return mixed
}

function mergeCatalog({ CELLS, NAMES, FAMILY }: EvidenceTables): void {
  for (const [id, { name, subs }] of Object.entries(CATALOG_MERGE)) {
    const members = subs.filter(sub => CELLS[sub])
    if (!members.length) continue
    const bySignal = new Map<string, RawEvidenceCell[]>()
    for (const member of members)
      for (const [sig, cell] of Object.entries(CELLS[member]!.cells)) {
        const list = bySignal.get(sig)
        if (list) list.push(cell)
        else bySignal.set(sig, [cell])
      }
    const cells = Object.fromEntries(
      [...bySignal].map(([sig, list]) => [sig, mixedCell(list, members.length)]),
    )
    CELLS[id] = { family: votedFamily(id, members, CELLS), cells }
    NAMES[id] = name
  }
  const kept = new Set(CATALOG_IDS)
  for (const table of [CELLS, NAMES]) for (const id of Object.keys(table)) if (!kept.has(id)) delete table[id]
  for (const [key, family] of Object.entries(FAMILY))
    family.sports = CATALOG_IDS.filter(id => CELLS[id]?.family === key)
}

/** The scoring core of one engine. `mergeCatalog` brings the engine's own tables onto the catalogue, in place. */
export const createFitCore = (tables?: EvidenceTables) => ({
  TEMPER,
  WEIGHT,
  TIER_RANK,
  DIRECTION_ONLY_T,
  MIN_EVIDENCE,
  TOP_N,
  SHOW_MIN,
  SHOW_FLOOR,
  CATALOG_MERGE,
  CATALOG_REMOVED,
  CATALOG_IDS,
  isNum,
  cellLLR,
  cellExpect,
  scoreSport,
  cellSignature,
  groupEquivalents,
  shownTop,
  bestTier,
  mergeCatalog() {
    if (tables) mergeCatalog(tables)
  },
})
