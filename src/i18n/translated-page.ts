import { latinDigits } from '../lib/number.ts'
import { inArabicDigits, withArabicSigns } from './arabic-numbers.ts'
import { keepCaret, UNTOUCHED } from './in-place.ts'
import { latinPunct } from './latin.ts'
import { HAS_FA, type Translator } from './phrases.ts'

/**
 * Keeps a page translated that goes on drawing itself in Persian: its texts, the attributes that people read or
 * hear, dialogs and speech. Only what is shown changes; records and values keep their text.
 */

const KEPT = `${UNTOUCHED}, [data-no-i18n]`
const ATTRIBUTES = [
  'placeholder',
  'title',
  'aria-label',
  'alt',
  'data-label',
  // What a slider says, the heading of a group of options, and the number that a style sheet puts before a row.
  'aria-valuetext',
  'label',
  'data-number',
]
/** Anything of the Arabic script but digits and the signs within numbers. */
const HAS_WORDS = /[\u0600-\u065f\u066d-\u06ef\u06fa-\u06ff]/

/** Elements that may carry more than their texts. */
const LABELLED = [...ATTRIBUTES.map(name => `[${name}]`), 'input'].join()

export function translatePage(
  language: 'en' | 'ar',
  { tr, prepare }: Translator,
): { apply(node: Node): void } {
  const english = language === 'en'
  const wordText = english ? tr : (text: string) => withArabicSigns(tr(text))
  const numberText = english ? latinPunct : (text: string) => inArabicDigits(latinDigits(text))
  /** A text that is read aloud or shown by the platform. */
  const wholeText = (text: string) => (HAS_WORDS.test(text) ? wordText(text) : numberText(text))

  function translateText(text: Text): void {
    if (!HAS_FA.test(text.data)) return
    const shown = HAS_WORDS.test(text.data)
      ? wordText(text.data)
      : english
        ? latinPunct(text.data)
        : text.data
    if (shown !== text.data) text.data = shown
  }

  function translateElement(element: Element): void {
    for (const name of ATTRIBUTES) {
      const value = element.getAttribute(name)
      if (!value || !HAS_FA.test(value)) continue
      const shown = wholeText(value)
      if (shown !== value) element.setAttribute(name, shown)
    }
    if (!(element instanceof HTMLInputElement)) return
    const { type, value } = element
    if (type === 'button' || type === 'submit') {
      const shown = tr(value)
      if (shown !== value) element.value = shown
    } else if (english) typeLatin(element)
  }

  function apply(node: Node): void {
    // Most reports are about what was translated a moment ago.
    if (node instanceof Text && !HAS_FA.test(node.data)) return
    const element = node instanceof Element ? node : node.parentElement
    if (element?.closest(KEPT)) return
    if (node instanceof Text) translateText(node)
    if (!(node instanceof Element || node instanceof Document || node instanceof DocumentFragment)) return
    const anyKept = node.querySelector(KEPT) !== null
    const isKept = (place: Element | null) => anyKept && !!place?.closest(KEPT)
    const walker = document.createTreeWalker(node, NodeFilter.SHOW_TEXT)
    const texts: Text[] = []
    while (walker.nextNode()) {
      const text = walker.currentNode as Text
      if (HAS_FA.test(text.data) && !isKept(text.parentElement)) texts.push(text)
    }
    if (node instanceof Element) translateElement(node)
    for (const labelled of node.querySelectorAll(LABELLED)) if (!isKept(labelled)) translateElement(labelled)
    texts.forEach(translateText)
  }

  function translateTitle(): void {
    const title = tr(document.title)
    if (title !== document.title) document.title = title
  }

  new MutationObserver(changes => {
    for (const { type, target, addedNodes } of changes)
      if (type === 'childList') addedNodes.forEach(apply)
      else if (type === 'characterData') apply(target)
      else if (!(target as Element).closest(KEPT)) translateElement(target as Element)
    translateTitle()
  }).observe(document, {
    subtree: true,
    childList: true,
    characterData: true,
    attributeFilter: [...ATTRIBUTES, 'value'],
  })
  document.addEventListener('DOMContentLoaded', () => {
    prepare()
    apply(document)
    translateTitle()
  })
  // Before the box's own listeners, so that they read what the person sees.
  if (english)
    for (const typed of ['input', 'compositionend'])
      document.addEventListener(
        typed,
        event => {
          const { target, isComposing } = event as InputEvent
          if (target instanceof HTMLInputElement && !isComposing) typeLatin(target)
        },
        true,
      )
  translateDialogs(tr)
  translateSpeech(language, wholeText)
  return { apply }
}

/** A text box shows the digits that its person reads; codes and phone numbers stay as they were typed. */
function typeLatin(box: HTMLInputElement): void {
  const typed = !['hidden', 'file'].includes(box.type) && /[۰-۹٠-٩]/.test(box.value)
  if (typed && !box.closest('[data-latin]')) keepCaret(box, latinPunct(box.value))
}

function translateDialogs(tr: Translator['tr']): void {
  const { alert, confirm, prompt } = window
  window.alert = message => alert.call(window, tr(message))
  window.confirm = message => confirm.call(window, tr(message as string))
  // The app shell is asked through prompts; their second text is data.
  window.prompt = (message, ...text) => prompt.call(window, tr(message as string), ...text)
}

function translateSpeech(language: 'en' | 'ar', translated: (text: string) => string): void {
  const Utterance = window.SpeechSynthesisUtterance
  if (!Utterance) return
  window.SpeechSynthesisUtterance = class extends Utterance {
    constructor(text = '') {
      super(translated(text))
      this.lang = language === 'en' ? 'en-US' : 'ar-SA'
    }
  }
}
