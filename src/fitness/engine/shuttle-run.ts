import { isNum, round } from '../../lib/number.ts'

/**
 * The 20 m shuttle run: the pace that the beeps give, and what a number of laps is worth on it. The schedule
 * is generated, not copied from a published audio track.
 */

const COURSE = 20
/** The last stage with a pace of its own when the run has no end. */
const FINAL_STAGE = 25
const STAGES = 21

/** The end of one lap; `lap` counts over the whole run, `t` is in seconds from the start signal. */
export interface BeepCue {
  stage: number
  lap: number
  t: number
}

// Stages 2 and 14 last exactly 7.5 and 12.5 laps: another order of operations could tip their rounding.
const lapTime = (stage: number): number => COURSE / ((8.5 + 0.5 * (stage - 1)) / 3.6)

/** One cue a lap, in time order; without a number of stages it goes on as long as the caller asks. */
export function* beepCues(maxStages?: number): Generator<BeepCue, void, undefined> {
  let t = 0
  let lap = 0
  for (let block = 1; !maxStages || block <= maxStages; block++) {
    const stage = maxStages ? block : Math.min(block, FINAL_STAGE)
    const seconds = lapTime(stage)
    const laps = round(60 / seconds)
    for (let i = 0; i < laps; i++) {
      t += seconds
      lap++
      yield { stage, lap, t: round(t, 2) }
    }
  }
}

export const beepSchedule = (maxStages?: number): BeepCue[] => [...beepCues(maxStages || STAGES)]

const SCHEDULE = beepSchedule(FINAL_STAGE)

/** Completed laps as completed stages, a stage being one minute of running. */
export function lapsToStages(laps: unknown): number {
  const count = isNum(laps) ? round(laps) : 0
  if (count < 1) return 0
  const beyond = Math.max(0, count - SCHEDULE.length)
  const { t } = SCHEDULE[count - beyond - 1]!
  return round(t / 60 + beyond * (lapTime(FINAL_STAGE) / 60), 2)
}
