import { latinDigits } from '../lib/number.ts'
import { arPlural, inArabicDigits } from './arabic-numbers.ts'
import { latinPunct } from './latin.ts'

/**
 * Translates Persian texts by a dictionary of whole sentences, phrases and words: from left to right, always the
 * longest phrase that fits; what it does not know stays as it is.
 */

/** Persian texts, as `normal` writes them, and what they are in the display language. */
export type Dictionary = Readonly<Record<string, string>>

/** A letter, digit or sign of the Arabic script. */
export const HAS_FA = /[\u0600-\u06ff]/

interface Phrase {
  text: string
  value: string
}

const isLetter = (sign: string | undefined) =>
  sign !== undefined && /[\u0621-\u064a\u0671-\u06d3\u06fa-\u06ffA-Za-z]/.test(sign)

const isDigit = (sign: string | undefined) => sign !== undefined && sign >= '0' && sign <= '9'

/** Whether a word or a number, decimals included, goes on at `i`. */
function goesOn(text: string, i: number): boolean {
  const before = text[i - 1]
  if (isDigit(text[i])) return isDigit(before) || ((before === '.' || before === ',') && isDigit(text[i - 2]))
  return isLetter(before) && isLetter(text[i])
}

/** One spelling for texts that read the same. */
export const normal = (text: string): string =>
  latinDigits(text)
    .replace(/[\u064a\u0649]/g, 'ی')
    .replace(/\u0643/g, 'ک')
    .replace(/[\u200c-\u200f]/g, '')
    .replace(/٫/g, '.')
    .replace(/٬/g, ',')
    .replace(/\s+/g, ' ')

/** The word that begins at `i`, or a single sign. */
function wordAt(text: string, i: number): string {
  let end = i + 1
  if (isLetter(text[i])) while (isLetter(text[end])) end++
  return text.slice(i, end)
}

/** The phrases of a dictionary by their first word, the longest first. */
function byFirstWord(dictionary: Dictionary): Map<string, Phrase[]> {
  const index = new Map<string, Phrase[]>()
  for (const [text, value] of Object.entries(dictionary)) {
    const word = wordAt(text, 0)
    const phrases = index.get(word)
    if (phrases) phrases.push({ text, value })
    else index.set(word, [{ text, value }])
  }
  for (const phrases of index.values()) phrases.sort((a, b) => b.text.length - a.text.length)
  return index
}

/** A text whatever digits and signs the page has meanwhile given it. */
const inMemory = (text: string): string =>
  latinDigits(text).replace(/٫/g, '.').replace(/٪/g, '%').replace(/\s+/g, ' ').trim()

const ENDS_LATIN = /[A-Za-z0-9.,;:!?)%”]$/
const STARTS_LATIN = /^[A-Za-z0-9(“]/
const ARROWS: Record<string, string> = { '←': '→', '→': '←' }

export interface Translator {
  tr(text: string): string
  /** Prepares the dictionary, when it is there; the first text does it otherwise. */
  prepare(): boolean
}

/** Screens draw the same texts again and again; clocks and counters bring ever new ones. */
const MOST_REMEMBERED = 4000

/** `dictionary` is asked for until it is there. What English lacks is noted in `missing`. */
export function translator(
  language: 'en' | 'ar',
  dictionary: () => Dictionary | undefined,
  missing: Set<string> = new Set(),
): Translator {
  const english = language === 'en'
  /** Arabic texts look like Persian ones; these have been seen to. */
  const done = new Set<string>()
  const results = new Map<string, string>()
  let index: Map<string, Phrase[]> | undefined

  function prepare(): boolean {
    const phrases = index ? undefined : dictionary()
    if (phrases) index = byFirstWord(phrases)
    return !!index
  }

  /** The longest phrase that begins at `i` and ends with a word. */
  const longest = (text: string, i: number): Phrase | undefined =>
    index!
      .get(wordAt(text, i))
      ?.find(phrase => text.startsWith(phrase.text, i) && !goesOn(text, i + phrase.text.length))

  /** The text with every phrase translated that the dictionary has; null when it has none. */
  function translate(text: string): string | null {
    let out = ''
    let matched = false
    for (let i = 0; i < text.length; ) {
      const sign = text[i]!
      const phrase = sign === ' ' || goesOn(text, i) ? undefined : longest(text, i)
      if (!phrase) {
        out += (english && ARROWS[sign]) || sign
        i++
        continue
      }
      matched = true
      if (ENDS_LATIN.test(out) && STARTS_LATIN.test(phrase.value)) out += ' '
      out += phrase.value
      i += phrase.text.length
      if (isLetter(text[i]) && ENDS_LATIN.test(phrase.value)) out += ' '
    }
    return matched ? out : null
  }

  function compose(given: string): string {
    const text = normal(given).trim()
    let out = translate(text)
    if (out === null) {
      if (!english) done.add(inMemory(given))
      else if (HAS_FA.test(text)) missing.add(text)
      return given
    }
    if (english) {
      out = latinPunct(out).replace(/ {2,}/g, ' ')
      if (HAS_FA.test(out)) missing.add(text)
    } else {
      out = inArabicDigits(arPlural(out.replace(/ {2,}/g, ' ')))
    }
    const result = /^\s*/.exec(given)![0] + out + /\s*$/.exec(given)![0]
    if (!english) done.add(inMemory(result))
    return result
  }

  function tr(raw: string): string {
    if (raw === null || raw === undefined) return raw
    const given = String(raw)
    const known = results.get(given)
    if (known !== undefined) return known
    if (!HAS_FA.test(given) || (!english && done.has(inMemory(given))) || !prepare()) return given
    const result = compose(given)
    if (results.size >= MOST_REMEMBERED) results.clear()
    // The page reports what it was given; a text that stayed half Persian must not be translated further.
    results.set(given, result).set(result, result)
    return result
  }

  return { tr, prepare }
}
