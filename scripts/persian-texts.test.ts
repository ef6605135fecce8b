import { expect, test } from 'vitest'
import { readDictionaries } from './dictionaries.ts'
import { persianTexts, shownTexts, untranslated } from './persian-texts.ts'

test('markup and values divide a text', () => {
  expect(
    shownTexts('<p title="قد">سن <b class="\ue000">\ue000</b> سال، {n} ماه</p><i>12</i>').map(
      ({ text }) => text,
    ),
  ).toEqual(['قد', 'سن', 'سال،', 'ماه'])
})

test('every text is translated', async () => {
  const texts = await persianTexts()
  expect(texts.length).toBeGreaterThan(3000)
  expect(untranslated(texts, readDictionaries()).map(({ file, text }) => `${file}: ${text}`)).toEqual([])
})
