import { isNum } from '../../lib/number.ts'
import { SIT_AND_REACH_OFFSET, testById } from '../data/tests.ts'
import { type FitnessNorm, type Reference, referenceAt, validAnchors } from './norm.ts'
import { type Percentile, percentileAt } from './percentile.ts'
import { NORMS, NORMS_ADULT } from './reference-tables.ts'

/**
 * Which table answers for a test: locally built norms before the youth tables, the adult tables where these
 * end, and a gradual change from one to the other around the age of 18.
 */

export const BLEND_FROM = 17.5
export const BLEND_TO = 19.5

/** The locally built norms, as long as the page lives. */
let local: Record<string, FitnessNorm> = {}

/** A copy of a table from a file with the sexes that can serve; null when it breaks the format. */
function accepted(id: string, entry: FitnessNorm | null | undefined): FitnessNorm | null {
  if (!testById(id) || entry?.protocol !== id) return null
  if (!entry.source || !entry.sourceUrl || !entry.population) return null
  if (id === 'FT02' && entry.offset !== SIT_AND_REACH_OFFSET) return null
  const { boy, girl, ...about } = JSON.parse(JSON.stringify(entry)) as FitnessNorm
  const table: FitnessNorm = about
  if (validAnchors(boy, about.method)) table.boy = boy
  if (validAnchors(girl, about.method)) table.girl = girl
  return table.boy || table.girl ? table : null
}

/** Replaces the local norms by those of `file`; true when at least one test was accepted. */
export function setNorms(file: unknown): boolean {
  const tests = (file as { tests?: Record<string, FitnessNorm> } | null | undefined)?.tests
  const tables = Object.entries(tests ?? {}).map(([id, entry]) => [id, accepted(id, entry)] as const)
  local = Object.fromEntries(tables.filter((table): table is [string, FitnessNorm] => table[1] !== null))
  return Object.keys(local).length > 0
}

export const normStatus = (testId: string): 'native' | 'published' | 'pending' =>
  local[testId] ? 'native' : NORMS[testId] ? 'published' : 'pending'

/** The table that answers first for a test: never an adult one. */
export function normFor(testId: string, sex?: unknown): FitnessNorm | undefined {
  const own = local[testId]
  const serves = own && (!sex || (sex === 'boy' && own.boy) || (sex === 'girl' && own.girl))
  return serves ? own : NORMS[testId]
}

/** The reference in one of the tables that `normFor` and the adult set hold. */
const read = (testId: string, table: FitnessNorm | undefined, sex: unknown, age: unknown) =>
  referenceAt(table, table && table === local[testId] ? 'native' : 'published', sex, age)

/** The reference of a test for a sex at a decimal age. */
export function normAt(testId: string, sex: unknown, age: unknown): Reference | null {
  const adult = NORMS_ADULT[testId]
  const found = read(testId, normFor(testId, sex), sex, age)
  return found || !adult || !isNum(age) || age < adult.minAge! ? found : read(testId, adult, sex, age)
}

export interface Blend {
  percentile: Percentile
  weightAdult: number
  /** The reference that weighs more; the adult one from the middle on. */
  reference: Reference
  /** Labels of the youth and the adult reference. */
  sources: [youth: string, adult: string]
}

/** A mix of the youth and the adult percentile, so that no birthday makes a record jump. */
export function blendedPercentile(
  testId: string,
  sex: unknown,
  age: unknown,
  value: number,
  dir: number,
): Blend | null {
  const table = normFor(testId, sex)
  const adultTable = NORMS_ADULT[testId]
  if (!table || !adultTable || !isNum(age) || age < BLEND_FROM || age > BLEND_TO) return null
  // Each side is read at the nearest age that it supports.
  const youth = read(testId, table, sex, Math.min(age, (table.maxAgeExclusive ?? 18) - 0.01))
  const adult = read(testId, adultTable, sex, Math.max(age, adultTable.minAge!))
  const young = percentileAt(youth, value, dir)
  const grown = percentileAt(adult, value, dir)
  if (!youth || !adult || !young || !grown) return null
  const w = (age - BLEND_FROM) / (BLEND_TO - BLEND_FROM)
  const mix = (key: 'pct' | 'low' | 'high') => (1 - w) * young[key] + w * grown[key]
  return {
    percentile: { pct: mix('pct'), low: mix('low'), high: mix('high'), tail: young.tail && grown.tail },
    weightAdult: w,
    reference: w < 0.5 ? youth : adult,
    sources: [youth.source, adult.source],
  }
}
