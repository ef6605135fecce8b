import { expect, test } from 'vitest'
import { KEYS } from '../frame/stored-keys.ts'
import type { Sex } from '../person/person.ts'
import { useMemoryStore } from '../testing/memory-store.ts'
import { archived, type FitnessAssessment, recordFor } from './fitness-record.ts'

const SEX: Record<string, Sex> = { Sara: 'girl', Nila: 'girl', Omid: 'boy' }
const BIRTH: Record<string, string> = { Sara: '2015-03-21', Nila: '2017-05-01', Omid: '2011-09-03' }
const person = (name: string) => ({ birth: BIRTH[name]!, sex: SEX[name]! })

/** "Sara 3" has three records and is not finished, "Sara 3 done" is. */
function run(text: string): FitnessAssessment {
  const [name, count, done] = text.split(' ') as [string, string, string?]
  const records = Object.fromEntries(Array.from({ length: Number(count) }, (_, i) => [`FT0${i + 1}`, 1]))
  const finished = done ? { finished_at: '2026-11-20T00:00:00.000Z', result: {} as never } : {}
  return { started_at: text, assessmentPerson: person(name), records, skipped: {}, ...finished }
}
const recordOf = (current: string | null, ...history: string[]) => ({
  v: 1 as const,
  current: current === null ? null : run(current),
  history: history.map(run),
})
const names = (runs: readonly (FitnessAssessment | null)[]) => runs.map(entry => entry?.started_at ?? null)

test.each<[what: string, current: string | null, history: string[], kept: string[]]>([
  ['what was measured', 'Sara 3', ['Omid 9 done'], ['Sara 3', 'Omid 9 done']],
  ['nothing that was only begun', 'Sara 0', ['Omid 1'], ['Omid 1']],
  ['a result without records', 'Sara 0 done', [], ['Sara 0 done']],
  [
    'the newest of each person, when there is no room for all',
    'Omid 5 done',
    ['Omid 4 done', 'Omid 3 done', 'Omid 2', 'Sara 7', 'Nila 2'],
    ['Omid 5 done', 'Omid 4 done', 'Omid 3 done', 'Sara 7', 'Nila 2'],
  ],
  [
    'the newest of one person',
    'Sara 6 done',
    ['Sara 5 done', 'Sara 4 done', 'Sara 3 done', 'Sara 2 done', 'Sara 1 done'],
    ['Sara 6 done', 'Sara 5 done', 'Sara 4 done', 'Sara 3 done', 'Sara 2 done'],
  ],
])('the history keeps %s', (_, current, history, kept) => {
  expect(names(archived(recordOf(current, ...history)))).toEqual(kept)
})

test.each<[what: string, current: string | null, history: string[], found: (string | null)[]]>([
  ['her own tests', 'Sara 3', ['Omid 2'], ['Sara 3', 'Omid 2']],
  ['her tests in place of her brother’s', 'Omid 2', ['Nila 1', 'Sara 3'], ['Sara 3', 'Omid 2', 'Nila 1']],
  ['her result', 'Omid 9 done', ['Sara 9 done', 'Sara 3'], ['Sara 9 done', 'Omid 9 done', 'Sara 3']],
  ['nothing of her sister’s', null, ['Nila 1'], [null, 'Nila 1']],
])('whoever comes back finds %s', (_, current, history, found) => {
  const record = recordFor(person('Sara'), recordOf(current, ...history))
  expect(names([record.current, ...record.history])).toEqual(found)
})

test.each([
  ['2015-03-22', 'Sara 3'],
  ['2014-03-22', null],
])('tests are gone on with after a birth date was put right, unless by a year: %s', (birth, found) => {
  useMemoryStore().put({ [KEYS.profile]: { corrected: { '2015-03-21_girl': `${birth}_girl` } } })
  expect(recordFor({ birth, sex: 'girl' }, recordOf('Sara 3')).current?.started_at ?? null).toBe(found)
})
