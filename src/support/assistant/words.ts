import { latinDigits } from '../../lib/number.ts'
import { EVERYDAY_VERBS, EVERYDAY_WORDS } from './data/everyday-words.ts'
import { SPOKEN_ENDINGS } from './data/spoken-words.ts'
import { STOP_WORDS } from './data/stop-words.ts'

/** How a message is broken into words that can be compared, however it was typed. */

const LETTERS: Readonly<Record<string, string>> = {
  ي: 'ی',
  ى: 'ی',
  ك: 'ک',
  ة: 'ه',
  أ: 'ا',
  إ: 'ا',
  آ: 'ا',
  ٱ: 'ا',
  ؤ: 'و',
  ئ: 'ی',
}

/** One spelling for letters and digits; no marks, no joiners, one space for everything else. */
export const norm = (text: unknown): string =>
  latinDigits(String(text ?? '').toLowerCase())
    .replace(/[يىكةأإآٱؤئ]/g, letter => LETTERS[letter]!)
    .replace(/[\u064B-\u065F\u0670\u0640\u200C-\u200F]/g, '')
    .replace(/[^a-z0-9\u0621-\u063A\u0641-\u064Aپچژکگی]+/g, ' ')
    .trim()

export const words = (text: unknown): string[] => norm(text).split(' ').filter(Boolean)

const ENDINGS = ['هایی', 'های', 'ها', 'ترین']
const LONG = 4

/** A normalised word without its plural or superlative ending and without the Arabic article. */
export function stem(word: string): string {
  if (/[a-z]/.test(word)) return word.length > LONG && /[^s]s$/.test(word) ? word.slice(0, -1) : word
  const ending = word.length > LONG && ENDINGS.find(end => word.endsWith(end))
  const rest = ending ? word.slice(0, -ending.length) : word
  return rest.length > LONG && rest.startsWith('ال') ? rest.slice(2) : rest
}

const STOP = new Set(words(STOP_WORDS))

/** Whether a normalised word can tell topics apart. */
export const tells = (word: string): boolean => word.length > 1 && !STOP.has(word)

const EVERYDAY = new Set([...STOP, ...words(EVERYDAY_WORDS).flatMap(word => [word, stem(word)])])
const ENDINGS_OF_ANY = [...SPOKEN_ENDINGS, 'ی', 'ه']
const EVERYDAY_FORM = new RegExp(
  `^((ن?می|ب|ن)?(${EVERYDAY_VERBS.replaceAll(' ', '|')})(م|ی|ه|د|یم|ید|ین|ن|ند)?(ش|شون)?|ن?می.+|[0-9]+)$`,
)

/** Whether a normalised word may stand in a question about anything; numbers may, too. */
export const isEveryday = (word: string): boolean =>
  EVERYDAY.has(word) ||
  ENDINGS_OF_ANY.some(end => word.endsWith(end) && EVERYDAY.has(word.slice(0, -end.length))) ||
  EVERYDAY_FORM.test(word)

/** Whether two words are equal or differ by one letter more, less or other. */
export function oneEditApart(a: string, b: string): boolean {
  const [short, long] = a.length < b.length ? [a, b] : [b, a]
  if (long.length - short.length > 1) return false
  let same = 0
  while (same < short.length && short[same] === long[same]) same++
  return short.slice(same + (short.length === long.length ? 1 : 0)) === long.slice(same + 1)
}

/** Whether a phrase stands in a text as whole words. */
export const holdsPhrase = (text: string, phrase: string): boolean => ` ${text} `.includes(` ${phrase} `)
