import { expect, test } from 'vitest'
import { SECTIONS } from '../../frame/sections.ts'
import { KEYS } from '../../frame/stored-keys.ts'
import { useMemoryStore } from '../../testing/memory-store.ts'
import { J } from '../birth/birth-date.ts'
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

test('nobody is sent to field tests that they have declined, or that a doctor has to allow first', () => {
  const year = new Date().getFullYear() - 30
  const birth = { ...J.toJalali(year, 1, 1), iso: `${year}-01-01` }
  const store = useMemoryStore()
  const run = {
    started_at: '2026-05-02T10:00:00Z',
    records: { FT01: 22 },
    assessmentPerson: { birth: birth.iso },
  }
  const leadsTo = (current: object) => {
    store.put({ [KEYS.profile]: { birth }, [KEYS.fitness]: { v: 1, current: { ...run, ...current } } })
    return nextAssessment('psy')
  }
  const ended = { finished_at: '2026-05-02T11:00:00Z', skipped: { FT02: true } }
  expect(leadsTo({ skipped: { FT02: true } }), 'still at it').toBe('fit')
  expect(leadsTo(ended)).toBe('interest')
  const programme = (health: object) =>
    store.put({ [KEYS.gymProgress]: { person: { birth: birth.iso }, ...health } })
  programme({ stopped: true })
  expect(leadsTo({}), 'chest pain in the gym').toBe('interest')
  programme({ safety: { status: 'red' } })
  expect(leadsTo({}), 'a weak heart').toBe('interest')
  programme({ safety: { status: 'red', cleared: true } })
  expect(leadsTo({}), 'and a doctor who agrees').toBe('fit')
  expect(leadsTo({ ...ended, assessmentPerson: { birth: '2001-01-01' } }), 'somebody else').toBe('fit')
})
