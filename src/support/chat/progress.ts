/*
 * Turns the state of the sections into one sentence of progress in the language of the answer. The
 * states are read anew on each call; the finished sections are counted, and the first open one
 * that can be asked is named as next.
 */
import { ops } from '../../frame/ops.ts'
import { SECTION_NAMES, SECTIONS } from '../../frame/sections.ts'
import { persianDigits } from '../../lib/number.ts'
import { canBeAsked } from '../../person/sections/next-section.ts'
import type { HelpLanguage } from '../assistant/knowledge.ts'

/**
 * The total of 5 is fixed text in each language and does not follow SECTIONS.
 */
const LINES: Record<HelpLanguage, (done: number, next: string | null) => string> = {
  fa: (done, next) =>
    `وضعیت شما: ${persianDigits(done)} بخش از ۵ بخش انجام شده است${next ? `؛ بخش بعدی: ${next}` : ''}.`,
  en: (done, next) => `Your progress: ${done} of 5 sections done${next ? `; next: ${next}` : ''}.`,
  ar: (done, next) => `تقدّمك: ${done} من 5 أقسام منجزة${next ? `؛ التالي: ${next}` : ''}.`,
}

/** How far the person is, as some answers tell it at their end; '' when it cannot be told. */
export function progressLine(language: HelpLanguage): string {
  try {
    const states = ops.rpStatus!()
    const done = SECTIONS.filter(section => states[section].state === 'done').length
    // With nothing open that can be asked, the sentence ends after the count.
    const next = SECTIONS.find(
      section => canBeAsked(section) && ['todo', 'partial'].includes(states[section].state),
    )
    return LINES[language](done, next ? window.ZeluI18n.tr(SECTION_NAMES[next]) : null)
  } catch {
    return ''
  }
}
