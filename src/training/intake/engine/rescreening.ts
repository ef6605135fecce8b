// Brings a programme that is running in line with the health card, whichever intake the card was changed in.
import { isRecord } from '../../../lib/record.ts'
import type { ProgrammeEngine, ProgrammeRecord } from '../../engine/programme-engine.ts'
import type { IntakeDraft } from './draft.ts'

type Fields = Record<string, unknown>
type Engine = Pick<ProgrammeEngine, 'evaluateSafety' | 'newProgress'>

const same = (a: unknown, b: unknown): boolean => JSON.stringify(a) === JSON.stringify(b)

/** A list that may hold more than the answers have put there: only their part of it changes. */
const relisted = (now: unknown, before: unknown[], after: unknown[]): unknown[] => {
  const others = (Array.isArray(now) ? now : []).filter(entry => !before.includes(entry))
  return [...after, ...others.filter(entry => !after.includes(entry))]
}

/** Carries over what the new answers make of a part of the record, and leaves everything else in it alone. */
function carry(into: object, before: object, after: object, names = Object.keys(after)): void {
  const [now, was, is] = [into, before, after] as [Fields, Fields, Fields]
  for (const name of names.filter(name => !same(was[name], is[name]))) {
    const [old, fresh] = [was[name], is[name]]
    now[name] = Array.isArray(old) && Array.isArray(fresh) ? relisted(now[name], old, fresh) : fresh
  }
}

/** Why a doctor has to agree. Painful places alone are no reason. */
function doctorReasons(engine: Engine, intake: IntakeDraft): string[] {
  const { status, reasons } = engine.evaluateSafety({ ...intake, injuries: [] })
  return status === 'red' ? reasons : []
}

/**
 * Changes the record in place and tells whether anything has changed. `intake` are the answers that it was made from,
 * `health` those that the card gives now. A doctor who agreed has agreed to what was ticked then: more closes the
 * programme again, until that was a slip; and when nothing is left it is as open as for anybody else.
 */
export function rescreen(
  engine: Engine,
  record: ProgrammeRecord,
  intake: IntakeDraft,
  health: Partial<IntakeDraft>,
  now: string,
): boolean {
  const text = JSON.stringify(record)
  const updated = { ...intake, ...health }
  const before = engine.newProgress(intake, now)
  const after = engine.newProgress(updated, now)
  const { safety, stopped } = record
  const wasRed = safety.status === 'red'
  const known = (reason: string) =>
    (wasRed && safety.reasons.includes(reason)) || !!safety.agreed?.includes(reason)
  const reasons = doctorReasons(engine, updated)
  // Earlier records tell the questions, not what was ticked.
  const asked = intake.ticked ? [] : doctorReasons(engine, { ...updated, ticked: {} })
  const more = !reasons.every(known) && !(asked.length > 0 && asked.every(known))
  const agreed = wasRed ? safety.reasons : []

  carry(record, before, after, ['excludedRegions'])
  carry(record.cfg, before.cfg, after.cfg)
  carry(safety, before.safety, after.safety, ['urgent', 'refer', 'flags'])
  Object.assign(safety, { status: after.safety.status, reasons: after.safety.reasons })
  if (more) {
    if (safety.cleared) safety.agreed = agreed
    safety.cleared = false
  } else if (!stopped && !safety.cleared) {
    const asBefore = safety.agreed && reasons.every(reason => safety.agreed!.includes(reason))
    if (asBefore) safety.cleared = true
    else if (wasRed && !reasons.length) safety.cleared = after.safety.cleared
  }
  if (safety.cleared || stopped) delete safety.agreed
  return JSON.stringify(record) !== text
}

/** The answers that a record was made from; without them, the person that it was made for. */
export const answersBehind = (record: ProgrammeRecord, stored: unknown): IntakeDraft =>
  (isRecord(stored) ? stored : { ...record.cfg }) as unknown as IntakeDraft
