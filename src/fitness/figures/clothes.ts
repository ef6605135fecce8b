import type { Clothes } from './skeleton.ts'

export type Child = 'boy' | 'girl'

export const CLOTHES: Record<Child, Clothes> = {
  boy: {
    shirt: '#2F5FE0',
    shirtFar: '#2348AE',
    sleeve: '#234DC4',
    trousers: '#243B6B',
    trousersFar: '#182849',
    ponytail: false,
  },
  girl: {
    shirt: '#E0529C',
    shirtFar: '#B23A78',
    sleeve: '#C93F87',
    trousers: '#5B2E63',
    trousersFar: '#401F46',
    ponytail: true,
  },
}
/** Whoever only helps. */
export const HELPER: Clothes = {
  shirt: '#A9B6CC',
  shirtFar: '#93A1BA',
  sleeve: '#9AA8C0',
  trousers: '#8593AD',
  trousersFar: '#75839D',
  ponytail: false,
}
