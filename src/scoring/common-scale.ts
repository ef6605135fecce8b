import { clamp, isNum, round } from '../lib/number.ts'
import { lcg } from '../lib/random.ts'
import type { Correlation, ScaleMoments, ScaleResult } from './types.ts'

/**
 * The scale that makes the percentages of all sections comparable. Each engine has `const CS = createScale()`:
 *
 *   CS.sample(keys, corr?)         the reference peers as maps; the order of `keys` decides their values
 *   CS.moments(peerScores, ids)    what the peers score on each sport
 *   CS.linearMoments(W, corr?)     the same without peers, for scores that are weighted sums of signals
 *   CS.scaleWith(moments, scores)  the person among them;  CS.pct(z) the percentage that people see
 *
 * Engines that simulate peers use the fast path, which gives the same numbers to the last bit:
 *
 *   CS.sampleColumns(keys, corr?)  one Float64Array a signal, one peer an element
 *   CS.momentsOf(columns)          from one Float64Array of scores a sport (`scorePeers` of core.ts makes them)
 */

const VERSION = '2.1.0'
/** Number of reference peers. */
export const M = 2000
const SEED = 20261109
/** Share of an above-average general level that is taken out. */
const LAMBDA = 0.5

const SMALLEST_PIVOT = 1e-6
const SMALLEST_SPREAD = 1e-9
const SMALLEST_LEVEL = 1e-12

/** Normal distribution function, polynomial 26.2.17 of Abramowitz and Stegun. */
export function Phi(x: number): number {
  const t = 1 / (1 + 0.2316419 * Math.abs(x))
  const d = 0.3989422804014327 * Math.exp((-x * x) / 2)
  const tail =
    d * t * (0.31938153 + t * (-0.356563782 + t * (1.781477937 + t * (-1.821255978 + t * 1.330274429))))
  return x >= 0 ? 1 - tail : tail
}

/** The same correlation for every pair of signals. */
export const equi =
  (rho: number): Correlation =>
  () =>
    rho

const corrOf = (corr: Correlation | null | undefined, a: string, b: string): number => {
  if (a === b) return 1
  const r = corr?.(a, b)
  return isNum(r) ? r : 0
}

// The normals depend on nothing but the number of signals, so all engines of a page share them.
const normalsCache = new Map<number, Float64Array[]>()

/** `M` rows of `k` independent standard normal values, as columns. */
function normals(k: number): Float64Array[] {
  const known = normalsCache.get(k)
  if (known) return known
  const columns = Array.from({ length: k }, () => new Float64Array(M))
  const random = lcg(SEED + 7919 * k)
  for (let peer = 0; peer < M; peer++)
    for (let i = 0; i < k; i += 2) {
      const m = Math.sqrt(-2 * Math.log(random()))
      const angle = 2 * Math.PI * random()
      columns[i]![peer] = m * Math.cos(angle)
      if (i + 1 < k) columns[i + 1]![peer] = m * Math.sin(angle)
    }
  normalsCache.set(k, columns)
  return columns
}

/** Lower-triangular factor; pivots that are too small are raised, so every matrix has one. */
function cholesky(R: number[][]): number[][] {
  const L: number[][] = []
  R.forEach((row, i) => {
    const line: number[] = []
    L.push(line)
    for (let j = 0; j <= i; j++) {
      let s = row[j]!
      for (let c = 0; c < j; c++) s -= line[c]! * L[j]![c]!
      line.push(i === j ? Math.sqrt(Math.max(s, SMALLEST_PIVOT)) : s / L[j]![j]!)
    }
  })
  return L
}

export function sampleColumns(
  keys: readonly string[],
  corr?: Correlation | null,
): Record<string, Float64Array> {
  const L = cholesky(keys.map(a => keys.map(b => corrOf(corr, a, b))))
  const N = normals(Math.max(1, keys.length))
  const columns: Record<string, Float64Array> = {}
  keys.forEach((key, i) => {
    const column = new Float64Array(M)
    for (let j = 0; j <= i; j++) addTimes(column, N[j]!, L[i]![j]!)
    columns[key] = column
  })
  return columns
}

export function sample(keys: readonly string[], corr?: Correlation | null): Record<string, number>[] {
  const columns = Object.entries(sampleColumns(keys, corr))
  return Array.from({ length: M }, (_, peer) => {
    const row: Record<string, number> = {}
    for (const [key, column] of columns) row[key] = column[peer]!
    return row
  })
}

// The loops over the peers are functions of their own: the browser compiles them after the first few sports.

function total(values: Float64Array): number {
  let result = 0
  for (let i = 0; i < values.length; i++) result += values[i]!
  return result
}

function product(a: Float64Array, b: Float64Array): number {
  let result = 0
  for (let i = 0; i < a.length; i++) result += a[i]! * b[i]!
  return result
}

function addTimes(target: Float64Array, source: Float64Array, factor: number): void {
  for (let i = 0; i < target.length; i++) target[i]! += source[i]! * factor
}

function shifted(values: Float64Array, by: number): Float64Array {
  const result = new Float64Array(values.length)
  for (let i = 0; i < result.length; i++) result[i] = values[i]! - by
  return result
}

function divide(values: Float64Array, by: number): void {
  for (let i = 0; i < values.length; i++) values[i]! /= by
}

