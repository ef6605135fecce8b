import { AEROBIC } from './aerobic.ts'
import { AGE_ANCHORS, AGE_BANDS, AGE_GROUPS, AGE_NOTES, PHV } from './ages.ts'
import { CH, DOMAIN_FA } from './challenges.ts'
import { EX } from './exercises.ts'
import { GOAL_PROFILE, GOALS, SEC_GOAL } from './goals.ts'
import {
  COMPETENCY,
  COMPETENCY_TEEN_ADULT,
  FIT_MUL,
  FORM_CHECK,
  PRETEST,
  SERIAL,
  TESTS,
  TRAIN_AGE,
} from './level-tests.ts'
import { LEVELS, WARMUP_OLDER } from './levels.ts'
import { PARAM_POOLS } from './parameters.ts'
import { FIXED, PAT, PAT_GROUP, REGRESS } from './patterns.ts'
import {
  DAYS_ADJ,
  SCHED_TYPES,
  TEMPLATES,
  TYPE_FA,
  TYPE_GAME,
  WEEK_FACTOR,
  WEEK_PATTERN,
} from './session-types.ts'
import * as SPORT from './sport.ts'
import { FOCUS_SET_TXT, FOCUS_TXT, STOP_SIGNS } from './texts.ts'

/** Offered beside the sports of the catalogue when a focus is chosen. */
const ACTIVITIES = [
  {
    id: 'ACT-GYM',
    name: 'بدنسازی و آمادگی جسمانی',
    en: 'Bodybuilding / fitness',
    family: 'قدرتی',
    category: 'individual',
    env: 'indoor',
    contact: 'noncontact',
    core: ['strength'],
    inv: ['endurance', 'flexibility'],
    motion: 'pushup',
    low: false,
  },
] as const

/** All tables of the home programme, as the engine publishes them. */
export const DATA = {
  version: '2.0.0',
  minAge: 7,
  EX,
  CH,
  DOMAIN_FA,
  AGE_BANDS,
  TESTS,
  SERIAL,
  LEVELS,
  V2: {
    PAT,
    PAT_GROUP,
    FIXED,
    REGRESS,
    TEMPLATES,
    TYPE_FA,
    TYPE_GAME,
    WEEK_PATTERN,
    SCHED_TYPES,
    AGE_ANCHORS,
    AGE_GROUPS,
    AGE_NOTES,
    PHV,
    WARMUP_OLDER,
    COMPETENCY_TEEN_ADULT,
    GOALS,
    SEC_GOAL,
    GOAL_PROFILE,
    MINUTE_OPTIONS: [20, 30, 45, 60],
    DAYS_ADJ,
    WEEK_FACTOR,
    PRETEST,
    FIT_MUL,
    TRAIN_AGE,
    PARAM_POOLS,
    FOCUS_SET_TXT,
    ACTIVITIES,
  },
  SPORT,
  COMPETENCY,
  FORM_CHECK,
  AEROBIC,
  STOP_SIGNS,
  FOCUS_TXT,
}
