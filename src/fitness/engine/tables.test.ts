/*
 * Holds the fitness tables against one another. Norms are looked up through `referenceAt` over
 * their range of ages, demands are compared with the catalogue and the sources, and sample rows
 * are checked in full. Counts and order are part of what is expected, so a new row or sport means
 * new numbers here.
 */
import { expect, test } from 'vitest'
import { CATALOG_IDS } from '../../scoring/sports-rated-as-one.ts'
import { DEMAND_SOURCES } from '../data/demand-sources.ts'
import { SPORT_DEMANDS } from '../data/demands.ts'
import { TESTS } from '../data/tests.ts'
import { DEMANDS } from './demands.ts'
import { type FitnessNorm, referenceAt } from './norm.ts'
import { NORMS, NORMS_ADULT } from './reference-tables.ts'

test('every reference covers its ages; only tables of published rows alone count as verified', () => {
  const about = (tables: Record<string, FitnessNorm | undefined>) =>
    Object.entries(tables).map(([id, table]) => {
      const { boy, girl, verified } = table!
      // The boys' rows set the ages for both sexes, so the girls' must cover the same span. The
      // last row holds for its whole year: if it is for 17, ages up to 17.75 are tried.
      for (const sex of ['boy', 'girl'])
        for (let age = boy![0]!.age; age < boy!.at(-1)!.age + 1; age += 0.25)
          expect(referenceAt(table, 'published', sex, age), `${id} ${sex} ${age}`).not.toBeNull()
      return [id, boy!.length, girl!.length, verified]
    })
  expect(about(NORMS)).toEqual([
    ['FT02', 9, 9, false],
    ['FT03', 13, 13, true],
    ['FT04', 3, 3, false],
    ['FT06', 9, 9, false],
    ['FT07', 9, 9, false],
    ['FT09', 13, 13, false],
  ])
  expect(about(NORMS_ADULT)).toEqual([
    ['FT02', 52, 52, true],
    ['FT03', 47, 47, false],
    ['FT06', 47, 47, false],
    ['FT09', 47, 47, false],
  ])
})

// An id of '-' passes without a source. Citations are split at bare commas, so a space after one
// makes the lookup fail.
test('every catalogue sport has its demands, and every citation its source', () => {
  expect(Object.keys(SPORT_DEMANDS)).toHaveLength(59)
  expect(Object.keys(DEMAND_SOURCES)).toHaveLength(60)
  // Order counts here too: the demands must be keyed as the catalogue lists its sports.
  expect(Object.keys(DEMANDS)).toEqual(CATALOG_IDS)
  for (const { src } of Object.values(SPORT_DEMANDS))
    for (const id of src.split(',')) expect(id === '-' || DEMAND_SOURCES[id], id).toBeTruthy()
})

// biome-ignore format: table
test.each([
  ['SP-001', [2, 0.5, 1, 1, 1.5, 1, 0.5, 2], 'R', 'alpine2013,xcski2017'],
  ['SP-008', [2, 0.5, 0.5, 1, 1, 0.5, 0.5, 0.5], 'D', 'shoot,archery2016'],
  ['SP-013', [0.67, 0.5, 1.67, 0.5, 0.67, 0.5, 0.67, 2.33], 'R', 'cycling,juniorcyc2010'],
  ['SP-020', [2.33, 2, 2.67, 1.33, 2, 0.67, 0.5, 0.67], 'R', 'gym,discrim9_2015,rhythmic2024,rhythmic2008,tramp2023'],
  ['SP-025', [1, 0.5, 0.5, 0.5, 1, 0.5, 0.5, 0.5], 'A', 'equestrian'],
  ['SP-036', [1, 0.5, 1, 2.67, 2, 0.5, 0.5, 2.67], 'R', 'paddle,rowing,rowyouth1998'],
  ['SP-042', [0.5, 0.5, 2, 0.5, 1, 2, 2, 2], 'D', 'hockey2024,soccer2018,evbank1405_team'],
  ['SP-044', [0.5, 0.67, 1.33, 3, 1.67, 0.5, 0.67, 0.5], 'R', 'climbing2019'],
  ['SP-047', [2.75, 0.75, 2.25, 0.5, 1, 0.75, 0.5, 0.75], 'A', 'skating'],
  ['SP-055', [1.5, 2, 2.5, 1, 1, 2, 1.5, 1], 'D', 'boxing2015,taekwondo2014,wushu2018,taolu2026'],
  ['SP-057', [1, 0.5, 1, 3, 2, 0.5, 0.5, 2.5], 'A', 'wrestling2017,zurkhaneh'],
])('the demands of %s are those of the sports that it holds', (id, weights, ev, src) => {
  // The weights come in the order in which `w` lists its fields, so moving a field breaks this
  // even if no number changes.
  const row = DEMANDS[id]!
  expect([Object.values(row.w), row.ev, row.src]).toEqual([weights, ev, src])
})

test('the nine tests stand in order', () => {
  // The pattern gives FT01 to FT09; a tenth would come out as FT010.
  expect(TESTS.map(({ id }) => id)).toEqual(Array.from({ length: 9 }, (_, i) => `FT0${i + 1}`))
})
