import { isNum, sum } from '../../lib/number.ts'
import { lcg } from '../../lib/random.ts'
import type { ScaleMoments } from '../../scoring/types.ts'
import type { FormScore, ScoredItem } from './questionnaire-scoring.ts'
import { CS } from './scale.ts'

const SLOPE = 0.5
/** Nobody has measured yet how reliable these questionnaires are, so half of every difference is given back. */
const SHRINK = 0.5
const PEERS = 2000
const LEAN_FROM = 0.25

/** A sport or a family of play: what it asks of each preference (0 to 1), and the scales linked to it. */
export interface MatchTarget {
  id: string
  d: readonly number[]
  links: readonly string[]
}

/** `sig` names the linked scales in components and drivers. */
export interface MatchModel<Sig extends string> {
  seed: number
  items: readonly ScoredItem[]
  scales: readonly { id: string; name: string }[]
  preferences: readonly { id: string; name: string }[]
  /** How much each preference counts; one of weight 0 is never read. */
  weights: readonly number[]
  targets: readonly MatchTarget[]
  mix: { preferences: number; links: number }
  sig: Sig
  sigName: string
}

/** Parts of one target's raw score: the eight preference terms, both halves, and their mixture. */
export type MatchComponent<Sig extends string> = { terms: number[]; pref: number; total: number } & Record<
  Sig,
  number
>

/** What moves a target away from the middle; the `contrib` of all drivers add up to its raw score - 0.5. */
export interface MatchDriver {
  sig: string
  name: string
  z: number
  contrib: number
}

export interface MatchRow {
  id: string
  pct: number
  fitZ: number
  peerZ: number
  drivers: MatchDriver[]
}

export interface MatchReference {
  mom: ScaleMoments
}

const meanOf = (list: readonly number[]): number => sum(list) / list.length

/** Adds a multiple of one column to another, person by person. */
function add(to: Float64Array, column: Float64Array, factor: number): void {
  for (let i = 0; i < to.length; i++) to[i]! += factor * column[i]!
}

function weightedMean(
  columns: readonly Float64Array[],
  weights: readonly number[] = columns.map(() => 1),
): Float64Array {
  const mean = new Float64Array(PEERS)
  columns.forEach((column, i) => {
    add(mean, column, weights[i]! / sum(weights))
  })
  return mean
}

/**
 * Compares the shape of a person's preferences with what each target asks for. Both are taken around their own
 * mean, so a person who likes everything (or nothing) fits no target better than another.
 */
