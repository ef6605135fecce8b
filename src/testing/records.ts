import type { BodyAssessment } from '../body/body-record.ts'
import { tPose } from '../body/engine/t-pose.fixture.ts'
import type { TestId } from '../cognitive/engine/protocol.ts'
import { sampleRun } from '../cognitive/engine/sample-runs.fixture.ts'
import { score as scoreCognitive } from '../cognitive/engine/score.ts'
import { FitnessEngine } from '../fitness/engine/fitness-engine.ts'
import type { FitnessRecord } from '../fitness/fitness-record.ts'
import type { SectionKey } from '../frame/sections.ts'
import { KEYS } from '../frame/stored-keys.ts'
import { ITEM_KEYS } from '../interest/data/interest-questions.ts'
import type { BirthDate, CentralProfile, Sex } from '../person/person.ts'
import { COG_CORE_TESTS } from '../person/sections/valid-cognitive-tests.ts'
import { CH } from '../psych/engine/child-questionnaire.ts'
import { V2 } from '../psych/engine/questionnaire-12-plus.ts'
import { SPORTS } from '../scoring/sports.ts'

/**
 * Stored records of people who have done the five sections, as the pages write them: raw data that is plausible for
 * the person, and results that the engines made of it.
 */
export interface SamplePerson {
  name: string
  gender: Sex
  birth: BirthDate
  heightCm: number
  weightKg: number
  parents: { father: number; mother: number }
  /** Field-test records by test, in the test's unit. */
  fitness: Record<string, number>
  /** Likings of the twelve movements in the order of the questions, then of the two sides of each style pair. */
  likings: readonly number[]
  styles: Readonly<Record<string, number>>
}

/** Eleven years old when the sections were done. */
export const SARA: SamplePerson = {
  name: 'سارا',
  gender: 'girl',
  birth: { jy: 1394, jm: 1, jd: 1, iso: '2015-03-21' },
  heightCm: 146,
  weightKg: 37,
  parents: { father: 178, mother: 166 },
  fitness: { FT01: 22, FT02: 6, FT03: 158, FT04: 11, FT06: 20, FT07: 20.9, FT08: 4.1, FT09: 38 },
  likings: [80, 92, 60, 45, 35, 88, 40, 74, 20, 81, 55, 90],
  styles: { groupLove: 70, indoorLove: 65, contactLove: 25, competitiveLove: 60 },
}

/** Fifteen, with the long questionnaire of everyone from twelve years on. */
export const OMID: SamplePerson = {
  name: 'امید',
  gender: 'boy',
  birth: { jy: 1390, jm: 6, jd: 12, iso: '2011-09-03' },
  heightCm: 178,
  weightKg: 66,
  parents: { father: 182, mother: 168 },
  fitness: { FT01: 31, FT02: 1, FT03: 212, FT04: 26, FT06: 25, FT07: 18.2, FT08: 3.4, FT09: 71 },
  likings: [85, 70, 40, 20, 75, 60, 88, 35, 92, 30, 25, 55],
  styles: { groupLove: 85, indoorLove: 30, contactLove: 70, competitiveLove: 90 },
}

/** Everything was done in the days after this one. */
const FIRST_DAY = Date.UTC(2026, 10, 20, 15)
const at = (days: number) => new Date(FIRST_DAY + days * 86_400_000).toISOString()

const yearsOf = ({ birth }: SamplePerson) => (FIRST_DAY - Date.parse(birth.iso)) / 31_557_600_000
const letterOf = ({ gender }: SamplePerson) => (gender === 'boy' ? 'M' : 'F')
const personOf = ({ birth, gender }: SamplePerson) => ({ birth: birth.iso, sex: gender })

/** Both sides of a style pair share 100 points. */
const PAIRS = {
  groupLove: 'individualLove',
  indoorLove: 'outdoorLove',
  contactLove: 'noncontactLove',
  competitiveLove: 'noncompetitiveLove',
}

export function interestRecord(person: SamplePerson) {
  const answers: Record<string, number> = { ...person.styles }
  for (const [i, item] of ITEM_KEYS.entries()) answers[item] = person.likings[i]!
  for (const [a, b] of Object.entries(PAIRS)) answers[b] = 100 - answers[a]!
  const { gender } = person
  return { v: 1, answers, finished_at: at(0), ageYears: Math.floor(yearsOf(person)), gender }
}

export const bodyRecord = (person: SamplePerson, { photo = true } = {}): BodyAssessment => ({
  v: 3,
  sex: person.gender,
  birth: person.birth,
  height: { cm: person.heightCm },
  weightKg: person.weightKg,
  parents: { ...person.parents, fatherUnknown: false, motherUnknown: false, source: 'measured' },
  photo: photo ? { w: 1500, h: 1500, bytes: 240_000, ts: at(1), persisted: true, analysis: tPose() } : null,
  completedAt: at(1),
  updatedAt: at(1),
})

