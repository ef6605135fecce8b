import { latinDigits } from '../lib/number.ts'

const SIGNS: Record<string, string> = {
  '٫': '.',
  '٬': ',',
  '٪': '%',
  '،': ',',
  '؛': ';',
  '؟': '?',
  '«': '“',
  '»': '”',
}

/** Digits and signs in their Latin forms. The length stays the same, so that a caret stays in its place. */
export const latinPunct = (text: string): string =>
  latinDigits(text).replace(/[٫٬٪،؛؟«»]/g, sign => SIGNS[sign]!)
