import type { RawEvidenceCell, Tier } from '../../scoring/types.ts'

/**
 * Where athletes sit on seven traits, compared with people who do not do their sport. `z` is the documented
 * difference in standard deviations; the source texts travel with research data and reach no screen.
 */

export type Trait = 'ext' | 'agr' | 'con' | 'est' | 'opn' | 'ss' | 'img'
export type TraitCells = Partial<Record<Trait, RawEvidenceCell>>

/** Each key is also the id of the scale that measures the trait. */
export const TRAITS: Record<Trait, string> = {
  ext: 'برون‌گرایی',
  agr: 'همدلی و همکاری',
  con: 'نظم و وظیفه‌شناسی',
  est: 'ثبات هیجانی',
  opn: 'تخیل و کنجکاوی',
  ss: 'هیجان‌خواهی',
  img: 'تصویرسازی ذهنی',
}

/** A missing or zero `z` means that the source gives only a direction. */
const c = (tier: Tier, src: string, dir: 1 | -1 = 1, z = 0): RawEvidenceCell => ({ z, tier, src, dir })

const ATHLETES = 'Athletes and non-athletes: Allen, Greenlees & Jones 2013 (review of personality in sport)'
const TEAM_OR_ALONE =
  'Team and individual sports: Allen, Greenlees & Jones 2013 (review of personality in sport)'
const RISK = 'Sensation seeking in high- and low-risk sports: Jack & Ronan 1998'
const IMAGERY = 'Use of imagery by athletes: Hall, Rodgers & Barr 1990 (several sports, generalised)'
const COMBAT = 'Groups of combat athletes compared with other athletes'
const ENDURANCE = 'Groups of endurance athletes compared with other athletes'
const PRECISION = 'Groups of precision athletes compared with other athletes'
const OWN_SPORT = 'Athletes of this sport compared with a reference group'
const NEAR_SPORT = 'Generalised from one study of a neighbouring discipline'

export const BASE_CELLS: TraitCells = {
  est: c('qual', ATHLETES, 1, 0.2),
  con: c('qual', ATHLETES, 1, 0.2),
  ext: c('qual', ATHLETES, 1, 0.2),
  agr: c('qual', ATHLETES, 1, 0.2),
  ss: c('qual', RISK, 1, 0.2),
  img: c('extrap', IMAGERY, 1, 0.2),
}
export const TEAM_EXTRA: TraitCells = {
  agr: c('qual', TEAM_OR_ALONE, 1, 0.3),
  opn: c('extrap', TEAM_OR_ALONE, 1, 0.1),
}
export const NOT_TEAM: TraitCells = { opn: c('qual', TEAM_OR_ALONE, 1, 0.2) }

export const GROUP_CELLS = {
  team: { ext: c('qual', TEAM_OR_ALONE, 1, 0.3), con: c('qual', TEAM_OR_ALONE, 1, 0.3) },
  combat: {
    ext: c('qual', COMBAT, 1, 0.3),
    con: c('extrap', COMBAT, 1, 0.4),
    est: c('extrap', COMBAT, 1, 0.3),
    ss: c('qual', COMBAT, 1, 0.25),
  },
  highrisk: { ss: c('quant', RISK, 1, 0.5), ext: c('qual', RISK, 1, 0.2), est: c('qual', RISK, 1, 0.2) },
  endurance: { est: c('qual', ENDURANCE, 1, 0.3) },
  precision: { est: c('extrap', `${PRECISION} (precision sports extrapolated)`, 1, 0.3) },
  precisionDirect: { est: c('qual', PRECISION, 1, 0.3) },
  imagery: { img: c('extrap', IMAGERY, 1, 0.2) },
} satisfies Record<string, TraitCells>

// biome-ignore format: table
export const GROUP_SPORTS = {
  endurance: ['SP-002', 'SP-013', 'SP-017', 'SP-027', 'SP-030', 'SP-034', 'SP-035', 'SP-036'],
  precisionDirect: ['SP-008'],
  precision: ['SP-009', 'SP-038', 'SP-052', 'SP-053'],
  imagery: ['SP-004', 'SP-008', 'SP-009', 'SP-011', 'SP-016', 'SP-018', 'SP-019', 'SP-020', 'SP-021', 'SP-022', 'SP-023', 'SP-024', 'SP-028', 'SP-029', 'SP-038', 'SP-049', 'SP-051', 'SP-052', 'SP-053', 'SP-056'],
}

/** Sports that belong to their family only by analogy: what the family says counts one tier less for them. */
// biome-ignore format: table
export const LOOSE_MEMBERS = ['SP-054', 'SP-059', 'SP-015', 'SP-025', 'SP-048', 'SP-050', 'SP-044', 'SP-045']

