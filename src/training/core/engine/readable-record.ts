import { amount, type FieldReaders, fields, keyOf, listOf, tableOf, text } from '../../engine/readable.ts'
import { progressReaders } from '../../engine/readable-progress.ts'
import { PAIN_REGIONS } from '../data/regions.ts'
import type { CoreConfig } from './intake.ts'
import type { CoreRecord, SessionEntry, TestRecord } from './progress-record.ts'

/** How the stored record of the core programme is read. */

const session = fields<SessionEntry>({ day: amount })
const test = fields<TestRecord>({
  vals: value => tableOf(amount)(value) ?? {},
  variants: value => tableOf(text)(value) ?? {},
})

export const READERS: FieldReaders<CoreRecord> = {
  ...progressReaders(session, test),
  cfg: fields<CoreConfig>({ age: amount, pain: listOf(keyOf(PAIN_REGIONS)) }),
  adj: tableOf(amount),
  dose: amount,
  cogAdj: amount,
  painFlags: tableOf(amount),
}
