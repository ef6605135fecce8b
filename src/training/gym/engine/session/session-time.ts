import { clamp, round, sum } from '../../../../lib/number.ts'
import { levelIndex } from '../../../engine/levels.ts'
import { bandOf } from '../age-profile.ts'
import { type GymRecord, goalOf } from '../progress-record.ts'
import type { LiftItem, SessionItem } from './items.ts'
import type { GymSession, LiftingSession } from './session.ts'

/** Minutes that a session should take. */
export function targetMinutes(record: GymRecord): number {
  const { minutes, days } = record.cfg
  const { maxMin } = bandOf(record)
  if (minutes) return Math.min(minutes, maxMin)
  const goal = goalOf(record)
  const usual = [55, 60, 70][levelIndex(record.level)]!
  const more = goal === 'strength' || goal === 'power' ? 10 : goal === 'health' ? -10 : 0
  return clamp(usual + more - (days >= 5 ? 5 : 0), 35, maxMin)
}

/** Seconds that an item takes with its rests, setting up and warm-up sets. */
export function itemSeconds(item: SessionItem & Partial<LiftItem>): number {
  if (item.unit === 'min') return (item.minutes ?? 0) * 60
  const oneSide = item.unit === 'sec' ? (item.dose ?? 0) : (item.repsTarget ?? 10) * (item.tpr ?? 3)
  // The first of a pair is followed by the walk to its partner, not by a rest.
  const rest = item.supersetLead ? 15 : item.rest
  return item.sets * (oneSide * (item.perSide ? 2 : 1) + rest) + 45 + 45 * (item.ramp?.length ?? 0)
}

const warmupSeconds = ({ unit, minutes = 0, dose, repsTarget }: SessionItem): number =>
  unit === 'min' ? minutes * 60 : (dose ?? (repsTarget ?? 10) * 3) + 10

/** Stretches are optional, so they count half. */
const stretchSeconds = ({ dose = 0, perSide }: SessionItem): number => (dose * (perSide ? 2 : 1) + 10) / 2

/** Minutes that a whole session takes. */
export function estMinutes(session: GymSession & Partial<Pick<LiftingSession, 'finisher'>>): number {
  const { warmup = [], items, finisher, cooldown = [] } = session
  const seconds = [
    ...warmup.map(warmupSeconds),
    ...items.map(itemSeconds),
    finisher ? finisher.minutes! * 60 + 60 : 0,
    ...cooldown.map(stretchSeconds),
  ]
  return round(sum(seconds) / 60)
}
