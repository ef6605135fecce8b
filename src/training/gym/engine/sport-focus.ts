// What a chosen sport asks more of. The sessions stay led by goal, level and age.
import { EMPH, type Emphasis } from '../data/sport.ts'
import type { GymRecord } from './progress-record.ts'

/** The part of a sport of the catalogue that the programme keeps. */
export interface SportChoice {
  id: string
  name: string
  family: string
  /** Abilities central to the sport, and those involved but not central. */
  core: readonly string[]
  inv: readonly string[]
}

export type AnySport = Pick<SportChoice, 'id' | 'name'> & Partial<SportChoice>

export const sportChoice = (sport?: AnySport | null): SportChoice | null =>
  sport
    ? {
        id: sport.id,
        name: sport.name,
        family: sport.family ?? '',
        core: [...(sport.core ?? [])],
        inv: [...(sport.inv ?? [])],
      }
    : null

export function setSport(record: GymRecord, sport?: AnySport | null): GymRecord {
  record.cfg.sport = sportChoice(sport)
  return record
}

/** At most two kinds of movement, the most important first, and whether the sport lives on endurance. */
export function sportEmphasis(sport?: SportChoice | null): { pats: Emphasis[]; endurance: boolean } {
  if (!sport) return { pats: [], endurance: false }
  const pats = [...sport.core, ...sport.inv].flatMap(ability => EMPH.get(ability) ?? [])
  return {
    pats: [...new Set(pats)].slice(0, 2),
    endurance: /استقامتی|endurance/.test(sport.family) || sport.core.includes('endurance'),
  }
}
