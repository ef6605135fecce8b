import { install, ops } from '../../frame/ops.ts'

/**
 * The texts of the training engines name their sources, by author and year or by body and year. The screens show the
 * programme, not its literature, so the citations are taken out of what a screen has drawn.
 */

declare module '../../frame/ops.ts' {
  interface Ops {
    uiStripRefs(text?: string | null): string
    /** The same in every text below an element; the router calls it after it has drawn a programme screen. */
    uiStripRefsIn?(container: ParentNode): void
  }
}

const LETTER = "[A-Za-z\\u00C0-\\u00FF'’-]"
const YEARS = '(?:19|20)\\d{2}(?:\\s*[/و]\\s*(?:19|20)?\\d{2,4})*'
const NAME = `[A-Z]${LETTER}+`
const AUTHORS = `${NAME}(?:\\s+et al\\.?|\\s+و همکاران|\\s*[&،]\\s*${NAME}|\\s+و\\s+${NAME})*`
const BODY =
  '(?:WHO|ACSM|NSCA|ACOG|AAOS|AAP|POSNA|SOSORT|StatPearls|Cochrane|Too Fit To Fracture|PAR-Q\\+|PAR-Q)'
const CITATION = `(?:${BODY}(?:\\s+${YEARS})?|${AUTHORS},?\\s+${YEARS})`
const CITATIONS = `${CITATION}(?:\\s*[؛،,;]\\s*${CITATION})*`

/** In this order, each over the whole text. */
const UI_REF_RE: readonly (readonly [RegExp, string])[] = [
  [`رهنمود(\\s*فعالیت بدنی)?\\s+WHO(?:\\s*${YEARS})?`, 'رهنمود جهانی$1'],
  [`از\\s+${CITATIONS}\\s+است`, 'از پژوهش‌های معتبر است'],
  [`\\s*\\(\\s*${CITATIONS}\\s*\\)`, ''],
  [`\\s*[؛،,;]\\s*${CITATIONS}(?=\\s*[).])`, ''],
  [`(\\(|[؛،]\\s*)${CITATIONS}\\s*:\\s*`, '$1'],
  [`\\s${BODY}(?:\\s+${YEARS})?\\s*(?=[:؛])`, ''],
  [`([؛،]?)\\s*${BODY}\\s*هم\\s`, '$1 همچنین '],
  [`\\s${BODY}(?=\\))`, ''],
  [`\\s*(?:—\\s+)?${AUTHORS},?\\s+${YEARS}(?=[\\s.؛،)<]|$)`, ''],
  ['\\(\\s*\\)', ''],
  ['\\(\\s+', '('],
  ['\\s+\\)', ')'],
  [' {2,}', ' '],
  [' +([.،؛])', '$1'],
].map(([pattern, instead]) => [new RegExp(pattern!, 'g'), instead!])

install({
  uiStripRefs: text => UI_REF_RE.reduce((rest, [found, instead]) => rest.replace(found, instead), text ?? ''),

  uiStripRefsIn(container) {
    if (!container) return
    const texts = document.createTreeWalker(container, NodeFilter.SHOW_TEXT)
    while (texts.nextNode()) {
      const { data } = texts.currentNode as Text
      // Nearly all texts are Persian through and through.
      if (!/[A-Z]/.test(data)) continue
      const stripped = ops.uiStripRefs(data)
      if (stripped !== data) (texts.currentNode as Text).data = stripped
    }
  },
})
