/*
 * Puts the body, cognitive and psychological signals of one person into a single map and ranks the
 * catalogue's sports by what that map says about them. The ranking first settles which sections
 * count, then gathers the evidence cells of just those sections, so signals and cells meet under
 * the same prefixed keys. The prefix also lets a driver be traced back to its section and its
 * readable name afterwards. Sports without enough evidence end up in a separate list of ids. The
 * evidence matrix builds the same cells for the whole catalogue without looking at a person.
 */
import type { BodyComponentRow, BodyFitOptions } from '../../body/engine/types.ts'
import { SECTION_NAMES } from '../../frame/sections.ts'
import { clamp, isNum, sum } from '../../lib/number.ts'
import {
  groupEquivalents,
  MIN_EVIDENCE,
  scoreSport,
  TEMPER,
  TOP_N,
  WEIGHT,
} from '../../scoring/evidence-scoring.ts'
import type { SportEntry } from '../../scoring/sports.ts'
import type { CellSet, FitDriver, FitRow, Signals } from '../../scoring/types.ts'

const VERSION = '1.2.0-experimental'
const MODULE_FA = { body: SECTION_NAMES.body, cog: SECTION_NAMES.cog, psy: SECTION_NAMES.psy }
/** Ability signals count only as far as the evidence reaches. */
const Z_LIMIT = 3.5
/** Evidence from which a result is more than a first hint. */
const SURE_EVIDENCE = 12

export type PooledSection = keyof typeof MODULE_FA

/** What the pool needs of the three engines. */
export interface PooledEngines {
  body?: {
    computeSportFit(
      rows: BodyComponentRow[],
      heightCm: number,
      catalogue: readonly SportEntry[],
      opts: BodyFitOptions,
    ): { z: Signals; body?: Signals | null }
    cellsFor(id: string, opts?: BodyFitOptions): CellSet
    SIGNAL_LABELS: Readonly<Record<string, string>>
  } | null
  cog?: {
    /**
     * While this is false the section stays out of the ranking, even if signals were measured; the
     * evidence matrix does not look at it.
     */
    PREDICTIVE_READY: boolean
    CELLS: Readonly<Record<string, unknown>>
    lrCells(id: string, lambda?: Record<string, number>): CellSet
    SIGNALS_DEF: Readonly<Record<string, { name: string }>>
  } | null
  psy?: {
    PREDICTIVE_READY: boolean
    CELLS: Readonly<Record<string, unknown>>
    lrCells(id: string): CellSet
    SIGNALS_DEF: Readonly<Record<string, string>>
  } | null
}

export interface PooledInput {
  /**
   * Without a numeric height the body section does not count, whatever the rows hold.
   */
  body?: { rows: BodyComponentRow[]; heightCm?: number | null; opts?: BodyFitOptions } | null
  cogZ?: Signals | null
  /** How reliably the cognitive tests measured each signal. */
  cogLambda?: Record<string, number> | null
  psyZ?: Signals | null
}

export interface PooledDriver extends FitDriver {
  module: PooledSection
  name: string
}

export interface PooledRow extends FitRow {
  family: string
  /** Logistic percentage, 1 to 99: 50 is as typical of the sport's elite as of everybody. */
  pct: number
  score: number
  drivers: PooledDriver[]
  /** The sections whose evidence counts, and what each of them says. */
  modules: PooledSection[]
  moduleContrib: Partial<Record<PooledSection, number>>
}

export interface PooledResult {
  engine: string
  /**
   * True only for a section that took part and gave at least one numeric signal.
   */
  have: Record<PooledSection, boolean>
  z: Record<string, number>
  top: PooledRow[]
  all: PooledRow[]
  assessableCount: number
  spread: number
  excluded: string[]
  body: Signals | null
}

/**
 * Keeps equal signal ids of two sections from overwriting each other once all cells are spread
 * into one object: "x" becomes "c:x". The cells themselves are passed on, not copied.
 */
const withPrefix = (prefix: string, cells: CellSet): CellSet =>
  Object.fromEntries(Object.entries(cells).map(([sig, cell]) => [prefix + sig, cell]))

/** All evidence on one sport. Cognitive signals begin with "c:", psychological ones with "p:". */
const pooledCells = (
  { body, cog, psy }: PooledEngines,
  id: string,
  opts?: BodyFitOptions,
  lambda?: Record<string, number>,
): CellSet => ({
  ...body?.cellsFor(id, opts),
  ...(cog?.CELLS[id] ? withPrefix('c:', cog.lrCells(id, lambda)) : null),
  ...(psy?.CELLS[id] ? withPrefix('p:', psy.lrCells(id)) : null),
})

/**
 * Body signals carry no prefix, so whatever begins with neither "c:" nor "p:" falls to the body. A
 * body signal must therefore not begin that way.
 */
const sectionOf = (sig: string): PooledSection =>
  sig.startsWith('c:') ? 'cog' : sig.startsWith('p:') ? 'psy' : 'body'

/**
 * Falls back to the bare id when the engine or the label is absent. Cognitive definitions are
 * objects with a name, psychological ones are plain strings.
 */