/** `interrupted` names a test that was broken off, which leaves the whole section without a ranking. */
export function cognitiveRecord(
  person: SamplePerson,
  { tests = COG_CORE_TESTS, interrupted }: { tests?: readonly TestId[]; interrupted?: TestId } = {},
) {
  const years = yearsOf(person)
  const participant = {
    ageYears: Math.floor(years),
    ageMonths: Math.floor((years % 1) * 12),
    sex: letterOf(person),
    hand: 'R',
    source: 'birth_date',
  }
  const entries = tests.map(id => {
    const run = sampleRun(id)
    const meta = { ...run.meta, interrupted: id === interrupted }
    const result = scoreCognitive(id, run.trials, meta)
    return [id, { started_at: at(2), finished_at: at(2), trials: run.trials, participant, meta, result }]
  })
  const current = {
    session_id: 'cs-sample',
    module: 'cognitive',
    created_at: at(2),
    updated_at: at(2),
    participant,
    tests: Object.fromEntries(entries),
    assessmentPerson: personOf(person),
    assessment_started_at: at(2),
    sport_fit: null,
  }
  return { v: 1, current, archive: [] }
}

/** `careless` answers miss the item that checks whether they were read; `answered` stops after so many. */
export function psychRecord(
  person: SamplePerson,
  { careless = false, answered = Number.POSITIVE_INFINITY } = {},
) {
  const ageYears = Math.floor(yearsOf(person))
  const form = ageYears >= V2.MIN_AGE ? V2.FORM : CH.FORMS[CH.formFor(ageYears)!]!
  const items = form === V2.FORM ? V2.ITEM : CH.ITEM[form.id]!
  const responses = Object.fromEntries(
    form.order.slice(0, answered).map((id, i) => {
      const item = items[id] as { expected?: number }
      return [id, item.expected ? (careless ? 1 : item.expected) : 1 + ((i * 7) % 5)]
    }),
  )
  const finished = answered >= form.order.length
  const scored =
    form === V2.FORM ? V2.score(responses, { ageYears }) : CH.score(form.id, responses, { ageYears })
  const current = {
    session_id: 'ps-sample',
    module: 'psychological',
    created_at: at(3),
    updated_at: at(3),
    participant: { ageYears, sex: letterOf(person), source: 'birth_date', respondent: 'self', code: '' },
    form: form.id,
    responses,
    pos: Object.keys(responses).length,
    started_at: at(3),
    finished_at: finished ? at(3) : null,
    scored: finished ? scored : null,
    sport_fit: null,
    assessmentPerson: personOf(person),
  }
  return { v: 1, current, archive: [] }
}

/** Without `finished` the tests wait to be continued. */
export function fitnessRecord(person: SamplePerson, { finished = true } = {}): FitnessRecord {
  const { gender: sex, fitness: records } = person
  const who = {
    age: yearsOf(person) + 4 / 365,
    sex,
    assessed_at: at(4),
    birth_iso: person.birth.iso,
    ageBasis: 'assessment_date',
    execution: 'home_self_report',
    maturity: 'unknown',
    beepProtocol: 'legacy_generated_schedule_unverified',
  } as const
  const open = { started_at: at(4), assessmentPerson: personOf(person), who, records, skipped: {} }
  if (!finished) return { v: 1, current: open, history: [] }
  const { version: engine, ...score } = FitnessEngine.score(records, who)
  const { top, calibration } = FitnessEngine.sportFit({ ...score }, SPORTS)
  const result = { ...score, engine, who, calibration, top }
  return { v: 1, current: { ...open, finished_at: at(4), result }, history: [] }
}

export const profileRecord = (person: SamplePerson): CentralProfile => ({
  name: person.name,
  gender: person.gender,
  birth: person.birth,
  age: Math.floor(yearsOf(person)),
  height: person.heightCm,
  heightCm: person.heightCm,
  heightKnown: true,
  weightKg: person.weightKg,
})

const RECORDS: Record<SectionKey, [key: string, record: (person: SamplePerson) => object]> = {
  interest: [KEYS.interest, interestRecord],
  body: [KEYS.body, bodyRecord],
  cog: [KEYS.cognitive, cognitiveRecord],
  psy: [KEYS.psych, psychRecord],
  fit: [KEYS.fitness, fitnessRecord],
}

/** The store of a person with a profile and these sections done, by store key. */
export const sampleRecords = (
  person: SamplePerson,
  sections: readonly SectionKey[],
): Record<string, object> => ({
  [KEYS.profile]: profileRecord(person),
  ...Object.fromEntries(sections.map(section => [RECORDS[section][0], RECORDS[section][1](person)])),
})
