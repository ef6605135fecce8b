import { isNum, round, sum } from '../../lib/number.ts'
import { bestTier, DOWN } from '../../scoring/evidence-scoring.ts'
import { CATALOG_IDS, CATALOG_MERGE } from '../../scoring/sports-rated-as-one.ts'
import type { CellSet, EvidenceCell, Tier } from '../../scoring/types.ts'
import {
  BODY_PROXY,
  type BodyRow,
  CLIMB_H,
  CUSTOM_BODY,
  ELITE_BODY,
  type StudiedBody,
} from '../data/athlete-bodies.ts'
import { PHOTO } from '../data/photo-references.ts'
import { RATIO_CELLS } from '../data/ratio-cells.ts'
import {
  ADULT_MONTHS,
  adultStatureEligible,
  adultStatureErrCm,
  adultStatureErrZ,
  heightAdultR,
  predictAdultStature,
} from './adult-stature.ts'
import { adultSD, LAST_MONTH, lms, lmsZ, sexOf } from './growth.ts'
import type { BodyFitOptions, BodySex, PhotoSignal } from './types.ts'

/** A study found the legs of these athletes to be no different, so stature says nothing about them. */
const NO_ALLOMETRY: readonly string[] = ['SP-020']

/** Climbing discipline for which only stature was compared. */
const SPEED_CLIMBING = 'SP-046'

interface StudiedRow {
  row: BodyRow
  tier: Tier
  src: string
}

const isMeasured = (body: StudiedBody | undefined): body is Extract<StudiedBody, { cm: number }> =>
  !!body && 'cm' in body

/** The body size of a sport that only single studies have measured, in the form of the Olympic rows. */
function customBody(id: string, sex: BodySex): StudiedRow | null {
  const body = CUSTOM_BODY[id]?.[sex]
  if (!body) return null
  const { tier, src } = body
  const heightZ = (cm: number) => lmsZ(cm, lms(`h${sex}`, LAST_MONTH)!)
  const bmiZ = (bmi: number) => lmsZ(bmi, lms(`b${sex}`, LAST_MONTH)!)
  if (isMeasured(body)) {
    const { n, cm, sd, bmi, bsd } = body
    const [hz, bz] = [heightZ(cm), bmiZ(bmi)]
    const spreads = [Math.max(0.5, heightZ(cm + sd) - hz), Math.max(0.3, bmiZ(bmi + bsd) - bz)] as const
    return { row: [n, hz, spreads[0], bz, spreads[1], cm, bmi], tier, src }
  }
  const other = ELITE_BODY[body.rel]?.[sex]
  if (!other) return null
  const [n, , heightSd, , bmiSd, otherCm, otherBmi] = other
  const [cm, bmi] = [otherCm + body.dcm, otherBmi + body.dbmi]
  return { row: [n, heightZ(cm), heightSd, bmiZ(bmi), bmiSd, cm, bmi], tier, src }
}

/**
 * The cell of a quantity that is predicted with an error e (in z units): the target moves towards 0 and the
 * spread towards 1, so the evidence weakens and never turns round.
 */
export function predCell(t: number, s: number, e: number): { t: number; s: number } {
  const r = 1 - e * e
  return { t: t * Math.sqrt(r), s: Math.sqrt(r * s * s + e * e) }
}

/** What the cells depend on, worked out once for all sports. */
interface Person {
  sex: BodySex | null
  months: number | null
  /** Around the growth spurt by age, which counts where no adult stature can be predicted. */
  puberty: boolean
  adult: boolean
  eligible: boolean
  /** Error of the predicted adult stature in z units. */
  error: number
  /** The body-mass index says little of the adult body. */
  unsettled: boolean
}

function personOf(options: BodyFitOptions): Person {
  const sex = sexOf(options)
  const months = isNum(options.ageMonths) ? options.ageMonths : null
  const puberty = months !== null && months >= 120 && months < 192
  const eligible = adultStatureEligible(options)
  const prediction = predictAdultStature(options.heightCm, options)
  const error = eligible ? adultStatureErrZ(prediction?.errCm ?? adultStatureErrCm(months!), sex!) : 0
  const unsettled = prediction ? prediction.status === 'circa' : puberty
  return {
    sex,
    months,
    puberty,
    adult: months !== null && months >= ADULT_MONTHS,
    eligible,
    error,
    unsettled,
  }
}

