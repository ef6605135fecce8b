import './section-colours.css'
import { install, ops } from '../frame/ops.ts'
import { SECTIONS, type SectionKey } from '../frame/sections.ts'
import { state } from '../frame/state.ts'
import { isNum, persianDigits, round } from '../lib/number.ts'
import type { MascotKey } from '../look/mascot/mascot.ts'
import { sharesResults } from '../person/birth/corrected-birth.ts'
import type { PersonDifference, ReportAssessmentContext } from '../person/person.ts'
import { personHere } from '../person/person-here.ts'
import { leadsToSports } from '../person/sections/next-section.ts'
import { type ReportPart, TalentReport } from './engine/report-builder.ts'
import type { SectionStatuses } from './engine/section-status.ts'

/** How the report names, colours and counts the five sections, wherever it shows them. */

export const RP_ORDER = SECTIONS
export const RP_N = SECTIONS.length
export const RP_TITLE: Readonly<Record<SectionKey, string>> = window.ZELU.sections
export const RP_SHORT = TalentReport.MODULE_SHORT
export const RP_COLORS: Readonly<Record<SectionKey, string>> = {
  interest: '#FF6B5B',
  body: '#2F7BF5',
  cog: '#8B5CF6',
  psy: '#12B39A',
  fit: '#F59E0B',
}

/** A finished test counts, whether or not it could rank sports. */
export const rpRecorded = (status: SectionStatuses, section: SectionKey): boolean =>
  ['done', 'recorded'].includes(status[section].state)

export const rpRecCount = (status: SectionStatuses): number =>
  RP_ORDER.filter(section => rpRecorded(status, section)).length

/** Which pieces of the puzzle are in colour. */
export const recordedSections = (status: SectionStatuses): Partial<Record<SectionKey, boolean>> =>
  Object.fromEntries(RP_ORDER.map(section => [section, rpRecorded(status, section)]))

/** What the person can still add to the report. */
export const rpMissing = (status: SectionStatuses): SectionKey[] =>
  RP_ORDER.filter(section => !rpRecorded(status, section) && leadsToSports(section))

/** Without evidence these two stand at the person's own mean, which is a value worth showing. */
const hasNeutral = (section: SectionKey) => section === 'cog' || section === 'psy'

export const rpFull = (section: SectionKey, part: ReportPart): boolean => part.evidence || hasNeutral(section)

export const rpPct = (value: number): string => persianDigits(round(value))
export const percent = (value: number): string => `${rpPct(value)}٪`

const rpNoEvTxt = (section: SectionKey, part: ReportPart): string =>
  hasNeutral(section) && isNum(part.used) ? percent(part.used) : 'بدون شواهد'

/** What a section says about a sport. */
export const partValue = (section: SectionKey, part: ReportPart): string =>
  part.evidence ? percent(part.pct!) : rpNoEvTxt(section, part)

/** A weight as a percentage: ۵۰, ۳۳٫۳. */
export const rpNorm = (weight: number): string => ops.faNum(round(100 * weight, 1))

/** What a percentage of fit means, wherever one is shown for the first time. */
export const PERCENT_MEANING =
  'درصد تناسب نشان می‌دهد نیمرخ فرد تا چه اندازه بیش از میانگین همسالان با نیاز آن رشته همخوان است.'

export const SEX_FA: Readonly<Record<string, string>> = { boy: 'پسر', girl: 'دختر' }

/** Age and sex of the person of the report, in words. */
export const whoOf = ({ ageYears, person }: ReportAssessmentContext) => ({
  age: isNum(ageYears) ? `${persianDigits(Math.floor(ageYears))} سال` : '',
  sex: SEX_FA[person.sex ?? ''],
})

export function rpWhoLine(context: ReportAssessmentContext): string {
  const { age, sex } = whoOf(context)
  return [age, sex, ops.safeDate()].filter(Boolean).join(' • ')
}

export const rpMascotKey = (): MascotKey => ops.taGender() ?? 'both'

/** The name, when the report is about the person of the profile. */
export const reportName = ({ person }: ReportAssessmentContext): string =>
  sharesResults(personHere(), person) ? state.profile.name : ''

/** What tells two persons apart. */
export const differenceText = ({ birth, sex }: Partial<PersonDifference>): string =>
  birth && sex ? 'تاریخ تولد و جنسیت' : sex ? 'جنسیت' : 'تاریخ تولد'

declare module '../frame/ops.ts' {
  interface Ops {
    rpWhoLine: typeof rpWhoLine
    rpMascotKey: typeof rpMascotKey
  }
}

install({ rpWhoLine, rpMascotKey })
