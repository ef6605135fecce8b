import { SECTION_NAMES, SECTIONS, type SectionKey } from '../../frame/sections.ts'
import { interestModule } from '../../interest/engine/interest-scoring.ts'
import { isNum, mean, round, sum } from '../../lib/number.ts'
import { createScale } from '../../scoring/common-scale.ts'
import { SHOW_FLOOR, SHOW_MIN, shownTop } from '../../scoring/evidence-scoring.ts'
import type { ModuleDriver, ModuleRow, ReportModule } from '../../scoring/types.ts'
import { fitModule, fitnessModule } from './section-modules.ts'

const VERSION = '2.6.0'
/** Weights before they are shared out over the finished sections. */
const WEIGHTS: Weights = { interest: 0.2, body: 0.2, cog: 0.2, psy: 0.2, fit: 0.2 }
const MIN_MODULES = 2
/** Finished sections that must say something about a sport before it is ranked. */
const MIN_COVERAGE = 2
/** Most sports in the report. */
const TOP_N = 10
/** Children up to this age are offered sports of different families to try. */
const SAMPLING_MAX_AGE = 12
const SAMPLING_N = 3

export type Weights = Record<SectionKey, number>

const BANDS = [
  { from: 70, key: 'vhigh', fa: 'تناسب بسیار بالا' },
  { from: 50, key: 'high', fa: 'تناسب بالا' },
  { from: 38, key: 'good', fa: 'تناسب خوب' },
  { from: Number.NEGATIVE_INFINITY, key: 'mid', fa: 'تناسب متوسط' },
] as const

export interface Band {
  key: (typeof BANDS)[number]['key']
  fa: string
}

/** What the report needs of a catalogue entry. */
export interface ReportSport {
  id: string
  name: string
  family?: string
  motion?: string
}

/** One finished section's share of a sport's result. */
export interface ReportPart {
  /** null when the section does not rate the sport; then the person's mean in that section is used. */
  pct: number | null
  used: number
  evidence: boolean
  weight: number
  contrib: number
  drivers: ModuleDriver[]
  confidence: string | null
}

export interface ReportRow extends ReportSport {
  final: number
  exact: number
  /** How many of the `of` finished sections rate the sport. */
  coverage: number
  of: number
  band: Band
  parts: Partial<Record<SectionKey, ReportPart>>
  eligible: boolean
}

export interface RankedRow extends ReportRow {
  rank: number
  /** Ids of the sports that these results cannot tell apart from this one. */
  ties: string[]
}

export interface SamplingEntry {
  id: string
  name: string
  family?: string
  final: number
  rank: number
}

export interface SectionBest {
  id: string
  name: string
  pct: number
  /** How many sports the section rates. */
  assessable: number
}

interface ReportHead {
  engine: string
  done: SectionKey[]
  doneCount: number
  missing: SectionKey[]
  nominalWeights: Partial<Weights>
  weights: Weights
  caveats: string[]
  ranked: RankedRow[]
  top: RankedRow[]
  unranked: { id: string; name: string; coverage: number }[]
}

export type ReportResult =
  | (ReportHead & {
      ready: false
      fill?: undefined
      spread?: undefined
      sampling?: undefined
      moduleTop?: undefined
    })
  | (ReportHead & {
      ready: true
      fill: Partial<Record<SectionKey, number>>
      spread: number
      sampling: SamplingEntry[]
      moduleTop: Partial<Record<SectionKey, SectionBest>>
    })

export interface ReportOptions {
  weights?: Partial<Weights>
  topN?: number
  minCoverage?: number
  /** Decimals allowed. */
  ageYears?: number | null
}

export type ReportModules = Partial<Record<SectionKey, ReportModule | null>>

function dynamicWeights(done: readonly SectionKey[], nominal: Partial<Weights> = WEIGHTS): Weights {
  const total = sum(done.map(key => nominal[key] ?? 0))
  const weights = {} as Weights
  for (const key of SECTIONS) weights[key] = total && done.includes(key) ? (nominal[key] ?? 0) / total : 0
  return weights
}

function band(p: number): Band {
  const { key, fa } = BANDS.find(({ from }) => p >= from) ?? BANDS[3]
  return { key, fa }
}

/** The best-ranked sports of different families; nothing when there is only one family. */
function samplingOf(ranked: readonly RankedRow[]): SamplingEntry[] {
  const families = new Map<string, SamplingEntry>()
  for (const { id, name, family, final, rank } of ranked) {
    if (families.size === SAMPLING_N) break
    const key = family || id
    if (!families.has(key)) families.set(key, { id, name, family, final, rank })
  }
  return families.size < 2 ? [] : [...families.values()]
}

/** Sorts and numbers the rows, and marks those that share every value. */
function rank(rows: readonly ReportRow[], done: readonly SectionKey[]): RankedRow[] {
  // Sums that are equal on paper differ in the last bits; coverage and id must decide between them.
  const order = (row: ReportRow) => round(row.exact, 9)
  const ranked = [...rows]
    .sort((a, b) => order(b) - order(a) || b.coverage - a.coverage || (a.id < b.id ? -1 : 1))
    .map((row, i): RankedRow => ({ ...row, rank: i + 1, ties: [] }))
  const groups = new Map<string, RankedRow[]>()
  for (const row of ranked) {
    const values = done.map(key => row.parts[key]!.used).join()
    groups.set(values, [...(groups.get(values) ?? []), row])
  }
  for (const group of groups.values())
    for (const row of group) row.ties = group.filter(other => other !== row).map(other => other.id)
  return ranked
}

