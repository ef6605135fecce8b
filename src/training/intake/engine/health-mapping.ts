// Turns the shared health card into what the engine of each programme reads.
import { knownRegions } from '../../core/data/regions.ts'
import { REGION_KEYS, type Region } from '../../engine/regions.ts'
import type { ProgrammeKey } from '../../frame/programme.ts'
import { CARD_ITEMS, type CardItem, EXTRA_ITEMS, type ExtraItem } from '../data/health-items.ts'
import type { IntakeDraft } from './draft.ts'
import {
  cardItems,
  extraAnswers,
  extraItems,
  type HealthCard,
  newCard,
  tickedElsewhere,
} from './health-card.ts'

type Item = CardItem | ExtraItem
/** The items behind each health answer of a programme. */
type Sources = Record<string, readonly Item[]>

interface Person {
  adult: boolean
  /** Girls and women who are asked whether they are pregnant. */
  asksPregnancy: boolean
  /** What other programmes have found; it counts as much as a doctor's word against exercise. */
  elsewhere: readonly ExtraItem[]
}

/** The first name that a programme has for each region; regions that it doesn't know are left out. */
const named = (regions: readonly Region[], names: Record<string, string>): string[] =>
  regions.flatMap(region => Object.keys(names).find(name => names[name] === region) ?? [])

const COMMON: Sources = {
  h_heart: ['heart'],
  h_chest: ['chest'],
  h_faint: ['faint'],
  h_chronic: ['chronic', 'bone'],
  h_meds: ['meds'],
}

const SOURCES: Record<ProgrammeKey, (person: Person, draft: IntakeDraft) => Sources> = {
  tp: ({ asksPregnancy, elsewhere }) => ({
    ...COMMON,
    h_doctor: ['doctor', 'neuro', ...elsewhere],
    ...(asksPregnancy && { h_pregnant: ['preg'] }),
  }),

  gy: ({ adult, asksPregnancy, elsewhere }) => ({
    ...COMMON,
    // The gym's own screening looks at a pregnancy of adults only.
    h_doctor: ['doctor', 'neuro', ...(adult ? [] : (['preg'] as const)), ...elsewhere],
    h_hernia: ['hernia', 'surgery', 'eye'],
    ...(asksPregnancy && adult && { h_pregnant: ['preg'] }),
  }),

  cx: ({ adult, asksPregnancy, elsewhere }, draft) => ({
    heart: ['heart', 'doctor', 'preg', ...elsewhere],
    chest: ['chest'],
    dizzy: ['faint'],
    neuro: ['neuro'],
    ...(adult && { bone: ['bone'] }),
    ...(adult && asksPregnancy && { preg: ['preg'] }),
    ...Object.fromEntries(extraItems('cx', draft).map(({ key }) => [key, [key]])),
  }),

  ab: ({ adult, asksPregnancy, elsewhere }) => ({
    heart: ['heart', 'doctor', 'neuro', ...elsewhere],
    chest: ['chest'],
    dizzy: ['faint'],
    ...(adult && { bp: ['heart'], bone: ['bone'] }),
    ...(asksPregnancy && { preg: ['preg'] }),
    hernia: ['hernia'],
    surgery: ['surgery'],
    radiate: ['radiate'],
  }),
}

/** Where it hurts, in the words of each engine. */
const PAIN: Record<ProgrammeKey, (pain: readonly Region[]) => Partial<IntakeDraft>> = {
  tp: pain => ({ injuries: named(pain, REGION_KEYS) }),
  gy: pain => ({ injuries: named(pain, REGION_KEYS) }),
  cx: pain => ({ injuries: [...pain], wrist: pain.includes('wrist') }),
  ab: pain => ({ pain: knownRegions(pain) }),
}

const TEXTS = {
  ...Object.fromEntries(CARD_ITEMS.map(({ key, fa }) => [key, fa])),
  ...Object.fromEntries(Object.entries(EXTRA_ITEMS).map(([key, { fa }]) => [key, fa])),
} as Record<Item, string>

/** Adds answers to those of earlier intakes. A pregnancy that is no longer asked about must not keep a programme closed. */
function merged(before: IntakeDraft['health'], health: Record<string, boolean>): Record<string, boolean> {
  const all = { ...before, ...health }
  if (health.h_pregnant === undefined && all.h_pregnant === true) delete all.h_pregnant
  return all
}

/** The health answers of a programme. An item counts only when it concerns the person. */
export function healthOf(
  key: ProgrammeKey,
  draft: IntakeDraft,
  card: HealthCard | null,
): Partial<IntakeDraft> {
  const { items: stored, pain } = card ?? newCard()
  const items = cardItems(draft).map(item => item.key)
  const answers: Partial<Record<Item, boolean>> = {
    ...extraAnswers(key, card),
    ...Object.fromEntries(items.map(item => [item, stored[item]])),
  }
  const person: Person = {
    adult: Number(draft.age) >= 18,
    asksPregnancy: items.includes('preg'),
    elsewhere: tickedElsewhere(key, draft, card).map(item => item.key),
  }
  const found = Object.entries(SOURCES[key](person, draft)).map(([flag, sources]) => ({
    flag,
    ticked: sources.filter(item => answers[item] === true),
  }))
  const health: Record<string, boolean> = {
    ...Object.fromEntries(found.map(({ flag, ticked }) => [flag, ticked.length > 0])),
    ...(key === 'tp' && { h_injury: pain.length > 0 }),
  }
  return {
    health: key === 'tp' || key === 'gy' ? merged(draft.health, health) : health,
    ticked: Object.fromEntries(
      found
        .filter(({ ticked }) => ticked.length > 0)
        .map(({ flag, ticked }) => [flag, ticked.map(item => TEXTS[item])]),
    ),
    ...PAIN[key](pain),
  }
}
