import { beforeEach, expect, test } from 'vitest'
import { KEYS } from '../frame/stored-keys.ts'
import { type MemoryStore, useMemoryStore } from '../testing/memory-store.ts'
import { updateProfile } from './change-profile.ts'
import * as central from './stored-profile.ts'

let store: MemoryStore
beforeEach(() => {
  store = useMemoryStore()
})

const birth = { jy: 1391, jm: 12, jd: 30, iso: '2013-03-20' }

test.each([
  [{ name: 'سارا', height: 133 }, null],
  [{ name: 'سارا', height: 140 }, 140],
  [{ name: 'سارا', height: '140' }, 140],
  [{ name: 'سارا', height: 133, heightCm: 133.4 }, 133.4],
  [{ heightKnown: false, heightCm: 150 }, null],
  [{ heightKnown: true, height: 133 }, 133],
  [{ heightCm: 150 }, null],
  [{ heightKnown: true, heightCm: '<b>', height: 141 }, 141],
  [{ heightKnown: true, height: 'tall' }, null],
])('the height that %j tells', (profile, height) => {
  expect(central.heightCm(profile as never)).toBe(height)
})

test('birth date and sex may come from the body assessment', () => {
  store.put({
    [KEYS.profile]: { name: ' سارا ', gender: 'other' },
    [KEYS.body]: { birth, sex: 'girl' },
  })
  expect(central.birth()).toEqual(birth)
  expect(central.sex()).toBe('girl')
  expect(central.profileReady()).toBe(true)
  store.put({ [KEYS.body]: '{damaged' })
  expect(central.profileReady()).toBe(false)
  store.put({ [KEYS.profile]: '[1]' })
  expect(central.profile()).toEqual({})
})

test('a patch adds what is known and clears nothing', () => {
  const profile = central.applyPatch(
    { name: 'سارا', weightKg: 40 },
    { birth, gender: 'girl', heightCm: 151.25, weightKg: -5 },
  )
  expect(profile).toMatchObject({ birth, gender: 'girl', heightCm: 151.3, height: 151, heightKnown: true })
  expect(profile).toMatchObject({ weightKg: 40, age: central.age(profile)?.years })
  const same = structuredClone(profile)
  const nothing = { birth: { ...birth, jd: 0 }, gender: null, heightCm: Number.NaN, weightKg: null }
  expect(central.applyPatch(profile, nothing)).toEqual(same)
})

test('a well-formed id stays, any other is replaced and the rest of the profile kept', () => {
  store.put({ [KEYS.profile]: { name: 'سارا', childId: 'A'.repeat(32), later: 1 } })
  const id = central.childId()
  expect(id).toMatch(/^[0-9a-f]{32}$/)
  expect(central.childId()).toBe(id)
  expect(store.read(KEYS.profile)).toEqual({ name: 'سارا', childId: id, later: 1 })
})

test('a refused write gives the earlier profile back', () => {
  store.put({ [KEYS.profile]: { name: 'سارا' } })
  store.refuse = () => true
  expect(updateProfile({ gender: 'girl' })).toEqual({ name: 'سارا' })
  store.refuse = () => false
  expect(updateProfile({ gender: 'girl' })).toEqual({ name: 'سارا', gender: 'girl' })
})