export const SPORT_CELLS: Record<string, TraitCells> = {
  'SP-001': { ss: c('quant', OWN_SPORT, 1, 0.4) },
  'SP-003': { ss: c('quant', OWN_SPORT, 1, 0.6) },
  'SP-005': { opn: c('qual', OWN_SPORT, 1, 0.3) },
  'SP-010': { img: c('quant', OWN_SPORT, 1, 0.2) },
  'SP-017': { con: c('qual', OWN_SPORT, 1, 0.3) },
  'SP-020': { con: c('qual', OWN_SPORT, 1, 0.3) },
  'SP-024': { opn: c('extrap', NEAR_SPORT, 1, 0.2) },
  'SP-027': { con: c('qual', OWN_SPORT, 1, 0.3) },
  'SP-029': { ss: c('qual', OWN_SPORT, 1, 0.25) },
  'SP-033': { est: c('qual', OWN_SPORT, 1, 0.3) },
  'SP-036': { ext: c('quant', OWN_SPORT, 1, 0.5), est: c('extrap', NEAR_SPORT, 1, 0.3) },
  'SP-039': { est: c('qual', OWN_SPORT, 1, 0.3) },
  'SP-043': { img: c('quant', OWN_SPORT, 1, 0.2) },
  'SP-044': { con: c('extrap', NEAR_SPORT, 1, 0.2), opn: c('extrap', NEAR_SPORT, 1, 0.2) },
  'SP-045': { con: c('extrap', NEAR_SPORT, 1, 0.2), opn: c('extrap', NEAR_SPORT, 1, 0.2) },
  'SP-056': { est: c('extrap', NEAR_SPORT, 1, 0.3) },
  'SP-057': { ext: c('qual', OWN_SPORT, 1, 0.3), est: c('qual', OWN_SPORT, 1, 0.3) },
}

/** Every sport of the evidence belongs to one family. */
// biome-ignore format: table
export const TRAIT_FAMILIES = {
  team: { name: 'تیمی تعاملی', sports: ['SP-005', 'SP-031', 'SP-032', 'SP-033', 'SP-039', 'SP-041', 'SP-042', 'SP-054', 'SP-059'] },
  combat: { name: 'رزمی', sports: ['SP-006', 'SP-007', 'SP-012', 'SP-037', 'SP-043', 'SP-055', 'SP-057'] },
  highrisk: { name: 'پرهیجان و پرخطر', sports: ['SP-001', 'SP-003', 'SP-015', 'SP-025', 'SP-044', 'SP-045', 'SP-048', 'SP-050'] },
  individual: { name: 'انفرادی (سایر)', sports: ['SP-002', 'SP-004', 'SP-008', 'SP-009', 'SP-010', 'SP-011', 'SP-013', 'SP-014', 'SP-016', 'SP-017', 'SP-018', 'SP-019', 'SP-020', 'SP-021', 'SP-022', 'SP-023', 'SP-024', 'SP-026', 'SP-027', 'SP-028', 'SP-029', 'SP-030', 'SP-034', 'SP-035', 'SP-038', 'SP-040', 'SP-046', 'SP-047', 'SP-049', 'SP-051', 'SP-052', 'SP-053', 'SP-056'] },
  coactive: { name: 'گروهی غیرتعاملی (فاقد شواهد)', sports: ['SP-036', 'SP-058'] },
}
export type TraitFamily = keyof typeof TRAIT_FAMILIES

/**
 * What sets the athletes of a family apart from the others. Team and individual sports are the two halves of one
 * contrast, so each side carries half of the difference.
 */
export const FAMILY_CELLS: Record<TraitFamily, TraitCells> = {
  team: { ext: c('qual', TEAM_OR_ALONE), agr: c('qual', TEAM_OR_ALONE, 1, 0.165) },
  individual: {
    ext: c('qual', TEAM_OR_ALONE, -1),
    agr: c('qual', TEAM_OR_ALONE, -1, 0.165),
    img: c('extrap', IMAGERY),
  },
  combat: {
    ext: c('qual', TEAM_OR_ALONE, -1),
    agr: c('qual', TEAM_OR_ALONE, -1, 0.165),
    con: c('extrap', COMBAT, 1, 0.225),
    img: c('extrap', IMAGERY),
    est: c('extrap', COMBAT, 1, 0.17),
  },
  highrisk: { ss: c('qual', RISK), ext: c('qual', RISK), est: c('qual', RISK), img: c('extrap', IMAGERY) },
  coactive: {},
}
