// What the stored records of all programmes have in common.
import { isRecord, type Json } from '../../lib/record.ts'
import type { ProgrammeRecord } from './programme-engine.ts'
import {
  between,
  type FieldReaders,
  fields,
  listOf,
  oneOf,
  orNone,
  type Reader,
  tableOf,
  text,
} from './readable.ts'
import { wholeRecord } from './whole-record.ts'

const DONE_DAYS = tableOf(oneOf('done', 'skipped'))
const DAY = between(0, 30)
const yesOrNo = oneOf(true, false)

/** The days and levels of a programme, by how it stores one session and one test day. */
export function progressReaders(session: Reader, test: Reader): FieldReaders<ProgrammeRecord> {
  const tests: Reader = value => fields({ d1: orNone(test), d30: orNone(test) })(value) ?? {}
  const days = { tests, doneDays: (value: unknown) => DONE_DAYS(value) ?? {}, lastDoneDay: DAY }
  const finished = fields(days)
  return {
    ...days,
    cycle: between(1, 1000),
    sessions: listOf(session),
    archive: tableOf(finished),
    cycles: listOf(finished),
    // Only a plain yes opens a programme.
    safety: fields({
      status: oneOf('ok', 'green', 'amber', 'red', 'ineligible'),
      reasons: listOf(text),
      refer: listOf(text),
      cleared: yesOrNo,
      guardianOk: yesOrNo,
      supervisedOk: yesOrNo,
    }),
    lastSessionDate: orNone(text),
  }
}

/**
 * A stored value as the progress of somebody; null for anything that is none. `fresh` is a new record of the same
 * person: what is missing or cannot be read comes from it. Only with the answers that it was made from may that be the
 * configuration or the result of the health questions.
 */
export function readProgress<R extends ProgrammeRecord>(
  found: Json,
  readers: FieldReaders<R>,
  fresh: R,
  answered: boolean,
): R | null {
  const there = [found.cfg, found.safety].filter(isRecord).length
  if (there < (answered ? 1 : 2)) return null
  const record = fields(readers)(found)!
  // The calendar tells how far somebody is, even when the count is lost.
  record.lastDoneDay ??= Math.max(0, ...Object.keys(record.doneDays as object).map(day => Number(day) || 0))
  return wholeRecord(record, fresh)
}
