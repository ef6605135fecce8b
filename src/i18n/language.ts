/**
 * The display language. It runs before any other script, so that direction and texts are right from the first
 * draw. So far the app speaks Persian only: everything passes through unchanged.
 */
export interface DisplayLanguage {
  readonly lang: 'fa' | 'en' | 'ar'
  /** True when the display language is not the one that the app is written in. */
  readonly alt: boolean
  readonly en: boolean
  readonly ar: boolean
  /** For the platform's date and number formats. */
  readonly locale: string
  /** Fits the language tags of voices that speak it. */
  readonly voiceRe: RegExp
  tr(text: string): string
  /** Translates what stands in an element. */
  apply(element: Element): void
  /** The language's own name. */
  name(): string
  /** Lets the person choose a language. */
  pick?(): void
}

declare global {
  interface Window {
    ZeluI18n: DisplayLanguage
  }
}

export const ZeluI18n: DisplayLanguage = {
  lang: 'fa',
  alt: false,
  en: false,
  ar: false,
  locale: 'fa-IR',
  voiceRe: /^fa/i,
  tr: text => text,
  apply() {},
  name: () => 'فارسی',
}
