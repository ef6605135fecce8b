import { expect, test } from 'vitest'
import { useMemoryStore } from '../../testing/memory-store.ts'
import { newSession, type PsychSession } from './psych-session.ts'
import { archiveCurrent, loadStore, storeSession } from './psych-store.ts'

const KEY = 'sessions'

const finished = (id: string) =>
  ({ ...newSession(), session_id: id, scored: { scales: {}, quality: {} } }) as unknown as PsychSession

test('damaged records are repaired, those of another format ignored', () => {
  const store = useMemoryStore()
  const damaged = {
    module: 'psychological',
    participant: 3,
    responses: [1],
    rts: null,
    pos: -3,
    scored: { scales: {} },
  }
  store.put({ [KEY]: { v: 1, current: damaged, archive: 'none' } })
  const { current, archive } = loadStore(KEY)
  expect(archive).toEqual([])
  expect(current).toMatchObject({
    responses: {},
    rts: {},
    pos: 0,
    scored: null,
    participant: { ageYears: null },
  })
  expect(current!.session_id).toMatch(/^ps-[0-9a-z]+-[0-9a-z]{6}$/)
  for (const other of [{ v: 2, current: damaged }, [], 'text', { v: 1, current: [damaged] }]) {
    store.put({ [KEY]: other })
    expect(loadStore(KEY)).toEqual({ v: 1, current: null, archive: [] })
  }
})

test('three finished sessions are kept, unfinished ones are not', () => {
  useMemoryStore()
  for (const id of ['a', 'b', 'c', 'd']) {
    storeSession(KEY, finished(id))
    expect(archiveCurrent(KEY)).toBe(true)
  }
  storeSession(KEY, newSession())
  archiveCurrent(KEY)
  expect(loadStore(KEY).archive.map(session => session.session_id)).toEqual(['d', 'c', 'b'])
})

test('a full store gives up older results before the answers of now', () => {
  const store = useMemoryStore()
  store.put({ [KEY]: { v: 1, current: null, archive: ['b', 'a'].map(finished) } })
  const setItem = store.setItem.bind(store)
  store.setItem = (key, text) => {
    if (text.includes('"a"')) throw new Error('full')
    setItem(key, text)
  }
  storeSession(KEY, finished('now'))
  const { current, archive } = loadStore(KEY)
  expect([current, ...archive].map(session => session!.session_id)).toEqual(['now', 'b'])

  store.refuse = () => true
  expect(archiveCurrent(KEY)).toBe(false)
  expect(loadStore(KEY).current!.session_id).toBe('now')
})
