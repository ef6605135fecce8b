import { normal } from './phrases.ts'

/**
 * A Persian word that stands alone and whose translation may depend on what it is about. Where the tables have it with
 * its subject, "متوسط (سطح)", they mean this one; Persian readers see the word alone.
 */
export function about(subject: string, word: string): string {
  const withSubject = `${word} (${subject})`
  const dictionary = window.ZELU_EN ?? window.ZELU_AR
  return dictionary && Object.hasOwn(dictionary, normal(withSubject)) ? withSubject : word
}