export function createMatch<Sig extends string>(model: MatchModel<Sig>) {
  const { items, scales, preferences, weights, targets, mix, sig } = model
  const allWeights = sum(weights)

  // What one step of a preference above the person's own mean adds to the match with a target.
  const gains = targets.map(({ d }) => {
    const middle = sum(d.map((x, j) => weights[j]! * x)) / allWeights
    const spread = sum(d.map((x, j) => weights[j]! * 4 * (x - middle) ** 2))
    const scale = Math.sqrt(allWeights) * Math.sqrt(spread)
    return d.map((x, j) => (scale > 1e-12 ? (weights[j]! * 4 * (x - middle)) / scale : 0))
  })

  const scaleIds = scales.map(({ id }) => id)
  const preferenceIds = preferences.map(({ id }) => id)
  const linkedScales = targets.map(({ links }) => links.map(id => scaleIds.indexOf(id)))

  /** Each preference against the person's own mean; 0 for those that are not read. */
  function aboveMean(pref: Record<string, number>): number[] {
    const read = preferenceIds.map((id, j) => (weights[j]! > 0 ? pref[id]! : 0))
    const middle = sum(read.map((x, j) => weights[j]! * x)) / allWeights
    return read.map((x, j) => (weights[j]! > 0 ? x - middle : 0))
  }

  /** One record per target; `levels` holds the scales and `pref` the preferences, all from 0 to 1. */
  function components(levels: Record<string, number>, pref: Record<string, number>): MatchComponent<Sig>[] {
    const above = aboveMean(pref)
    const level = meanOf(scaleIds.map(id => levels[id]!))
    return targets.map(({ links }, i) => {
      const terms = above.map((x, j) => x * gains[i]![j]!)
      const match = 0.5 + 0.5 * sum(terms)
      const linked = links.length ? 0.5 + SLOPE * (meanOf(links.map(id => levels[id]!)) - level) : 0.5
      const total = mix.preferences * match + mix.links * linked
      return { terms, pref: match, [sig]: linked, total } as MatchComponent<Sig>
    })
  }

  const levelsOf = (score: Pick<FormScore, 'scales'>): Record<string, number> =>
    Object.fromEntries(scales.map(({ id }) => [id, (score.scales[id]!.mean! - 1) / 4]))

  let reference: MatchReference | null = null

  /**
   * What people who answer at random score on each target; drawn once, at the first fit. A raw score is a weighted
   * sum, so it is computed for all of them at a time.
   */
  function _reference(): MatchReference {
    if (reference) return reference
    const random = lcg(model.seed)
    const asked = items.filter(({ expected }) => expected === undefined)
    const answers = asked.map(() => new Float64Array(PEERS))
    for (let peer = 0; peer < PEERS; peer++)
      for (let i = 0; i < asked.length; i++) {
        const step = Math.floor(5 * random()) / 4
        answers[i]![peer] = asked[i]!.reversed ? 1 - step : step
      }

    const columnsOf = (field: 'scale' | 'feature', id: string) =>
      answers.filter((_, i) => asked[i]![field] === id)
    const levels = scaleIds.map(id => weightedMean(columnsOf('scale', id)))
    const pref = preferenceIds.map(id => columnsOf('feature', id)[0]!)
    const middleLevel = weightedMean(levels)
    const middlePref = weightedMean(pref, weights)
    for (const column of levels) add(column, middleLevel, -1)
    for (const column of pref) add(column, middlePref, -1)

    const totals = targets.map(({ id }, i) => {
      const total = new Float64Array(PEERS).fill(0.5)
      pref.forEach((column, j) => {
        add(total, column, mix.preferences * 0.5 * gains[i]![j]!)
      })
      const links = linkedScales[i]!
      for (const scale of links) add(total, levels[scale]!, (mix.links * SLOPE) / links.length)
      return [id, total]
    })
    reference = { mom: CS.momentsOf(Object.fromEntries(totals)) }
    return reference
  }

  function driversOf(component: MatchComponent<Sig>, links: readonly string[], above: readonly number[]) {
    const drivers: MatchDriver[] = []
    preferences.forEach(({ id, name }, j) => {
      if (weights[j]! > 0)
        drivers.push({ sig: id, name, z: above[j]!, contrib: mix.preferences * 0.5 * component.terms[j]! })
    })
    const z = component[sig] - 0.5
    if (links.length) drivers.push({ sig, name: model.sigName, z, contrib: mix.links * z })
    return drivers.sort((a, b) => Math.abs(b.contrib) - Math.abs(a.contrib)).slice(0, 3)
  }

  /**
   * The person among the reference respondents, best target first; null when the record lacks a value that the
   * match needs, as a damaged one may.
   */
  function fit(score: Pick<FormScore, 'scales' | 'preferences'>) {
    const { preferences: pref } = score
    const whole =
      scales.every(({ id }) => isNum(score.scales?.[id]?.mean)) &&
      preferences.every(({ id }, j) => !weights[j] || isNum(pref?.[id]))
    if (!whole) return null
    const levels = levelsOf(score)
    const parts = components(levels, pref)
    const totals = Object.fromEntries(targets.map(({ id }, i) => [id, parts[i]!.total]))
    const { Z, z, g } = CS.scaleWith(_reference().mom, totals)
    const above = aboveMean(pref)
    const rows = targets.map(({ id, links }, i): MatchRow => {
      const fitZ = SHRINK * z[id]!
      return { id, pct: CS.pct(fitZ)!, fitZ, peerZ: Z[id]!, drivers: driversOf(parts[i]!, links, above) }
    })
    return { profile: { scales: levels, preferences: pref }, general: g, rows: ranked(rows) }
  }

  return { components, fit, _reference }
}

/** Best fit first, ties by id, with the place in `rank`. */
export function ranked<Row extends { id: string; fitZ: number }>(
  rows: readonly Row[],
): (Row & { rank: number })[] {
  return [...rows]
    .sort((a, b) => b.fitZ - a.fitZ || (a.id < b.id ? -1 : 1))
    .map((row, i) => ({ ...row, rank: i + 1 }))
}

/** The two strongest drivers, as screens name them. */
export const whyOf = (drivers: readonly MatchDriver[]) =>
  drivers.slice(0, 2).map(({ sig, name, z, contrib }) => ({ sig, name, z, share: contrib }))

/** Whether company draws a person clearly more, or clearly less, than the other things that they were asked. */
export function leanOf(preferences: Record<string, number>, together: string, alone: string): string | null {
  const { social } = preferences
  if (!isNum(social)) return null
  const above = social - meanOf(Object.values(preferences).filter(isNum))
  return above >= LEAN_FROM ? together : above <= -LEAN_FROM ? alone : null
}
