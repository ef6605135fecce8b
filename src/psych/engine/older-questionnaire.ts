import { isNum, mean, median, round, sum } from '../../lib/number.ts'
import { ATTENTION, OLDER_ITEMS, type OlderItem } from '../data/older-items.ts'
import { SCALES, type ScaleKey } from '../data/older-scales.ts'
import { type Answers, isAnswer } from './questionnaire-scoring.ts'

/**
 * The questionnaire that sessions were answered on before the present ones. Its results are scored again from the
 * stored answers whenever they are shown, and research sessions still collect norms for it.
 */

export const VERSION = '2.1.1'
/** Names this very wording, order, keying and these anchors: norms hold for nothing else. */
export const INSTRUMENT_ID = 'tarnovel-psych-fa-items-v2'

export type OlderFormId = 'self' | 'parent'

export interface OlderForm {
  id: OlderFormId
  name: string
  who: string
  ages: readonly [min: number, max: number]
  order: string[]
}

export interface OlderScaleScore {
  mean: number | null
  sum: number | null
  /** Per cent of the possible range, and the step that one answer makes in it. */
  pomp: number | null
  resolution: number
  n: number
  nItems: number
  fullItems: number
  /** The form asks fewer items of the scale than there are. */
  partial: boolean
  complete: boolean
}

export type Flag =
  | 'invalid_response'
  | 'incomplete'
  | 'attention_failed'
  | 'straightlining'
  | 'acquiescence'
  | 'too_fast'
  | 'timing_missing'

export interface OlderScore {
  /** Tells this record from those of the present questionnaires, which name their model. */
  model?: undefined
  engine: string
  instrument: string
  form: OlderFormId
  scales: Partial<Record<ScaleKey, OlderScaleScore>>
  quality: {
    answered: number
    total: number
    attention: boolean | null
    longest_run: number
    mode_share: number
    acquiescence: number | null
    median_item_ms: number | null
    total_ms: number | null
    timing_coverage: number
    valid: boolean
    review_required: boolean
    norm_eligible: boolean
  }
  flags: Flag[]
}

const scaleKeys = Object.keys(SCALES) as ScaleKey[]
export const isScaleKey = (key: unknown): key is ScaleKey => scaleKeys.includes(key as ScaleKey)

const itemsById = new Map(OLDER_ITEMS.map(item => [item.id, item]))

/** Items per scale in the bank. */
export const FULL_COUNT = Object.fromEntries(
  scaleKeys.map(scale => [scale, OLDER_ITEMS.filter(item => item.scale === scale).length]),
) as Record<ScaleKey, number>

// biome-ignore format: table
const ROUND: readonly ScaleKey[] = ['ext', 'fnd', 'con', 'perf', 'ss', 'agr', 'img', 'est', 'mot', 'ipr', 'opn', 'slf']

/** One item of every scale in turn, so that no two of a scale meet, and the attention item past the middle. */
function orderOf(items: readonly OlderItem[]): string[] {
  const order: string[] = []
  for (let turn = 0; order.length < items.length; turn++)
    for (const scale of ROUND) {
      const item = items.filter(other => other.scale === scale)[turn]
      if (item) order.push(item.id)
    }
  order.splice(Math.floor(0.55 * order.length), 0, ATTENTION.id)
  return order
}

export const FORMS: Record<OlderFormId, OlderForm> = {
  self: { id: 'self', name: 'خودگزارشی', who: 'خودِ ورزشکار', ages: [10, 90], order: orderOf(OLDER_ITEMS) },
  parent: {
    id: 'parent',
    name: 'گزارش والدین',
    who: 'پدر یا مادر',
    ages: [7, 11],
    order: orderOf(OLDER_ITEMS.filter(item => item.parent !== null)),
  },
}
export const isFormId = (id: unknown): id is OlderFormId => id === 'self' || id === 'parent'

/** The items of a form on each scale that it asks about, in form order. */
export const formItems = Object.fromEntries(
  Object.values(FORMS).map(({ id, order }) => {
    const items = order.flatMap(item => itemsById.get(item) ?? [])
    return [id, new Map(scaleKeys.map(scale => [scale, items.filter(item => item.scale === scale)]))]
  }),
) as Record<OlderFormId, Map<ScaleKey, OlderItem[]>>

const PERSONALITY: readonly ScaleKey[] = ['ext', 'agr', 'con', 'est', 'opn']
const personalityItems = OLDER_ITEMS.filter(item => PERSONALITY.includes(item.scale))

export const keyed = (item: OlderItem, answer: number): number => (item.key > 0 ? answer : 6 - answer)

