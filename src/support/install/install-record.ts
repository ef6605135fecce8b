import { KEYS } from '../../frame/stored-keys.ts'
import { readJson, writeJson } from '../../lib/store.ts'

/** What this phone remembers of visits and of offers to install the app. */
export interface InstallRecord {
  visits: number
  /** When the banner was shown, oldest first. */
  shown: number[]
  installed?: number
}

const DAY = 86_400_000
/** How long after one banner the next may come; there is no fourth. */
const GAPS_DAYS = [0, 14, 30]

export function readInstallRecord(): InstallRecord {
  const { visits, shown, installed } = readJson(KEYS.install) ?? {}
  return {
    visits: typeof visits === 'number' ? visits : 0,
    shown: Array.isArray(shown) ? shown.filter(time => typeof time === 'number') : [],
    ...(typeof installed === 'number' && { installed }),
  }
}

export const writeInstallRecord = (record: InstallRecord): boolean => writeJson(KEYS.install, record)

/** Whether it is time for a banner: the person knows the app by now, and has not just been asked. */
export function mayOffer({ visits, shown, installed }: InstallRecord, sectionDone: boolean, now: number) {
  const gap = GAPS_DAYS[shown.length]
  if (installed || gap === undefined || (visits < 2 && !sectionDone)) return false
  return !shown.length || now - shown.at(-1)! >= gap * DAY
}

/** Counts the browser session that begins with this page. */
export function countVisit(): void {
  try {
    if (sessionStorage.getItem(KEYS.visit)) return
    sessionStorage.setItem(KEYS.visit, '1')
  } catch {
    return
  }
  const record = readInstallRecord()
  writeInstallRecord({ ...record, visits: record.visits + 1 })
}
