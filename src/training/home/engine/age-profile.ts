import { persianDigits, round } from '../../../lib/number.ts'
import { interpolate } from '../../engine/anchors.ts'
import { AGE_ANCHORS, AGE_BANDS, AGE_GROUPS, AGE_NOTES, type AgeBand, PHV } from '../data/ages.ts'
import { DATA } from '../data/content.ts'
import { knownAge } from './intake.ts'

/** What an age allows and needs. Every decision of a session that depends on age reads it. */
export interface AgeProfile {
  age: number
  /** Factor of estimated capacities and fixed doses. */
  vol: number
  /** Longest hold in seconds. */
  hold: number
  /** Most sets of an exercise. */
  sets: number
  /** Seconds of rest after a round. */
  rest: number
  /** Longest session in minutes. */
  cap: number
  /** Most landings a session; 0: no jumps. */
  plyo: number
  /** Seconds of a stretch. */
  stretch: number
  repMax: number
  /** Repetitions left in reserve. */
  rir: number
  /** Moves the level of all challenges. */
  cog: number
  group: { min: number; max: number; fa: string }
  note: string
  /** Growth spurt. */
  phv: boolean
  child: boolean
  youth: boolean
  minor: boolean
  mid: boolean
  older: boolean
}

function groupOf(age: number): AgeProfile['group'] {
  const [min, max] = AGE_GROUPS.find(([from, to]) => age >= from && age <= to) ?? AGE_GROUPS.at(-1)!
  const name = max >= 120 ? `${min} سال به بالا` : min === max ? `${min} سال` : `${min} تا ${max} سال`
  return { min, max, fa: persianDigits(name) }
}

export function ageProfile(givenAge?: unknown, sex?: string | null): AgeProfile {
  const age = knownAge(givenAge) ?? 20
  const row = interpolate(AGE_ANCHORS, age)
  const whole = (column: number) => round(row[column]!)
  const growth = sex === 'girl' || sex === 'boy' ? PHV[sex] : null
  const phv = !!growth && age >= growth[0] && age <= growth[1]
  return {
    age,
    vol: round(row[1]!, 3),
    hold: whole(2),
    sets: whole(3),
    rest: whole(4),
    cap: whole(5),
    plyo: phv ? round(whole(6) / 2) : whole(6),
    stretch: whole(7),
    repMax: whole(8),
    rir: whole(9),
    cog: whole(10),
    group: groupOf(age),
    note: AGE_NOTES.find(({ from, to }) => age >= from && age <= to)?.fa ?? '',
    phv,
    child: age < 10,
    youth: age < 14,
    minor: age < 18,
    mid: age >= 50,
    older: age >= 65,
  }
}

/** The band that decides on eligibility and care; null under the least age and without an age. */
export function bandForAge(age: unknown): AgeBand | null {
  const years = knownAge(age)
  if (years === null || years < DATA.minAge) return null
  return AGE_BANDS.find(({ min, max }) => years >= min && years <= max) ?? null
}

export const bandById = (id: unknown): AgeBand | null => AGE_BANDS.find(band => band.id === id) ?? null
