import { digitsOf } from '../../i18n/digits.ts'
import { keepCaret, UNTOUCHED } from '../../i18n/in-place.ts'
import { install } from '../ops.ts'

/**
 * Shows every number of the page in the digits of the display language, wherever it comes from. Records and
 * computations keep theirs, and so does whatever stands in an element with `data-latin`.
 */

declare module '../ops.ts' {
  interface Ops {
    TarnovelFaDigits: typeof TarnovelFaDigits
  }
}

const { en } = window.ZeluI18n
const { toFa, fix, typed } = digitsOf(window.ZeluI18n)

const KEPT = `${UNTOUCHED}, [data-latin]`
/** Other boxes have a format of their own. */
const TEXT_BOXES = ['text', 'search', 'tel']

function fixText(text: Text): void {
  const fixed = fix(text.data)
  if (fixed !== text.data) text.data = fixed
}

function fixBox(box: HTMLInputElement): void {
  if (box.closest(KEPT)) return
  const placeholder = fix(box.placeholder)
  if (placeholder !== box.placeholder) box.placeholder = placeholder
  if (!TEXT_BOXES.includes(box.type)) return
  const value = typed(box.value)
  if (value !== box.value) keepCaret(box, value)
}

function walk(node: Node): void {
  if (node instanceof Text) {
    if (!node.parentElement?.closest(KEPT)) fixText(node)
    return
  }
  if (
    node instanceof Element
      ? node.closest(KEPT)
      : !(node instanceof Document || node instanceof DocumentFragment)
  )
    return
  const texts = document.createTreeWalker(node, NodeFilter.SHOW_TEXT)
  const wrong: Text[] = []
  while (texts.nextNode()) {
    const text = texts.currentNode as Text
    if (fix(text.data) !== text.data && !text.parentElement?.closest(KEPT)) wrong.push(text)
  }
  wrong.forEach(fixText)
  if (node instanceof HTMLInputElement) fixBox(node)
  for (const box of (node as ParentNode).querySelectorAll('input')) fixBox(box)
}

export const TarnovelFaDigits = { toFa, apply: en ? () => {} : walk }

function fixTyped(event: Event): void {
  // Rewriting half-written words confuses the phone's keyboard.
  if (event.target instanceof HTMLInputElement && !(event as InputEvent).isComposing) fixBox(event.target)
}

/** From now on, whatever the page shows has the right digits before it is seen. */
export function startPageDigits(): void {
  if (en) return
  walk(document.body)
  document.title = toFa(document.title)
  new MutationObserver(changes => {
    for (const { type, target, addedNodes } of changes)
      if (type === 'characterData') walk(target)
      else addedNodes.forEach(walk)
  }).observe(document.body, { childList: true, characterData: true, subtree: true })
  document.addEventListener('input', fixTyped)
  document.addEventListener('compositionend', fixTyped)
}

install({ TarnovelFaDigits })
Object.assign(window, { TarnovelFaDigits })
