import { BODY_BIRTH_YEAR_MIN, SECTION_AGES } from '../../person/sections/section-ages.ts'

/** What the steps accept; all limits are included. */
export const TA_LIMITS = {
  /** cm */
  height: [80, 220],
  /** kg */
  weight: [10, 200],
  /** cm */
  parent: [130, 230],
  /** Whole years; there is no upper limit but the earliest Solar Hijri birth year. */
  ageMin: SECTION_AGES.body[0],
  birthYearMin: BODY_BIRTH_YEAR_MIN,
  /** Parents' heights tell something only about people who still grow, that is below this age. */
  parentsAgeMax: 18,
} as const
