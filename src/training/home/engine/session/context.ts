import type { LevelKey } from '../../../engine/levels.ts'
import { levelOf } from '../../../engine/levels.ts'
import type { AgeBand } from '../../data/ages.ts'
import type { Phase } from '../../data/levels.ts'
import { type AgeProfile, ageProfile, bandById } from '../age-profile.ts'
import { phaseOf } from '../calendar.ts'
import type { HomeConfig } from '../intake.ts'
import { cfgOf, type HomeRecord, neverJumps } from '../progress-record.ts'

/** What every step of building a day's session knows about the person and the day. */
export interface SessionContext {
  day: number
  prog: HomeRecord
  level: LevelKey
  cfg: HomeConfig
  ap: AgeProfile
  band: AgeBand | null
  phase: Phase
  phaseId: Phase['id']
  /** A child who doesn't read fluently yet. */
  nonReader: boolean
  /** Picks the parameters of challenges. */
  seed: number
  noPlyo: boolean
}

export function baseCtx(day: number, prog: HomeRecord): SessionContext {
  const level = levelOf(prog)
  const cfg = cfgOf(prog)
  const ap = ageProfile(cfg.age, cfg.sex)
  const band = bandById(prog.bandId)
  const phase = phaseOf(day, level)
  return {
    day,
    prog,
    level,
    cfg,
    ap,
    band,
    phase,
    phaseId: phase.id,
    nonReader: !!band?.literacy_check && prog.literacy === false,
    seed: day,
    noPlyo: ap.plyo <= 0 || neverJumps(prog),
  }
}
