import { expect, test } from 'vitest'
import type { Json } from '../../lib/record.ts'
import type { ProgrammeRecord } from './programme-engine.ts'
import { amount, fields, keyOf, listOf, orNone, someOf, tableOf, text } from './readable.ts'
import { progressReaders, readProgress } from './readable-progress.ts'

const fresh = (): ProgrammeRecord => ({
  cfg: { age: 30, sex: null, days: 3, minutes: null },
  safety: { status: 'ok', reasons: [], cleared: true, guardianOk: true },
  startedAt: '2026-12-01T09:00:00Z',
  level: 'beginner',
  doneDays: {},
  lastDoneDay: 0,
  sessions: [],
  tests: { d1: null, d30: null },
  stopped: false,
})

const READERS = progressReaders(fields({ day: amount }), fields({ score: amount }))
const read = (found: object, answered = true) => readProgress(found as Json, READERS, fresh(), answered)

test('of a damaged record everything stays that can be read', () => {
  const found = {
    ...fresh(),
    startedAt: '2026-11-01T09:00:00Z',
    safety: { status: 'amber', reasons: ['x', null, { a: 1 }], refer: 5, cleared: false, guardianOk: true },
    doneDays: { 1: 'done', 2: 'skipped', 3: { a: null } },
    lastDoneDay: 'x',
    sessions: [{ day: 2, later: 'known to another release' }, null, 'x', [[]]],
    tests: { d1: { score: 5 }, d30: 'constructor' },
    archive: { beginner: { tests: null, doneDays: 7, lastDoneDay: 30, sessions: 12 }, advanced: 'x' },
  }
  expect(read(found)).toMatchObject({
    startedAt: '2026-11-01T09:00:00Z',
    safety: { status: 'amber', reasons: ['x'], cleared: false },
    doneDays: { 1: 'done', 2: 'skipped' },
    // As far as the calendar tells.
    lastDoneDay: 2,
    sessions: [{ day: 2, later: 'known to another release' }],
    tests: { d1: { score: 5 }, d30: null },
    archive: { beginner: { tests: {}, doneDays: {}, sessions: 12 } },
  })
})

test('a record without its configuration needs the answers that it was made from', () => {
  const found = { ...fresh(), cfg: null, sessions: [{ day: 2 }] }
  expect(read(found)).toMatchObject({ cfg: { days: 3 }, sessions: [{ day: 2 }] })
  expect([read(found, false), read({ cfg: 7 })]).toEqual([null, null])
})

test.each([
  [keyOf({ a: 1 }), 'constructor', undefined],
  [listOf(keyOf({ a: 1 })), ['b', 'a', null], ['a']],
  [someOf(text), [5], undefined],
  [orNone(text), null, null],
  [tableOf(amount), { a: 1, b: Number.NaN, c: '2' }, { a: 1 }],
  [tableOf(amount), [1], undefined],
])('reads %#', (reader, stored, readable) => expect(reader(stored)).toEqual(readable))
