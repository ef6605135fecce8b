import { expect, test } from 'vitest'
import { normal } from '../src/i18n/phrases.ts'
import { createStimulus } from '../src/training/home/engine/stimulus.ts'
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

test.each([1, 2, 3])('words to spell at level %i are as long in every language', level => {
  const stream = createStimulus('C12', level, 1)
  if (stream?.kind !== 'live') throw new Error('no words')
  const dictionaries = readDictionaries()
  const found = new Set<string>()
  for (let i = 0; i < 100; i++) {
    const { text, subject } = stream.next()
    const word = normal(text)
    for (const dictionary of [dictionaries.en, dictionaries.ar]) {
      const shown = dictionary[`${word} (${subject})`] ?? dictionary[word]
      if (shown?.length !== level + 2) found.add(`${text}: ${shown}`)
    }
  }
  expect([...found]).toEqual([])
})
