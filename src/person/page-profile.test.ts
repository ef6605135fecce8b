import { beforeEach, expect, test, vi } from 'vitest'
import { KEYS } from '../frame/stored-keys.ts'
import { type MemoryStore, useMemoryStore } from '../testing/memory-store.ts'

let store: MemoryStore
let comeBack: (event: { persisted: boolean }) => void
beforeEach(() => {
  store = useMemoryStore()
  vi.stubGlobal('addEventListener', (_: string, listener: typeof comeBack) => {
    comeBack = listener
  })
})

/** Loads the main page's profile anew, as a page load does. */
async function openPage() {
  vi.resetModules()
  const { ops } = await import('../frame/ops.ts')
  const { state } = await import('../frame/state.ts')
  await import('./page-profile.ts')
  return { ops, state }
}

const birth = { jy: 1391, jm: 12, jd: 30, iso: '2013-03-20' }

test('the page starts with the stored profile, the body birth date and sound numbers', async () => {
  store.put({
    [KEYS.profile]: {
      name: 'سارا'.repeat(25_000),
      height: '"><b>',
      heightCm: 'x',
      weightKg: '41.5',
      later: 1,
    },
    [KEYS.body]: { birth },
  })
  const { ops, state } = await openPage()
  expect(state.profile).toMatchObject({
    name: 'سارا'.repeat(5),
    height: 133,
    heightCm: null,
    weightKg: 41.5,
    birth,
  })
  expect(store.read(KEYS.profile)).toMatchObject({ birth, later: 1, age: ops.profAge()?.years })
})

test('a birthday changes the age on the page, and nothing in the store', async () => {
  const before = { name: 'سارا', gender: 'girl', birth, age: 5 }
  store.put({ [KEYS.profile]: before })
  const { ops, state } = await openPage()
  expect(state.profile.age).toBe(ops.profAge()?.years)
  expect(store.read(KEYS.profile)).toEqual(before)
})

test('a save keeps what another page has stored since', async () => {
  store.put({ [KEYS.profile]: { name: 'سارا', gender: 'girl' } })
  const { ops, state } = await openPage()
  store.put({ [KEYS.profile]: { name: 'امید', gender: 'boy', birth } })
  ops.profUpdate({ weightKg: 40 })
  expect(store.read(KEYS.profile)).toMatchObject({ name: 'امید', gender: 'boy', birth, weightKg: 40 })

  store.put({ [KEYS.profile]: { name: 'رها' } })
  state.screen = 'profileEdit'
  ops.refreshProfile()
  expect(state.profile.name, 'an open form is left alone').toBe('امید')

  state.screen = 'home'
  ops.render = vi.fn(() => expect(state.profile.name).toBe('رها'))
  comeBack({ persisted: true })
  expect(ops.render).toHaveBeenCalledOnce()
})

test('what the store refused stays with the page', async () => {
  const { ops } = await openPage()
  store.refuse = () => true
  const id = ops.ensureChildId()
  ops.profUpdate({ gender: 'girl' })
  expect(ops.ensureChildId()).toBe(id)
  expect(ops.profSex()).toBe('girl')
  expect(ops.saveProfile()).toBe(false)
  store.refuse = () => false
  expect(ops.saveProfile()).toBe(true)
  expect(store.read(KEYS.profile)).toMatchObject({ childId: id, gender: 'girl' })
})
