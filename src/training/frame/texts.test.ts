import { expect, test } from 'vitest'
import { ops } from '../../frame/ops.ts'
import './citations.ts'
import { clockText, shortNumber, typedNumber } from './words.ts'

test.each([
  ['برای کودکان مناسب است (Smith et al., 2019).', 'برای کودکان مناسب است.'],
  ['سه جلسه در هفته (WHO 2020؛ ACSM 2021) کافی است.', 'سه جلسه در هفته کافی است.'],
  ['رهنمود فعالیت بدنی WHO 2020', 'رهنمود جهانی فعالیت بدنی'],
  ['این قاعده از Schoenfeld و همکاران 2017 است', 'این قاعده از پژوهش‌های معتبر است'],
  ['بار کمتر؛ ACSM هم همین را می‌گوید', 'بار کمتر؛ همچنین همین را می‌گوید'],
  ['تمرین تعادل — Granacher 2018/2020.', 'تمرین تعادل.'],
  ['حرکت T و Y با تکرار ۱۲', 'حرکت T و Y با تکرار ۱۲'],
])('sources are taken out of a text: %s', (text, shown) => {
  expect(ops.uiStripRefs(text)).toBe(shown)
})

test('numbers are read as people type them', () => {
  const typed = ['۱۲٫۵', '٣', '1,5', ' 80 ', '-3', '', 'abc', null]
  expect(typed.map(typedNumber)).toEqual([12.5, 3, 1.5, 80, -3, null, null, null])
})

test('numbers and times are written with Persian digits', () => {
  expect([null, 2.25, 10, 7.04, -12].map(shortNumber)).toEqual(['—', '۲٫۳', '۱۰', '۷', '-۱۲'])
  expect([65, -3, 3600, undefined].map(clockText)).toEqual(['۱:۰۵', '۰:۰۰', '۶۰:۰۰', '۰:۰۰'])
})
