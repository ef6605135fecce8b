import {
  amount,
  between,
  type FieldReaders,
  fields,
  keyOf,
  listOf,
  someOf,
  tableOf,
  text,
} from '../../engine/readable.ts'
import { progressReaders } from '../../engine/readable-progress.ts'
import { CATS } from '../data/problems.ts'
import type { CorrectiveConfig } from './intake.ts'
import type { CorrectiveRecord, SessionEntry, TestRecord } from './progress-record.ts'

/** How the stored record of the corrective exercises is read. */

const session = fields<SessionEntry>({ day: amount })
const test = fields<TestRecord>({ vals: value => tableOf(amount)(value) ?? {} })

export const READERS: FieldReaders<CorrectiveRecord> = {
  ...progressReaders(session, test),
  cfg: fields<CorrectiveConfig>({
    age: amount,
    cats: someOf(keyOf(CATS)),
    days: between(2, 6),
    minutes: amount,
    equip: listOf(text),
    injuries: listOf(text),
    severity: tableOf(text),
    pain: tableOf(amount),
  }),
  adj: tableOf(amount),
  cogAdj: amount,
}
