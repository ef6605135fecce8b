/*
 * Pins down how typed text becomes a checked answer: first the number reader alone, then the
 * checks built on it for height, weight and parents' heights, and last the birth date. The checks
 * are pure functions of a draft, so a case is just a draft and the verdict expected back. A bare
 * `ok: false` means the person is not finished, while `kind: 'warn'` means the answer is refused.
 * The birth date also depends on today, so those tests set the clock first and restore it
 * afterwards.
 */
import { describe, expect, it, vi } from 'vitest'
import { taBirthCheck, taHeightCheck, taNum, taParentsCheck, taWeightCheck } from './step-checks.ts'

// Comma, slash and the Persian decimal sign all count as a point, but `٬` groups digits and is
// dropped, so `۱٬۳۸` is 138. A digit is required before the point and optional after it: `12.`
// passes, `.5` does not.
it.each([
  ['۱۳۸٫۵', 138.5],
  ['١٣٨٫٥', 138.5],
  ['138.5', 138.5],
  ['138,5', 138.5],
  [' 138/5 ', 138.5],
  ['۱٬۳۸', 138],
  ['12.', 12],
  ['', null],
  ['-5', null],
  ['.5', null],
  ['1.2.3', null],
  ['abc', null],
  [undefined, null],
])('reads %s as %s', (typed, number) => {
  expect(taNum(typed)).toBe(number)
})

describe('measures', () => {
  it.each([
    [taHeightCheck, 'h1', ['80', '220'], ['79.9', '79.96', '220.1', '220.04']],
    [taWeightCheck, 'w', ['10', '200'], ['9.9', '200.04']],
  ] as const)('%o keeps to its limits, as typed', (check, key, inside, outside) => {
    for (const typed of inside) expect(check({ [key]: typed })).toMatchObject({ ok: true })
    // Limits apply before rounding: 79.96 would round to 80 and 220.04 to 220, yet both are
    // refused.
    for (const typed of outside) expect(check({ [key]: typed })).toMatchObject({ ok: false, kind: 'warn' })
    expect(check({ [key]: '' })).toEqual({ ok: false })
  })

  it('rounds to what a tape can tell', () => {
    expect(taHeightCheck({ h1: '۱۳۸٫۴۶' })).toMatchObject({ cm: 138.5, msg: 'قد ثبت‌شده: ۱۳۸٫۵ سانتی‌متر' })
  })

  it.each([
    ['one is too small, the other open', { f: '129', m: '' }, { ok: false, kind: 'warn' }],
    ['one is open', { f: '178', m: '' }, { ok: false, msg: undefined }],
    ['nobody says how they were measured', { f: '178', mu: true }, { ok: false, msg: /اندازه‌گیری‌شده/ }],
    ['both are unknown', { fu: true, mu: true, src: 'approx' }, { ok: true, source: null }],
    [
      'all is said',
      { f: '178.25', m: '', mu: true, src: 'approx' },
      { ok: true, father: 178.25, mother: null },
    ],
  ] as const)("parents' heights when %s", (_, draft, expected) => {
    // The pattern is taken out because `toMatchObject` would compare it with the message as a
    // value instead of matching it.
    const { msg, ...rest } = expected as { msg?: RegExp }
    const verdict = taParentsCheck(draft)
    expect(verdict).toMatchObject(rest)
    if (msg) expect(verdict.msg).toMatch(msg)
  })
})

describe('birth date', () => {
  const check = (jy: number | string, jm: number | string, jd: number | string) =>
    taBirthCheck({ jy, jm, jd })

  it.each([
    ['an open part', ['1394', '', '5'], undefined],
    ['a year too early, before its days', [1329, 12, 31], 'سال تولد باید ۱۳۳۰ یا پس از آن باشد.'],
    ['a day too many', ['1394', '12', '30'], 'اسفند ماه انتخاب‌شده در سال ۱۳۹۴ فقط ۲۹ روز دارد.'],
    ['the future', [1420, 1, 1], 'تاریخ تولد نمی‌تواند در آینده باشد.'],
    ['a child of three', [1402, 9, 1], 'این بخش برای سنین ۴ سال به بالا طراحی شده است.'],
  ] as const)('%s', (_, [jy, jm, jd], msg) => {
    vi.setSystemTime('2026-11-20')
    // Without an expected message nothing is spread in, and the verdict's `ok` alone is compared.
    expect(check(jy, jm, jd)).toMatchObject({ ok: false, ...(msg && { msg }) })
    vi.useRealTimers()
  })

  it('brings the Gregorian date and the age', () => {
    vi.setSystemTime('2026-11-20')
    // Text parts come back as numbers. The eighth month is not complete on 20 November, so the age
    // stays at 7 months.
    expect(check('1394', '1', '1')).toEqual({
      ok: true,
      jy: 1394,
      jm: 1,
      jd: 1,
      iso: '2015-03-21',
      msg: 'سن: ۱۱ سال و ۷ ماه',
    })
    vi.useRealTimers()
  })
})
