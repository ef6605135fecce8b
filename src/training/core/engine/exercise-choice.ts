// Which exercises a person can do now, and how far up its ladder a family of movements goes for them.
import { clamp } from '../../../lib/number.ts'
import { onlyModerate } from '../../engine/moderate.ts'
import { type BodyKind, EX, type ExerciseId } from '../data/exercises.ts'
import { FAM, FAM_FALLBACK, FAMILIES, type FamilyKey } from '../data/families.ts'
import type { CircuitSlot } from '../data/levels.ts'
import { REGIONS, STRAINS } from '../data/regions.ts'
import type { AgeProfile } from './age-profile.ts'
import type { CoreRecord } from './progress-record.ts'

/** The first family whose ladder holds an exercise. */
export const famOf = (id: string): FamilyKey | null =>
  FAMILIES.find(fam => FAM[fam].rungs.includes(id as ExerciseId)) ?? null

export function allowed(id: string, record: CoreRecord, ap: AgeProfile): boolean {
  if (!Object.hasOwn(EX, id)) return false
  const { diff, impact, body = [] } = EX[id as ExerciseId]
  const { cfg, painFlags } = record
  const needs = (...kinds: BodyKind[]) => kinds.some(kind => body.includes(kind))
  const hurts = REGIONS.filter(region => painFlags[region] || cfg.pain.includes(region))
  const barred =
    // A doctor who agrees to training, in pregnancy or with a weak heart, does not agree to jumps.
    (impact === 'high' && (cfg.noJump || cfg.preg || ap.noImpact || onlyModerate(record))) ||
    (diff === 5 && ap.maxRung < 6) ||
    (diff >= 4 && ap.kid) ||
    (cfg.preg && needs('supine', 'prone', 'flexion', 'lightFlexion', 'hands')) ||
    (cfg.osteo && needs('flexion')) ||
    (cfg.floor === false && needs('supine', 'prone', 'floor')) ||
    hurts.some(region => STRAINS[region].some(strain => strain === id || needs(strain as BodyKind)))
  return !barred
}

/** The day and the person for whom exercises are chosen. */
export interface Chooser {
  record: CoreRecord
  ap: AgeProfile
  week: number
  eased: boolean
}

export interface RungPick {
  id: ExerciseId
  fam: FamilyKey
  rung: number
  /** How far the ladder was too short for what was wanted; it becomes more or less work time. */
  extra: number
  /** Rungs that had to be passed over on the way down. */
  stepDown: number
  /** The family that was asked for, when another one stepped in. */
  swapFrom?: FamilyKey
}

/** The hardest exercise that the person can do, up to the rung that is right for them. */
export function pickRung(
  slot: Pick<CircuitSlot, 'fam' | 'rung' | 'bump'>,
  who: Chooser,
  mayChange = true,
): RungPick | null {
  const { record, ap, week, eased } = who
  const { fam } = slot
  const { rungs } = FAM[fam]
  const bump = slot.bump && week >= slot.bump ? 1 : 0
  const wanted = slot.rung + bump + (Number(record.adj[fam]) || 0) - (eased ? 1 : 0)
  const start = clamp(wanted, 0, rungs.length - 1)

  for (let rung = start; rung >= 0; rung--)
    if (allowed(rungs[rung]!, record, ap))
      return { id: rungs[rung]!, fam, rung, extra: wanted - start, stepDown: start - rung }
  // A plank on the toes does not stand in for one on a sore knee.
  const above = fam === 'PLANK' ? -1 : rungs.findIndex(id => allowed(id, record, ap))
  if (above >= 0) return { id: rungs[above]!, fam, rung: above, extra: -1, stepDown: 0 }
  if (!mayChange) return null
  for (const other of FAM_FALLBACK[fam]) {
    const rung = Math.min(slot.rung, FAM[other].rungs.length - 1)
    const pick = pickRung({ fam: other, rung }, who, false)
    if (pick) return { ...pick, swapFrom: fam }
  }
  return null
}

/** The next exercise down the ladder that the person can do. */
export function easierOf(id: ExerciseId, record: CoreRecord, ap: AgeProfile): ExerciseId | null {
  const fam = famOf(id)
  if (!fam) return null
  const { rungs } = FAM[fam]
  for (let rung = rungs.indexOf(id) - 1; rung >= 0; rung--)
    if (allowed(rungs[rung]!, record, ap)) return rungs[rung]!
  return null
}
