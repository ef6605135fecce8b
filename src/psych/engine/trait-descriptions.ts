import { GUIDE, READINESS_NAMES } from '../data/exploration-guide.ts'
import { TRAITS, type TraitFamily } from '../data/trait-evidence.ts'
import type { OlderScore } from './older-questionnaire.ts'
import { FAMILY, NAMES } from './trait-cells.ts'

/** What stands beside the fit of an older session: descriptions without a ranking or a total. */

type Scored = OlderScore | null | undefined

/** The mental skills that are complete, or null. */
export function readiness(scored: Scored) {
  if (!scored?.scales) return null
  const items = Object.entries(READINESS_NAMES).flatMap(([sig, name]) => {
    const scale = scored.scales[sig as keyof typeof READINESS_NAMES]
    if (!scale?.complete) return []
    const { mean, pomp, n, partial } = scale
    return { sig, name, mean, pomp, n, partial }
  })
  if (!items.length) return null
  return { pct: null, status: 'descriptive', items, reviewRequired: Boolean(scored.quality?.review_required) }
}

/** The families that a person may explore, always in the same order. */
export function explore(scored: Scored) {
  if (!scored?.quality?.valid) return []
  return (Object.keys(GUIDE) as TraitFamily[]).map(id => {
    const { signals, text, source } = GUIDE[id]
    const { name, sports } = FAMILY[id]!
    const observations = signals.flatMap(signal => {
      const scale = scored.scales?.[signal]
      return scale?.complete ? { signal, name: TRAITS[signal], mean: scale.mean, pomp: scale.pomp } : []
    })
    return {
      id,
      name,
      rank: null,
      pct: null,
      text,
      source,
      observations,
      sports: sports.map(sport => ({ id: sport, name: NAMES[sport]! })),
    }
  })
}
