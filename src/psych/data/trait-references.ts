import type { Trait } from './trait-evidence.ts'

export interface TraitReference {
  mean: number
  sd: number
}

/**
 * Adults of European descent in New Zealand (n 4020), New Zealand Journal of Psychology 40(3), 2011, appendix A,
 * brought from a scale of 1-7 to one of 1-5; neuroticism is reversed to emotional stability.
 */
export const REF: Partial<Record<Trait, TraitReference>> = {
  ext: { mean: 3.03, sd: 0.78 },
  agr: { mean: 3.87, sd: 0.65 },
  con: { mean: 3.73, sd: 0.71 },
  est: { mean: 3.39, sd: 0.74 },
  opn: { mean: 3.54, sd: 0.75 },
}

/** A norm whose items overlap ours only in part, so its trait counts half. */
export const PROVISIONAL_REF: Partial<Record<Trait, TraitReference & { src: string }>> = {
  ss: {
    mean: 3.13,
    sd: 0.83,
    src: 'IPIP-NEO-120, facet E5 excitement-seeking, 12.52 ± 3.32 over four items (Johnson 2014, n 320128)',
  },
}
export const PROVISIONAL_K = 0.5

/** No norm compares with ours: the middle of the scale, and the average spread of the personality scales. */
export const MIDPOINT_REF: TraitReference = { mean: 3, sd: 0.73 }
export const MIDPOINT_K = 0.5
