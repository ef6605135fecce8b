/*
 * Gives, for each listed sport, how far its athletes are taken to sit from the general population
 * on the photo ratios. body-cells.ts turns each tuple into a cell of spread 1 and then multiplies
 * the target by the validity of the photo signal, so the targets here stand before that shrinking:
 * an armspan of 1 with validity 0.8 ends as 0.8. An entry for reach or legh also keeps the cell
 * derived from stature from being added. A sport listed here counts as known when the ranked
 * sports are collected, even if no body size exists for it.
 */
import type { Tier } from '../../scoring/types.ts'
import type { PhotoSignal } from '../engine/types.ts'

/**
 * Becomes the start of the cell's source text, to which the note on photo validity is appended.
 * Rows with this source carry 0.2 or -0.2 and the tier 'extrap' throughout, as a mere direction
 * gives no size.
 */
const BOOK = 'textbook ch.4/13 (direction only)'
/**
 * Does not settle the tier by itself. 'qual' appears only with this source, but its rows of ±0.2
 * and its handl targets of 0.3 to 0.7 are 'extrap', so the tier has to be chosen row by row.
 */
const STUDY = 'published study of athletes'

/** Target of the athletes in z units, how strongly the source speaks, and the source. */
export type RatioCell = readonly [target: number, tier: Tier, src: string]

/**
 * Where the athletes of a sport sit on the photo ratios. ±0.2 stands for a source that names only the direction.
 */
// biome-ignore format: table
export const RATIO_CELLS: Readonly<Record<string, Readonly<Partial<Record<PhotoSignal, RatioCell>>>>> = {
  'SP-002': { crural: [0.2, 'extrap', BOOK] },
  'SP-004': { armspan: [0.2, 'extrap', BOOK], brachial: [0.2, 'extrap', BOOK] },
  'SP-005': { armspan: [1, 'qual', STUDY], brachial: [0.2, 'extrap', BOOK], legh: [0.2, 'extrap', BOOK], handl: [0.3, 'extrap', STUDY] },
  'SP-006': { hipsh: [-0.2, 'extrap', BOOK], armspan: [0.2, 'extrap', STUDY] },
  'SP-007': { hipsh: [-0.2, 'extrap', STUDY], legh: [0.2, 'extrap', STUDY] },
  'SP-010': { armspan: [0.2, 'extrap', BOOK] },
  'SP-011': { armspan: [0.2, 'extrap', BOOK], brachial: [0.2, 'extrap', BOOK] },
  'SP-013': { crural: [0.2, 'extrap', BOOK] },
  'SP-014': { crural: [0.2, 'extrap', BOOK] },
  'SP-015': { crural: [0.2, 'extrap', BOOK] },
  'SP-016': { crural: [-0.2, 'extrap', STUDY], hipsh: [-0.2, 'extrap', STUDY], legh: [-0.2, 'extrap', BOOK] },
  'SP-017': { crural: [0.2, 'extrap', STUDY], legh: [0.2, 'extrap', BOOK] },
  'SP-018': { legh: [0.2, 'extrap', BOOK] },
  'SP-019': { armspan: [0.2, 'extrap', BOOK], hipsh: [-0.2, 'extrap', BOOK] },
  'SP-020': { armspan: [0.2, 'extrap', BOOK], hipsh: [-0.2, 'extrap', STUDY] },
  'SP-021': { armspan: [0.2, 'extrap', BOOK] },
  'SP-023': { legh: [-0.2, 'extrap', BOOK] },
  'SP-030': { armspan: [0.2, 'extrap', STUDY], hipsh: [-0.2, 'extrap', BOOK], legh: [-0.3, 'qual', STUDY] },
  'SP-031': { armspan: [0.4, 'qual', STUDY], hipsh: [-0.2, 'extrap', BOOK] },
  'SP-032': { legh: [0.2, 'extrap', BOOK] },
  'SP-033': { legh: [0.2, 'extrap', BOOK] },
  'SP-034': { reach: [0.2, 'extrap', BOOK], armspan: [0.2, 'extrap', BOOK], hipsh: [-0.2, 'extrap', STUDY] },
  'SP-035': { reach: [0.2, 'extrap', BOOK], armspan: [0.2, 'extrap', BOOK], hipsh: [-0.2, 'extrap', STUDY] },
  'SP-036': { reach: [0.2, 'extrap', BOOK], crural: [0.45, 'qual', STUDY], hipsh: [-0.5, 'qual', STUDY] },
  'SP-037': { hipsh: [-0.27, 'qual', STUDY], legh: [-0.2, 'extrap', BOOK] },
  'SP-039': { brachial: [0.2, 'extrap', BOOK], legh: [0.2, 'extrap', BOOK], handl: [0.4, 'extrap', STUDY] },
  'SP-040': { hipsh: [-0.2, 'extrap', BOOK], legh: [-0.2, 'extrap', BOOK] },
  'SP-041': { armspan: [0.2, 'extrap', BOOK], brachial: [0.2, 'extrap', BOOK], handl: [0.7, 'extrap', STUDY], hipsh: [-0.2, 'extrap', BOOK] },
  'SP-043': { hipsh: [-0.2, 'extrap', STUDY] },
  'SP-044': { armspan: [1.1, 'qual', STUDY], reach: [0.2, 'extrap', STUDY] },
  'SP-045': { armspan: [0.67, 'qual', STUDY], reach: [0.6, 'qual', STUDY] },
  'SP-046': { reach: [0.2, 'extrap', STUDY] },
  'SP-047': { crural: [-0.2, 'extrap', BOOK], legh: [0.2, 'extrap', BOOK] },
  'SP-051': { armspan: [0.2, 'extrap', BOOK], brachial: [0.2, 'extrap', BOOK] },
  'SP-054': { hipsh: [-0.2, 'extrap', BOOK] },
  'SP-055': { hipsh: [-0.2, 'extrap', BOOK] },
  'SP-057': { hipsh: [-0.2, 'extrap', BOOK], legh: [-0.2, 'extrap', BOOK] },
  'SP-058': { hipsh: [-0.2, 'extrap', BOOK] },
}
