import { isNum } from '../../lib/number.ts'
import { inversePhi } from './normal.ts'

/** A reference table, and the reference that it gives for one sex at one age. */

/** One row of one sex: raw values by centile (the median always among them), or the LMS parameters. */
export type Anchor =
  { age: number; p: Record<string, number> } | { age: number; L: number; M: number; S: number }

export interface MeasurementError {
  protocol: string
  sourceUrl: string
  /** Standard error of measurement, on the table's own scale. */
  sem: number
}

export interface FitnessNorm {
  source: string
  sourceUrl?: string
  /** All numbers were compared with the publication. */
  verified: boolean
  population: string
  /** The id of the test that the table was measured with. */
  protocol: string
  /** Rows are bins of completed years; without it they are exact ages with straight lines between them. */
  ageMode?: 'completed_years'
  /** These two only narrow the ages that the rows cover. */
  minAge?: number
  maxAgeExclusive?: number
  method?: 'lms'
  measurement?: MeasurementError
  offset?: number
  below?: 'flat' | 'scale'
  derivation?: 'normal_from_mean_sd'
  boy?: readonly Anchor[]
  girl?: readonly Anchor[]
}

/** A centile of a reference: its z, the raw value there, and the centile itself. */
export type Point = [z: number, value: number, centile: number]

/** One test's reference for one sex at one age. */
export type Reference = {
  q: 1
  range: 'in'
  status: 'native' | 'published'
  verified: boolean
  source: string
  sourceUrl: string | null
  population: string
  ageMode: string
  measurement: MeasurementError | null
} & ({ method: 'lms'; L: number; M: number; S: number } | { method: 'centiles'; pts: Point[] })

/** Values by age, in rising order of age. */
type Curve = (readonly [age: number, value: number])[]

/** The rows of one sex, turned into one curve for each number that changes with age. */
interface Curves {
  first: number
  last: number
  lms: Record<'L' | 'M' | 'S', Curve> | null
  /**
   * Rows may report different centiles, so all but the median travel as their distance from the median, over
   * the rows that have them.
   */
  centiles: { centile: number; z: number; values: Curve; offsets: Curve }[]
}

function isRow(row: Partial<Record<string, unknown>> | null, method: string | undefined): boolean {
  if (!isNum(row?.age) || row.age <= 0) return false
  if (method === 'lms')
    return [row.L, row.M, row.S].every(isNum) && (row.M as number) > 0 && (row.S as number) > 0
  const p = (row.p ?? {}) as Record<string, number>
  const centiles = Object.keys(p).sort((a, b) => Number(a) - Number(b))
  return (
    isNum(p[50]) &&
    centiles.every((key, i) => {
      const inside = Number(key) > 0 && Number(key) < 100
      return inside && isNum(p[key]) && (i === 0 || p[key] >= p[centiles[i - 1]!]!)
    })
  )
}

function toCurves(list: unknown, method: string | undefined): Curves | null {
  if (!Array.isArray(list) || !list.length || !list.every(row => isRow(row, method))) return null
  const rows = [...list].sort((a, b) => a.age - b.age)
  if (rows.some((row, i) => i > 0 && row.age === rows[i - 1].age)) return null
  const span = { first: rows[0].age, last: rows.at(-1).age }
  if (method === 'lms') {
    const curve = (key: string): Curve => rows.map(row => [row.age, row[key]])
    return { ...span, lms: { L: curve('L'), M: curve('M'), S: curve('S') }, centiles: [] }
  }
  const keys = [...new Set(rows.flatMap(row => Object.keys(row.p)))].sort((a, b) => Number(a) - Number(b))
  const centiles = keys.map(key => {
    const having = rows.filter(row => row.p[key] !== undefined)
    return {
      centile: Number(key),
      z: inversePhi(Number(key) / 100),
      values: having.map(row => [row.age, row.p[key]] as const),
      offsets: having.map(row => [row.age, row.p[key] - row.p[50]] as const),
    }
  })
  return { ...span, lms: null, centiles }
}

// Tables never change once they are in use, so each list of rows is checked and turned into curves once.
const known = new WeakMap<object, Curves | null>()

function curvesOf(list: readonly Anchor[] | undefined, method: string | undefined): Curves | null {
  if (!list) return null
  if (!known.has(list)) known.set(list, toCurves(list, method))
  return known.get(list)!
}

/** Whether rows, perhaps from a file, can serve as a table. */
export const validAnchors = (list: unknown, method: string | undefined): list is readonly Anchor[] =>
  toCurves(list, method) !== null

/** Straight lines between the points, flat outside them. */
function interpolate(curve: Curve, age: number): number {
  const next = curve.findIndex(point => point[0] >= age)
  if (next < 0) return curve.at(-1)![1]
  const [x1, y1] = curve[next]!
  if (next === 0 || x1 === age) return y1
  const [x0, y0] = curve[next - 1]!
  return y0 + ((y1 - y0) * (age - x0)) / (x1 - x0)
}

function pointsAt({ centiles }: Curves, age: number): Point[] {
  const median = interpolate(centiles.find(({ centile }) => centile === 50)!.values, age)
  return centiles.map(({ centile, z, values, offsets }) => {
    // At the age of a row its own value stands: a sum could miss it by a hair, and with it a percentile.
    const own = values.find(point => point[0] === age)
    return [z, own ? own[1] : median + interpolate(offsets, age), centile]
  })
}

/** The reference of one table for a sex at an age; null when the table doesn't cover them. */
export function referenceAt(
  table: FitnessNorm | undefined,
  status: Reference['status'],
  sex: unknown,
  age: unknown,
): Reference | null {
  if (!table || (sex !== 'boy' && sex !== 'girl') || !isNum(age) || age <= 0) return null
  const { minAge, maxAgeExclusive } = table
  if ([minAge, maxAgeExclusive].some(bound => bound !== undefined && !isNum(bound))) return null
  const curves = curvesOf(table[sex], table.method)
  if (!curves) return null
  const { first, last, lms } = curves
  if (age < Math.max(first, minAge ?? first) || age >= Math.min(last + 1, maxAgeExclusive ?? last + 1))
    return null
  const lookup = table.ageMode === 'completed_years' ? Math.floor(age) : Math.min(age, last)

  const about = {
    q: 1,
    range: 'in',
    status,
    verified: table.verified === true,
    source: table.source,
    sourceUrl: table.sourceUrl || null,
    population: table.population,
    ageMode: table.ageMode ?? 'legacy_interpolated',
    measurement: table.measurement ?? null,
  } as const
  if (lms) {
    const at = (curve: Curve) => interpolate(curve, lookup)
    return { ...about, method: 'lms', L: at(lms.L), M: at(lms.M), S: at(lms.S) }
  }
  const pts = pointsAt(curves, lookup)
  const crossing = pts.some((point, i) => i > 0 && point[1] < pts[i - 1]![1])
  return pts.length < 2 || crossing ? null : { ...about, method: 'centiles', pts }
}
