// Which pages a person sees. The list is made anew from the answers at every draw and every move.
import { knownCats } from '../../corrective/data/problems.ts'
import { CorrectiveEngine } from '../../corrective/engine/corrective-engine.ts'
import type { ProgrammeKey } from '../../frame/programme.ts'
import { bandForAge } from '../../home/engine/age-profile.ts'
import type { QuestionPage } from '../data/questions.ts'
import { YOUNGEST } from '../data/youngest.ts'
import type { IntakeDraft, SharedAnswers } from './draft.ts'
import { extraMissing, type HealthCard } from './health-card.ts'

/** What earlier intakes have told already, whichever programme asked. */
export interface KnownAnswers {
  card: HealthCard | null
  shared: SharedAnswers | null
}

/** Questions that are asked once for all programmes, by their pages. */
export const SHARED_PAGES = {
  exp: 'trainingAge',
  fit: 'fitnessSelf',
  jump: 'noJumping',
  floor: 'floor',
} as const satisfies Partial<Record<QuestionPage, keyof SharedAnswers>>

export const isShared = (page: string): page is keyof typeof SHARED_PAGES => Object.hasOwn(SHARED_PAGES, page)

/** «No» is an answer too. */
export const hasValue = (value: unknown): boolean => value !== null && value !== undefined

export const isAnswered = (page: string, shared: SharedAnswers | null): boolean =>
  isShared(page) && hasValue(shared?.[SHARED_PAGES[page]])

/** Entries that stand in the list only while their condition holds. */
const when = (condition: unknown, ...pages: string[]): string[] => (condition ? pages : [])

/** The items that only this programme asks. */
const extraPages = (key: ProgrammeKey, draft: IntakeDraft, card: HealthCard | null): string[] =>
  draft.ti?.hxShow || extraMissing(key, draft, card) ? ['hx', ...when(draft.ti?.hxNo, 'hxSel')] : []

const problemPages = (draft: IntakeDraft): string[] =>
  knownCats(draft.cats).flatMap(cat => [
    ...when(CorrectiveEngine.CATS[cat].group === 'pain', `pain:${cat}`),
    ...(CorrectiveEngine.CAT_Q[cat] ?? []).map(question => `cq:${question.key}`),
  ])

const OWN_PAGES: Record<ProgrammeKey, (draft: IntakeDraft, card: HealthCard | null) => string[]> = {
  tp: (draft, card) => [
    ...extraPages('tp', draft, card),
    'goal',
    'days',
    ...when(Number(draft.age) >= 12, 'exp'),
    'fit',
    'jump',
    'other',
    ...when(bandForAge(Number(draft.age))?.literacy_check, 'literacy'),
  ],
  gy: (draft, card) => [
    ...extraPages('gy', draft, card),
    'goal',
    'equip',
    'days',
    'exp',
    ...when(draft.trainingAge && draft.trainingAge !== 'none', 'recent'),
    ...when(draft.trainingAge === 'gt2y', 'fit'),
    ...when(Number(draft.age) >= 18, 'coach'),
    'jump',
    'mode',
    ...when(draft.trainMode === 'sport', 'sport'),
  ],
  cx: (draft, card) => [
    'prob',
    'probPain',
    ...problemPages(draft),
    ...(draft.cats?.length ? extraPages('cx', draft, card) : []),
    'days',
    'floor',
  ],
  ab: (draft, card) => [...extraPages('ab', draft, card), 'exp', 'fit', 'days', 'jump', 'floor'],
}

/** Every page of the programme, also those whose answers are known. */
export function allPages(key: ProgrammeKey, draft: IntakeDraft, card: HealthCard | null): string[] {
  const { age, sex, ti } = draft
  const who = when(!age || !sex || ti?.who, 'who')
  if (age && age < YOUNGEST[key].age) return [...who, 'young']
  const health = when(!card || ti?.hcEdit, 'hc', ...when(ti?.hcNo, 'hcSel'))
  return [...who, ...health, ...OWN_PAGES[key](draft, card)]
}

/** The pages to show: what another programme has asked already is left out until somebody wants to change it. */
export function pageList(key: ProgrammeKey, draft: IntakeDraft, { card, shared }: KnownAnswers): string[] {
  const pages = allPages(key, draft, card)
  return draft.ti?.shEdit ? pages : pages.filter(page => !isAnswered(page, shared))
}
