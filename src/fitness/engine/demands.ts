import { round } from '../../lib/number.ts'
import type { SportEntry } from '../../scoring/sports.ts'
import { CATALOG_IDS, CATALOG_MERGE } from '../../scoring/sports-rated-as-one.ts'
import { COMPONENTS, type ComponentId } from '../data/components.ts'
import { type EvidenceCode, SPORT_DEMANDS, type Weights } from '../data/demands.ts'

/** Half of the lowest category: athletes of every sport do better than others on every fitness test. */
const LEAST_WEIGHT = 0.5

const STRENGTH: Record<EvidenceCode, number> = { R: 3, D: 2, A: 1 }

export interface SportDemand {
  w: Weights
  ev: EvidenceCode
  /** Citation ids joined by commas, "-" for none. */
  src: string
  /** The sports that a merged row stands for. */
  merged?: string[]
}

const weights = (of: (id: ComponentId) => number) =>
  Object.fromEntries(COMPONENTS.map(({ id }) => [id, of(id)])) as Weights

/** The demands of a catalogue sport: the mean of the sports that it holds. */
function demandOf(id: string): SportDemand {
  const merged = CATALOG_MERGE[id]?.subs ?? [id]
  const rows = merged.map(sub => SPORT_DEMANDS[sub]!)
  const w = weights(comp => {
    const mean = rows.reduce((total, row) => total + row.w[comp], 0) / rows.length
    return Math.max(LEAST_WEIGHT, round(mean, 2))
  })
  const ev = rows.map(row => row.ev).reduce((best, code) => (STRENGTH[code] > STRENGTH[best] ? code : best))
  const src = [...new Set(rows.flatMap(row => row.src.split(',')))].join(',')
  return merged.length > 1 ? { w, ev, src, merged: [...merged] } : { w, ev, src }
}

/** How much each component matters to each sport of the catalogue. */
export const DEMANDS: Record<string, SportDemand | undefined> = Object.fromEntries(
  CATALOG_IDS.map(id => [id, demandOf(id)]),
)

/** The weights of a sport; one without a row gets them from the movement qualities of its catalogue entry. */
export function sportWeights(sport: Pick<SportEntry, 'id' | 'core' | 'inv'>): Weights {
  const known = DEMANDS[sport.id]
  if (known) return { ...known.w }
  const of = (item: SportEntry['core'][number]) =>
    sport.core.includes(item) ? 2 : sport.inv.includes(item) ? 1 : 0
  return {
    balance: of('balance'),
    flexibility: of('flexibility'),
    power: of('jump'),
    upper: of('strength'),
    trunk: Math.min(1, of('strength')),
    agility: of('agility'),
    speed: of('speed'),
    endurance: of('endurance'),
  }
}
