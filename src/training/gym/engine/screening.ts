import { answeredYes } from '../../engine/answers.ts'
import { REGION_FA, REGION_KEYS, type Region } from '../../engine/regions.ts'
import { HEALTH_Q } from '../data/health.ts'
import { ageBand } from './age-profile.ts'
import type { GymIntake } from './intake.ts'

export interface Screening {
  status: 'red' | 'amber' | 'green'
  /** The reasons that decide the status. */
  reasons: string[]
  red: string[]
  amber: string[]
  excludedRegions: Region[]
  /** What may already count as confirmed: a doctor's consent, a guardian's, and a coach at every session. */
  cleared: boolean
  guardianOk: boolean
  supervisedOk: boolean
}

const regionNamed = (name: string): Region[] => {
  const region = REGION_KEYS[name] ?? name
  return Object.hasOwn(REGION_FA, region) ? [region as Region] : []
}

export const regionNames = (regions: readonly Region[]): string =>
  regions.map(region => REGION_FA[region]).join('، ')

export function evaluateSafety(intake?: GymIntake | null): Screening {
  const { age, sex, injuries } = intake ?? {}
  const woman = Number(age) >= 18 && sex === 'girl'
  const { red, amber } = answeredYes(HEALTH_Q, intake, ({ showIf }) => !showIf || woman)
  const excludedRegions = (injuries ?? []).flatMap(regionNamed)
  if (excludedRegions.length) amber.push(`آسیب یا درد اخیر در ${regionNames(excludedRegions)}`)
  const band = ageBand(age)
  return {
    status: red.length ? 'red' : amber.length ? 'amber' : 'green',
    reasons: red.length ? red : amber,
    red,
    amber,
    excludedRegions,
    cleared: !red.length,
    guardianOk: !band?.needsGuardian,
    supervisedOk: band?.supervise !== 'required',
  }
}
