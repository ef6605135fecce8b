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
  /** Pseudonymous id: 32 lowercase hexadecimal digits. */
  childId?: string
}

/** The person that a section's result was computed for: birth date (ISO) and sex, as far as known. */
export interface AssessmentPerson {
  birth: string | null
  sex: Sex | null
}

/** The five assessment sections, in the order in which screens show them. */
export const SECTIONS = ['interest', 'body', 'cog', 'psy', 'fit'] as const
export type SectionKey = (typeof SECTIONS)[number]
