import { isNum, sum } from '../../lib/number.ts'

/** Answers by item id, as they were stored: anything can stand there. */
export type Answers = Readonly<Record<string, unknown>> | null | undefined

/** A question as scoring sees it: it feeds a scale or a preference, or it checks attention. */
export interface ScoredItem {
  id: string
  kind: string
  scale?: string
  reversed?: boolean
  feature?: string
  expected?: number
  /** May stay unanswered. */
  optional?: boolean
}

export interface ScaleScore {
  name: string
  n: number
  complete: boolean
  /** 1 to 5, and the same as a percentage of the possible range; null unless every item is answered. */
  mean: number | null
  pomp: number | null
}

export interface FormQuality {
  valid: boolean
  review_required: boolean
  complete: boolean
  attentionPassed: boolean
  answered: number
  total: number
  /** Ids of the items that still need an answer. */
  missing: string[]
}

export interface FormScore {
  scales: Record<string, ScaleScore>
  /** 0 to 1, answered ones only. */
  preferences: Record<string, number>
  quality: FormQuality
  flags: string[]
}

export const isAnswer = (v: unknown): v is number => isNum(v) && Number.isInteger(v) && v >= 1 && v <= 5

/** Share of the most used value among the numeric answers, the attention item left out. */
export function uniformShare(answers: Answers, items: readonly { id: string; kind: string }[]): number {
  const counts = new Map<number, number>()
  let given = 0
  for (const { id, kind } of items) {
    const answer = answers?.[id]
    if (kind === 'attention' || !isNum(answer)) continue
    counts.set(answer, (counts.get(answer) ?? 0) + 1)
    given++
  }
  return given ? Math.max(...counts.values()) / given : 0
}

/** From this share on, people may have ticked one column without reading. */
const UNIFORM_LIMIT = 0.8

/** Scores the answers of one form; `flagPrefix` names the form in its flags. Nothing missing is ever guessed. */
export function scoreForm(
  items: readonly ScoredItem[],
  scales: readonly { id: string; name: string }[],
  flagPrefix: string,
  answers: Answers,
): FormScore {
  const keyed: Record<string, { n: number; given: number[] }> = {}
  for (const { id } of scales) keyed[id] = { n: 0, given: [] }
  const preferences: Record<string, number> = {}
  const missing: string[] = []
  let answered = 0
  let attentionPassed = false
  for (const item of items) {
    const scale = item.scale === undefined ? undefined : keyed[item.scale]
    if (scale) scale.n++
    const answer = answers?.[item.id]
    if (!isAnswer(answer)) {
      if (!item.optional) missing.push(item.id)
      continue
    }
    answered++
    if (scale) scale.given.push(item.reversed ? 6 - answer : answer)
    if (item.feature !== undefined) preferences[item.feature] = (answer - 1) / 4
    if (item.expected !== undefined) attentionPassed = answer === item.expected
  }

  const scores: Record<string, ScaleScore> = {}
  for (const { id, name } of scales) {
    const { n, given } = keyed[id]!
    const complete = given.length === n
    const mean = complete ? sum(given) / n : null
    scores[id] = { name, n, complete, mean, pomp: mean === null ? null : 25 * (mean - 1) }
  }

  const complete = missing.length === 0
  const valid = complete && attentionPassed
  const flags: string[] = []
  if (!complete) flags.push(`${flagPrefix}_incomplete`)
  else if (!attentionPassed) flags.push(`${flagPrefix}_attention`)
  if (complete && uniformShare(answers, items) >= UNIFORM_LIMIT) flags.push('uniform_answers')
  return {
    scales: scores,
    preferences,
    quality: {
      valid,
      review_required: !valid,
      complete,
      attentionPassed,
      answered,
      total: items.length,
      missing,
    },
    flags,
  }
}
