import { ops } from '../../../frame/ops.ts'
import { state } from '../../../frame/state.ts'
import type { ProgrammeBirth } from '../../../person/programme-person.ts'
import { CoreEngine } from '../../core/engine/core-engine.ts'
import { CorrectiveEngine } from '../../corrective/engine/corrective-engine.ts'
import type { ProgrammeRecord } from '../../engine/programme-engine.ts'
import { GymEngine } from '../../gym/engine/gym-engine.ts'
import { TPEngine } from '../../home/engine/tp-engine.ts'
import type { ProgrammeKey } from '../data/programmes.ts'
import type { IntakeDraft } from '../engine/draft.ts'

export const birthHandler = (key: ProgrammeKey): ProgrammeBirth => `${key}Birth`

type Operation = (...args: unknown[]) => unknown

/** An operation of a programme by the end of its name: every programme has its own. */
const own = (key: ProgrammeKey, name: string): Operation =>
  (ops as unknown as Record<string, Operation>)[key + name]!

export const draftOf = (key: ProgrammeKey): IntakeDraft | null =>
  (state as unknown as Record<string, IntakeDraft | null>)[`${key}Draft`] ?? null

/** Stores the intake, makes the record of the programme and opens its safety page. */
export const finishIntake = (key: ProgrammeKey): void => void own(key, 'FinishIntake')()

const ENGINES = { tp: TPEngine, gy: GymEngine, cx: CorrectiveEngine, ab: CoreEngine }

/** Leaves the intake for the screen where the person stands in the programme. */
export function leaveIntake(key: ProgrammeKey): void {
  const record = own(key, 'Prog')() as ProgrammeRecord | null
  const { isLocked } = ENGINES[key] as { isLocked(record: ProgrammeRecord): boolean }
  const screen = !record ? 'welcome' : record.stopped ? 'stop' : isLocked(record) ? 'safety' : 'home'
  own(key, 'Go')(`${key}-${screen}`)
}
