import type { SectionKey } from '../../frame/sections.ts'

/** First and last age, in whole years, at which each section can be taken. */
export const SECTION_AGES = {
  interest: [0, 120],
  body: [4, 120],
  cog: [6, 60],
  psy: [4, 90],
  fit: [6, 120],
} as const satisfies Record<SectionKey, readonly [from: number, to: number]>

/** The body section takes nobody who was born before this Solar Hijri year. */
export const BODY_BIRTH_YEAR_MIN = 1330

/** Younger and older people may take the field tests, but too few abilities have references to suggest sports from. */
export const FIELD_TESTS_RATED = [9, 64] as const
