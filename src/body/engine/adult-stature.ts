import { clamp, isNum, round } from '../../lib/number.ts'
import { ADULT_STATURE_COEF } from '../data/adult-stature-1994.ts'
import { adultSD, sexOf } from './growth.ts'
import type {
  AdultStaturePrediction,
  BodyFitOptions,
  BodySex,
  MaturityStatus,
  MaturitySummary,
} from './types.ts'

/** From here on stature is adult stature. */
export const ADULT_MONTHS = 216

/** Median absolute error of the prediction, cm; it is larger from 11 up to 16 years. */
export const ADULT_PRED_MEDIAN_ERR_CM = { general: 2.0, pubertal: 2.6 } as const

/** Percent of the predicted adult stature at which the growth spurt is under way. */
export const MATURITY_WINDOW = [85, 96] as const

const METHOD = 'پیش‌بینی قد بزرگسالی بدون سن استخوانی (Khamis–Roche، ۱۹۹۴)'

/** Correlation of present stature for age with adult stature, by years of age. */
const HADULT_R: Record<BodySex, readonly (readonly [years: number, r: number])[]> = {
  // biome-ignore format: table
  M: [[0, 0.6], [3, 0.7], [6, 0.78], [9, 0.8], [11, 0.75], [12, 0.68], [13, 0.64], [14, 0.68], [15, 0.8], [16, 0.9], [17, 0.96], [18, 1]],
  // biome-ignore format: table
  F: [[0, 0.6], [3, 0.7], [6, 0.78], [8, 0.8], [10, 0.72], [11, 0.66], [12, 0.7], [13, 0.82], [14, 0.92], [15, 0.97], [16, 1]],
}

const between = (x: number | null | undefined, low: number, high: number): x is number =>
  isNum(x) && x > low && x < high

/** Whether everything that the prediction needs is known and in range; the person's own stature comes later. */
export function adultStatureEligible(options: BodyFitOptions = {}): boolean {
  const { ageMonths, weightKg, fatherCm, motherCm } = options
  return (
    sexOf(options) !== null &&
    isNum(ageMonths) &&
    ageMonths >= 48 &&
    ageMonths < ADULT_MONTHS &&
    between(weightKg, 10, 200) &&
    between(fatherCm, 130, 230) &&
    between(motherCm, 120, 230)
  )
}

/** SD of the prediction error at an age, cm. */
export function adultStatureErrCm(months: number): number {
  const { general, pubertal } = ADULT_PRED_MEDIAN_ERR_CM
  // The median absolute error of a normal distribution is 0.6745 SD.
  return (months >= 132 && months < 192 ? pubertal : general) / 0.6745
}

function statusOf(pctAdult: number): MaturityStatus {
  if (pctAdult < MATURITY_WINDOW[0]) return 'pre'
  return pctAdult <= MATURITY_WINDOW[1] ? 'circa' : 'post'
}

export function predictAdultStature(
  statureCm: number | null | undefined,
  options: BodyFitOptions = {},
): AdultStaturePrediction | null {
  if (!adultStatureEligible(options) || !isNum(statureCm) || statureCm < 60 || statureCm > 230) return null
  const months = options.ageMonths!
  const rows = ADULT_STATURE_COEF[options.sex!]
  const steps = (clamp(months / 12, 4, 17.5) - 4) / 0.5
  const i = Math.min(Math.floor(steps), rows.length - 2)
  const coefficient = (n: 0 | 1 | 2 | 3) => rows[i]![n] + (rows[i + 1]![n] - rows[i]![n]) * (steps - i)
  const inches =
    coefficient(0) +
    coefficient(1) * (statureCm / 2.54) +
    coefficient(2) * (options.weightKg! * 2.20462) +
    coefficient(3) * ((options.fatherCm! + options.motherCm!) / 2 / 2.54)
  // A weight that cannot belong to the stature drives the formula below zero.
  if (inches <= 0) return null
  const cm = inches * 2.54
  const pctAdult = (100 * statureCm) / cm
  return { cm, errCm: adultStatureErrCm(months), pctAdult, status: statusOf(pctAdult) }
}

/** The prediction error in units of the adult SD. */
export const adultStatureErrZ = (errCm: number, sex: BodySex): number => Math.min(0.95, errCm / adultSD(sex))

/** How well present stature for age tells adult stature; 1 for adults and when the age is unknown. */
export function heightAdultR(sex: BodySex | null, months: number | null | undefined): number {
  const knots = sex && HADULT_R[sex]
  if (!knots || !isNum(months)) return 1
  const years = Math.max(0, months / 12)
  const next = knots.findIndex(([age]) => age > years)
  if (next < 0) return 1
  const [[age0, r0], [age1, r1]] = [knots[next - 1]!, knots[next]!]
  return r0 + ((r1 - r0) * (years - age0)) / (age1 - age0)
}

export function maturity(
  statureCm: number | null | undefined,
  options: BodyFitOptions = {},
): MaturitySummary | null {
  const prediction = predictAdultStature(statureCm, options)
  return (
    prediction && {
      method: METHOD,
      pahCm: round(prediction.cm, 1),
      errCm: round(prediction.errCm, 1),
      pctAdult: round(prediction.pctAdult, 1),
      status: prediction.status,
      window: [...MATURITY_WINDOW],
    }
  )
}
