import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { refHeight } from './reference-height.ts'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 6, 1) }))
afterEach(() => void vi.useRealTimers())

test.each([
  ['girl', '2020-01-01', 118], // six and a half
  ['boy', '2025-07-01', 87], // below the table
  ['boy', '2006-07-01', 177],
  ['girl', '1976-07-01', 163],
  [null, '2020-01-01', null],
  ['girl', undefined, null],
] as const)('the usual height of a %s born on %s is %s', (sex, iso, height) => {
  expect(refHeight(sex, iso ? { iso } : null)).toBe(height)
})