interface AthleteBody {
  row: BodyRow
  heightTier: Tier
  bmiTier: Tier
  /** Whether the row comes from a study, not from the Olympic Games. */
  studied: boolean
  borrowed: boolean
  src: string
}

function athleteBody(id: string, sex: BodySex): AthleteBody | null {
  const proxy = BODY_PROXY[id]
  const borrowed = proxy !== undefined
  const row = ELITE_BODY[proxy ?? id]?.[sex]
  if (row) {
    const [n, , , , , cm, bmi] = row
    const who = `Olympic athletes 2000-2016, ${sex === 'M' ? 'men' : 'women'}, n ${n}, ${cm} cm, BMI ${bmi}`
    return {
      row,
      heightTier: borrowed ? 'extrap' : 'quant',
      bmiTier: borrowed ? 'extrap' : 'qual',
      studied: false,
      borrowed,
      src: borrowed ? `${who} (closest Olympic discipline)` : who,
    }
  }
  const own = customBody(id, sex)
  if (own) return { ...own, heightTier: own.tier, bmiTier: own.tier, studied: true, borrowed }
  const otherSex = sex === 'M' ? 'F' : 'M'
  const other = isMeasured(CUSTOM_BODY[id]?.[otherSex]) && customBody(id, otherSex)
  if (!other) return null
  const src = `${other.src} (other sex, in z units)`
  return { row: other.row, heightTier: 'extrap', bmiTier: 'extrap', studied: true, borrowed, src }
}

function addSizeCells(cells: CellSet, id: string, body: AthleteBody, person: Person): void {
  const { months, puberty, adult, eligible, error, unsettled } = person
  const { row, borrowed, studied, src } = body
  const [, heightZ, heightSd, bmiZ, bmiSd] = row
  const sex = person.sex!
  if (eligible) {
    const cm = (error * adultSD(sex)).toFixed(1)
    cells.pah = {
      ...predCell(heightZ, heightSd, error),
      tier: body.heightTier,
      src: `predicted adult stature (error SD ${cm} cm): ${src}`,
    }
  } else {
    const tier = puberty ? DOWN[body.heightTier] : body.heightTier
    const r = heightAdultR(sex, months)
    cells.hz = {
      ...(r < 1 ? predCell(heightZ, heightSd, Math.sqrt(1 - r * r)) : { t: heightZ, s: heightSd }),
      tier,
      src: `${r < 1 ? `current stature (r ${r.toFixed(2)} with adult stature)` : 'stature'}: ${src}`,
    }
    if (!adult)
      cells.mphz = {
        t: heightZ,
        s: heightSd,
        tier: borrowed || (studied && tier === 'extrap') ? 'extrap' : 'qual',
        src: `mid-parental target height: ${src}`,
        k: 0.5,
      }
  }
  cells.bz = { t: bmiZ, s: bmiSd, tier: unsettled ? DOWN[body.bmiTier] : body.bmiTier, src: `BMI: ${src}` }

  // Tall people have relatively long arms and legs, so the stature of a sport's athletes speaks for theirs.
  if (!cells.reach && Math.abs(heightZ) >= 0.1)
    cells.reach = {
      t: round(0.13 * heightZ, 3),
      s: 1,
      tier: 'extrap',
      src: 'allometry: arm length and stature',
    }
  if (!cells.legh && !NO_ALLOMETRY.includes(id) && Math.abs(heightZ) >= 0.3)
    cells.legh = {
      t: heightZ > 0 ? 0.2 : -0.2,
      s: 1,
      tier: 'extrap',
      src: 'allometry: leg length and stature',
    }
}

/** A photo measures the studied trait only in part, which draws its cells towards the general population. */
function attenuate(cell: EvidenceCell, rho: number): void {
  const s = cell.s ?? 1
  cell.t = round(cell.t * rho, 3)
  cell.s = round(Math.sqrt(rho * rho * s * s + 1 - rho * rho), 3)
  cell.src += ` (study effect attenuated by photo validity ${rho})`
}

