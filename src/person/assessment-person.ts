import { writeRecord } from '../frame/device/storage-notice.ts'
import { SECTIONS, type SectionKey } from '../frame/sections.ts'
import { SECTION_KEYS } from '../frame/stored-keys.ts'
import { fieldCount, fieldsOf, isRecord, type Json } from '../lib/record.ts'
import { readJson } from '../lib/store.ts'
import type { AssessmentPerson, PersonDifference, Sex } from './person.ts'
import * as central from './stored-profile.ts'

/**
 * Results belong to the person they were computed for. Whoever changes birth date or sex in the profile first has
 * the old person written into the results that do not name one yet.
 */
export const SAVED_RESULT_NOTE =
  'این نتیجه براساس سن و جنسیت ثبت‌شده در زمان انجام آزمون محاسبه شده است. اگر مشخصات فرد تغییر کرده، برای دریافت نتیجه متناسب با اطلاعات جدید، آزمون را دوباره انجام دهید.'

/** Whether a section's record stands under `current`, and when it counts as begun. */
const STORES: Record<SectionKey, { current: boolean; begun(record: Json): unknown }> = {
  interest: { current: false, begun: r => fieldCount(r.answers) },
  body: { current: false, begun: r => r.birth && (r.completedAt || r.height) },
  cog: { current: true, begun: r => fieldCount(r.tests) },
  psy: { current: true, begun: r => r.started_at || r.scored },
  fit: { current: true, begun: r => r.started_at || r.finished_at },
}

/** A section's store with its running or finished record, which is part of it; null when there is none. */
function readSection(section: SectionKey): { store: Json; record: Json } | null {
  const { current, begun } = STORES[section]
  const store = readJson(SECTION_KEYS[section])
  const record = current ? store?.current : store
  return store && isRecord(record) && begun(record) ? { store, record } : null
}

export const assessmentRecord = (section: SectionKey): Json | null => readSection(section)?.record ?? null

export const assessmentPerson = (profile?: central.StoredProfile): AssessmentPerson => ({
  birth: central.birth(profile)?.iso ?? null,
  sex: central.sex(profile),
})

/** Stands for a person in keys and lists. */
export const personName = ({ birth, sex }: AssessmentPerson): string => `${birth ?? ''}_${sex ?? ''}`

/** What contradicts each other; something unknown contradicts nothing. */
export function personDifference(
  a: AssessmentPerson | null | undefined,
  b: AssessmentPerson | null | undefined,
): PersonDifference {
  const differ = (x?: string | null, y?: string | null) => Boolean(x && y && x !== y)
  return { birth: differ(a?.birth, b?.birth), sex: differ(a?.sex, b?.sex) }
}

export function sameAssessmentPerson(
  a: AssessmentPerson | null | undefined,
  b: AssessmentPerson | null | undefined,
): boolean {
  const { birth, sex } = personDifference(a, b)
  return !birth && !sex
}

/** The person and the day that the field tests were scored for. */
export const scoredFor = (record: Json): Json => fieldsOf(record.who ?? fieldsOf(record.result).who)

/** The person a section's record was made for; what it does not tell comes from the fallback. */
export function recordPerson(
  section: SectionKey,
  record: Json,
  fallback: AssessmentPerson | null = null,
): AssessmentPerson {
  const own = record.assessmentPerson
  const shortSex = { M: 'boy', F: 'girl' }[String(fieldsOf(record.participant).sex)]
  const births = isRecord(own)
    ? [own.birth]
    : [section === 'body' && fieldsOf(record.birth).iso, scoredFor(record).birth_iso, fallback?.birth]
  const sexes = isRecord(own)
    ? [own.sex]
    : [record.sex, record.gender, scoredFor(record).sex, shortSex, fallback?.sex]
  return {
    birth: births.find((birth): birth is string => typeof birth === 'string' && birth !== '') ?? null,
    sex: sexes.find((sex): sex is Sex => sex === 'boy' || sex === 'girl') ?? null,
  }
}

/** Writes the previous person into results that name none; false as soon as the store refuses one. */
export function preserveAssessmentPeople(
  previous: central.StoredProfile,
  updated: central.StoredProfile,
): boolean {
  const before = assessmentPerson(previous)
  const after = assessmentPerson(updated)
  if (before.birth === after.birth && before.sex === after.sex) return true
  return SECTIONS.every(section => {
    const found = readSection(section)
    if (!found || isRecord(found.record.assessmentPerson)) return true
    found.record.assessmentPerson = recordPerson(section, found.record, before)
    return writeRecord(SECTION_KEYS[section], found.store)
  })
}
