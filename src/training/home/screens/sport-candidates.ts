import { CogSportFit } from '../../../cognitive/fit/engine/cog-sport-fit.ts'
import type { SavedSportFit } from '../../../cognitive/session/cognitive-session.ts'
import { ops } from '../../../frame/ops.ts'
import { isRecord } from '../../../lib/record.ts'
import { rpBodyFit } from '../../../report/section-results.ts'
import { SPORTS } from '../../../scoring/sports.ts'
import { DATA } from '../data/content.ts'
import { type FocusSport, makeSportFocus } from '../engine/sport-focus.ts'
import { storedIntake } from './home-intake.ts'

/** Sports that the person's own results speak for, and what each of them asks for. */

export const { ACTIVITIES } = DATA.V2

type Sport = (typeof SPORTS)[number] | (typeof ACTIVITIES)[number]

export interface Candidate {
  sport: Sport
  /** Where it comes from, each once. */
  sources: string[]
}

export const sportById = (id: string): Sport | undefined =>
  SPORTS.find(sport => sport.id === id) ?? ACTIVITIES.find(activity => activity.id === id)

/** The saved result of the cognitive tests, unless an earlier engine made it. */
function cognitiveFit(): Partial<SavedSportFit> | null {
  const fit = ops.cogCurrent()?.sport_fit
  const holds = isRecord(fit) && fit.engine === CogSportFit.VERSION && fit.predictiveReady === true
  return holds ? (fit as Partial<SavedSportFit>) : null
}

type Ids = readonly (string | null | undefined)[]
const best = (list: readonly { id: string }[] | undefined): Ids =>
  (list ?? []).slice(0, 3).map(({ id }) => id)

/** In the order in which equal candidates stand. */
const SOURCES: readonly [label: string, ids: () => Ids][] = [
  [
    'هوش حرکتی',
    () =>
      ops
        .getHistory()
        .slice(0, 3)
        .map(({ sportId }) => sportId),
  ],
  ['پیکرسنجی', () => (ops.taComputeResults() ? best(rpBodyFit()?.top) : [])],
  ['توانایی شناختی', () => best(cognitiveFit()?.top)],
  [
    'کارنامه جامع',
    () => {
      const report = ops.rpBuild()
      return report.ready ? best(report.top) : []
    },
  ],
  ['رشته فعلی', () => [storedIntake()?.currentSport]],
]

/** A source that fails names nothing; the others still count. */
function idsOf(read: () => Ids): Ids {
  try {
    return read()
  } catch (error) {
    console.error(error)
    return []
  }
}

export function sportCandidates(): Candidate[] {
  const found = new Map<string, Candidate>()
  for (const [label, read] of SOURCES)
    for (const id of idsOf(read)) {
      const sport = id && sportById(id)
      if (!sport) continue
      const { sources } = found.get(sport.id) ?? found.set(sport.id, { sport, sources: [] }).get(sport.id)!
      if (!sources.includes(label)) sources.push(label)
    }
  return [...found.values()].sort((a, b) => b.sources.length - a.sources.length)
}

/** What training for a sport means for this person; null for an id that names none. */
export function focusOf(id: string): FocusSport | null {
  const sport = sportById(id)
  const cells = (CogSportFit.CELLS as Record<string, Parameters<typeof makeSportFocus>[1]>)[id]
  return sport ? makeSportFocus(sport, cells, cognitiveFit()?.strengths) : null
}