function cellsOfOne(id: string, person: Person): CellSet {
  const cells: CellSet = {}
  for (const [signal, [t, tier, src]] of Object.entries(RATIO_CELLS[id] ?? {}))
    cells[signal] = { t, s: 1, tier, src }

  const body = person.sex && athleteBody(id, person.sex)
  if (body) addSizeCells(cells, id, body, person)
  else if (person.sex && id === SPEED_CLIMBING) {
    const src = 'stature of climbers against controls'
    if (person.eligible) cells.pah = { ...predCell(CLIMB_H.t, CLIMB_H.s, person.error), tier: 'extrap', src }
    else cells.hz = { ...CLIMB_H, tier: 'extrap', src }
  }

  for (const [signal, cell] of Object.entries(cells)) {
    const photo = PHOTO[signal as PhotoSignal]
    if (photo) attenuate(cell, photo.rho)
  }
  return cells
}

/** Whether the sport was measured at the Olympic Games, but only for the other sex. */
function onlyOtherSex(id: string, sex: BodySex | null): boolean {
  const rows = ELITE_BODY[BODY_PROXY[id] ?? id]
  return !!sex && !!rows && !rows[sex]
}

/** One signal of a sport that stands for several, whose athletes are a mixture of all their athletes. */
function mixedCell(present: EvidenceCell[], members: number): EvidenceCell {
  // A member without the cell counts as the general population: target 0, spread 1.
  const absent = members - present.length
  const spreadOf = (cell: EvidenceCell) => cell.s ?? 1
  const t = sum(present.map(cell => cell.t)) / members
  const square = (sum(present.map(cell => spreadOf(cell) ** 2 + cell.t ** 2)) + absent) / members
  const twoSided = present.some(cell => spreadOf(cell) < 0.999)
  const s = twoSided ? Math.min(1, Math.sqrt(Math.max(0.01, square - t * t))) : 1
  const sources = present.map(cell => cell.src).join(' || ')
  const mixed: EvidenceCell = {
    t: round(t, 3),
    s: round(s, 3),
    tier: bestTier(present.map(cell => cell.tier)),
    src: `mixture of ${present.length}/${members} sub-sports, spread at most 1: ${sources}`,
  }
  const { k } = present[0]!
  if (k !== undefined) mixed.k = k
  return mixed
}

function cellsOf(id: string, person: Person): CellSet {
  const subs = CATALOG_MERGE[id]?.subs ?? []
  if (subs.length < 2) return cellsOfOne(id, person)
  const fitting = subs.filter(sub => !onlyOtherSex(sub, person.sex))
  const members = fitting.length ? fitting : subs
  if (members.length === 1) return cellsOfOne(members[0]!, person)
  const sets = members.map(sub => cellsOfOne(sub, person))
  const signals = new Set(sets.flatMap(cells => Object.keys(cells)))
  const merged: CellSet = {}
  for (const signal of signals)
    merged[signal] = mixedCell(
      sets.flatMap(cells => cells[signal] ?? []),
      sets.length,
    )
  return merged
}

/** Where the athletes of one sport, or of one part of a merged sport, sit on each signal of the body. */
export const cellsForOne = (id: string, options: BodyFitOptions = {}): CellSet =>
  cellsOfOne(id, personOf(options))

/** The same for a sport of the catalogue. */
export const cellsFor = (id: string, options: BodyFitOptions = {}): CellSet => cellsOf(id, personOf(options))

/** The cells of all ranked sports, for one person. */
export function cellsForAll(options: BodyFitOptions): Record<string, CellSet> {
  const person = personOf(options)
  return Object.fromEntries(ALL_SPORTS.map(id => [id, cellsOf(id, person)]))
}

/** The sports of the catalogue of whose athletes' bodies anything is known. */
export const ALL_SPORTS: readonly string[] = (() => {
  const tables = [RATIO_CELLS, ELITE_BODY, BODY_PROXY, CUSTOM_BODY]
  const known = new Set([...tables.flatMap(table => Object.keys(table)), SPEED_CLIMBING])
  return CATALOG_IDS.filter(id => [id, ...(CATALOG_MERGE[id]?.subs ?? [])].some(sub => known.has(sub)))
})()
