const ALPHABET = ' –آابپتثجچحخدذرزژسشصضطظعغفقکگلمنوهی'

/** The word with each letter as its place in the alphabet; invisible joiners don't count. */
const places = (word: string) =>
  Array.from(word.replaceAll('\u200c', ''), letter => String.fromCharCode(ALPHABET.indexOf(letter) + 1)).join(
    '',
  )

/**
 * Compares two Persian words as a dictionary sorts them. The browser can do that too, but takes a phone longer to
 * start with it than a whole screen to draw.
 */
export function inDictionary(a: string, b: string): number {
  const [first, second] = [places(a), places(b)]
  return first < second ? -1 : Number(first > second)
}
