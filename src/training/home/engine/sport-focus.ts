// The sports that a person wants to train for, with what each needs from body and mind.
import { sum } from '../../../lib/number.ts'
import {
  ABIL_POOL,
  type Ability,
  CAP_POOL,
  type Capacity,
  CORE_W,
  FAMILY_CAPS,
  INV_W,
  MIN_EVIDENCE,
  STAGES,
  TIER_W,
  WEAK_BOOST,
} from '../data/sport.ts'
import type { HomeRecord } from './progress-record.ts'

type Weights<K extends string> = Partial<Record<K, number>>

export interface FocusSport {
  id: string
  name: string
  family: string
  /** The order of the keys decides between equal weights. */
  caps: Weights<Capacity>
  abil: Weights<Ability>
  abilSrc: Partial<Record<Ability, { tier: string; src: string }>>
  evidence: number
  weak: Ability[]
  hasCog: boolean
}

export interface SportFocus {
  list: FocusSport[]
  stage: string
  age: number
  setAt: string
}

interface Sport {
  id: string
  name: string
  family?: string | null
  /** Qualities central to the sport, and those involved. */
  core?: readonly string[]
  inv?: readonly string[]
}

interface CognitiveEvidence {
  cells: Partial<Record<string, { tier: string; src?: string | null }>>
}

export const sportStage = (age: number): (typeof STAGES)[number] =>
  STAGES.find(({ min, max }) => age >= min && age <= max) ?? STAGES.at(-1)!

const isCapacity = (key: string): key is Capacity => Object.hasOwn(CAP_POOL, key)
const isAbility = (key: string): key is Ability => Object.hasOwn(ABIL_POOL, key)
const weightOf = (tier: string): number => TIER_W[tier] ?? 1

function capacitiesOf({ core, inv, family }: Sport): Weights<Capacity> {
  const caps: Weights<Capacity> = {}
  const add = (keys: readonly string[] | undefined, weight: number) => {
    for (const key of keys ?? []) if (isCapacity(key)) caps[key] = (caps[key] ?? 0) + weight
  }
  add(core, CORE_W)
  add(inv, INV_W)
  for (const [key, weight] of Object.entries(FAMILY_CAPS[family ?? ''] ?? {}) as [Capacity, number][])
    caps[key] = Math.max(caps[key] ?? 0, weight)
  return Object.keys(caps).length ? caps : { strength: 1, balance: 1, agility: 1 }
}

export function makeSportFocus(
  sport: Sport,
  cog?: CognitiveEvidence | null,
  strengths?: readonly { sig: string; level: string }[] | null,
): FocusSport {
  const weakAt = new Set(strengths?.filter(({ level }) => level === 'weakness').map(({ sig }) => sig))
  const cells = Object.entries(cog?.cells ?? {}).flatMap(([key, cell]) =>
    isAbility(key) && cell ? [{ key, tier: cell.tier, src: cell.src ?? '' }] : [],
  )
  const evidence = sum(cells.map(({ tier }) => weightOf(tier)))
  const enough = evidence >= MIN_EVIDENCE ? cells : []
  const boost = (key: Ability) => (weakAt.has(key) ? WEAK_BOOST : 1)
  return {
    id: sport.id,
    name: sport.name,
    family: sport.family ?? '',
    caps: capacitiesOf(sport),
    abil: Object.fromEntries(enough.map(({ key, tier }) => [key, weightOf(tier) * boost(key)])),
    abilSrc: Object.fromEntries(cells.map(({ key, tier, src }) => [key, { tier, src }])),
    evidence,
    weak: enough.map(({ key }) => key).filter(key => weakAt.has(key)),
    hasCog: enough.length > 0,
  }
}

export function setSportFocus(
  record: HomeRecord,
  list: readonly FocusSport[],
  age: number,
  now: string,
): SportFocus | null {
  const { id, max_sports } = sportStage(age)
  record.sportFocus = list.length ? { list: list.slice(0, max_sports), stage: id, age, setAt: now } : null
  return record.sportFocus
}

export function clearSportFocus(record: HomeRecord): HomeRecord {
  record.sportFocus = null
  return record
}
