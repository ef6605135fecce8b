/*
 * Checks how digits, decimal signs and missing values come out in each language. digitsOf gets two
 * flags and returns the functions for one language; with both false it is Persian.
 */
import { expect, test } from 'vitest'
import { digitsOf } from './digits.ts'

const fa = digitsOf({ en: false, ar: false })
const ar = digitsOf({ en: false, ar: true })
const en = digitsOf({ en: true, ar: false })

test.each([
  ['12.5 %', '۱۲٫۵٪', '١٢٫٥٪'],
  ['قد ۱۴۶.۵', 'قد ۱۴۶.۵', 'قد ١٤٦٫٥'],
  ['سن ١١', 'سن ۱۱', 'سن ١١'],
  // A digit that ended one decimal number does not begin the next.
  ['1.2.3.4', '۱٫۲.۳٫۴', '١٫٢.٣٫٤'],
  ['وزن: undefined', 'وزن', 'وزن'],
  ['قد · NaN · 3 روز', 'قد · ۳ روز', 'قد · ٣ روز'],
  ['پدر (null)', 'پدر ', 'پدر '],
  ['• متن •null', 'متن', 'متن'],
  ['nullable NaN_2', 'nullable NaN_۲', 'nullable NaN_٢'],
  ['null', '', ''],
])('%j reads %j in Persian and %j in Arabic', (text, persian, arabic) => {
  // English must hand back each text as it came, even the word null.
  expect([fa.fix(text), ar.fix(text), en.fix(text)]).toEqual([persian, arabic, text])
  expect([fa.fix(persian), ar.fix(arabic)], 'a second look changes nothing').toEqual([persian, arabic])
})

test('text boxes hold Persian digits in Arabic, too, and keep the decimal point', () => {
  // Typed text gets Persian digits under the Arabic setting, whereas toFa gives Arabic ones there.
  expect([fa, ar, en].map(({ typed }) => typed('12.5٣'))).toEqual(['۱۲.۵۳', '۱۲.۵۳', '12.5٣'])
  expect([fa, ar, en].map(({ toFa }) => toFa('۷ 7'))).toEqual(['۷ ۷', '٧ ٧', '7 7'])
})
