import { pct } from './common-scale.ts'
import type { FitRow, ScaleResult } from './types.ts'

/** The rows of the engines that rank sports by weighted sums of signals: cognitive abilities and traits. */

export interface EvidenceRow extends FitRow {
  family: string
  familyName: string
  assessable: true
  pct: number
  fitZ: number
  peerZ: number
  score: number
  /** The logistic percentage of the score. */
  lrPct: number
  /** Percentile of the weighted signals among peers. */
  legacyPct: number
  declared: number
  confidence: string
  equivalents: string[]
}

/** Sets the place of every row, best first. `trust` is the share of a difference that is believed. */
export function rankRows(rows: EvidenceRow[], placed: ScaleResult, trust = 1): void {
  for (const row of rows) {
    row.peerZ = placed.Z[row.id]!
    row.fitZ = trust * placed.z[row.id]!
    row.pct = pct(row.fitZ)!
  }
  rows.sort((a, b) => b.fitZ - a.fitZ || b.evidence - a.evidence || (a.id < b.id ? -1 : 1))
}
