import { storageFailure } from '../../../frame/device/storage-notice.ts'
import { ops } from '../../../frame/ops.ts'
import { fieldCount, type Json } from '../../../lib/record.ts'
import { storeOwn } from '../../../person/own-records.ts'
import { personHere } from '../../../person/person-here.ts'
import type { ProgrammeRecord } from '../../engine/programme-engine.ts'
import { field, type Glue, goTo, keep, own } from '../glue.ts'
import type { Programme } from '../programme.ts'
import { replaceRecord } from './record.ts'

/** What somebody keeps in every programme who has trained before. */
const CARRIED = [
  'startedAt',
  'level',
  'levelStartedAt',
  'doneDays',
  'lastDoneDay',
  'lastSessionDate',
  'sessions',
  'tests',
  'unlockedNext',
  'archive',
  'cycle',
  'cycles',
] as const satisfies readonly (keyof ProgrammeRecord)[]

/** Whether there is anything to keep: a session, the first test, or a finished level. */
const hasTrained = (record: ProgrammeRecord | null): record is ProgrammeRecord =>
  !!record && (record.sessions?.length > 0 || !!record.tests?.d1 || fieldCount(record.archive) > 0)

/** The record after an intake. Answers and safety are the new ones; what this person has trained stays. */
function recordAfter(programme: Programme, intake: Json): ProgrammeRecord {
  const { engine, intake: rules } = programme
  const now = own(programme, 'Now')()
  const old = own(programme, 'Prog')()
  const record = rules.begin?.(intake, old, now) ?? engine.newProgress(intake, now)
  if (hasTrained(old)) {
    for (const name of [...CARRIED, ...rules.carry])
      if (old[name] !== undefined) Object.assign(record, { [name]: old[name] })
    rules.settle?.(record, old)
  } else rules.place?.(record, intake, now)
  return record
}

export const intakeGlue = (programme: Programme): Partial<Glue> => ({
  Prefill: () => programme.intake.prefill(),
  D: () => field(programme, 'Draft') ?? null,
  Birth: (part, value) => ops.progBirth(own(programme, 'D')()!, part, value),

  StartIntake() {
    if (!ops.requireParticipant(own(programme, 'StartIntake'))) return
    keep(programme, { Draft: own(programme, 'Prefill')() })
    goTo(programme, 'intake')
  },

  FinishIntake() {
    const { birthDraft: _, editBirth: __, ...answers } = { ...own(programme, 'D')() }
    const intake = programme.intake.trim(answers)
    const kept = storeOwn(programme.keys.intake, intake, personHere())
    if (!replaceRecord(programme, recordAfter(programme, intake)) || !kept) storageFailure()
    ops.progSaveProfile(answers)
    ops.dcSubmit(programme.intake.event, intake)
    goTo(programme, 'safety')
  },
})
