import { inverseOf } from '../../lib/normal.ts'
import { clamp, isNum, mean, round, sum } from '../../lib/number.ts'
import { Phi, pct } from '../../scoring/common-scale.ts'
import { SPORTS, type SportEntry } from '../../scoring/sports.ts'
import type { ModuleDriver, ModuleRow, ReportModule } from '../../scoring/types.ts'
import { ITEM_KEYS, PAIR_SCREENS, type StylePair, TESTS } from '../data/interest-questions.ts'

/** Answers from 0 to 100 by question. What is missing or no number counts as 50. */
export type InterestAnswers = Record<string, unknown>

export const ENGINE = {
  version: '5.1-catalogue-34',
  /** The answer that suits a sport, for movements central to it, involved in it, and all others. */
  T_CORE: 100,
  T_INV: 50,
  T_NONE: 0,
  /** Weight of the movements; the styles get the rest. */
  ALPHA_MOVE: 0.5,
  TOP_N: 10,
  AXES_USED: ['category', 'env', 'contact'],
}

/** The questions, and how they count. */
export interface InterestModel {
  items: readonly string[]
  axes: readonly StylePair[]
  engine: typeof ENGINE
  labels: Record<string, string>
}

const MODEL: InterestModel = {
  items: ITEM_KEYS,
  axes: PAIR_SCREENS,
  engine: ENGINE,
  labels: Object.fromEntries(TESTS.map(item => [item.id, item.name])),
}
export const rpInterestModel = (): InterestModel => MODEL

/** Standard deviation of answers spread evenly over the slider: whoever reaches it tells movements well apart. */
const SD_REF = 100 / Math.sqrt(12)
/** A match of 1 would have no finite z. */
const LARGEST_MATCH = 0.998
/** Reasons below this many points are not worth a word. */
const SMALLEST_REASON = 0.4

/** What a person answered, or the middle. */
export const answerOf = (answers: InterestAnswers, key: string): number => {
  const value = answers[key]
  return isNum(value) ? value : 50
}

export function sportTarget(sport: SportEntry, item: string, engine = ENGINE): number {
  if ((sport.core as readonly string[]).includes(item)) return engine.T_CORE
  return (sport.inv as readonly string[]).includes(item) ? engine.T_INV : engine.T_NONE
}

/** Where a sport stands on a style pair: 100 is side A, 0 side B, 50 neither. */
export function styleTarget(sport: SportEntry, attr: string): number {
  if (attr === 'category') return { group: 100, individual: 0, both: 50 }[sport.category] ?? 50
  if (attr === 'env') return { indoor: 100, outdoor: 0, both: 50 }[sport.env] ?? 50
  if (attr === 'contact') return sport.contact === 'contact' ? 100 : 0
  return 50
}

/** Where the person stands on it. */
export const childStyle = (answers: InterestAnswers, axis: StylePair): number =>
  (answerOf(answers, axis.keyA) + (100 - answerOf(answers, axis.keyB))) / 2

/**
 * Compares the shapes of two profiles, so that liking everything favours no sport: the correlation `r`, damped by
 * how far the person tells movements apart (`d`), is the match `m`. `shares` splits `r` over the items.
 */
export function interestMove(answers: InterestAnswers, sport: SportEntry, model = MODEL) {
  const a = model.items.map(item => answerOf(answers, item))
  const t = model.items.map(item => sportTarget(sport, item, model.engine))
  const meanA = mean(a) ?? 0
  const meanT = mean(t) ?? 0
  const Saa = sum(a.map(x => (x - meanA) ** 2))
  const Stt = sum(t.map(x => (x - meanT) ** 2))
  const d = Math.min(1, Math.sqrt(Saa / Math.max(1, a.length)) / SD_REF)
  if (Saa <= 0 || Stt <= 0) return { r: 0, d, m: 0, shares: [] }
  const root = Math.sqrt(Saa * Stt)
  const shares = model.items.map((item, i) => {
    const liking = a[i]! - meanA
    const use = t[i]! - meanT
    return { item, liking, use, share: (liking * use) / root }
  })
  const r = sum(shares.map(({ share }) => share))
  return { r, d, m: r * d, shares }
}

const usedAxes = ({ axes, engine }: InterestModel) =>
  axes.filter(axis => engine.AXES_USED.includes(axis.attr))

const styleTerm = (answers: InterestAnswers, sport: SportEntry, axis: StylePair): number =>
  ((childStyle(answers, axis) - 50) * (styleTarget(sport, axis.attr) - 50)) / 2500

/** Agreement on the style pairs, from -1 to 1. */
export const interestStyle = (
  answers: InterestAnswers,
  sport: SportEntry,
  axes: readonly StylePair[],
): number => mean(axes.map(axis => styleTerm(answers, sport, axis))) ?? 0

/** The z below which the share `p` of the reference lies, on the scale's own distribution function. */
const probit = (p: number): number => inverseOf(Phi, p, 6)

