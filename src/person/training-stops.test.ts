import { beforeEach, expect, test } from 'vitest'
import { KEYS } from '../frame/stored-keys.ts'
import { type MemoryStore, useMemoryStore } from '../testing/memory-store.ts'
import type { AssessmentPerson } from './person.ts'
import { endStops, isStopped, keepStop, type StoppableRecord } from './training-stops.ts'

const KEY = KEYS.coreProgress
const MOTHER: AssessmentPerson = { birth: '1988-05-02', sex: 'girl' }
const DAUGHTER: AssessmentPerson = { birth: '2011-09-03', sex: 'girl' }

/** A record that a phone has written which knew of no stop. */
const UNAWARE: StoppableRecord = { stopped: false }

let store: MemoryStore
beforeEach(() => {
  store = useMemoryStore()
})

function stop(person = MOTHER): StoppableRecord {
  const record = { stopped: true }
  keepStop(KEY, record, person)
  return record
}

test('a stop is of one person and one programme, also when the birth date is put right', () => {
  stop()
  expect(isStopped(KEY, UNAWARE, MOTHER)).toBe(true)
  expect(isStopped(KEY, UNAWARE, DAUGHTER)).toBe(false)
  expect(isStopped(KEYS.gymProgress, UNAWARE, MOTHER)).toBe(false)
  endStops(KEY, DAUGHTER)
  expect(isStopped(KEY, UNAWARE, MOTHER)).toBe(true)
  const right = { ...MOTHER, birth: '1987-05-02' }
  store.put({ [KEYS.profile]: { corrected: { '1988-05-02_girl': '1987-05-02_girl' } } })
  expect(isStopped(KEY, UNAWARE, right)).toBe(true)
})

test('going on ends the stops that are known, and no other', () => {
  const earlier = stop()
  expect(isStopped(KEY, { ...earlier, stopped: false }, MOTHER), 'went on in an older release').toBe(false)
  endStops(KEY, MOTHER)
  expect(isStopped(KEY, UNAWARE, MOTHER)).toBe(false)
  expect(isStopped(KEY, earlier, MOTHER), 'a record that arrives late').toBe(false)
  expect(isStopped(KEY, { stopped: true }, MOTHER), 'told by an older release').toBe(true)

  const again = stop()
  expect(again.stoppedBy).not.toBe(earlier.stoppedBy)
  const kept = { [String(again.stoppedBy)]: store.getItem(String(again.stoppedBy)) }
  store.removeItem(String(again.stoppedBy))
  endStops(KEY, MOTHER)
  store.put(kept)
  expect(isStopped(KEY, UNAWARE, MOTHER), 'heard of only afterwards').toBe(true)
})

test('a full store loses neither the stop nor the word of going on', () => {
  store.refuse = () => true
  const record = stop()
  expect(isStopped(KEY, record, MOTHER)).toBe(true)
  store.refuse = () => false
  keepStop(KEY, record, MOTHER)
  expect(isStopped(KEY, UNAWARE, MOTHER), 'kept as soon as there is room').toBe(true)
  store.refuse = () => true
  endStops(KEY, MOTHER)
  expect(isStopped(KEY, UNAWARE, MOTHER)).toBe(false)
})