/** Sports without a score for every peer are left out. */
export function momentsOf(columns: Record<string, Float64Array>): Required<ScaleMoments> {
  const mom: Required<ScaleMoments> = { mu: {}, sd: {}, max: 0, beta: {} }
  const standings: Record<string, Float64Array> = {}
  for (const [id, scores] of Object.entries(columns)) {
    const mean = total(scores) / scores.length
    if (!isNum(mean)) continue
    const distances = shifted(scores, mean)
    const sd = Math.sqrt(product(distances, distances) / scores.length)
    mom.mu[id] = mean
    mom.sd[id] = sd
    mom.max = Math.max(mom.max, sd)
    standings[id] = distances
  }

  // How much each sport depends on a peer's general level: cov(Z, g) / var(g).
  const list = Object.entries(standings)
  const level = new Float64Array(list[0]?.[1].length ?? 0)
  for (const [id, Z] of list) {
    const c = Math.sqrt(mom.sd[id]! * mom.max)
    if (c > SMALLEST_SPREAD) divide(Z, c)
    else Z.fill(0)
    addTimes(level, Z, 1)
  }
  divide(level, list.length)
  const variance = product(level, level)
  for (const [id, Z] of list) mom.beta[id] = variance > SMALLEST_LEVEL ? product(Z, level) / variance : 1
  return mom
}

export function moments(
  ref: readonly Record<string, number>[],
  ids: readonly string[],
): Required<ScaleMoments> {
  const columns: Record<string, Float64Array> = {}
  for (const id of ids) columns[id] = Float64Array.from(ref, row => row[id] ?? Number.NaN)
  return momentsOf(columns)
}

/** Exact moments of linear scores Σ w·z, for signals of the given correlation. */
export function linearMoments(
  W: Record<string, Record<string, number>>,
  corr?: Correlation | null,
): Required<ScaleMoments> {
  const mom: Required<ScaleMoments> = { mu: {}, sd: {}, max: 0, beta: {} }
  const sports = Object.entries(W).map(([id, weights]) => ({ id, weights: Object.entries(weights) }))
  const signals = [...new Set(sports.flatMap(({ weights }) => weights.map(([sig]) => sig)))]
  const R: Record<string, Record<string, number>> = {}
  for (const a of signals) {
    R[a] = {}
    for (const b of signals) R[a][b] = corrOf(corr, a, b)
  }

  for (const { id, weights } of sports) {
    let v = 0
    for (const [a, wa] of weights) for (const [b, wb] of weights) v += wa * wb * R[a]![b]!
    mom.mu[id] = 0
    mom.sd[id] = Math.sqrt(Math.max(v, 0))
    mom.max = Math.max(mom.max, mom.sd[id]!)
  }

  // The general level is itself a weighted sum of the signals.
  const spread = (id: string) => Math.sqrt(mom.sd[id]! * mom.max)
  const level: Record<string, number> = Object.fromEntries(signals.map(sig => [sig, 0]))
  for (const { id, weights } of sports) {
    const c = spread(id)
    if (c > SMALLEST_SPREAD) for (const [sig, w] of weights) level[sig]! += w / c / sports.length
  }
  const withLevel: Record<string, number> = {}
  let variance = 0
  for (const a of signals) {
    withLevel[a] = signals.reduce((total, b) => total + R[a]![b]! * level[b]!, 0)
    variance += level[a]! * withLevel[a]!
  }
  for (const { id, weights } of sports) {
    const c = spread(id)
    const q = weights.reduce((total, [sig, w]) => total + w * withLevel[sig]!, 0)
    mom.beta[id] = variance > SMALLEST_LEVEL && c > SMALLEST_SPREAD ? q / c / variance : 1
  }
  return mom
}

/** Puts a person's scores on the scale. A low general level lifts no sport; half of a high one stays. */
export function scaleWith(mom: ScaleMoments, x: Record<string, number | null | undefined>): ScaleResult {
  const result: ScaleResult = { Z: {}, z: {}, g: 0 }
  const used = Object.keys(x).filter(id => isNum(x[id]) && isNum(mom.mu[id]))
  if (!used.length) return result
  let total = 0
  for (const id of used) {
    const c = Math.sqrt(mom.sd[id]! * mom.max)
    const Z = c > SMALLEST_SPREAD ? (x[id]! - mom.mu[id]!) / c : 0
    result.Z[id] = Z
    total += Z
  }
  const g = total / used.length
  result.g = g
  for (const id of used) {
    const beta = mom.beta?.[id]
    result.z[id] = result.Z[id]! - (g > 0 ? LAMBDA : 1) * (isNum(beta) ? beta : 1) * g
  }
  return result
}

/** `scaleWith` against peer scores of one's own making. */
export const scale = (
  rows: readonly Record<string, number>[],
  x: Record<string, number | null | undefined>,
): ScaleResult =>
  scaleWith(
    moments(
      rows,
      Object.keys(x).filter(id => isNum(x[id])),
    ),
    x,
  )

/** The percentage of a fit z: 38, 68 and 95 for half, one and two standard deviations. */
export const pct = (z: number | null | undefined): number | null =>
  isNum(z) ? clamp(round(100 * (2 * Phi(z) - 1)), 0, 100) : null

export const createScale = () => ({
  VERSION,
  M,
  SEED,
  LAMBDA,
  Phi,
  equi,
  sample,
  sampleColumns,
  moments,
  momentsOf,
  linearMoments,
  scaleWith,
  scale,
  pct,
})
