import { createFitCore, DOWN } from '../../../scoring/evidence-scoring.ts'
import { SPORTS } from '../../../scoring/sports.ts'
import type { CellSet, EvidenceTables, RawEvidenceCell } from '../../../scoring/types.ts'
import type { Ability } from '../data/abilities.ts'
import {
  type AbilityCells,
  COG_BASE,
  FAMILIES,
  FAMILY_CELLS,
  FAMILY_ONLY_DOWNGRADE,
  type Family,
  REMOVE,
  SPORT_CELLS,
  SQUAD_OF,
} from '../data/athlete-evidence.ts'
import { type Loadings, lambdaOf } from './reliability.ts'
import { squadPsTarget } from './squad-speed.ts'

/** The evidence of every sport on the six abilities: general statements first, the sport's own last. */

const weaker = (cell: RawEvidenceCell, why: string): RawEvidenceCell => ({
  ...cell,
  tier: DOWN[cell.tier],
  src: `${cell.src} [${why}]`,
})

function cellsOf(id: string, family: Family): AbilityCells {
  const cells: AbilityCells = { ...FAMILY_CELLS[family] }
  if (FAMILY_ONLY_DOWNGRADE.includes(id))
    for (const [ability, cell] of Object.entries(cells))
      cells[ability as Ability] = weaker(cell, 'family-only → downgraded')
  Object.assign(cells, SPORT_CELLS[id])

  const squad = SQUAD_OF[id]
  if (squad) {
    const src = [`Processing speed of the national squad (${squad}), 2026`, cells.ps?.src]
    cells.ps = { z: squadPsTarget(squad), tier: 'quant', src: src.filter(Boolean).join('; ') }
  }
  // The studies had people meet a moving object; the test here hides it.
  if (cells.cat) cells.cat = weaker(cells.cat, 'measured with Time-Wall (prediction-motion) → one tier down')

  for (const [ability, cell] of Object.entries(COG_BASE)) cells[ability as Ability] ??= cell
  // One study without a difference does not outweigh what holds for all athletes, and a gap would count as a trait.
  for (const [key, reason] of Object.entries(REMOVE[id] ?? {})) {
    const ability = key as Ability
    const base = COG_BASE[ability]
    if (base) cells[ability] = weaker(base, reason)
    else delete cells[ability]
  }
  return cells
}

/** The cells of all sports, before they are merged for the catalogue. */
export const buildCells = (): EvidenceTables['CELLS'] =>
  Object.fromEntries(
    Object.entries(FAMILIES).flatMap(([key, { sports }]) => {
      const family = key as Family
      return sports.map(id => [id, { family, cells: cellsOf(id, family) as Record<string, RawEvidenceCell> }])
    }),
  )

const tables: EvidenceTables = {
  CELLS: buildCells(),
  NAMES: Object.fromEntries(SPORTS.map(({ id, name }) => [id, name])),
  FAMILY: Object.fromEntries(Object.entries(FAMILIES).map(([key, family]) => [key, { ...family }])),
}
export const core = createFitCore(tables)
core.mergeCatalog()

/** The 34 catalogue sports, in the order of their families. */
export const { CELLS, NAMES, FAMILY } = tables

/**
 * The evidence on a catalogue sport in the units of the short tests: a difference between athletes and others shows
 * in a test only as far as the test measures the ability.
 */
export const lrCells = (id: string, lambda?: Loadings | null): CellSet =>
  Object.fromEntries(
    Object.entries(CELLS[id]!.cells).map(([ability, { z = 0, tier, src }]) => {
      const loading = lambdaOf(ability, lambda)
      const t = (z > 0 ? z : core.DIRECTION_ONLY_T) * loading
      const note = loading < 0.999 ? `${src} [×λ ${loading.toFixed(2)}: test reliability]` : src
      return [ability, { t, s: 1, tier, src: note }]
    }),
  )
