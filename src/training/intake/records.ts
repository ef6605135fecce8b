import { storageFailure } from '../../frame/device/storage-notice.ts'
import { KEYS } from '../../frame/stored-keys.ts'
import { fieldsOf } from '../../lib/record.ts'
import { storeOwn } from '../../person/own-records.ts'
import { ownRecord, personHere } from '../../person/person-here.ts'
import { type ProgrammeKey, programmeOf } from '../frame/programme.ts'
import { PAIN_REGIONS } from './data/health-items.ts'
import type { SharedAnswers } from './engine/draft.ts'
import { type HealthCard, newCard } from './engine/health-card.ts'
import type { KnownAnswers } from './engine/page-list.ts'

/** The health card of the person, who answers for nobody else; null when there is none that can be read. */
export function hLoad(): HealthCard | null {
  const stored = ownRecord(KEYS.health)
  if (stored?.v !== 1) return null
  const marked: unknown[] = Array.isArray(stored.pain) ? stored.pain : []
  return {
    ...newCard(),
    ...stored,
    items: fieldsOf(stored.items),
    pain: PAIN_REGIONS.map(({ key }) => key)
      .filter(key => marked.includes(key))
      .sort((a, b) => marked.indexOf(a) - marked.indexOf(b)),
    extra: fieldsOf(stored.extra),
    sharedExtra: fieldsOf(stored.sharedExtra),
  }
}

/** Stores the card; when the store refuses it, the person is told and the answer is false. */
export function hSave(card: HealthCard): boolean {
  const stored = storeOwn(KEYS.health, { ...card, v: 1, at: new Date().toISOString() }, personHere())
  if (!stored) storageFailure()
  return stored !== null
}

export function loadShared(): SharedAnswers | null {
  const stored = ownRecord(KEYS.trainingShared)
  if (!stored) return null
  const { person: _, ...answers } = stored
  return answers
}

/** Without these answers the next programme just asks once more. */
export const saveShared = (shared: SharedAnswers): void =>
  void storeOwn(KEYS.trainingShared, shared, personHere())

/** Whether the person has finished the intake of a programme before. */
export const hadIntake = (key: ProgrammeKey): boolean => ownRecord(programmeOf(key).keys.intake) !== null

export const knownAnswers = (): KnownAnswers => ({ card: hLoad(), shared: loadShared() })
