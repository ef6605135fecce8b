import type { LanguageCode } from './language.ts'

/** The languages that people can choose. One joins when its dictionary is complete: `npm run texts` tells. */
export const OFFERED: readonly LanguageCode[] = ['fa']
