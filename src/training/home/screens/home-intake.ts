import { ops } from '../../../frame/ops.ts'
import { KEYS } from '../../../frame/stored-keys.ts'
import type { Json } from '../../../lib/record.ts'
import { readJson } from '../../../lib/store.ts'
import { ageFromIso } from '../../../person/birth.ts'
import type { PersonalIntake } from '../../../person/programme-person.ts'
import type { IntakeRules } from '../../frame/programme.ts'
import { madeForAnother } from '../../frame/record/made-for.ts'
import type { HomeIntake } from '../engine/intake.ts'
import { placeLevel, recommendLevel } from '../engine/placement.ts'
import type { HomeRecord } from '../engine/progress-record.ts'

/** The answers as they were stored last. */
export const storedIntake = (): (HomeIntake & Json) | null => readJson(KEYS.homeIntake)

/** What a first intake begins with: what the body assessment knows, as far as it was made with the same person. */
function firstAnswers(): PersonalIntake & Json {
  const body = ops.taLoad()
  return {
    age: ageFromIso(body.birth?.iso)?.years ?? null,
    sex: body.sex || null,
    filledBy: null,
    literacy: null,
    heightCm: body.height?.cm ?? null,
    weightKg: body.weightKg ?? null,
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
    return ops.progApplyProfile(
      stored && !madeForAnother(stored) ? ({ ...DEFAULTS, ...stored } as PersonalIntake) : firstAnswers(),
    )
  },

  event: 'training_bodyweight_intake',
  trim: answers => answers,

  carry: [
    'level',
    'archive',
    'sportFocus',
    'unlockedNext',
    'unlockedIntermediate',
    'levelStartedAt',
    'placedFrom',
    'placedAt',
    'voice',
    'aerobic',
    'sessions',
    'tests',
    'doneDays',
    'lastDoneDay',
    'lastSessionDate',
    'gapHandledFor',
    'cogOffset',
    'doseFactor',
    'removedRegions',
    'painStreak',
    'adjustFrom',
    'formChecklist',
    'cycle',
    'cycles',
  ],

  settle(record, old) {
    record.excludedRegions = [...new Set([...record.excludedRegions, ...old.excludedRegions])]
  },

  place(record, intake, now) {
    const { level } = recommendLevel(intake)
    if (level !== 'beginner') placeLevel(record, level, now)
  },
}