function nameOf(sig: string, { body, cog, psy }: PooledEngines): string {
  const own = sig.slice(2)
  if (sig.startsWith('c:')) return cog?.SIGNALS_DEF[own]?.name ?? own
  if (sig.startsWith('p:')) return psy?.SIGNALS_DEF[own] ?? own
  return body?.SIGNAL_LABELS[sig] ?? sig
}

/** Ranks the catalogue by the measured evidence of all three sections at once. */
function combine(engines: PooledEngines, input: PooledInput, catalogue: readonly SportEntry[]): PooledResult {
  const z: Record<string, number> = {}
  // Writes the numeric signals into the shared map and tells whether there were any. With a limit
  // of 3.5, a value of 4.2 is stored as 3.5 and -5 as -3.5; body signals use the infinite default
  // and stay as they are.
  const add = (signals: Signals, prefix = '', limit = Number.POSITIVE_INFINITY): boolean => {
    const measured = Object.entries(signals).filter((entry): entry is [string, number] => isNum(entry[1]))
    for (const [sig, value] of measured) z[prefix + sig] = clamp(value, -limit, limit)
    return measured.length > 0
  }

  const heightCm = input.body?.heightCm
  // The height stands after the spread so that it wins over one inside the options. The fit and
  // the cells then work with the same options.
  const opts = { ...input.body?.opts, heightCm }
  const bodyFit =
    engines.body && input.body && isNum(heightCm)
      ? engines.body.computeSportFit(input.body.rows, heightCm, catalogue, opts)
      : null
  // Filling the map is a side effect of these checks. Readiness is tested first, because a section
  // that is not ready must not leave signals behind.
  const have = {
    body: !!bodyFit && add(bodyFit.z),
    cog: engines.cog?.PREDICTIVE_READY === true && add(input.cogZ ?? {}, 'c:', Z_LIMIT),
    psy: engines.psy?.PREDICTIVE_READY === true && add(input.psyZ ?? {}, 'p:', Z_LIMIT),
  }

  // A section that gave no signals loses its cells as well, so they never reach the scoring.
  const present: PooledEngines = {
    body: have.body ? engines.body : null,
    cog: have.cog ? engines.cog : null,
    psy: have.psy ? engines.psy : null,
  }
  const cellsById: Record<string, CellSet> = {}
  const all: PooledRow[] = []
  const excluded: string[] = []
  for (const { id, name, family } of catalogue) {
    const cells = pooledCells(present, id, opts, input.cogLambda ?? undefined)
    const result = scoreSport(cells, z, MIN_EVIDENCE)
    if (!result.assessable) {
      // Only the id is kept, and no cells are stored. The grouping below relies on every row in
      // the list having its cells.
      excluded.push(id)
      continue
    }
    cellsById[id] = cells
    const drivers = result.drivers.map(driver => ({
      ...driver,
      module: sectionOf(driver.sig),
      name: nameOf(driver.sig, engines),
    }))
    // Adds up the drivers by section: 0.5 from the body and 0.5 and -0.25 from cognitive signals
    // give body 0.5 and cog 0.25.
    const moduleContrib: PooledRow['moduleContrib'] = {}
    for (const { module, contrib } of drivers) moduleContrib[module] = (moduleContrib[module] ?? 0) + contrib
    // Asks whether the key exists, not how large the sum is, so a section whose drivers cancel out
    // to 0 still counts. The order is fixed and does not follow the drivers.
    const modules = (['body', 'cog', 'psy'] as const).filter(key => key in moduleContrib)
    const { pct, score, evidence } = result
    // Both conditions are needed: evidence of 12 from two sections earns the higher label,
    // evidence of 20 from one section does not.
    const confidence = evidence >= SURE_EVIDENCE && modules.length >= 2 ? 'متوسط' : 'پایین'
    all.push({
      id,
      name,
      family,
      assessable: true,
      pct,
      score,
      evidence,
      confidence,
      modules,
      moduleContrib,
      drivers,
      equivalents: [],
    })
  }
  // The score decides between equal percentages; rows equal in both keep the order of the
  // catalogue, since the sort is stable.
  all.sort((a, b) => b.pct - a.pct || b.score - a.score)
  groupEquivalents(all, id => cellsById[id]!, z)
  const top = all.slice(0, TOP_N)
  return {
    engine: VERSION,
    have,
    z,
    top,
    all,
    assessableCount: all.length,
    spread: top.length ? top[0]!.pct - top[top.length - 1]!.pct : 0,
    excluded,
    body: bodyFit?.body ?? null,
  }
}

/** What stands behind each sport, measured or not: for the documentation of the method. */
const evidenceMatrix = (engines: PooledEngines, catalogue: readonly SportEntry[], opts?: BodyFitOptions) =>
  catalogue.map(({ id, name }) => {
    const cells = pooledCells(engines, id, opts)
    // Depends on the tier of each cell alone, so a sport has the same figure for everybody.
    const evidence = sum(Object.values(cells).map(({ tier }) => WEIGHT[tier] * TEMPER[tier]))
    return { id, name, cells, evidence }
  })

/** A second opinion on the comprehensive report: the ability sections in one pool, without interest and weights. */
export const TalentFit = { VERSION, MIN_EVIDENCE, TEMPER, WEIGHT, MODULE_FA, combine, evidenceMatrix }
