// One question as it is asked of a person: its wording, its options, and the answer given so far.
import { persianDigits } from '../../../lib/number.ts'
import { ageProfile as coreAge } from '../../core/engine/age-profile.ts'
import { ageProfile as correctiveAge } from '../../corrective/engine/age-profile.ts'
import type { ProgrammeKey } from '../../frame/programme.ts'
import { GOALS as GYM_GOALS } from '../../gym/data/goals.ts'
import { ageBand } from '../../gym/engine/age-profile.ts'
import { GOALS as HOME_GOALS } from '../../home/data/goals.ts'
import type { IconKey } from '../data/intake-icons.ts'
import {
  type Answer,
  type Option,
  QUESTIONS,
  type QuestionPage,
  type QuestionRow,
} from '../data/questions.ts'
import type { IntakeDraft } from './draft.ts'

export interface Question {
  title: string
  sub: string
  look: QuestionRow['look']
  options: readonly Option[]
  answer: Answer | null | undefined
}

const HOME_GOAL_ICONS: readonly IconKey[] = ['gen', 'muscle', 'pulse', 'ball', 'bulb', 'coord', 'star']
const GYM_GOAL_ICONS: readonly IconKey[] = ['muscle', 'dumb', 'fire', 'heart', 'pulse', 'bolt']

/** At home the goal is stored in the words for adults, whatever a child reads. */
const homeGoals = (age: number): Option[] =>
  HOME_GOALS.map(({ fa, fa_young }, i) => ({
    value: fa,
    label: (age < 14 && fa_young) || fa,
    icon: HOME_GOAL_ICONS[i]!,
  }))

const gymGoals = (): Option[] =>
  GYM_GOALS.map(({ key, fa }, i) => ({ value: key, label: fa, icon: GYM_GOAL_ICONS[i]! }))

/** Most days a week that a programme plans for somebody. */
function mostDays(key: ProgrammeKey, { age, sex }: IntakeDraft): number {
  const years = Number(age)
  if (key === 'tp') return years < 16 ? 5 : 6
  if (key === 'cx') return Math.min(5, correctiveAge(years, sex ?? 'boy')?.maxDays ?? 4)
  if (key === 'ab') return coreAge(years)?.maxDays ?? 5
  const band = ageBand(years)
  // From 65 on, two of the days are for walking or cycling.
  return band?.id === 'OA' ? 5 : (band?.maxDays ?? 3)
}

const dayOptions = (key: ProgrammeKey, draft: IntakeDraft): Option[] =>
  Array.from({ length: mostDays(key, draft) - 1 }, (_, i) => ({
    value: i + 2,
    label: persianDigits(i + 2),
    small: key === 'tp' ? 'روز' : 'جلسه',
  }))

function optionsOf(key: ProgrammeKey, page: QuestionPage, draft: IntakeDraft): readonly Option[] {
  if (page === 'days') return dayOptions(key, draft)
  if (page === 'goal') return key === 'gy' ? gymGoals() : homeGoals(Number(draft.age))
  return QUESTIONS[page].options.map(({ ab, ...option }) =>
    key === 'ab' && ab ? { ...option, label: ab } : option,
  )
}

/** Sessions in other sports as one of the offered ranges. */
function otherSessions(sessions: number | null | undefined): string {
  if (!sessions) return '0'
  if (sessions <= 2) return '2'
  return sessions <= 4 ? '4' : '5'
}

function answerOf(page: QuestionPage, draft: IntakeDraft): Answer | null | undefined {
  if (page === 'goal') return draft.goals?.[0]
  if (page === 'other') return otherSessions(draft.sessionsWeek)
  return draft[QUESTIONS[page].field as keyof IntakeDraft] as Answer | null | undefined
}

export const isQuestion = (page: string): page is QuestionPage => Object.hasOwn(QUESTIONS, page)

export function questionOf(key: ProgrammeKey, page: QuestionPage, draft: IntakeDraft): Question {
  const { title, sub, look } = QUESTIONS[page]
  return {
    title: title[key] ?? title.all ?? '',
    sub: sub?.[key] ?? sub?.all ?? '',
    look,
    options: optionsOf(key, page, draft),
    answer: answerOf(page, draft),
  }
}

/** Earlier forms stored some answers as texts. Nothing answered is never the same as «no». */
export const isAnswer = (answer: Question['answer'], { value }: Option): boolean =>
  answer !== null && answer !== undefined && String(answer) === String(value)

/** Where the answer stands among the options; −1 without one. */
export const answerIndex = ({ answer, options }: Question): number =>
  options.findIndex(option => isAnswer(answer, option))
