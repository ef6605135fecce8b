import { expect, test } from 'vitest'
import { SECTIONS } from '../frame/sections.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { useMemoryStore } from '../testing/memory-store.ts'
import { J } from './birth.ts'
import { nextAssessment } from './next-section.ts'

test.each([
  [5, ['interest', 'body', 'psy']],
  [8, ['interest', 'body', 'cog', 'psy']],
  [9, ['interest', 'body', 'cog', 'psy', 'fit']],
  [60, ['interest', 'body', 'cog', 'psy', 'fit']],
  [64, ['interest', 'body', 'psy', 'fit']],
  [70, ['interest', 'body', 'psy']],
  [82, ['interest', 'psy']],
])('at %i only sections with sports for that age are proposed', (years, proposed) => {
  const year = new Date().getFullYear() - years
  const birth = { ...J.toJalali(year, 1, 1), iso: `${year}-01-01` }
  useMemoryStore().put({ [KEYS.profile]: { birth, gender: 'girl' } })
  const found = new Set(SECTIONS.map(nextAssessment))
  expect(SECTIONS.filter(section => found.has(section))).toEqual(proposed)
})
