/*
 * Runs the translator on small dictionaries given here and the Arabic number rules on bare texts.
 * Each English case gets a fresh translator, while the late-dictionary and Arabic tests keep one
 * across calls, because they are about what it remembers.
 */
import { expect, test } from 'vitest'
import { arPlural } from './arabic-numbers.ts'
import { type Dictionary, translator } from './phrases.ts'

const WORDS: Dictionary = {
  تمرین: 'training',
  'تمرین در منزل': 'home training',
  روز: 'days',
  'روز استراحت.': 'days of rest.',
  '(هر طرف)': '(each side)',
  'بله!': 'Yes!',
  کتاب: 'book',
  '1 روز': '1 day',
}

const english = (missing = new Set<string>()) => translator('en', () => WORDS, missing).tr

// In 21 and 2.1 the last digit continues a number, so the phrase for "1 day" may not begin there
// and the noun is translated alone.
test.each([
  ['no Persian', ' 12 plain ', ' 12 plain '],
  ['longest phrase first', 'تمرین در منزل', 'home training'],
  ['spacing around it stays', '\n  تمرین  روز ', '\n  training days '],
  ['a space between number and word', '۳روز', '3 days'],
  ['a space behind a closing bracket', '(هر طرف)روز', '(each side) days'],
  ['no match inside or at the start of a longer word', 'روزانه نوروز', 'روزانه نوروز'],
  ['a sign ends a phrase whatever follows', 'بله!روز', 'Yes! days'],
  ['without its full stop a sentence is made of words', '۲ روز استراحت', '2 days استراحت'],
  ['Arabic spelling and joiners', 'كتا\u200cب', 'book'],
  ['arrows point on', '← تمرین، ۱۲٫۵٪', '→ training, 12.5%'],
  ['a number is matched whole', '۱ روز، ۲۱ روز، ۲٫۱ روز', '1 day, 21 days, 2.1 days'],
  ['nothing known', 'قد ۱۲', 'قد ۱۲'],
])('English: %s', (_, text, result) => expect(english()(text)).toBe(result))

test('English notes what the dictionary lacks', () => {
  const missing = new Set<string>()
  for (const text of ['تمرین', 'تمرین قد', 'وزن ۳']) english(missing)(text)
  // A text is noted whole and normalised, even when only one word is unknown; the first text left
  // nothing Persian over.
  expect([...missing]).toEqual(['تمرین قد', 'وزن 3'])
})

test('a dictionary that comes late is used from then on', () => {
  let words: Dictionary | undefined
  const { tr, prepare } = translator('en', () => words)
  // The untranslated answer is not remembered, or the next call would return it again.
  expect([prepare(), tr('روز')]).toEqual([false, 'روز'])
  words = WORDS
  expect(tr('روز')).toBe('days')
})

test('Arabic is not translated twice, whatever digits the page has given it', () => {
  const { tr } = translator('ar', () => ({ نتیجه: 'النتيجة', نتیجة: 'x', 'آماده است': 'جاهزة', من: 'أنا' }))
  const once = tr('۲ نتیجه آماده است، 1.5%')
  expect(once).toBe('٢ نتيجتان جاهزتان، ١.٥%')
  expect(tr(once)).toBe(once)
  // The repeat above is answered from the remembered results. This spelling is not among them, but
  // with Latin digits and signs it equals the finished text, so it counts as done.
  const reshaped = '۲ نتيجتان جاهزتان، ۱٫۵٪'
  expect(tr(reshaped)).toBe(reshaped)
})

// The noun follows the last number before it: in "2 of 5" the 5 asks for the plural, in "2 of 12"
// the 12 for the singular.
test.each([
  ['3 الشهر', '3 أشهر'],
  ['1 السنة و 11 قسم', '1 سنة و 11 قسمًا'],
  ['0 النتيجة جاهزة', 'لا توجد نتائج جاهزة'],
  ['10 النتيجة جاهزة', '10 نتائج جاهزة'],
  ['2 من 5 قسم مكتمل', '2 من 5 أقسام مكتملة'],
  ['2 من 12 قسم مكتمل', '2 من 12 قسمًا مكتملة'],
  ['4 قسمة', '4 قسمة'],
])('Arabic number and noun: %s', (text, result) => expect(arPlural(text)).toBe(result))
