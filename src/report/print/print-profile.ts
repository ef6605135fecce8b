import { SportFitEngine } from '../../body/engine/sport-fit-engine.ts'
import { CogSportFit } from '../../cognitive/fit/engine/cog-sport-fit.ts'
import { FitnessEngine } from '../../fitness/engine/fitness-engine.ts'
import type { SectionKey } from '../../frame/sections.ts'
import { TESTS } from '../../interest/data/interest-questions.ts'
import { clamp, isNum } from '../../lib/number.ts'
import { PsychSportFit } from '../../psych/engine/psych-sport-fit.ts'
import { Phi } from '../../scoring/common-scale.ts'
import type { Signals } from '../../scoring/types.ts'
import type { Report } from '../collection.ts'
import type { RankedRow } from '../engine/report-builder.ts'
import type { SectionStatus } from '../engine/section-status.ts'
import { SMALLEST_REASON } from '../screens/ranked-row.ts'
import { RP_ORDER } from '../section-names.ts'

/** What the printed report draws of each section: measured items on one scale from 0 to 10. */
export interface ProfileRow {
  name: string
  v: number
}

/** Among people of the same age, 5 is the median; null for what was not measured. */
export const zTo10 = (z: unknown): number | null => (isNum(z) ? clamp(10 * Phi(z), 0, 10) : null)

const rowsOf = (entries: readonly (readonly [name: string | undefined, v: number | null])[]): ProfileRow[] =>
  entries.flatMap(([name, v]) => (name && v !== null ? [{ name, v }] : []))

const signalRows = (signals: Signals = {}, nameOf: (signal: string) => string | undefined): ProfileRow[] =>
  rowsOf(Object.entries(signals).map(([signal, z]) => [nameOf(signal), zTo10(z)]))

const BODY_NAMES: Readonly<Record<string, string | undefined>> = SportFitEngine.SIGNAL_LABELS
const ABILITIES: Readonly<Record<string, { name: string } | undefined>> = CogSportFit.SIGNALS_DEF
const TRAITS: Readonly<Record<string, string | undefined>> = PsychSportFit.SIGNALS_DEF

const ROWS: Record<SectionKey, (status: SectionStatus) => ProfileRow[]> = {
  interest: ({ answers = {} }) =>
    rowsOf(
      TESTS.map(({ id, name }) => {
        const answer = answers[id]
        return [name, isNum(answer) ? clamp(answer / 10, 0, 10) : null]
      }),
    ),
  body: ({ bodyZ }) => signalRows(bodyZ, signal => BODY_NAMES[signal]),
  cog: ({ z }) => signalRows(z, signal => ABILITIES[signal]?.name),
  psy: ({ z }) => signalRows(z, signal => TRAITS[signal]),
  fit: ({ comps = {} }) => rowsOf(FitnessEngine.COMPONENTS.map(({ id, fa }) => [fa, zTo10(comps[id]?.z)])),
}

export function profileRows(section: SectionKey, status: SectionStatus | undefined): ProfileRow[] | null {
  if (status?.state !== 'done') return null
  const rows = ROWS[section](status)
  return rows.length ? rows : null
}

const STRONG = 6.5
const SHOWN_STRENGTHS = 5

/** The highest rows of all sections. A high body-mass index is no strength. */
export function strengths(status: Report['status']): ProfileRow[] {
  const strong = RP_ORDER.flatMap(section => profileRows(section, status[section]) ?? [])
    .filter(({ name, v }) => v >= STRONG && !name.includes('BMI'))
    .sort((a, b) => b.v - a.v)
  const named = new Set<string>()
  return strong.filter(({ name }) => !named.has(name) && named.add(name)).slice(0, SHOWN_STRENGTHS)
}

/** The one reason that speaks most for a sport; '' when none says anything. */
export function mainReason({ parts }: RankedRow, done: readonly SectionKey[]): string {
  const drivers = done.flatMap(section => {
    const part = parts[section]
    return part?.evidence ? part.drivers : []
  })
  const reasons = drivers.filter(({ contrib, label }) => contrib > SMALLEST_REASON && label)
  return reasons.length
    ? reasons.reduce((best, next) => (next.contrib > best.contrib ? next : best)).label
    : ''
}
