import { SECTION_AGES } from '../person/sections/section-ages.ts'
import type { ResponseOption } from './data/older-scales.ts'
import { PsychEngine } from './engine/psych-engine.ts'
import type { QuestionnaireScore } from './engine/psych-sport-fit.ts'
import { PsychSportFit } from './engine/psych-sport-fit-worded.ts'
import type { PsychSession, Respondent } from './session/psych-session.ts'

/** The questionnaires of the page under one shape, whichever engine they belong to. */

const { V2, CH } = PsychSportFit

export const [AGE_MIN, AGE_MAX] = SECTION_AGES.psy

export interface AskedItem {
  id: string
  text: string
  /** Asks about competitions, which not everybody takes part in. */
  competing: boolean
}

export interface AskedForm {
  id: string
  kind: 'child' | 'skills' | 'older'
  respondent: Respondent
  items: readonly AskedItem[]
  options: readonly ResponseOption[]
  /** How long it takes, more or less. */
  minutes: number
  score(session: Pick<PsychSession, 'responses' | 'rts' | 'participant'>): QuestionnaireScore
}

const COMPETING = ['fnd', 'perf', 'ipr', 'slf', 'img']

/** Slow readers should be done in the time that they were told. */
const WORDS_PER_MINUTE = 110

function askedItems(
  order: readonly string[],
  items: Readonly<Record<string, { self: string | null; parent: string | null; scale?: string | null }>>,
  respondent: Respondent,
): AskedItem[] {
  return order.map(id => {
    const { [respondent]: text, scale } = items[id]!
    return { id, text: text ?? '', competing: COMPETING.includes(scale ?? '') }
  })
}

const forms = new Map<string, AskedForm>()

for (const { id, order, respondent, response } of Object.values(CH.FORMS))
  forms.set(id, {
    id,
    kind: 'child',
    respondent,
    items: askedItems(order, CH.ITEM[id]!, respondent),
    options: response,
    minutes: CH.estimateMinutes(id),
    score: ({ responses, participant: { ageYears } }) => CH.score(id, responses, { ageYears })!,
  })

forms.set(V2.FORM.id, {
  id: V2.FORM.id,
  kind: 'skills',
  respondent: 'self',
  items: askedItems(V2.FORM.order, V2.ITEM, 'self'),
  options: PsychEngine.RESPONSE,
  minutes: V2.estimateMinutes(),
  score: ({ responses, participant: { ageYears } }) => V2.score(responses, { ageYears }),
})

for (const { id, order } of Object.values(PsychEngine.FORMS))
  forms.set(id, {
    id,
    kind: 'older',
    respondent: id,
    items: askedItems(order, PsychEngine.ITEM, id),
    options: PsychEngine.RESPONSE,
    minutes: PsychEngine.estimateMinutes(id, WORDS_PER_MINUTE),
    score: ({ responses, rts }) => PsychEngine.score(id, responses, rts),
  })

export const formOf = (id: string | null | undefined): AskedForm | null => forms.get(id ?? '') ?? null

export const ageOk = (years: number | null): years is number =>
  years !== null && years >= AGE_MIN && years <= AGE_MAX

/** The questionnaire of an age in whole years. The older one is only continued and shown, never started. */
export const formForAge = (years: number | null): AskedForm | null =>
  ageOk(years) ? formOf(years >= V2.MIN_AGE ? V2.FORM.id : CH.formFor(years)) : null

export const answeredCount = ({ form, responses }: PsychSession): number =>
  (formOf(form)?.items ?? []).filter(({ id }) => responses[id] !== undefined).length
