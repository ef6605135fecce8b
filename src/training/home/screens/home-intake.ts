import { ops } from '../../../frame/ops.ts'
import { KEYS } from '../../../frame/stored-keys.ts'
import type { Json } from '../../../lib/record.ts'
import { ownRecord } from '../../../person/person-here.ts'
import { readableAnswers } from '../../engine/answers.ts'
import type { IntakeRules } from '../../frame/programme.ts'
import { bodyMeasures, type PersonalIntake } from '../../frame/record/personal-answers.ts'
import type { HomeIntake } from '../engine/intake.ts'
import { placeLevel, recommendLevel } from '../engine/placement.ts'
import type { HomeRecord } from '../engine/progress-record.ts'

/** The answers that this person has given last. */
export const storedIntake = (): (HomeIntake & Json) | null => readableAnswers(ownRecord(KEYS.homeIntake))

/** What a first intake begins with. */
function firstAnswers(): PersonalIntake & Json {
  return {
    ...bodyMeasures(),
    filledBy: null,
    literacy: null,
    domHand: null,
    domFoot: null,
    currentSport: '',
    sportYears: 0,
    sessionsWeek: 0,
    activeDays: null,
    trainingAge: null,
    fitnessSelf: null,
    health: {},
    injuries: [],
    goals: [],
    daysPerWeek: 3,
    minutes: 'auto',
    noJumping: null,
    space: null,
  }
}

/** For answers of earlier intakes, which did not ask for these. */
const DEFAULTS = { daysPerWeek: 3, minutes: 'auto', trainingAge: null, fitnessSelf: null }

export const INTAKE: IntakeRules<HomeRecord> = {
  prefill() {
    const stored = storedIntake()
    return ops.progApplyProfile(stored ? ({ ...DEFAULTS, ...stored } as PersonalIntake) : firstAnswers())
  },

  event: 'training_bodyweight_intake',
  trim: answers => answers,

  carry: [
    'sportFocus',
    'unlockedIntermediate',
    'placedFrom',
    'placedAt',
    'voice',
    'aerobic',
    'gapHandledFor',
    'cogOffset',
    'doseFactor',
    'removedRegions',
    'painStreak',
    'adjustFrom',
    'formChecklist',
  ],

  settle(record, old) {
    record.excludedRegions = [...new Set([...record.excludedRegions, ...old.excludedRegions])]
  },

  place(record, intake, now) {
    const { level } = recommendLevel(intake)
    if (level !== 'beginner') placeLevel(record, level, now)
  },
}