/** A sport that takes no side on a style can never match fully, so the fit counts as a share of the best possible. */
function matchSport(answers: InterestAnswers, sport: SportEntry, model: InterestModel) {
  const { ALPHA_MOVE } = model.engine
  const axes = usedAxes(model)
  const move = interestMove(answers, sport, model)
  const style = interestStyle(answers, sport, axes)
  const fit = ALPHA_MOVE * move.m + (1 - ALPHA_MOVE) * style
  const sides = mean(axes.map(axis => Math.abs(styleTarget(sport, axis.attr) - 50) / 50)) ?? 0
  const best = ALPHA_MOVE + (1 - ALPHA_MOVE) * sides
  const match = best > 1e-9 ? clamp(fit / best, -LARGEST_MATCH, LARGEST_MATCH) : 0
  const fitZ = probit((1 + match) / 2)
  return { move, style, fit, match, fitZ, pct: pct(fitZ)! }
}

function driversOf(
  answers: InterestAnswers,
  sport: SportEntry,
  model: InterestModel,
  { d, shares }: ReturnType<typeof interestMove>,
): ModuleDriver[] {
  const { ALPHA_MOVE } = model.engine
  const axes = usedAxes(model)
  const drivers: ModuleDriver[] = []
  for (const { item, liking, use, share } of shares) {
    // Not liking a movement that the sport does not need is no reason for the sport.
    if (use < 0 && liking <= 0) continue
    const name = model.labels[item] ?? item
    let label = liking > 0 ? `علاقه به ${name}` : `علاقه اندک به ${name}`
    if (use <= 0) label = `علاقه به ${name} (کم‌کاربرد در این رشته)`
    drivers.push({ key: item, contrib: 50 * ALPHA_MOVE * d * share, label })
  }
  for (const axis of axes) {
    const target = styleTarget(sport, axis.attr)
    if (target === 50) continue
    const contrib = (50 * (1 - ALPHA_MOVE) * styleTerm(answers, sport, axis)) / axes.length
    const side = target === 100 ? axis.labelA : axis.labelB
    drivers.push({ key: axis.attr, contrib, label: contrib > 0 ? `ترجیح «${side}»` : `عدم ترجیح «${side}»` })
  }
  return drivers
    .filter(({ contrib }) => Math.abs(contrib) >= SMALLEST_REASON)
    .sort((a, b) => b.contrib - a.contrib)
}

export interface InterestRow extends ModuleRow {
  fitZ: number
  /** The fit as 50 + 50·F: within 1 to 99, and as it is. */
  legacyPct: number
  rawPct: number
  fit: number
  profileR: number
  differentiation: number
  match: number
}

export interface InterestModule extends ReportModule<InterestRow> {
  /** Mean fit z over all sports. */
  general: number
  method: 'share_of_attainable_match'
}

/** The interest section of the comprehensive report. It rates every sport of the catalogue. */
export function interestModule(
  answers: InterestAnswers | null | undefined,
  catalog: readonly SportEntry[],
  model: InterestModel | null | undefined,
): InterestModule | null {
  if (!answers || !model) return null
  const all = catalog.map((sport): InterestRow => {
    const { move, fit, match, fitZ, pct } = matchSport(answers, sport, model)
    const rawPct = round(50 + 50 * fit)
    return {
      id: sport.id,
      name: sport.name,
      pct,
      legacyPct: clamp(rawPct, 1, 99),
      rawPct,
      fit,
      profileR: round(move.r, 3),
      differentiation: round(move.d, 3),
      drivers: driversOf(answers, sport, model, move),
      match: round(match, 3),
      fitZ,
    }
  })
  const general = mean(all.map(row => row.fitZ)) ?? 0
  return { module: 'interest', all, general, method: 'share_of_attainable_match' }
}

export interface ScoredSport extends SportEntry {
  moveFit: number
  styleFit: number
  profileR: number
  fit: number
  pct: number
  fitZ: number
  rank: number
}

/** All sports of the catalogue, best match first, with the numbers of the report. */
export function computeScores(answers: InterestAnswers): ScoredSport[] {
  const scored = SPORTS.map((sport): ScoredSport => {
    const { move, style, fit, fitZ, pct } = matchSport(answers, sport, MODEL)
    return { ...sport, moveFit: move.m, styleFit: style, profileR: move.r, fit, pct, fitZ, rank: 0 }
  })
  scored.sort((a, b) => b.fitZ - a.fitZ || b.fit - a.fit || b.styleFit - a.styleFit || (a.id < b.id ? -1 : 1))
  scored.forEach((sport, i) => {
    sport.rank = i + 1
  })
  return scored
}

export interface InterestResult {
  pick: ScoredSport
  /** Ranks 2 to 10, and 1 to 10. */
  rest: ScoredSport[]
  top: ScoredSport[]
  ranked: ScoredSport[]
}

export function pickResult(answers: InterestAnswers): InterestResult {
  const ranked = computeScores(answers)
  const top = ranked.slice(0, ENGINE.TOP_N)
  return { pick: ranked[0]!, rest: top.slice(1), top, ranked }
}
