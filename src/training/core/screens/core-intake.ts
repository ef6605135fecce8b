/*
 * Supplies the answers that the core intake opens with and turns finished answers into a progress
 * record. The last stored answers win; without them, firstAnswers gathers what the home and
 * corrective intakes have stored. Both ways lead through ops.progApplyProfile.
 */
import { ops } from '../../../frame/ops.ts'
import { KEYS } from '../../../frame/stored-keys.ts'
import { isRecord, type Json } from '../../../lib/record.ts'
import { ownRecord } from '../../../person/person-here.ts'
import { readableAnswers } from '../../engine/answers.ts'
import type { IntakeRules } from '../../frame/programme.ts'
import type { PersonalIntake } from '../../frame/record/personal-answers.ts'
import type { CoreIntake } from '../engine/intake.ts'
import { type CoreRecord, newProgress } from '../engine/progress-record.ts'

/** The answers that this person has given last. */
export const storedIntake = (): (CoreIntake & Json) | null => readableAnswers(ownRecord(KEYS.coreIntake))

const healthOf = (intake: Json): Json => (isRecord(intake.health) ? intake.health : {})

/** What a first intake begins with: the programmes at home and for posture have asked for some of it. */
function firstAnswers(): PersonalIntake & Json {
  const home = { ...ownRecord(KEYS.homeIntake) }
  const corrective = { ...ownRecord(KEYS.correctiveIntake) }
  // Home is spread last, so its value wins wherever both intakes have the key, even if it is null
  // there.
  const { sex, filledBy, heightCm, weightKg } = { ...corrective, ...home } as PersonalIntake & Json
  const said = { ...healthOf(corrective), ...healthOf(home) }
  // An answer of false is kept and a missing one is left out: { heart: false, chest: null }
  // becomes { heart: false }.
  const health = Object.fromEntries(
    ['heart', 'chest', 'dizzy'].filter(name => said[name] != null).map(name => [name, said[name]]),
  )
  // Any other stored value becomes null, so that question starts unanswered.
  const trained = home.trainingAge === '6m2y' || home.trainingAge === 'gt2y'
  return {
    sex: sex ?? null,
    filledBy: filledBy ?? null,
    heightCm: heightCm ?? null,
    weightKg: weightKg ?? null,
    trainingAge: trained ? home.trainingAge : null,
    activeDays: home.activeDays ?? null,
    fitnessSelf: home.fitnessSelf ?? null,
    plankSelf: null,
    goal: null,
    pain: [],
    noJumping: home.noJumping ?? false,
    floor: true,
    health,
    daysPerWeek: 4,
    minutes: 'auto',
    cog: true,
  }
}

export const INTAKE: IntakeRules<CoreRecord> = {
  prefill: () => ops.progApplyProfile((storedIntake() as PersonalIntake | null) ?? firstAnswers()),
  event: 'training_core_intake',
  // These two fields belong to the form and must not reach the stored answers.
  trim: ({ step: _, prefilled: __, ...answers }) => answers,
  // Without an old record the level is undefined, and newProgress has to choose one.
  begin: (intake, old, now) => newProgress(intake, now, old?.level),

  carry: ['adj', 'dose', 'cogAdj', 'painFlags', 'flags', 'mute'],

  settle(record) {
    record.fresh = false
  },
  place(record) {
    record.fresh = true
  },
}
