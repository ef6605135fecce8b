import type { SectionKey } from '../frame/sections.ts'

/** A birth date in the Solar Hijri calendar, with the same day as an ISO date. */
export interface BirthDate {
  jy: number
  jm: number
  jd: number
  iso: string
}

export interface Age {
  years: number
  months: number
}

/** A birth date that is still being chosen; a part that is open is ''. */
export interface BirthDraft {
  jy: number | string
  jm: number | string
  jd: number | string
}

/**
 * What became of a draft: a birth date; or nothing to say yet (a part is open); or a message for the person; or
 * the code of an age limit, for which every form has words of its own.
 */
export type BirthCheckResult =
  | { ok: true; birth: BirthDate; age: Age; msg?: undefined }
  | { ok: false; birth?: undefined; age?: Age; msg?: string }

export type Sex = 'boy' | 'girl'

/** The one person that the app is about, shared by every section and programme. */
export interface CentralProfile {
  name: string
  gender: Sex | 'other' | null
  birth?: BirthDate | null
  age: number
  /** Working value of the height field, cm; only `heightCm` is a measurement. */
  height: number
  heightCm?: number | null
  heightKnown?: boolean
  weightKg?: number | null
  /** What was measured on people who were in the profile earlier, by their birth date and sex. */
  measures?: Record<string, Pick<PersonPatch, 'heightCm' | 'weightKg'>>
  /** Whom a wrong birth date once stood for, by both names of the person (`personName`): wrong, right. */
  corrected?: Record<string, string>
  /** Pseudonymous id: 32 lowercase hexadecimal digits. */
  childId?: string
}

/** Personal data that a section has learned; what is missing or impossible leaves the profile as it is. */
export interface PersonPatch {
  birth?: BirthDate | null
  gender?: Sex | 'other' | null
  heightCm?: number | null
  weightKg?: number | null
}

/** The person that a section's result was computed for: birth date (ISO) and sex, as far as known. */
export interface AssessmentPerson {
  birth: string | null
  sex: Sex | null
}

/** Which parts of two persons contradict each other. */
export interface PersonDifference {
  birth: boolean
  sex: boolean
}

/** The person whose results the comprehensive report combines. */
export interface ReportAssessmentContext {
  person: AssessmentPerson
  /** Age in years, with decimals, when the newest of these results was made. */
  ageYears: number | null
  /** Sections whose result belongs to somebody else, and what tells them apart. */
  excluded: SectionKey[]
  why: Partial<Record<SectionKey, PersonDifference>>
}
