import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { type Dictionary, HAS_FA, normal } from '../src/i18n/phrases.ts'

/**
 * The dictionaries of the other display languages. Their source are the tables in `src/i18n/words/`, one for each part
 * of the app: a line holds a Persian text, its English and its Arabic, with tabs between them.
 *
 * The app fills numbers and names into its sentences, and their order or form often differs between languages. A line
 * may therefore stand for many: `{2-10}` for each of these numbers, `{sports}` for each line below a heading
 * `# {sports}`.
 */
const WORDS = 'src/i18n/words'

export interface Dictionaries extends Record<'en' | 'ar', Dictionary> {
  /** Sentences that stand in the tables with the names that the app fills in: "…" is such a place. */
  sentences: ReadonlySet<string>
}

/** A Persian text, its English and its Arabic. */
type Entry = readonly string[]

/** Every entry that a line stands for. */
function entriesOf(line: Entry, lists: ReadonlyMap<string, readonly Entry[]>): Entry[] {
  const [place, name] = /\{([^}]+)\}/.exec(line[0]!) ?? []
  if (!place) return [line]
  const [, from, to] = /^(\d+)-(\d+)$/.exec(name!) ?? []
  const values: readonly Entry[] | undefined = from
    ? Array.from({ length: Number(to) - Number(from) + 1 }, (_, i) => Array(3).fill(String(Number(from) + i)))
    : lists.get(name!)
  if (!values) throw new Error(`no heading "# ${place}" in the tables`)
  return values.flatMap(value =>
    entriesOf(
      line.map((text, i) => text.replace(place, value[i]!)),
      lists,
    ),
  )
}

export function readDictionaries(folder = WORDS): Dictionaries {
  const dictionaries: Record<'en' | 'ar', Record<string, string>> = { en: {}, ar: {} }
  const sentences = new Set<string>()
  const lists = new Map<string, Entry[]>()
  const lines: { line: Entry; place: string }[] = []
  for (const file of readdirSync(folder).sort()) {
    let list: Entry[] | undefined
    readFileSync(join(folder, file), 'utf8')
      .split('\n')
      .forEach((text, i) => {
        const name = /^# \{(.+)\}$/.exec(text)?.[1]
        if (name) {
          list = []
          lists.set(name, list)
        } else if (!text || text.startsWith('#')) list = undefined
        else {
          const line = text.split('\t').map(part => part.trim())
          lines.push({ line, place: `${join(folder, file)}:${i + 1}` })
          list?.push(line)
        }
      })
  }
  for (const { line, place } of lines) {
    const fault = (text: string) => new Error(`${place}: ${text}`)
    if (line.length !== 3 || line.some(text => !text))
      throw fault('a Persian text, its English and its Arabic belong here')
    if (/\{\D/.test(line[0]!)) sentences.add(normal(line[0]!.replace(/\{[^}]+\}/g, '…')))
    for (const [persian, en, ar] of entriesOf(line, lists) as [string, string, string][]) {
      const key = normal(persian)
      if (!HAS_FA.test(key)) throw fault('this is no Persian text')
      if (HAS_FA.test(en)) throw fault('the English holds Arabic letters or signs')
      if (/[۰-۹٠-٩یک]/.test(ar)) throw fault('the Arabic holds Persian letters, or digits that are not Latin')
      if ((dictionaries.en[key] ?? en) !== en || (dictionaries.ar[key] ?? ar) !== ar)
        throw fault('another line translates this text otherwise')
      dictionaries.en[key] = en
      dictionaries.ar[key] = ar
    }
  }
  joinNumbers(dictionaries)
  return { ...dictionaries, sentences }
}

/**
 * "4 روز" is an entry, so a phrase that goes on behind "روز" would never be reached from a number in front of it: it
 * gets an entry with each of these numbers too, and the form that its noun has behind them. Such phrases begin with a
 * small letter in English.
 */
function joinNumbers({ en, ar }: Record<'en' | 'ar', Record<string, string>>): void {
  const counted = new Map<string, string[]>()
  for (const key of Object.keys(en)) {
    const [, number, word] = /^(\d+) (\p{L}+)$/u.exec(key) ?? []
    if (word) counted.set(word, [...(counted.get(word) ?? []), number!])
  }
  for (const key of Object.keys(en)) {
    const [, word] = /^(\p{L}+)./u.exec(key) ?? []
    const numbers = word && counted.get(word)
    if (!numbers || !/^\p{Ll}/u.test(en[key]!)) continue
    for (const dictionary of [en, ar]) {
      const phrase = dictionary[key]!
      const nouns = numbers.map(number => dictionary[`${number} ${word}`]!)
      const noun = [dictionary[word]!, ...nouns.map(text => text.replace(/^\d+ /, ''))].find(
        form => phrase.startsWith(form) && !/^[\p{L}\p{M}]/u.test(phrase.slice(form.length)),
      )
      numbers.forEach((number, i) => {
        dictionary[`${number} ${key}`] ??= noun ? nouns[i] + phrase.slice(noun.length) : `${number} ${phrase}`
      })
    }
  }
}

/** The script that brings a dictionary to the page, one entry a line. */
export const dictionaryScript = (language: 'en' | 'ar', dictionary: Dictionary): string =>
  `/* Persian texts of the app in ${language === 'en' ? 'English' : 'Arabic'} */\nwindow.ZELU_${language.toUpperCase()} = ${JSON.stringify(dictionary, null, 1)}\n`
