import { ops } from '../../../frame/ops.ts'
import { KEYS } from '../../../frame/stored-keys.ts'
import { isRecord, type Json } from '../../../lib/record.ts'
import { ownRecord } from '../../../person/person-here.ts'
import { SPORTS } from '../../../scoring/sports.ts'
import { readableAnswers } from '../../engine/answers.ts'
import { levelOf } from '../../engine/levels.ts'
import { REGION_KEYS } from '../../engine/regions.ts'
import type { IntakeRules } from '../../frame/programme.ts'
import { bodyMeasures, type PersonalIntake } from '../../frame/record/personal-answers.ts'
import { bandOf } from '../engine/age-profile.ts'
import type { GymIntake } from '../engine/intake.ts'
import { levelAllowed, placeLevel, recommendLevel } from '../engine/placement.ts'
import type { GymRecord } from '../engine/progress-record.ts'
import { sportChoice } from '../engine/sport-focus.ts'

/** The answers that this person has given last. */
export const storedIntake = (): (GymIntake & Json) | null => readableAnswers(ownRecord(KEYS.gymIntake))

const sportOf = (id: unknown) => SPORTS.find(sport => sport.id === id) ?? null

/** What a first intake begins with: much of it was asked for the training at home. */
function firstAnswers(): PersonalIntake & Json {
  const home = ownRecord(KEYS.homeIntake) ?? {}
  const { injuries } = home
  return {
    sex: (home.sex as PersonalIntake['sex']) ?? ops.profSex(),
    filledBy: home.filledBy ?? null,
    heightCm: (home.heightCm as number) ?? bodyMeasures().heightCm ?? null,
    weightKg: (home.weightKg as number) ?? null,
    waistCm: null,
    trainingAge: home.trainingAge ?? null,
    recentTraining: null,
    liftSkill: null,
    fitnessSelf: home.fitnessSelf ?? null,
    currentSport: '',
    trainMode: null,
    sportHint: sportOf(home.currentSport)?.id ?? '',
    health: isRecord(home.health) ? { ...home.health } : {},
    injuries: Array.isArray(injuries)
      ? injuries.filter(name => Object.hasOwn(REGION_KEYS, String(name)))
      : [],
    goals: [],
    daysPerWeek: 3,
    minutes: 'auto',
    access: null,
    coach: null,
    noJumping: home.noJumping ?? null,
  }
}

export const INTAKE: IntakeRules<GymRecord> = {
  prefill() {
    const stored = storedIntake()
    const mode = stored && (stored.trainMode ?? (stored.currentSport ? 'sport' : null))
    return ops.progApplyProfile(
      stored ? ({ ...stored, trainMode: mode } as unknown as PersonalIntake) : firstAnswers(),
    )
  },

  event: 'training_gym_intake',

  trim({ sportHint: _, step: __, ...answers }) {
    const currentSport = answers.trainMode === 'sport' ? answers.currentSport : ''
    return { ...answers, currentSport, sport: sportChoice(sportOf(currentSport)) }
  },

  carry: ['placedAt', 'ex', 'swaps', 'flags', 'removedRegions', 'mute', 'gapHandledFor'],

  settle(record, old) {
    record.excludedRegions = [...new Set([...record.excludedRegions, ...old.excludedRegions])]
    if (!levelAllowed(record, levelOf(record))) record.level = bandOf(record).levelCap
    record.cfg.trainMode = record.cfg.sport ? 'sport' : 'general'
  },

  place(record, intake, now) {
    const { level } = recommendLevel(intake)
    if (level !== 'beginner') placeLevel(record, level, now)
    record.cfg.trainMode = record.cfg.sport ? 'sport' : 'general'
  },
}
