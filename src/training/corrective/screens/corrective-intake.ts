import { install, ops } from '../../../frame/ops.ts'
import { KEYS } from '../../../frame/stored-keys.ts'
import type { Json } from '../../../lib/record.ts'
import { ownRecord } from '../../../person/person-here.ts'
import { readableAnswers } from '../../engine/answers.ts'
import type { IntakeRules } from '../../frame/programme.ts'
import { bodyMeasures, type PersonalIntake } from '../../frame/record/personal-answers.ts'
import type { CorrectiveIntake } from '../engine/intake.ts'
import type { CorrectiveRecord } from '../engine/progress-record.ts'

declare module '../../../frame/ops.ts' {
  interface Ops {
    /** Another programme that the person trains with; sessions are shorter beside it. */
    cxOther(): 'gym' | 'tp' | null
  }
}

/** The answers that this person has given last. */
export const storedIntake = (): (CorrectiveIntake & Json) | null =>
  readableAnswers(ownRecord(KEYS.correctiveIntake))

/** What a first intake begins with: the other programmes have asked for some of it. */
function firstAnswers(): PersonalIntake & Json {
  const earlier = { ...ownRecord(KEYS.homeIntake) }
  for (const [name, answer] of Object.entries({ ...ownRecord(KEYS.gymIntake) }))
    if (answer !== null) earlier[name] = answer
  const { sex, filledBy, heightCm, weightKg } = earlier as PersonalIntake & Json
  return {
    sex: sex ?? null,
    filledBy: filledBy ?? null,
    heightCm: heightCm ?? bodyMeasures().heightCm ?? null,
    weightKg: weightKg ?? null,
    cats: [],
    severity: {},
    pain: {},
    catQ: {},
    health: {},
    daysPerWeek: 3,
    minutes: 'auto',
    micro: true,
    floor: null,
    equip: [],
    wrist: false,
    cog: true,
    otherProgram: ops.cxOther(),
  }
}

install({
  cxOther() {
    if (ops.gyProg()) return 'gym'
    return ops.tpProg() ? 'tp' : null
  },
})

export const INTAKE: IntakeRules<CorrectiveRecord> = {
  prefill: () => ops.progApplyProfile((storedIntake() as PersonalIntake | null) ?? firstAnswers()),
  event: 'training_corrective_intake',
  trim: answers => answers,

  carry: ['adj', 'cogAdj', 'cogOff', 'flags', 'mute'],
}
