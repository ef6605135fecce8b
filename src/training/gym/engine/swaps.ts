import { weekOf } from '../../engine/calendar.ts'
import type { ExerciseId } from '../data/cues.ts'
import { isExercise } from '../data/exercises.ts'
import { prescribe } from './dosing.ts'
import type { GymRecord } from './progress-record.ts'
import type { LiftItem } from './session/items.ts'

/** Another exercise in the place of an item, for this session only. */
export function swapItem(record: GymRecord, item: LiftItem, newId: ExerciseId, day?: number): LiftItem {
  if (day) record._week = weekOf(day)
  const { sets, superset, supersetLead, order, priority, tag, swappedFrom = item.exercise } = item
  const place = { sets, superset, supersetLead, order, priority, tag, swappedFrom }
  const kept = Object.entries(place).filter(([, value]) => value !== undefined)
  return { ...prescribe(newId, item.role, record, item.dup ?? 'M'), ...Object.fromEntries(kept) }
}

/** From now on `to` comes in the place of `from`; without a known exercise `from` comes back. */
export function setSwap(record: GymRecord, from: ExerciseId, to?: ExerciseId | null): GymRecord {
  if (isExercise(from) && isExercise(to)) record.swaps[from] = to
  else delete record.swaps[from]
  return record
}
