import { COMPONENTS, type ComponentId } from './components.ts'

/** What the row rests on: a review of the sport, a study that tells levels apart, or analogy. */
export type EvidenceCode = 'R' | 'D' | 'A'

export type Weights = Record<ComponentId, number>

type Row = [id: string, weights: number[], ev: EvidenceCode, src: string]

// How much each component matters: 0 not at all, 1 contributes, 2 important, 3 primary demand. The columns
// are those of `COMPONENTS`: balance, flexibility, power, upper, trunk, agility, speed, endurance. Expert
// judgement; the citations (see demand-sources.ts) say where it comes from.
// biome-ignore format: table
const ROWS: Row[] = [
  ['SP-001', [3, 0, 2, 0, 2, 2, 1, 1], 'R', 'alpine2013'],
  ['SP-002', [1, 0, 0, 2, 1, 0, 0, 3], 'R', 'xcski2017'],
  ['SP-003', [3, 1, 2, 0, 1, 1, 0, 0], 'A', 'alpine2013'],
  ['SP-004', [1, 0, 3, 1, 0, 2, 2, 1], 'D', 'badminton2009,discrim9_2015,badminton2015'],
  ['SP-005', [0, 0, 3, 2, 1, 3, 2, 2], 'R', 'basketball2023,basketball2009,discrim9_2015'],
  ['SP-006', [1, 0, 1, 3, 2, 2, 2, 3], 'R', 'boxing2015'],
  ['SP-007', [2, 3, 3, 0, 1, 2, 2, 2], 'R', 'taekwondo2014'],
  ['SP-008', [2, 0, 0, 0, 1, 0, 0, 0], 'A', 'shoot'],
  ['SP-009', [2, 0, 0, 2, 1, 0, 0, 0], 'D', 'archery2016,shoot'],
  ['SP-010', [0, 0, 3, 1, 1, 2, 2, 2], 'D', 'tennis2021,tennis2026,tennis2007'],
  ['SP-011', [0, 0, 1, 0, 0, 2, 1, 1], 'D', 'discrim9_2015'],
  ['SP-012', [1, 1, 2, 3, 2, 2, 0, 1], 'D', 'judo2005,judo2011,discrim9_2015'],
  ['SP-013', [0, 0, 1, 0, 0, 0, 0, 3], 'D', 'cycling,juniorcyc2010'],
  ['SP-014', [0, 0, 3, 0, 1, 0, 2, 1], 'R', 'cycling'],
  ['SP-015', [2, 0, 1, 1, 1, 1, 0, 3], 'A', 'cycling'],
  ['SP-016', [0, 0, 3, 0, 1, 1, 3, 0], 'R', 'sprint'],
  ['SP-017', [0, 0, 0, 0, 0, 0, 1, 3], 'R', 'distance'],
  ['SP-018', [0, 1, 3, 0, 1, 1, 3, 0], 'R', 'sprint'],
  ['SP-019', [0, 1, 3, 3, 2, 0, 1, 0], 'R', 'throws'],
  ['SP-020', [2, 3, 3, 3, 3, 1, 1, 0], 'R', 'gym,discrim9_2015'],
  ['SP-021', [3, 2, 2, 0, 1, 1, 0, 2], 'R', 'rhythmic2024,rhythmic2008'],
  ['SP-022', [1, 2, 2, 2, 2, 1, 0, 2], 'A', 'gym'],
  ['SP-023', [2, 1, 3, 1, 2, 0, 0, 0], 'D', 'tramp2023,gym'],
  ['SP-024', [1, 0, 0, 0, 1, 0, 0, 0], 'A', 'equestrian'],
  ['SP-025', [1, 0, 0, 0, 1, 0, 0, 0], 'A', 'equestrian'],
  ['SP-026', [1, 0, 0, 0, 1, 0, 0, 1], 'A', 'equestrian'],
  ['SP-027', [0, 0, 0, 1, 0, 0, 0, 3], 'D', 'distance,discrim9_2015'],
  ['SP-028', [1, 1, 2, 0, 0, 3, 2, 2], 'R', 'fencing2023,fencing'],
  ['SP-029', [2, 3, 3, 1, 2, 0, 0, 0], 'A', 'gym'],
  ['SP-030', [0, 1, 2, 3, 1, 0, 0, 3], 'R', 'swimming2024'],
  ['SP-031', [0, 0, 1, 3, 2, 1, 1, 2], 'D', 'wpolo,swimming2024'],
  ['SP-032', [0, 0, 3, 0, 0, 2, 3, 2], 'R', 'futsal2020,futsal,evbank1405_team'],
  ['SP-033', [0, 0, 3, 0, 0, 3, 3, 2], 'R', 'soccer2018,discrim9_2015,evbank1405_team'],
  ['SP-034', [2, 0, 0, 3, 2, 1, 0, 2], 'A', 'paddle'],
  ['SP-035', [1, 0, 1, 3, 2, 0, 0, 3], 'R', 'paddle'],
  ['SP-036', [0, 0, 2, 2, 2, 0, 0, 3], 'D', 'rowing,rowyouth1998'],
  ['SP-037', [1, 0, 2, 3, 2, 1, 0, 2], 'R', 'wrestling2017'],
  ['SP-038', [1, 0, 2, 1, 1, 0, 0, 0], 'R', 'golf2024'],
  ['SP-039', [0, 0, 3, 2, 1, 2, 1, 1], 'R', 'volleyball2010,discrim9_2015'],
  ['SP-040', [1, 2, 3, 2, 2, 0, 1, 0], 'D', 'weightlifting2023,weightlifting'],
  ['SP-041', [0, 0, 2, 3, 1, 2, 1, 1], 'D', 'handball2005,handball'],
  ['SP-042', [0, 0, 2, 0, 1, 2, 2, 2], 'D', 'hockey2024,soccer2018,evbank1405_team'],
  ['SP-043', [1, 2, 3, 1, 1, 2, 3, 2], 'R', 'karate2025,karate2012'],
  ['SP-044', [0, 1, 0, 3, 2, 0, 0, 1], 'R', 'climbing2019'],
  ['SP-045', [1, 1, 1, 3, 2, 0, 0, 0], 'R', 'climbing2019'],
  ['SP-046', [0, 0, 3, 3, 1, 0, 2, 0], 'A', 'climbing2019'],
  ['SP-047', [2, 0, 2, 0, 1, 0, 2, 2], 'A', 'skating'],
  ['SP-048', [3, 1, 2, 0, 1, 2, 0, 0], 'A', 'skating'],
  ['SP-049', [3, 2, 3, 0, 1, 0, 0, 1], 'A', 'skating'],
  ['SP-050', [3, 0, 2, 0, 1, 1, 0, 0], 'A', 'skating'],
  ['SP-051', [0, 0, 1, 0, 0, 3, 2, 3], 'D', 'squash2022,racket2023'],
  ['SP-052', [0, 0, 0, 0, 0, 0, 0, 0], 'A', '-'],
  ['SP-053', [1, 0, 0, 1, 0, 0, 0, 0], 'A', '-'],
  ['SP-054', [1, 0, 2, 2, 1, 3, 2, 1], 'A', 'kabaddi'],
  ['SP-055', [1, 1, 2, 2, 1, 2, 2, 2], 'A', 'boxing2015,taekwondo2014'],
  ['SP-056', [2, 3, 3, 0, 1, 2, 1, 0], 'D', 'wushu2018,taolu2026'],
  ['SP-057', [1, 0, 2, 3, 2, 1, 0, 2], 'A', 'wrestling2017'],
  ['SP-058', [1, 1, 0, 3, 2, 0, 0, 3], 'A', 'zurkhaneh'],
  ['SP-059', [2, 0, 0, 1, 1, 0, 0, 1], 'A', 'equestrian'],
]

/** The demands of all sports that the evidence tells apart, before the catalogue merges some of them. */
export const SPORT_DEMANDS: Record<string, { w: Weights; ev: EvidenceCode; src: string }> =
  Object.fromEntries(
    ROWS.map(([id, weights, ev, src]) => [
      id,
      { w: Object.fromEntries(COMPONENTS.map((c, i) => [c.id, weights[i]!])) as Weights, ev, src },
    ]),
  )
