import { latinDigits } from '../lib/number.ts'
import type { DisplayLanguage } from './language.ts'

/** How numbers are written in the display language: digits, decimal sign, percent sign. */

/** The digit zero of a script; the other nine follow it. */
const ZERO = { fa: 0x06f0, ar: 0x0660 }
const TECHNICAL = /\b(?:undefined|null|NaN)\b/

/** Every digit, of whatever script, as one of the script that starts with `zero`. */
const inScript = (text: string, zero: number): string =>
  text.replace(/[0-9۰-۹٠-٩]/g, digit => String.fromCharCode(zero + (digit.charCodeAt(0) & 15)))

/** Takes out the technical words that a missing value has left, with the sign that led to them. */
const clean = (text: string): string =>
  text
    .replace(/\s*[•·:×–-]?\s*\b(?:undefined|null|NaN)\b/g, '')
    .replace(/\(\s*\)/g, '')
    .replace(/^\s*[•·]\s*/, '')
    .replace(/\s*[•·]\s*$/, '')

export interface Digits {
  /** Digits and percent signs as the display language writes them. */
  toFa(text: string): string
  /** What a text of the page should read; the text itself when it is right already. */
  fix(text: string): string
  /** What a text box should hold; it keeps its length, and Persian digits, which every number reader takes. */
  typed(text: string): string
}

export function digitsOf({ en, ar }: Pick<DisplayLanguage, 'en' | 'ar'>): Digits {
  // The translation brings Latin digits along.
  if (en) return { toFa: text => latinDigits(String(text)), fix: text => text, typed: text => text }
  const zero = ar ? ZERO.ar : ZERO.fa
  const foreign = ar ? /[0-9۰-۹]/ : /[0-9٠-٩]/
  const toFa = (text: string) => inScript(text, zero).replace(/([۰-۹٠-٩])\s?%/g, '$1٪')
  return {
    toFa,
    fix(text) {
      const cleaned = TECHNICAL.test(text) ? clean(text) : text
      return foreign.test(cleaned) ? toFa(cleaned).replace(/([۰-۹٠-٩])\.([۰-۹٠-٩])/g, '$1٫$2') : cleaned
    },
    typed: text => (/[0-9٠-٩]/.test(text) ? (ar ? inScript(text, ZERO.fa) : toFa(text)) : text),
  }
}
