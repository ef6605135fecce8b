// What the programmes read from the answers of an intake in the same way.
import { latinDigits, round } from '../../lib/number.ts'
import type { Json } from '../../lib/record.ts'
import { fields, listOf, oneOf, orNone, type Reader, tableOf, text } from './readable.ts'

/** How long somebody has trained, and how fit they feel. */
export const trainingAge = oneOf('none', 'lt6m', '6m2y', 'gt2y')
export const fitness = oneOf('low', 'mid', 'good', 'vgood')

const texts = listOf(text)
const ANSWERS: Record<string, Reader> = {
  goals: texts,
  injuries: texts,
  cats: texts,
  equip: texts,
  trainingAge: orNone(trainingAge),
  fitnessSelf: orNone(fitness),
  ticked: tableOf(texts),
}

/** Stored answers without what cannot be read. */
export const readableAnswers = (stored: Json | null): Json | null => fields(ANSWERS)(stored) ?? null

/** Minutes that a person asked for, as a number or as text in any digits; null leaves it to the programme. */
export const wantedMinutes = (answer: unknown): number | null =>
  Number(latinDigits(String(answer ?? '')).replace(/\D/g, '')) || null

/** The first two different goals that are known, else the usual one. */
export function knownGoals<K extends string>(
  list: unknown,
  keyOf: (goal: string) => K | null | undefined,
  otherwise: K,
): K[] {
  const keys = (Array.isArray(list) ? list : []).map(goal => keyOf(String(goal))).filter(key => key != null)
  return keys.length ? [...new Set(keys)].slice(0, 2) : [otherwise]
}

/** Body mass index to one decimal; null unless height and weight lie above the given bounds. */
export const bodyMassIndex = (cm: unknown, kg: unknown, overCm: number, overKg: number): number | null =>
  Number(cm) > overCm && Number(kg) > overKg ? round(Number(kg) / (Number(cm) / 100) ** 2, 1) : null

export interface HealthQuestion {
  key: string
  fa: string
  /** A yes keeps the programme closed until a doctor agrees; other questions only call for care. */
  red?: boolean
}

/** What an intake tells about the health of a person. */
export interface HealthAnswers {
  health?: Record<string, unknown> | null
  /** The ticked items behind each answer; a question may stand for more than it says. */
  ticked?: Record<string, readonly string[]> | null
}

/** The question as a reason: without its question mark and a remark in brackets before it. */
const asReason = (question: string): string => question.replace(/^\([^)]*\)\s*/, '').replace(/[؟?]$/, '')

/** The health questions that apply and were answered with a plain yes, in the order of the table. */
export function answeredYes<Q extends HealthQuestion>(
  questions: readonly Q[],
  said: HealthAnswers | null | undefined,
  applies: (question: Q) => boolean = () => true,
): { red: string[]; amber: string[]; yes: Q[] } {
  const { health, ticked } = said ?? {}
  const yes = questions.filter(question => health?.[question.key] === true && applies(question))
  const reasonsOf = ({ key, fa }: Q): readonly string[] => {
    const items = ticked?.[key]
    return Array.isArray(items) ? items : [asReason(fa)]
  }
  const reasons = (red: boolean) => yes.filter(q => !!q.red === red).flatMap(reasonsOf)
  return { red: reasons(true), amber: reasons(false), yes }
}
