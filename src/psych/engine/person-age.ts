import { isNum } from '../../lib/number.ts'
import { isRecord } from '../../lib/record.ts'

/** Where a page finds the age of the person it is about. */
export interface AgeSources {
  /** Age in whole years as the data center knows it. */
  dataCenter: () => unknown
  /** The central profile as it is stored. */
  profile: () => unknown
  now: () => number
}

const YEAR_MS = 31557600000

let sources: AgeSources | null = null

/** Connects the engine with its page; until then an age is known only when a caller gives it. */
export const connectAge = (page: AgeSources | null): void => {
  sources = page
}

function profileAge(profile: unknown, now: number): unknown {
  if (!isRecord(profile)) return null
  if (isNum(profile.age)) return profile.age
  const date = isRecord(profile.birth) ? profile.birth.iso : profile.birth
  return typeof date === 'string' ? (now - Date.parse(date)) / YEAR_MS : null
}

/** Age in years, the first that is known; a source that fails is passed over. */
export function personAge(given: unknown, form: unknown): number | null {
  if (isNum(given)) return given
  if (sources) {
    const { dataCenter, profile, now } = sources
    for (const look of [dataCenter, () => profileAge(profile(), now())]) {
      try {
        const age = look()
        if (isNum(age) && age >= 0) return age
      } catch {
        // An unreadable source is no source.
      }
    }
  }
  // Parents answer for children of 7 to 9 years.
  return form === 'parent' ? 8 : null
}
