import { isNum } from '../../lib/number.ts'
import { adultStatureErrZ, predictAdultStature } from './adult-stature.ts'
import { clampZ, LAST_MONTH, lms, lmsZ, sexOf, statureLossCm } from './growth.ts'
import type { BodyFitOptions, BodyZ } from './types.ts'

/**
 * Body size as z values: against people of the same age and sex, and as the adult stature to be expected.
 * The order of the keys decides which reference peers a person meets; it must stay.
 */
export function bodyZ(statureCm: number | null | undefined, options: BodyFitOptions = {}): BodyZ {
  const z: BodyZ = {}
  const sex = sexOf(options)
  const { ageMonths, weightKg, fatherCm, motherCm } = options
  if (!sex || !isNum(ageMonths) || ageMonths < 24) return z
  const adult = lms(`h${sex}`, LAST_MONTH)!

  if (isNum(statureCm) && statureCm > 60 && statureCm < 230)
    z.hz = clampZ(lmsZ(statureCm + statureLossCm(options), lms(`h${sex}`, ageMonths)!))

  // The index describes the body as it is now, so lost stature is not added.
  if (isNum(statureCm) && statureCm > 0 && isNum(weightKg) && weightKg > 10 && weightKg < 200)
    z.bz = clampZ(lmsZ(weightKg / (statureCm / 100) ** 2, lms(`b${sex}`, ageMonths)!))

  if (isNum(fatherCm) && fatherCm > 130 && isNum(motherCm) && motherCm > 120)
    z.mphz = clampZ(lmsZ((fatherCm + motherCm + (sex === 'M' ? 13 : -13)) / 2, adult))

  const prediction = predictAdultStature(statureCm, options)
  if (prediction) {
    // Predictions vary less than statures do; this gives them the spread of a z value again.
    const e = adultStatureErrZ(prediction.errCm, sex)
    z.pah = clampZ(lmsZ(prediction.cm, adult) / Math.sqrt(1 - e * e))
  }
  return z
}
