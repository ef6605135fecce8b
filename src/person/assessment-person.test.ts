import { beforeEach, describe, expect, test } from 'vitest'
import { KEYS } from '../frame/stored-keys.ts'
import { type MemoryStore, useMemoryStore } from '../testing/memory-store.ts'
import { sameAssessmentPerson } from './assessment-person.ts'
import { updateProfile } from './change-profile.ts'
import { reportAssessmentContext } from './report-person.ts'
import { nextAssessment } from './sections/next-section.ts'

let store: MemoryStore
beforeEach(() => {
  store = useMemoryStore()
})

const sara = { jy: 1391, jm: 12, jd: 30, iso: '2013-03-20' }
const omid = { jy: 1394, jm: 1, jd: 1, iso: '2015-03-21' }

describe('a change of person', () => {
  const stores = {
    [KEYS.profile]: { name: 'سارا', birth: sara, gender: 'boy' },
    [KEYS.interest]: { answers: { speed: 80 }, gender: 'girl' },
    [KEYS.cognitive]: { v: 1, current: { tests: {} }, archive: [1] },
    [KEYS.psych]: {
      v: 1,
      current: { started_at: '2024-01-01', participant: { sex: 'F' } },
      archive: [2],
    },
    [KEYS.fitness]: { current: { started_at: '2024-01-01', assessmentPerson: { birth: null, sex: 'boy' } } },
  }
  beforeEach(() => store.put(stores))

  test('leaves its earlier results to the earlier person', () => {
    updateProfile({ birth: omid })
    const person = { birth: sara.iso, sex: 'girl' }
    expect(store.read(KEYS.interest)).toMatchObject({ answers: { speed: 80 }, assessmentPerson: person })
    expect(store.read(KEYS.psych)).toMatchObject({ current: { assessmentPerson: person }, archive: [2] })
    expect(store.read(KEYS.cognitive)).toEqual(stores[KEYS.cognitive])
    expect(store.read(KEYS.fitness)).toEqual(stores[KEYS.fitness])
    expect(store.read(KEYS.profile)).toMatchObject({ birth: omid })
  })

  test('does not happen when the store refuses to note the earlier one', () => {
    store.refuse = key => key === KEYS.psych
    updateProfile({ birth: omid })
    expect(store.read(KEYS.interest)).toHaveProperty('assessmentPerson')
    expect(store.read(KEYS.psych)).toEqual(stores[KEYS.psych])
    expect(store.read(KEYS.profile)).toEqual(stores[KEYS.profile])
  })

  test('takes the measures of the earlier person along, unless new ones come with it', () => {
    const measured = { ...stores[KEYS.profile], heightCm: 150, height: 150, heightKnown: true, weightKg: 40 }
    store.put({ ...stores, [KEYS.profile]: measured })
    expect(updateProfile({ birth: sara, gender: 'boy' })).toMatchObject({ heightCm: 150, weightKg: 40 })
    const second = updateProfile({ birth: omid, weightKg: 25 })
    expect(second).toMatchObject({ heightKnown: false, weightKg: 25 })
    expect(second).not.toHaveProperty('heightCm')
  })

  test('is not a new height', () => {
    updateProfile({ heightCm: 150 })
    expect(store.read(KEYS.interest)).toEqual(stores[KEYS.interest])
  })
})

test('only what is known on both sides tells two persons apart', () => {
  const girl = { birth: sara.iso, sex: 'girl' } as const
  expect(sameAssessmentPerson(girl, null)).toBe(true)
  expect(sameAssessmentPerson(girl, { birth: null, sex: 'girl' })).toBe(true)
  expect(sameAssessmentPerson(girl, { birth: null, sex: 'boy' })).toBe(false)
  expect(sameAssessmentPerson(girl, { birth: omid.iso, sex: null })).toBe(false)
})

