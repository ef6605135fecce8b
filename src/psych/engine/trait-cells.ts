import { createFitCore, DIRECTION_ONLY_T, DOWN } from '../../scoring/evidence-scoring.ts'
import type { CellSet, EvidenceTables, RawEvidenceCell } from '../../scoring/types.ts'
import { SPORT_DEMANDS } from '../data/sport-demands.ts'
import {
  BASE_CELLS,
  GROUP_CELLS,
  GROUP_SPORTS,
  LOOSE_MEMBERS,
  NOT_TEAM,
  SPORT_CELLS,
  TEAM_EXTRA,
  TRAIT_FAMILIES,
  type TraitCells,
} from '../data/trait-evidence.ts'

/** The evidence of every sport on the seven traits: general statements first, the sport's own last. */

const weaker = (cells: TraitCells): TraitCells =>
  Object.fromEntries(
    Object.entries(cells).map(([trait, cell]) => [
      trait,
      {
        ...cell,
        tier: DOWN[cell.tier],
        src: `${cell.src} [membership extrapolated → downgraded]`,
      },
    ]),
  )

/** Later cells replace earlier ones of the same trait; a trait keeps the place of its first cell. */
function cellsOf(id: string, family: string): TraitCells {
  const asMember = (cells: TraitCells) => (LOOSE_MEMBERS.includes(id) ? weaker(cells) : cells)
  const cells: TraitCells = { ...BASE_CELLS }
  Object.assign(cells, family === 'team' ? asMember(TEAM_EXTRA) : NOT_TEAM)
  if (family === 'team' || family === 'combat' || family === 'highrisk')
    Object.assign(cells, asMember(GROUP_CELLS[family]))
  for (const group of ['endurance', 'precisionDirect', 'precision', 'imagery'] as const)
    if (GROUP_SPORTS[group].includes(id)) Object.assign(cells, GROUP_CELLS[group])
  return Object.assign(cells, SPORT_CELLS[id])
}

function buildTables(): EvidenceTables {
  const CELLS: EvidenceTables['CELLS'] = {}
  const FAMILY: EvidenceTables['FAMILY'] = {}
  for (const [family, { name, sports }] of Object.entries(TRAIT_FAMILIES)) {
    FAMILY[family] = { name, sports }
    for (const id of sports)
      CELLS[id] = { family, cells: cellsOf(id, family) as Record<string, RawEvidenceCell> }
  }
  return { CELLS, FAMILY, NAMES: Object.fromEntries(SPORT_DEMANDS.map(({ id, name }) => [id, name])) }
}

const tables = buildTables()
export const core = createFitCore(tables)
core.mergeCatalog()

/** The 34 catalogue sports, in the order of their families. */
export const { CELLS, NAMES, FAMILY } = tables

/** Raw cells as the scoring takes them: a signed target, the spread of the general population. */
export const lrOf = (cells: Readonly<Record<string, RawEvidenceCell>>): CellSet =>
  Object.fromEntries(
    Object.entries(cells).map(([trait, { z = 0, dir = 1, tier, src }]) => [
      trait,
      { t: dir * (z > 0 ? z : DIRECTION_ONLY_T), s: 1, tier, src },
    ]),
  )

/** Fresh cells of a catalogue sport on every call, so that a caller may weight them. */
export const lrCells = (id: string): CellSet => lrOf(CELLS[id]!.cells)
