// Puts an answer into the draft, and completes the draft when the last one is given.

import type { ProgrammeKey } from '../../frame/programme.ts'
import { type Answer, QUESTIONS, type QuestionPage } from '../data/questions.ts'
import type { IntakeDraft, SharedAnswers } from './draft.ts'
import { hasValue, isShared, SHARED_PAGES } from './page-list.ts'

/** `talentSport` is the sport that suits the person best, or ''. */
export function storeAnswer(
  key: ProgrammeKey,
  draft: IntakeDraft,
  page: QuestionPage,
  answer: Answer,
  talentSport: () => string,
): void {
  if (page === 'goal') draft.goals = [String(answer)]
  else if (page === 'other') {
    draft.sessionsWeek = Number(answer)
    draft.currentSport = draft.sessionsWeek ? draft.currentSport || 'other' : ''
  } else Object.assign(draft, { [QUESTIONS[page].field]: answer })

  if (page === 'mode')
    draft.currentSport =
      answer === 'sport' ? draft.currentSport || talentSport() || draft.sportHint || '' : ''
  // Whoever has never trained has no pause behind them.
  if (key === 'gy' && page === 'exp' && answer === 'none') draft.recentTraining = null
}

/** The answers that all programmes share, with those of this intake; null when it asked none of them. */
export function sharedAfter(
  shared: SharedAnswers | null,
  pages: readonly string[],
  draft: IntakeDraft,
): SharedAnswers | null {
  const fields = pages.flatMap(page => (isShared(page) ? SHARED_PAGES[page] : []))
  const given = fields.filter(field => hasValue(draft[field])).map(field => [field, draft[field]])
  return given.length ? { ...shared, ...Object.fromEntries(given) } : null
}

const DEFAULTS: Record<ProgrammeKey, (draft: IntakeDraft) => Partial<IntakeDraft>> = {
  tp: ({ age }) => ({ space: '2m', literacy: true, ...(Number(age) < 12 && { trainingAge: 'none' }) }),
  gy: () => ({ fitnessSelf: 'mid' }),
  cx: () => ({ micro: true, cog: true, equip: [] }),
  ab: () => ({ goal: 'strength', cog: true }),
}

const isEmpty = (value: unknown): boolean => value === null || value === undefined || value === ''

/** Fills in what is never asked, or was not asked of this person. */
export function completeDraft(key: ProgrammeKey, draft: IntakeDraft): void {
  const adult = Number(draft.age) >= 18
  const defaults = { filledBy: adult ? 'self' : 'guardian', minutes: 'auto', ...DEFAULTS[key](draft) }
  for (const [field, value] of Object.entries(defaults))
    if (isEmpty(draft[field as keyof IntakeDraft])) Object.assign(draft, { [field]: value })
  if (key !== 'gy') return
  // Nobody under 18 lifts alone.
  if (!adult) draft.coach = true
  if (draft.trainingAge === 'none') draft.recentTraining = null
  if (draft.trainMode !== 'sport') draft.currentSport = ''
}
