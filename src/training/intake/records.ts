import { writeRecord } from '../../frame/device/storage-notice.ts'
import { KEYS } from '../../frame/stored-keys.ts'
import { isRecord } from '../../lib/record.ts'
import { readJson, writeJson } from '../../lib/store.ts'
import { assessmentPerson, sameAssessmentPerson } from '../../person/assessment-person.ts'
import type { AssessmentPerson } from '../../person/person.ts'
import { type ProgrammeKey, programmeOf } from '../frame/programme.ts'
import { PAIN_REGIONS } from './data/health-items.ts'
import type { SharedAnswers } from './engine/draft.ts'
import { type HealthCard, newCard } from './engine/health-card.ts'
import type { KnownAnswers } from './engine/page-list.ts'

const record = (value: unknown): object => (isRecord(value) ? value : {})

/**
 * Answers name the person who gave them. Another child on the same phone is asked anew, above all about its health.
 * Older answers name nobody and count for whoever is there.
 */
const isOwn = (stored: { person?: unknown } | null): boolean =>
  !!stored && sameAssessmentPerson(stored.person as AssessmentPerson | undefined, assessmentPerson())

/** The stored health card of the person; null when there is none that can be read. */
export function hLoad(): HealthCard | null {
  const stored = readJson(KEYS.health)
  if (stored?.v !== 1 || !isOwn(stored)) return null
  const marked: unknown[] = Array.isArray(stored.pain) ? stored.pain : []
  return {
    ...newCard(),
    ...stored,
    items: record(stored.items),
    pain: PAIN_REGIONS.map(({ key }) => key)
      .filter(key => marked.includes(key))
      .sort((a, b) => marked.indexOf(a) - marked.indexOf(b)),
    extra: record(stored.extra),
    sharedExtra: record(stored.sharedExtra),
  }
}

/** Stores the card; when the store refuses it, the person is told and the answer is false. */
export const hSave = (card: HealthCard): boolean =>
  writeRecord(KEYS.health, { ...card, v: 1, at: new Date().toISOString(), person: assessmentPerson() })

export function loadShared(): SharedAnswers | null {
  const stored = readJson(KEYS.trainingShared)
  if (!stored || !isOwn(stored)) return null
  const { person: _, ...answers } = stored
  return answers
}

/** Without these answers the next programme just asks once more. */
export const saveShared = (shared: SharedAnswers): void =>
  void writeJson(KEYS.trainingShared, { ...shared, person: assessmentPerson() })

/** Whether somebody has finished the intake of a programme before. */
export const hadIntake = (key: ProgrammeKey): boolean => readJson(programmeOf(key).keys.intake) !== null

export const knownAnswers = (): KnownAnswers => ({ card: hLoad(), shared: loadShared() })
