import { afterEach, expect, test } from 'vitest'
import { FIELD_TESTS_RATED } from '../../person/sections/section-ages.ts'
import { setNorms } from './norm-lookup.ts'
import { canSuggestSports, ratedComponents, ratedTests } from './rated-components.ts'

afterEach(() => {
  setNorms(null)
})

test('the references carry suggestions at the ages that all pages go by', () => {
  const [from, to] = FIELD_TESTS_RATED
  for (const sex of ['boy', 'girl'])
    for (let age = 3; age < 100; age += 0.5)
      expect(canSuggestSports({ sex, age }), `${sex} of ${age}`).toBe(age >= from && age < to + 1)
  expect(ratedComponents({ sex: 'girl', age: 8 })).toEqual(['power', 'endurance'])
  expect(ratedComponents({ sex: 'boy', age: 70 })).toEqual([])
  // Adults who run one of the two sprints do not get any nearer to a suggestion.
  expect(ratedTests({ sex: 'girl', age: 38 }).map(({ id }) => id)).toEqual(['FT02', 'FT03', 'FT06', 'FT09'])
  // Nobody is told that their age is the matter before it is known.
  expect(canSuggestSports({ sex: 'boy', age: null })).toBe(true)
})

test('norms of a sample of the own open an age', () => {
  const rows = [6, 7, 8].map(age => ({ age, p: { 25: 10, 50: 20, 75: 30 } }))
  const about = { protocol: 'FT01', source: 'own', sourceUrl: 'x', population: 'own', boy: rows }
  setNorms({ tests: { FT01: about } })
  expect(canSuggestSports({ sex: 'boy', age: 8 })).toBe(true)
  expect(canSuggestSports({ sex: 'girl', age: 8 })).toBe(false)
})
