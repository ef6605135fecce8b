// Turns the shared health card into what the engine of each programme reads.
import { knownRegions } from '../../core/data/regions.ts'
import type { ProgrammeKey } from '../../frame/programme.ts'
import { REGION_KEYS as GYM_REGIONS } from '../../gym/data/regions.ts'
import { REGION_KEYS as HOME_REGIONS } from '../../home/data/regions.ts'
import type { CardItem, ExtraItem, PainRegion } from '../data/health-items.ts'
import type { IntakeDraft } from './draft.ts'
import { cardItems, extraAnswers, extraItems, type HealthCard, newCard } from './health-card.ts'

type Flags = Record<string, boolean>

interface Answers {
  /** Whether one of these applies to the person. */
  card(...items: CardItem[]): boolean
  extra(...items: ExtraItem[]): boolean
  pain: readonly PainRegion[]
  adult: boolean
  /** Girls and women who are asked whether they are pregnant. */
  asksPregnancy: boolean
}

/** The first name that a programme has for each region; regions that it doesn't know are left out. */
const named = (regions: readonly PainRegion[], names: Record<string, string>): string[] =>
  regions.flatMap(region => Object.keys(names).find(name => names[name] === region) ?? [])

const commonFlags = ({ card }: Answers): Flags => ({
  h_heart: card('heart'),
  h_chest: card('chest'),
  h_faint: card('faint'),
  h_chronic: card('chronic', 'bone'),
  h_meds: card('meds'),
})

/** Adds flags to those of earlier intakes. A pregnancy that is no longer asked about must not keep a programme closed. */
function merged(before: Flags | undefined, flags: Flags): Flags {
  const all = { ...before, ...flags }
  if (flags.h_pregnant === undefined && all.h_pregnant === true) delete all.h_pregnant
  return all
}

const MAPPINGS: Record<ProgrammeKey, (answers: Answers, draft: IntakeDraft) => Partial<IntakeDraft>> = {
  tp: (answers, { health }) => ({
    health: merged(health, {
      ...commonFlags(answers),
      h_doctor: answers.card('doctor', 'neuro'),
      h_injury: answers.pain.length > 0,
      ...(answers.asksPregnancy && { h_pregnant: answers.card('preg') }),
    }),
    injuries: named(answers.pain, HOME_REGIONS),
  }),

  gy: (answers, { health }) => ({
    health: merged(health, {
      ...commonFlags(answers),
      // The gym's own screening looks at a pregnancy of adults only.
      h_doctor: answers.card('doctor', 'neuro') || (!answers.adult && answers.card('preg')),
      h_hernia: answers.extra('hernia', 'surgery', 'eye'),
      ...(answers.asksPregnancy && answers.adult && { h_pregnant: answers.card('preg') }),
    }),
    injuries: named(answers.pain, GYM_REGIONS),
  }),

  cx: ({ card, extra, pain, adult, asksPregnancy }, draft) => ({
    health: {
      heart: card('heart', 'doctor', 'preg'),
      chest: card('chest'),
      dizzy: card('faint'),
      neuro: card('neuro'),
      ...(adult && { bone: card('bone') }),
      ...(adult && asksPregnancy && { preg: card('preg') }),
      ...Object.fromEntries(extraItems('cx', draft).map(({ key }) => [key, extra(key)])),
    },
    wrist: pain.includes('wrist'),
  }),

  ab: ({ card, extra, pain, adult, asksPregnancy }) => ({
    health: {
      heart: card('heart', 'doctor', 'neuro'),
      chest: card('chest'),
      dizzy: card('faint'),
      ...(adult && { bp: card('heart'), bone: card('bone') }),
      ...(asksPregnancy && { preg: card('preg') }),
      hernia: extra('hernia'),
      surgery: extra('surgery'),
      radiate: extra('radiate'),
    },
    pain: knownRegions(pain),
  }),
}

/** The health answers of a programme. An item counts only when it concerns the person. */
export function healthOf(
  key: ProgrammeKey,
  draft: IntakeDraft,
  card: HealthCard | null,
): Partial<IntakeDraft> {
  const { items, pain } = card ?? newCard()
  const asked = cardItems(draft).map(item => item.key)
  const extra = extraAnswers(key, card)
  const answers: Answers = {
    card: (...keys) => keys.some(item => asked.includes(item) && items[item] === true),
    extra: (...keys) => keys.some(item => extra[item] === true),
    pain,
    adult: Number(draft.age) >= 18,
    asksPregnancy: asked.includes('preg'),
  }
  return MAPPINGS[key](answers, draft)
}
