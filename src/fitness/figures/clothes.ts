/*
 * Colour pairs for the shirt and shorts of the drawn people; the Record type demands an entry for
 * either child.
 */
import type { Clothes } from '../../look/figures/person.ts'

export type Child = 'boy' | 'girl'

export const CLOTHES: Record<Child, Clothes> = {
  boy: { shirt: ['#2F5FE0', '#2348AE'], shorts: ['#243B6B', '#182849'] },
  girl: { shirt: ['#E0529C', '#B23A78'], shorts: ['#5B2E63', '#401F46'] },
}
/** Whoever only helps. */
export const HELPER: Clothes = { shirt: ['#A9B6CC', '#93A1BA'], shorts: ['#8593AD', '#75839D'] }
