import type { ProgrammeRecord } from './programme-engine.ts'

/** The person feels unwell. What a doctor or a guardian has confirmed stays as it is. */
export function stop<R extends Pick<ProgrammeRecord, 'stopped'>>(record: R): R {
  record.stopped = true
  return record
}

/** The same, but the programme stays closed until a doctor agrees. */
export function stopUntilCleared<R extends Pick<ProgrammeRecord, 'stopped' | 'safety'>>(record: R): R {
  record.safety.cleared = false
  return stop(record)
}