describe('the person of the report', () => {
  const interest = (birth: string, finished_at: string) => ({
    answers: { speed: 80 },
    finished_at,
    ageYears: 9,
    assessmentPerson: { birth, sex: 'girl' },
  })
  const psych = (birth: string, finished_at: string) => ({
    current: {
      scored: {},
      finished_at,
      participant: { ageYears: 10, ageMonths: 6 },
      assessmentPerson: { birth, sex: 'boy' },
    },
  })

  test('is the one of the profile when there is no result', () => {
    store.put({ [KEYS.profile]: { birth: sara, gender: 'girl' } })
    expect(reportAssessmentContext()).toEqual({
      person: { birth: sara.iso, sex: 'girl' },
      ageYears: null,
      excluded: [],
      why: {},
    })
  })

  test('is the one of the profile although somebody else has a newer result', () => {
    store.put({
      [KEYS.profile]: { birth: sara, gender: 'girl' },
      [KEYS.interest]: interest(sara.iso, '2024-01-01'),
      [KEYS.psych]: psych(omid.iso, '2024-06-01'),
    })
    expect(reportAssessmentContext()).toEqual({
      person: { birth: sara.iso, sex: 'girl' },
      ageYears: 9,
      excluded: ['psy'],
      why: { psy: { birth: true, sex: true } },
    })
  })

  test('is the one of the newest result when none fits the profile', () => {
    store.put({
      [KEYS.profile]: { birth: { ...omid, iso: '2016-01-01' }, gender: 'boy' },
      [KEYS.interest]: interest(omid.iso, '2024-01-01'),
      [KEYS.psych]: psych(omid.iso, '2024-06-01'),
    })
    expect(reportAssessmentContext()).toEqual({
      person: { birth: omid.iso, sex: 'boy' },
      ageYears: 10.5,
      excluded: ['interest'],
      why: { interest: { birth: false, sex: true } },
    })
  })
})

describe('the next section', () => {
  const tests = Object.fromEntries(['C05', 'C08', 'C14', 'C15', 'C16'].map(id => [id, {}]))
  const allDone = {
    [KEYS.profile]: { birth: sara, gender: 'girl' },
    [KEYS.interest]: { answers: { speed: 80 } },
    [KEYS.body]: { birth: sara, completedAt: '2024-01-01' },
    [KEYS.cognitive]: { current: { tests } },
    [KEYS.psych]: { current: { scored: {} } },
    [KEYS.fitness]: { current: { finished_at: '2024-01-01', result: { enough: true, top: [1] } } },
  }
  const somebodyElse = { assessmentPerson: { birth: omid.iso, sex: 'girl' } }

  test.each([
    ['nothing is left', {}, 'fit', null],
    ['the walk goes round', { [KEYS.interest]: '' }, 'fit', 'interest'],
    ['an unknown start begins at the front', { [KEYS.body]: '' }, 'home', 'body'],
    ['a section never proposes itself', { [KEYS.body]: '' }, 'body', null],
    ['one test is missing', { [KEYS.cognitive]: { current: { tests: { C05: {} } } } }, 'body', 'cog'],
    [
      'careless answers',
      { [KEYS.psych]: { current: { scored: { quality: { valid: false } } } } },
      'cog',
      'psy',
    ],
    [
      "somebody else's result",
      { [KEYS.interest]: { answers: { a: 1 }, ...somebodyElse } },
      'fit',
      'interest',
    ],
    [
      'the research record stands in',
      { [KEYS.interest]: '', [KEYS.dataset]: [{ answers: { a: 1 }, gender: 'girl' }] },
      'fit',
      null,
    ],
    [
      "but not for somebody else's answers",
      { [KEYS.interest]: { answers: { a: 1 }, ...somebodyElse }, [KEYS.dataset]: [{ answers: { a: 1 } }] },
      'fit',
      'interest',
    ],
  ])('%s', (_, changes, after, next) => {
    store.put({ ...allDone, ...changes })
    expect(nextAssessment(after)).toBe(next)
  })
})
