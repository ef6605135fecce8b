import { SECTIONS, type SectionKey } from '../frame/sections.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { fieldCount, isRecord, type Json } from '../lib/record.ts'
import { readJson } from '../lib/store.ts'
import {
  assessmentPerson,
  assessmentRecord,
  recordPerson,
  sameAssessmentPerson,
} from './assessment-person.ts'
import { COG_CORE_TESTS } from './cognitive-core-tests.ts'

/** Interest answers may survive only in the research record of the last questionnaire. */
function lastQuestionnaire(): Json | null {
  const last = readJson<unknown[]>(KEYS.dataset, []).at(-1)
  return isRecord(last) && fieldCount(last.answers) ? last : null
}

function complete(section: SectionKey, record: Json): boolean {
  const { tests, scored, result } = record
  switch (section) {
    case 'interest':
      return true
    case 'body':
      return Boolean(record.completedAt)
    case 'cog':
      return isRecord(tests) && COG_CORE_TESTS.every(id => tests[id])
    case 'psy':
      return isRecord(scored) && (!isRecord(scored.quality) || scored.quality.valid === true)
    case 'fit':
      return (
        Boolean(record.finished_at) &&
        isRecord(result) &&
        result.enough === true &&
        Array.isArray(result.top) &&
        result.top.length > 0
      )
  }
}

/** A result of somebody else does not make a section done. */
export function sectionDone(section: SectionKey): boolean {
  const record = assessmentRecord(section) ?? (section === 'interest' ? lastQuestionnaire() : null)
  if (!record || !complete(section, record)) return false
  const person = assessmentPerson()
  return sameAssessmentPerson(recordPerson(section, record, person), person)
}

/** The next section that is not done, going round from the given one; null when only that one may be left. */
export function nextAssessment(after: string): SectionKey | null {
  const start = SECTIONS.indexOf(after as SectionKey)
  const round = SECTIONS.map((_, i) => SECTIONS[(start + 1 + i) % SECTIONS.length]!)
  return round.find(section => section !== after && !sectionDone(section)) ?? null
}

/** Label of the button that leads on from a section. */
export function nextAssessmentLabel(after: string): string {
  const next = nextAssessment(after)
  const name = next && window.ZELU.sections[next]
  return name ? `آزمون بعدی: ${name}` : 'کارنامه جامع استعدادیابی'
}
