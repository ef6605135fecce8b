// The health answers that all programmes share: which items concern a person, and what is still to be asked.
import { CorrectiveEngine } from '../../corrective/engine/corrective-engine.ts'
import type { Region } from '../../engine/regions.ts'
import type { ProgrammeKey } from '../../frame/programme.ts'
import {
  CARD_ITEMS,
  type CardItem,
  EXTRA,
  EXTRA_ITEMS,
  type ExtraItem,
  type ExtraRow,
} from '../data/health-items.ts'
import type { IntakeDraft } from './draft.ts'

export interface HealthCard {
  v: 1
  /** Time of the last change. */
  at: string
  items: Partial<Record<CardItem, boolean>>
  /** In the order in which they were marked. */
  pain: Region[]
  /** What each programme asked besides, and the latest answer to each item wherever it was asked. */
  extra: Partial<Record<ProgrammeKey, ExtraAnswers>>
  sharedExtra: ExtraAnswers
}

export type ExtraAnswers = Partial<Record<ExtraItem, boolean>>

type Person = Pick<IntakeDraft, 'age' | 'sex'>

export const newCard = (): HealthCard => ({ v: 1, at: '', items: {}, pain: [], extra: {}, sharedExtra: {} })

/** The items of the card that concern a person. */
export const cardItems = ({ age, sex }: Person): typeof CARD_ITEMS =>
  CARD_ITEMS.filter(item => Number(age) >= (item.from ?? 0) && (!item.sex || item.sex === sex))

/** The card after an answer. Items that don't concern the person keep what they hold. */
export const answeredCard = (
  card: HealthCard | null,
  person: Person,
  ticked: readonly CardItem[],
  pain: readonly Region[],
): HealthCard => {
  const before = card ?? newCard()
  const answers = cardItems(person).map(({ key }) => [key, ticked.includes(key)])
  return { ...before, items: { ...before.items, ...Object.fromEntries(answers) }, pain: [...pain] }
}

export const hasFindings = (card: HealthCard | null): boolean =>
  !!card && (card.pain.length > 0 || Object.values(card.items).includes(true))

/** What a programme asks besides; the corrective one by the chosen problems. */
export const extraItems = (key: ProgrammeKey, draft: IntakeDraft): ExtraRow[] =>
  EXTRA[key].filter(({ group }) => !group || CorrectiveEngine.showQ({ showIf: group }, draft as object))

/** The latest answer to each item, whichever programme asked. */
export const extraAnswers = (key: ProgrammeKey, card: HealthCard | null): ExtraAnswers => ({
  ...card?.extra[key],
  ...card?.sharedExtra,
})

/** What was ticked for another programme, while this one does not ask it itself. All of it calls for a doctor. */
export function tickedElsewhere(key: ProgrammeKey, draft: IntakeDraft, card: HealthCard | null): ExtraRow[] {
  const own = extraItems(key, draft)
  const advice = EXTRA[key].filter(row => row.advice)
  const known = [...own, ...advice].map(row => row.key)
  return (Object.keys(EXTRA_ITEMS) as ExtraItem[])
    .filter(item => card?.sharedExtra[item] === true && !known.includes(item))
    .map(item => ({ key: item }))
}

const unanswered = (key: ProgrammeKey, draft: IntakeDraft, card: HealthCard | null): ExtraRow[] => {
  const answers = extraAnswers(key, card)
  return extraItems(key, draft).filter(item => answers[item.key] === undefined)
}

export const extraMissing = (key: ProgrammeKey, draft: IntakeDraft, card: HealthCard | null): boolean =>
  unanswered(key, draft, card).length > 0

/** What can be changed here: also what keeps this programme closed, although another one has asked it. */
export const changeableExtra = (
  key: ProgrammeKey,
  draft: IntakeDraft,
  card: HealthCard | null,
): ExtraRow[] => [...extraItems(key, draft), ...tickedElsewhere(key, draft, card)]

/** The items that the page asks now: all of them while they are being changed. */
export const pendingExtra = (key: ProgrammeKey, draft: IntakeDraft, card: HealthCard | null): ExtraRow[] =>
  draft.ti?.hxShow ? changeableExtra(key, draft, card) : unanswered(key, draft, card)

export const answeredExtra = (
  card: HealthCard | null,
  key: ProgrammeKey,
  asked: readonly ExtraRow[],
  ticked: readonly ExtraItem[],
): HealthCard => {
  const before = card ?? newCard()
  const answers = Object.fromEntries(asked.map(item => [item.key, ticked.includes(item.key)]))
  return {
    ...before,
    extra: { ...before.extra, [key]: { ...before.extra[key], ...answers } },
    sharedExtra: { ...before.sharedExtra, ...answers },
  }
}
