/**
 * Which part of the address parameter `from` a page may go back to. `whole` takes all of it, the others the part
 * before its query and fragment; `pathWithBlanks` also lets blanks and "\" stand after the beginning.
 */
export type ReturnRule = 'whole' | 'path' | 'pathWithBlanks'

// A second "/" or "\" would name another host. Browsers drop tabs and line breaks before they look for it.
const INSIDE = /^\/(?![/\\])[^\s\p{Cc}\\]*$/u
const BEGINS_INSIDE = /^\/(?![/\\])/

/** The address to go back to when it lies inside this app, otherwise null. */
export function returnAddress(from: string | null | undefined, rule: ReturnRule): string | null {
  if (!from) return null
  const address = rule === 'whole' ? from : from.split(/[?#]/, 1)[0]!
  const inside =
    rule === 'pathWithBlanks'
      ? BEGINS_INSIDE.test(address) && [...address].every(character => character >= ' ')
      : INSIDE.test(address)
  return inside ? address : null
}