function scoreScale(scale: ScaleKey, items: readonly OlderItem[], answers: Answers): OlderScaleScore {
  const given = items.flatMap(item => {
    const answer = answers?.[item.id]
    return isAnswer(answer) ? keyed(item, answer) : []
  })
  const average = mean(given)
  return {
    mean: average,
    sum: given.length ? sum(given) : null,
    pomp: average === null ? null : (average - 1) * 25,
    resolution: 25 / items.length,
    n: given.length,
    nItems: items.length,
    fullItems: FULL_COUNT[scale],
    partial: items.length < FULL_COUNT[scale],
    complete: given.length === items.length,
  }
}

/** Longest run of one answer, and the share of the most used one. */
function uniformity(values: readonly number[]): { run: number; share: number } {
  const counts = new Map<number, number>()
  let longest = 0
  let run = 0
  values.forEach((value, i) => {
    run = value === values[i - 1] ? run + 1 : 1
    longest = Math.max(longest, run)
    counts.set(value, (counts.get(value) ?? 0) + 1)
  })
  return { run: longest, share: values.length ? Math.max(...counts.values()) / values.length : 0 }
}

/** Mean agreement with statements that contradict each other; high for people who agree with everything. */
function agreement(answers: Answers): number | null {
  const side = (key: 1 | -1) =>
    mean(
      personalityItems
        .filter(item => item.key === key)
        .map(item => answers?.[item.id])
        .filter(isAnswer),
    )
  const [plus, minus] = [side(1), side(-1)]
  return plus === null || minus === null ? null : (plus + minus) / 2
}

/** `rts` holds the time that each answer took, in milliseconds. Throws for a form that does not exist. */
export function score(formId: string, responses?: Answers, rts?: Answers): OlderScore {
  if (!isFormId(formId)) throw new Error(`unknown form ${formId}`)
  const { order } = FORMS[formId]
  const scales: OlderScore['scales'] = {}
  for (const [scale, items] of formItems[formId])
    if (items.length) scales[scale] = scoreScale(scale, items, responses)

  const answered = order.filter(id => isAnswer(responses?.[id]))
  const invalid = order.some(id => responses?.[id] !== undefined && !isAnswer(responses[id]))
  const control = responses?.[ATTENTION.id]
  const attention = typeof control === 'number' ? control === ATTENTION.expect : null
  const content = answered.filter(id => id !== ATTENTION.id).map(id => responses![id] as number)
  const { run, share } = uniformity(content)
  const acquiescence = agreement(responses)
  const times = answered.map(id => rts?.[id]).filter((ms): ms is number => isNum(ms) && ms > 0)
  const typicalTime = median(times)

  const raised: Record<Flag, boolean> = {
    invalid_response: invalid,
    incomplete: answered.length < order.length,
    attention_failed: attention === false,
    straightlining: content.length >= 20 && (run >= 12 || share >= 0.85),
    acquiescence: acquiescence !== null && acquiescence >= 4,
    too_fast: typicalTime !== null && typicalTime < 900,
    timing_missing: times.length < answered.length,
  }
  const valid = !raised.incomplete && !invalid
  const review = raised.attention_failed || raised.straightlining || raised.too_fast || raised.acquiescence
  return {
    engine: VERSION,
    instrument: INSTRUMENT_ID,
    form: formId,
    scales,
    quality: {
      answered: answered.length,
      total: order.length,
      attention,
      longest_run: run,
      mode_share: round(share, 2),
      acquiescence: acquiescence === null ? null : round(acquiescence, 2),
      median_item_ms: typicalTime === null ? null : round(typicalTime),
      total_ms: times.length ? round(sum(times)) : null,
      timing_coverage: answered.length ? times.length / answered.length : 0,
      valid,
      review_required: review,
      norm_eligible: valid && !review && !raised.timing_missing,
    },
    flags: (Object.keys(raised) as Flag[]).filter(flag => raised[flag]),
  }
}

/** Younger children are described by a parent. */
export function formForAge(age: unknown): OlderFormId | null {
  if (!isNum(age) || age < 7 || age > 90) return null
  return age < 10 ? 'parent' : 'self'
}

/** Minutes to read and answer a form, to one decimal; `wpm` is the reading speed in words a minute. */
export function estimateMinutes(formId: OlderFormId, wpm?: number): number {
  const { order } = FORMS[formId]
  const words = sum(
    order.map(id => {
      const item = itemsById.get(id) ?? ATTENTION
      return (item[formId] ?? '').split(/\s+/).filter(Boolean).length
    }),
  )
  const seconds = (words / (wpm || 130)) * 60 + 2 * order.length
  return round(seconds / 60, 1)
}

// biome-ignore format: table
export const AGE_BANDS: readonly (readonly [min: number, max: number])[] = [[7, 9], [10, 11], [12, 14], [15, 17], [18, 99]]

export const bandOf = (age: unknown): readonly [min: number, max: number] | null =>
  (isNum(age) && AGE_BANDS.find(([min, max]) => min <= age && age <= max)) || null
