import type { ScaleKey } from './older-scales.ts'

/**
 * Published values of the instruments that the older questionnaire comes from. They are kept for reading: results
 * meet reviewed local norms only.
 */

type Pair = readonly [mean: number, sd: number]

/** Item means, study 1 (US college freshmen, n 2663) of Donnellan et al. 2006. */
const BIG_FIVE = {
  ext: [3.28, 0.9],
  agr: [4.01, 0.69],
  con: [3.42, 0.78],
  neu: [2.54, 0.8],
  opn: [3.7, 0.73],
} as const

/** Scale sums of 100 Iranian athletes of a lower and 100 of a higher level. */
const MENTAL_SKILLS = {
  fnd: { lower: [16.01, 1.74], higher: [16.91, 2.08] },
  perf: { lower: [21.65, 3.74], higher: [23.07, 2.95] },
  ipr: { lower: [16.28, 2.13], higher: [16.86, 1.73] },
  slf: { lower: [11.98, 1.45], higher: [12.49, 1.68] },
  img: { lower: [11.57, 1.65], higher: [12.17, 1.62] },
} satisfies Record<string, { lower: Pair; higher: Pair }>

/** Sums of the four items of a facet, IPIP-NEO-120. */
const FACETS = { ss: [12.52, 3.32], mot: [16.06, 3.09] } as const

export interface LiteratureReference {
  mean: number
  sd: number
  n: number
  /** Whether mean and spread are those of one item or of the whole scale. */
  metric: 'item_mean' | 'sum'
  source: 'literature'
  provisional: true
  ref: string
  refAge: [number, number]
}

const itemMean = (
  [mean, sd]: Pair,
  n: number,
  ref: string,
  refAge: [number, number],
): LiteratureReference => ({
  mean,
  sd,
  n,
  metric: 'item_mean',
  source: 'literature',
  provisional: true,
  ref,
  refAge,
})

const freshmen = (pair: Pair) =>
  itemMean(pair, 2663, 'Mini-IPIP, Donnellan et al. 2006, study 1 (US college freshmen)', [17, 25])

const facet = ([mean, sd]: Pair) =>
  itemMean([mean / 4, sd / 4], 320128, 'IPIP-NEO-120, norms of 2014 (international)', [16, 60])

/** Both levels of athletes as one group of equal halves. */
function athletes({ lower, higher }: { lower: Pair; higher: Pair }): LiteratureReference {
  const half = (higher[0] - lower[0]) / 2
  const sd = Math.sqrt((lower[1] ** 2 + higher[1] ** 2) / 2 + half ** 2)
  const ref = 'SMTQ, Iranian athletes of two levels, 2022, table 3'
  return { ...itemMean([(lower[0] + higher[0]) / 2, sd], 200, ref, [18, 45]), metric: 'sum' }
}

export const LIT: Record<ScaleKey, LiteratureReference> = {
  ext: freshmen(BIG_FIVE.ext),
  agr: freshmen(BIG_FIVE.agr),
  con: freshmen(BIG_FIVE.con),
  // Neuroticism, reversed.
  est: freshmen([6 - BIG_FIVE.neu[0], BIG_FIVE.neu[1]]),
  opn: freshmen(BIG_FIVE.opn),
  ss: facet(FACETS.ss),
  mot: facet(FACETS.mot),
  fnd: athletes(MENTAL_SKILLS.fnd),
  perf: athletes(MENTAL_SKILLS.perf),
  ipr: athletes(MENTAL_SKILLS.ipr),
  slf: athletes(MENTAL_SKILLS.slf),
  img: athletes(MENTAL_SKILLS.img),
}

/** How far athletes of the higher level stand above both levels together, in standard deviations. */
export const ELITE_MENTAL = Object.fromEntries(
  Object.entries(MENTAL_SKILLS).map(([scale, { higher }]) => {
    const { mean, sd } = LIT[scale as ScaleKey]
    return [scale, (higher[0] - mean) / sd]
  }),
)
