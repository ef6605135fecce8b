import { expect, test } from 'vitest'
import { KEYS } from '../frame/stored-keys.ts'
import { useMemoryStore } from '../testing/memory-store.ts'
import { updateProfile } from './change-profile.ts'

test('a slip of the finger costs no measures, and nobody inherits them', () => {
  const store = useMemoryStore()
  const birth = { jy: 1391, jm: 12, jd: 30, iso: '2013-03-20' }
  const other = { jy: 1394, jm: 1, jd: 1, iso: '2015-03-21' }
  const measured = { heightCm: 150.4, height: 150, heightKnown: true, weightKg: 40 }
  store.put({ [KEYS.profile]: { name: 'سارا', gender: 'girl', birth, ...measured } })

  expect(updateProfile({ gender: 'boy' })).not.toHaveProperty('weightKg')
  expect(updateProfile({ gender: 'girl' })).toMatchObject(measured)
  updateProfile({ birth: other })
  expect(updateProfile({ heightCm: 130 })).not.toHaveProperty('weightKg')
  expect(updateProfile({ birth })).toMatchObject(measured)
  expect(updateProfile({ birth: other })).toMatchObject({ heightCm: 130, heightKnown: true })
  // What was measured since counts.
  updateProfile({ birth })
  updateProfile({ weightKg: 41 })
  updateProfile({ gender: 'boy' })
  expect(updateProfile({ gender: 'girl' })).toMatchObject({ heightCm: 150.4, weightKg: 41 })
})
