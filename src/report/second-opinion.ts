import { recordOfNow } from '../body/body-record.ts'
import { SportFitEngine } from '../body/engine/sport-fit-engine.ts'
import { CogSportFit } from '../cognitive/fit/engine/cog-sport-fit.ts'
import { install, ops } from '../frame/ops.ts'
import { PsychSportFit } from '../psych/engine/psych-sport-fit.ts'
import { SPORTS } from '../scoring/sports.ts'
import { type PooledResult, TalentFit } from './engine/pooled-ranking.ts'

/** The pooled ranking of the stored results, to hold against the comprehensive report. No screen shows it. */

const ENGINES = { body: SportFitEngine, cog: CogSportFit, psy: PsychSportFit }

declare module '../frame/ops.ts' {
  interface Ops {
    /** Null without any result of the body, cognitive and psychological sections. */
    taIntegrated(): PooledResult | null
  }
}

install({
  taIntegrated() {
    const heightCm = recordOfNow().height?.cm
    const body = heightCm
      ? { rows: ops.taComputeResults()?.rows ?? [], heightCm, opts: ops.taFitOpts() }
      : null
    const cog = ops.taCogFit()
    const psy = ops.taPsyFit()
    if (!body && !cog && !psy) return null
    const input = { body, cogZ: cog?.z, cogLambda: cog?.lambda, psyZ: psy?.z }
    return TalentFit.combine(ENGINES, input, SPORTS)
  },
})
