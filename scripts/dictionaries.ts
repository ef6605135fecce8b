import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { type Dictionary, HAS_FA, normal } from '../src/i18n/phrases.ts'

/**
 * The dictionaries of the other display languages. Their source are the tables in `src/i18n/words/`, one for each part
 * of the app: a line holds a Persian text, its English and its Arabic, with tabs between them.
 */
const WORDS = 'src/i18n/words'

export type Dictionaries = Record<'en' | 'ar', Dictionary>

export function readDictionaries(folder = WORDS): Dictionaries {
  const dictionaries: Record<'en' | 'ar', Record<string, string>> = { en: {}, ar: {} }
  for (const file of readdirSync(folder).sort()) {
    const lines = readFileSync(join(folder, file), 'utf8').split('\n')
    lines.forEach((line, i) => {
      if (!line || line.startsWith('#')) return
      const [persian, en, ar, ...more] = line.split('\t').map(text => text.trim())
      const key = normal(persian!)
      const fault = (text: string) => new Error(`${join(folder, file)}:${i + 1}: ${text}`)
      if (!HAS_FA.test(key) || !en || !ar || more.length)
        throw fault('a Persian text, its English and its Arabic belong here')
      if (HAS_FA.test(en)) throw fault('the English holds Arabic letters or signs')
      if (/[۰-۹٠-٩یک]/.test(ar)) throw fault('the Arabic holds Persian letters, or digits that are not Latin')
      if ((dictionaries.en[key] ?? en) !== en || (dictionaries.ar[key] ?? ar) !== ar)
        throw fault('another line translates this text otherwise')
      dictionaries.en[key] = en
      dictionaries.ar[key] = ar
    })
  }
  return dictionaries
}

/** The script that brings a dictionary to the page, one entry a line. */
export const dictionaryScript = (language: 'en' | 'ar', dictionary: Dictionary): string =>
  `/* Persian texts of the app in ${language === 'en' ? 'English' : 'Arabic'} */\nwindow.ZELU_${language.toUpperCase()} = ${JSON.stringify(dictionary, null, 1)}\n`
