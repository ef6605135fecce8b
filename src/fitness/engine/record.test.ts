/*
 * Runs validate over records that pass, records that are refused and records outside the limits.
 */
import { expect, test } from 'vitest'
import { validate } from './record.ts'

test.each([
  ['FT01', '۱۲٫۵', 12.5],
  ['FT01', ' ١٢,٥ ', 12.5],
  ['FT01', '12.', 12],
  ['FT01', ',5', 0.5],
  ['FT04', '+5', 5],
  ['FT04', 12, 12],
  ['FT03', 175.5, 175.5],
  ['FT02', -150, -150],
  ['FT02', '-۴', -4],
  ['FT08', 1.5, 1.5],
  ['FT09', 850, 850],
])('%s takes %j', (id, record, value) => {
  expect(validate(id, record)).toEqual({ ok: true, value })
})

// Number() alone would turn true into 1, [12] into 12 and '1e3' into 1000; here they all count as
// empty.
test.each<[id: string, record: unknown, msg: string]>([
  ['FT10', 12, 'unknown test'],
  ['FT04', 12.5, 'integer'],
  ['FT09', '12.5', 'integer'],
  ...[null, undefined, '', '  ', true, {}, [12], Number.NaN, Number.POSITIVE_INFINITY].map(
    (record): [string, unknown, string] => ['FT01', record, 'empty'],
  ),
  ...['۱٫۲٫۳', '1e3', '0x10', '12abc', '1 2', '1.2.3', '-', '.'].map((text): [string, unknown, string] => [
    'FT01',
    text,
    'empty',
  ]),
])('%s refuses %j: %s', (id, record, msg) => {
  expect(validate(id, record)).toEqual({ ok: false, msg })
})

// The limits are checked before sign and wholeness, so −3 and 850.5 report the bounds instead of
// `negative` or `integer`.
test.each([
  ['FT03', -3, 0, 1700],
  ['FT07', 0, 4, 300],
  ['FT08', 1.49, 1.5, 75],
  ['FT02', -150.1, -150, 225],
  ['FT09', 850.5, 0, 850],
])('%s asks to check %s', (id, record, min, max) => {
  expect(validate(id, record)).toEqual({ ok: false, msg: 'check_value', min, max })
})
