/** What translation and digits have in common when they change a page that stands. */

/** Elements whose content has to stay exact. */
export const UNTOUCHED = 'script, style, textarea, noscript, code, pre, template'

/** Gives a text box another value of the same length, without moving the caret of whoever is typing. */
export function keepCaret(box: HTMLInputElement, value: string): void {
  const caret = box === document.activeElement ? box.selectionStart : null
  box.value = value
  if (caret !== null) box.setSelectionRange(caret, caret)
}