function build(
  modules: ReportModules,
  catalog: readonly ReportSport[],
  { weights: nominal = WEIGHTS, topN = TOP_N, minCoverage = MIN_COVERAGE, ageYears }: ReportOptions = {},
): ReportResult {
  const done = SECTIONS.filter(key => modules[key]?.all.length)
  const weights = dynamicWeights(done, nominal)
  const head: ReportHead = {
    engine: VERSION,
    done,
    doneCount: done.length,
    missing: SECTIONS.filter(key => !done.includes(key)),
    nominalWeights: nominal,
    weights,
    caveats: ['youth_results_limited_prognosis', 'sport_specific_decision_making_not_measured'],
    ranked: [],
    top: [],
    unranked: [],
  }
  if (done.length < MIN_MODULES) return { ...head, ready: false }

  const fill: Partial<Record<SectionKey, number>> = {}
  const moduleTop: Partial<Record<SectionKey, SectionBest>> = {}
  const rated = new Map<SectionKey, Map<string, ModuleRow>>()
  for (const key of done) {
    const { all } = modules[key]!
    fill[key] = round(mean(all.map(row => row.pct))!)
    const best = all.reduce((first, row) => (row.pct > first.pct ? row : first))
    moduleTop[key] = { id: best.id, name: best.name, pct: best.pct, assessable: all.length }
    rated.set(key, new Map(all.map(row => [row.id, row])))
  }

  const needed = Math.min(minCoverage, done.length)
  const rows = catalog.map(({ id, name, family, motion }): ReportRow => {
    const parts: ReportRow['parts'] = {}
    let exact = 0
    let coverage = 0
    for (const key of done) {
      const row = rated.get(key)!.get(id)
      const used = row ? row.pct : fill[key]!
      const weight = weights[key]
      const contrib = weight * used
      exact += contrib
      if (row) coverage++
      parts[key] = {
        pct: row ? row.pct : null,
        used,
        evidence: !!row,
        weight,
        contrib,
        drivers: row?.drivers ?? [],
        confidence: row?.confidence ?? null,
      }
    }
    const final = round(exact)
    const eligible = coverage >= needed
    return {
      id,
      name,
      family,
      motion,
      final,
      exact,
      coverage,
      of: done.length,
      band: band(final),
      parts,
      eligible,
    }
  })

  const ranked = rank(
    rows.filter(row => row.eligible),
    done,
  )
  const top = shownTop(ranked, row => row.final, topN)
  return {
    ...head,
    ready: true,
    ranked,
    top,
    unranked: rows.filter(row => !row.eligible).map(({ id, name, coverage }) => ({ id, name, coverage })),
    fill,
    spread: top.length ? top[0]!.final - top[top.length - 1]!.final : 0,
    sampling: isNum(ageYears) && ageYears < SAMPLING_MAX_AGE + 1 ? samplingOf(ranked) : [],
    moduleTop,
  }
}

export interface ReportFormula {
  terms: { module: SectionKey; value: number; neutral: boolean; weight: number }[]
  equalWeights: boolean
  /** The weight that all sections share, if they do. */
  weight: number | null
  result: number
  exact: number
}

/** How a sport's result came about, term by term. */
function formula(row: ReportRow, done: readonly SectionKey[]): ReportFormula {
  const terms = done.map(key => {
    const { used, evidence, weight } = row.parts[key]!
    return { module: key, value: used, neutral: !evidence, weight }
  })
  const weight = terms[0]?.weight ?? null
  const equalWeights = terms.every(term => Math.abs(term.weight - weight!) < 1e-9)
  return {
    terms,
    equalWeights,
    weight: equalWeights ? weight : null,
    result: row.final,
    exact: round(row.exact, 1),
  }
}

/** How many of the first `k` sports two rankings share. */
function agreement(reportRanked: readonly { id: string }[], pooledIds: readonly string[], k?: number) {
  const most = k || 5
  const own = reportRanked.slice(0, most).map(row => row.id)
  const others = pooledIds.slice(0, most)
  const common = own.filter(id => others.includes(id))
  return { k: most, common, n: common.length, of: Math.min(most, own.length, others.length || most) }
}

/** Combines the rankings of the finished sections into the comprehensive report. */
export const TalentReport = {
  VERSION,
  MODULES: SECTIONS,
  MODULE_FA: SECTION_NAMES,
  MODULE_SHORT: SECTION_NAMES,
  WEIGHTS,
  MIN_MODULES,
  MIN_COVERAGE,
  TOP_N,
  SHOW_MIN,
  SHOW_FLOOR,
  SAMPLING_MAX_AGE,
  SAMPLING_N,
  CS: createScale(),
  shownTop,
  interestModule,
  fitModule,
  fitnessModule,
  dynamicWeights,
  build,
  band,
  formula,
  agreement,
}
