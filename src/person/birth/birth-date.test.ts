import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ageFromIso, checkBirth, J, readBirth, todayJ } from './birth-date.ts'

// 30 Esfand 1403, the last day of a leap year.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2025, 2, 20, 9) }))
afterEach(() => void vi.useRealTimers())

test.each([
  ['2013-03-20', { years: 12, months: 0 }],
  ['2013-03-21', { years: 11, months: 11 }],
  ['2024-12-31', { years: 0, months: 2 }],
  ['2025-03-20', { years: 0, months: 0 }],
  ['2025-03-21', null],
  ['2012-02-29', { years: 13, months: 0 }],
  ['2013-02-30', null],
  ['2013-2-03', null],
  ['', null],
  [undefined, null],
])('age of somebody born on %s', (iso, age) => {
  expect(ageFromIso(iso)).toEqual(age)
})

test('an age can be asked for another moment; an unreadable one means now', () => {
  expect(ageFromIso('2013-03-20', '2023-03-19T12:00:00.000Z')).toEqual({ years: 9, months: 11 })
  expect(ageFromIso('2013-03-20', 'soon')).toEqual({ years: 12, months: 0 })
})

const draft = (jy: unknown, jm: unknown, jd: unknown) => ({ jy, jm, jd }) as never

test.each([
  [draft('', 1, 1), { ok: false }],
  [draft('0', '1', '1'), { ok: false }],
  [draft(3178, 1, 1), { ok: false }],
  [draft(1390, 13, 1), { ok: false }],
  [draft(1390, 1, 0), { ok: false }],
  [draft(1390.5, 1, 1), { ok: false }],
  [draft(1402, 12, 30), { ok: false, msg: expect.stringMatching(/^اسفند .* 29 .*\.$/) }],
  [draft(1404, 1, 1), { ok: false, msg: expect.stringContaining('آینده') }],
  [draft(1401, 2, 1), { ok: false, msg: 'tooYoung', age: { years: 2, months: 10 } }],
  [draft(1304, 12, 29), { ok: true, birth: { jy: 1304, jm: 12, jd: 29, iso: '1926-03-20' } }],
  [draft(1303, 12, 29), { ok: false, msg: 'tooOld' }],
  [draft('1391', '12', '30'), { ok: true, birth: { jy: 1391, jm: 12, jd: 30, iso: '2013-03-20' } }],
])('birth draft %j', (parts, result) => {
  expect(checkBirth(parts, 3, 99)).toMatchObject(result)
  if (!('msg' in result)) expect(checkBirth(parts, 3, 99)).not.toHaveProperty('msg')
})

test('the leap day of 1403 is today, and the calendar turns both ways', () => {
  expect(todayJ()).toEqual({ jy: 1403, jm: 12, jd: 30 })
  expect(J.toJalali(2025, 3, 21)).toEqual({ jy: 1404, jm: 1, jd: 1 })
})

test('stored birth dates come back with numbers, or not at all', () => {
  const iso = '2013-03-20'
  expect(readBirth({ jy: '1391', jm: 12, jd: '30', iso })).toEqual({ jy: 1391, jm: 12, jd: 30, iso })
  for (const jd of ['"><b>', 0, -1, 1.5, null, Number.NaN])
    expect(readBirth({ jy: 1391, jm: 12, jd, iso })).toBeNull()
  expect(readBirth({ jy: 1391, jm: 12, jd: 30, iso: '2026-01-01' })).toBeNull()
  expect(readBirth(iso)).toBeNull()
})
