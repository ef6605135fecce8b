import { fitness, trainingAge } from '../../engine/answers.ts'
import {
  amount,
  between,
  type FieldReaders,
  fields,
  listOf,
  oneOf,
  orNone,
  someOf,
  tableOf,
  text,
} from '../../engine/readable.ts'
import { progressReaders } from '../../engine/readable-progress.ts'
import { GOALS } from '../data/goals.ts'
import { WEEK_PATTERN } from '../data/session-types.ts'
import type { HomeConfig } from './intake.ts'
import type { HomeRecord, SessionEntry, TestRecord } from './progress-record.ts'

/** How the stored record of the training at home is read. */

const session = fields<SessionEntry>({
  day: amount,
  load: orNone(amount),
  pain: value => listOf(text)(value) ?? [],
})
const test = fields<TestRecord>({})

export const READERS: FieldReaders<HomeRecord> = {
  ...progressReaders(session, test),
  cfg: fields<HomeConfig>({
    age: amount,
    days: oneOf(...Object.keys(WEEK_PATTERN).map(Number)),
    minutes: orNone(amount),
    goals: someOf(oneOf(...GOALS.map(({ key }) => key))),
    trainingAge,
    fit: fitness,
  }),
  excludedRegions: listOf(text),
  removedRegions: listOf(text),
  painStreak: tableOf(amount),
  cogOffset: between(-2, 2),
  doseFactor: amount,
  adjustFrom: amount,
}
