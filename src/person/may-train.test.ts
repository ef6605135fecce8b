import { expect, test } from 'vitest'
import { KEYS } from '../frame/stored-keys.ts'
import { useMemoryStore } from '../testing/memory-store.ts'
import { barrier } from './may-train.ts'

const bornYearsAgo = (years: number) => `${new Date().getFullYear() - years}-01-01`

test.each([
  ['nothing in the way', { safety: { status: 'ok', cleared: true } }, 30, null],
  ['an older record without its health answers', {}, 30, null],
  [
    'a stop, whatever else there is',
    { stopped: true, safety: { status: 'red', cleared: true } },
    30,
    'stopped',
  ],
  ['a red health answer', { safety: { status: 'red', cleared: false } }, 30, 'doctor'],
  ['the same after a doctor has agreed', { safety: { status: 'red', cleared: true } }, 30, null],
  ['a crooked spine that nobody has diagnosed', { safety: { scLock: true, cleared: false } }, 30, 'doctor'],
  ['a plan for adults, and a child', { cfg: { age: 30 } }, 12, 'questions'],
  ['a plan for a child, and an adult', { cfg: { age: 12 } }, 30, 'questions'],
  ['a plan of three years ago', { cfg: { age: 27 } }, 30, null],
])('%s', (_, record, age, why) => {
  useMemoryStore()
  expect(barrier(KEYS.gymProgress, record, { birth: bornYearsAgo(age), sex: 'girl' })).toBe(why)
})
