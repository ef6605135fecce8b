import { answeredYes } from '../../engine/answers.ts'
import { REGION_KEYS, type Region } from '../../engine/regions.ts'
import type { AgeBand } from '../data/ages.ts'
import { bandForAge } from './age-profile.ts'
import { byName, type HomeIntake, legacyFa } from './intake.ts'

export interface Screening {
  status: 'ok' | 'amber' | 'red' | 'ineligible'
  reasons: string[]
  band: AgeBand | null
  needsGuardian?: boolean
  lowImpact?: boolean
  excludedRegions?: Region[]
}

const QUESTIONS = [
  { key: 'h_heart', fa: 'سابقه بیماری قلبی یا فشار خون بالا', red: true },
  { key: 'h_chest', fa: 'درد قفسه سینه', red: true },
  { key: 'h_faint', fa: 'سرگیجه یا بیهوشی', red: true },
  { key: 'h_doctor', fa: 'محدودیت فعالیت از سوی پزشک', red: true },
  { key: 'h_pregnant', fa: 'بارداری', red: true },
  { key: 'h_chronic', fa: 'بیماری مزمن تحت نظر پزشک' },
  { key: 'h_meds', fa: 'مصرف داروی منظم' },
]

const regionNamed = byName(Object.entries(REGION_KEYS))

export function evaluateSafety(intake?: HomeIntake | null): Screening {
  const said = legacyFa(intake ?? {})
  const band = bandForAge(said.age)
  if (!band)
    return {
      status: 'ineligible',
      reasons: ['این برنامه برای سنین ۷ سال به بالا طراحی شده است.'],
      band,
    }
  const { red, amber } = answeredYes(QUESTIONS, said)
  const reasons = red.length ? red : amber
  const injuries = said.injuries ?? []
  if (injuries.length) reasons.push(`آسیب یا درد اخیر: ${injuries.join('، ')}`)
  // Age alone calls for a doctor's advice only when nothing else does.
  if (band.advise_physician && !reasons.length) reasons.push('۶۵ سال و بالاتر')
  return {
    status: red.length ? 'red' : reasons.length ? 'amber' : 'ok',
    reasons,
    band,
    needsGuardian: band.needs_guardian,
    lowImpact: said.noJumping === true || band.force_low_impact,
    excludedRegions: injuries.map(name => regionNamed(name) ?? (name as Region)),
  }
}
