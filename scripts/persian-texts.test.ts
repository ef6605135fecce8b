import { expect, test } from 'vitest'
import { OFFERED } from '../src/i18n/offered.ts'
import { readDictionaries } from './dictionaries.ts'
import { persianTexts, shownTexts, untranslated } from './persian-texts.ts'

/** Parts of the app whose texts are all translated. Once another language is offered, every text has to be. */
const TRANSLATED =
  /^src\/(?:scoring|home|frame\/(?:sections|router|portrait)|i18n\/shell-texts|person\/profile-form|support\/settings-page)/

test('markup and values divide a text', () => {
  expect(
    shownTexts('<p title="قد">سن <b class="\ue000">\ue000</b> سال، {n} ماه</p><i>12</i>').map(
      ({ text }) => text,
    ),
  ).toEqual(['قد', 'سن', 'سال،', 'ماه'])
})

test('every text of a translated part has its entry', async () => {
  const texts = await persianTexts()
  expect(texts.length).toBeGreaterThan(3000)
  const needed = OFFERED.length > 1 ? texts : texts.filter(({ file }) => TRANSLATED.test(file))
  expect(untranslated(needed, readDictionaries()).map(({ file, text }) => `${file}: ${text}`)).toEqual([])
})
