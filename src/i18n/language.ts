import type { Markup } from '../lib/html.ts'
import { arPlural, inArabicDigits } from './arabic-numbers.ts'
import { type Dictionary, translator } from './phrases.ts'
import { translatePage } from './translated-page.ts'

/**
 * The display language. The app is written in Persian; in English or Arabic the page is translated while it is built
 * and whenever it changes. This runs before any other script, so that direction and texts are right from the first
 * draw.
 */

export type LanguageCode = 'fa' | 'en' | 'ar'

interface GregorianBirth {
  iso?: string | null
}

export interface DisplayLanguage {
  readonly lang: LanguageCode
  /** True when the display language is not the one that the app is written in. */
  readonly alt: boolean
  readonly en: boolean
  readonly ar: boolean
  /** For the platform's date and number formats. */
  readonly locale: string
  /** Fits the language tags of voices that speak it. */
  readonly voiceRe: RegExp
  /** Every language with its own name for itself. */
  readonly LANGS: readonly (readonly [code: LanguageCode, name: string])[]
  /** The months of the Gregorian calendar. */
  readonly MONTHS: readonly string[]
  /** Texts that the English dictionary does not cover, for whoever completes it. */
  readonly missing: Set<string>
  tr(text: string): string
  /** The language's own name. */
  name(): string
  /** Remembers another language and starts the page anew in it. */
  set(code: string): void
  /** Goes on to the next language. */
  toggle(): void
  /** A birth date in the Gregorian calendar. */
  birthText(birth: GregorianBirth | null | undefined): string
  /** Translates an element at once. Persian has nothing to translate. */
  apply?(node: Node): void
  _arPlural?(text: string): string
  /** Lets the person choose a language; there once the screens are. */
  pick?(): void
  /** The same choice as a row of buttons. */
  switcher?(cls: string): Markup
}

declare global {
  interface Window {
    ZeluI18n: DisplayLanguage
    ZELU_EN?: Dictionary
    ZELU_AR?: Dictionary
  }
  /** Changes with the dictionaries; the build fills it in. */
  const DICTIONARY_VERSION: string
}

const STORED = 'zelu_lang'

const LANGS = [
  ['fa', 'فارسی'],
  ['en', 'English'],
  ['ar', 'العربية'],
] as const

const LOCALES = { fa: 'fa-IR', en: 'en-GB', ar: 'ar-EG' }

const ENGLISH_MONTHS =
  'January February March April May June July August September October November December'.split(' ')
const ARABIC_MONTHS = 'يناير فبراير مارس أبريل مايو يونيو يوليو أغسطس سبتمبر أكتوبر نوفمبر ديسمبر'.split(' ')

function storedLanguage(): LanguageCode {
  try {
    const code = localStorage.getItem(STORED)
    return code === 'en' || code === 'ar' ? code : 'fa'
  } catch {
    return 'fa'
  }
}

function displayLanguage(lang: LanguageCode): DisplayLanguage {
  const ar = lang === 'ar'
  const months = ar ? ARABIC_MONTHS : ENGLISH_MONTHS
  return {
    lang,
    alt: lang !== 'fa',
    en: lang === 'en',
    ar,
    locale: LOCALES[lang],
    voiceRe: new RegExp(`^${lang}`, 'i'),
    LANGS,
    MONTHS: months,
    missing: new Set(),
    tr: text => text,
    name: () => LANGS.find(([code]) => code === lang)![1],
    set(code) {
      try {
        localStorage.setItem(STORED, code === 'en' || code === 'ar' ? code : 'fa')
      } catch {}
      location.reload()
    },
    toggle() {
      const next = (LANGS.findIndex(([code]) => code === lang) + 1) % LANGS.length
      this.set(LANGS[next]![0])
    },
    birthText(birth) {
      const [, year, month, day] = /^(\d{4})-(\d\d)-(\d\d)$/.exec(birth?.iso ?? '') ?? []
      if (!year) return '—'
      const text = `${Number(day)} ${months[Number(month) - 1]} ${year}`
      return ar ? inArabicDigits(text) : text
    },
  }
}

export const ZeluI18n: DisplayLanguage = displayLanguage(storedLanguage())

/** Turns the page to the language and keeps it translated. Persian needs none of this. */
export function startDisplayLanguage(): void {
  const { lang, missing } = ZeluI18n
  if (lang === 'fa') return
  const root = document.documentElement
  root.lang = lang
  root.dir = lang === 'en' ? 'ltr' : 'rtl'
  root.classList.add(`zl-${lang}`)
  // Written into the page while it is read: no later script runs before the dictionary is there.
  document.write(`<script src="zelu-i18n-${lang}.js?v=${DICTIONARY_VERSION}"></script>`)
  const phrases = translator(lang, () => (lang === 'en' ? window.ZELU_EN : window.ZELU_AR), missing)
  Object.assign(ZeluI18n, { tr: phrases.tr, _arPlural: arPlural, ...translatePage(lang, phrases) })
}
