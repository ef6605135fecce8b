import {
  amount,
  type FieldReaders,
  fields,
  keyOf,
  listOf,
  oneOf,
  orNone,
  type Reader,
  someOf,
  tableOf,
  text,
} from '../../engine/readable.ts'
import { progressReaders } from '../../engine/readable-progress.ts'
import { ACCESS } from '../data/equipment.ts'
import { GOALS } from '../data/goals.ts'
import type { GymConfig } from './intake.ts'
import type {
  AdaptationFlags,
  GymRecord,
  LoadState,
  SessionEntry,
  SetLog,
  TestRecord,
} from './progress-record.ts'
import { type SportChoice, sportChoice } from './sport-focus.ts'

/** How the stored record of the gym is read. */

const set = { kg: orNone(amount), reps: orNone(amount), rir: orNone(amount) }
const session = fields<SessionEntry>({ day: amount, pain: listOf(text) })
const lift = fields<SetLog & { e1rm: number }>({ ...set, e1rm: amount })
const test = fields<TestRecord>({ lifts: value => tableOf(lift)(value) ?? {}, bodyKg: orNone(amount) })

/** A sport that was stored without its abilities still has its name. */
const sport: Reader = value => {
  const found = fields<SportChoice>({
    id: text,
    name: text,
    family: text,
    core: listOf(text),
    inv: listOf(text),
  })(value)
  return found?.id && found.name ? sportChoice(found as unknown as SportChoice) : undefined
}

export const READERS: FieldReaders<GymRecord> = {
  ...progressReaders(session, test),
  cfg: fields<GymConfig>({
    age: amount,
    days: oneOf(2, 3, 4, 5, 6),
    minutes: orNone(amount),
    goals: someOf(oneOf(...GOALS.map(({ key }) => key))),
    access: keyOf(ACCESS),
    bodyKg: orNone(amount),
    sport: orNone(sport),
  }),
  excludedRegions: listOf(text),
  removedRegions: listOf(text),
  ex: tableOf(
    fields<LoadState>({
      e1rm: amount,
      lastKg: orNone(amount),
      lastReps: orNone(amount),
      lastRir: orNone(amount),
      addKg: amount,
      hist: value => listOf(fields<SetLog>(set))(value) ?? [],
    }),
  ),
  flags: fields<AdaptationFlags>({
    deload: amount,
    boost: amount,
    easyStreak: amount,
    hardStreak: amount,
    painRegions: tableOf(amount),
    avoid: tableOf(amount),
    holdLoad: tableOf(amount),
  }),
}
