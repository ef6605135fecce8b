/*
 * Holds the growth charts, the prediction of adult stature and the z values of body size to fixed
 * numbers. The chart tests come first because the rest builds on them: `lms` reads a row, `lmsZ`
 * turns a measure into a z value, and `bodyZ` combines these with the prediction. The later tests
 * mostly vary one input of a 12-year-old boy to find where a signal has to disappear.
 */
import { describe, expect, it } from 'vitest'
import { round } from '../../lib/number.ts'
import { ADULT_STATURE_COEF } from '../data/adult-stature-1994.ts'
import { CDC, type GrowthKey } from '../data/growth-charts-2000.ts'
import { heightAdultR, maturity, predictAdultStature } from './adult-stature.ts'
import { bodyZ } from './body-size.ts'
import { adultSD, lms, lmsZ, statureLossCm } from './growth.ts'
import type { BodyFitOptions } from './types.ts'

const boy: BodyFitOptions = { sex: 'M', ageMonths: 144, weightKg: 40, fatherCm: 178, motherCm: 164 }
const girl: BodyFitOptions = { sex: 'F', ageMonths: 126, weightKg: 32, fatherCm: 175, motherCm: 160 }

describe('growth charts', () => {
  it('are complete and agree with the published tables', () => {
    const published: Record<GrowthKey, number[][]> = {
      hM: [
        [24, 1.00721, 86.8616, 0.040396],
        [120, 0.50556, 138.8234, 0.04761],
        [240, 1.16728, 176.8492, 0.04037],
      ],
      hF: [
        [24, 1.05127, 85.3973, 0.04086],
        [120, 0.28475, 138.2112, 0.048705],
        [240, 1.10805, 163.3383, 0.039636],
      ],
      bM: [
        [24, -1.98237, 16.5478, 0.080127],
        [120, -2.76565, 16.6461, 0.120112],
        [240, -1.84358, 23.0414, 0.134675],
      ],
      bF: [
        [24, -1.0245, 16.388, 0.085026],
        [120, -2.1713, 16.8623, 0.137057],
        [240, -2.3428, 21.7219, 0.153241],
      ],
    }
    for (const key of Object.keys(published) as GrowthKey[]) {
      // 73 rows from 24 to 24 + 3 · 72 = 240 months. `lms` works out the row from the age without
      // looking at the month, so a missing row would shift all ages after it.
      expect(CDC[key].map(([month]) => month)).toEqual(Array.from({ length: 73 }, (_, i) => 24 + 3 * i))
      for (const row of published[key]) expect(CDC[key]).toContainEqual(row)
    }
  })

  it('give the known median statures from 2 to 20 years', () => {
    // biome-ignore format: table
    const medians = {
      hM: [86.9, 95.3, 102.5, 109.2, 115.7, 122, 128.1, 133.7, 138.8, 143.7, 149.3, 156.4, 164.1, 170.1, 173.6, 175.3, 176.2, 176.6, 176.8],
      hF: [85.4, 94.2, 101, 108, 115, 121.8, 127.8, 133.1, 138.2, 144.3, 151.5, 157.3, 160.5, 161.9, 162.6, 162.9, 163.1, 163.3, 163.3],
    }
    for (const key of ['hM', 'hF'] as const)
      expect(medians[key].map((_, i) => round(lms(key, 24 + 12 * i)![1], 1))).toEqual(medians[key])
  })

  it('are read between rows, and at their ends for all other ages', () => {
    const [L, M, S] = lms('hM', 25)!
    expect([round(L, 6), round(M, 4), round(S, 6)]).toEqual([0.851067, 87.6329, 0.040542])
    expect(lmsZ(M, [L, M, S])).toBe(0)
    // 900 months are cut to 240. The lower row stops at the last but one, so the end is read as
    // that row plus a full step and equals the last row.
    expect(lms('bF', 900)).toEqual(lms('bF', 240))
    expect(lms('bF', -5)).toEqual(lms('bF', 24))
    expect(lms('xx' as GrowthKey, 30)).toBeNull()
    expect(adultSD('M')).toBeCloseTo(7.14, 2)
    expect(adultSD('F')).toBeCloseTo(6.47, 2)
  })
})

describe('adult stature', () => {
  it('has the published coefficients', () => {
    for (const sex of ['M', 'F'] as const) expect(ADULT_STATURE_COEF[sex]).toHaveLength(28)
    expect(ADULT_STATURE_COEF.M[16]).toEqual([-9.3522, 0.68325, -0.020076, 0.60927])
    expect(ADULT_STATURE_COEF.F[27]).toEqual([2.26429, 0.89246, 0.00057, 0.07327])
  })

  it('is predicted with its error and the share reached', () => {
    // 150 of 178.42 cm is 84.07 per cent, below the 85 where his window opens, hence `pre`.
    // `maturity` reports the same figures rounded to one decimal.
    const him = predictAdultStature(150, boy)!
    expect([round(him.cm, 2), round(him.errCm, 3), round(him.pctAdult, 2), him.status]).toEqual([
      178.42,
      3.855,
      84.07,
      'pre',
    ])
    const her = predictAdultStature(140, girl)!
    expect([round(her.cm, 2), round(her.errCm, 3), round(her.pctAdult, 2), her.status]).toEqual([
      164.11,
      2.965,
      85.31,
      'circa',
    ])
    expect(maturity(150, boy)).toMatchObject({ pahCm: 178.4, errCm: 3.9, pctAdult: 84.1, window: [85, 96] })
  })

  it.each<[string, number | null, BodyFitOptions]>([
    ['an adult', 170, { ...boy, ageMonths: 216 }],
    ['a small child', 95, { ...boy, ageMonths: 47 }],
    ['an unknown sex', 150, { ...boy, sex: null }],
    ['an unknown parent', 150, { ...boy, motherCm: null }],
    ['a parent of 240 cm', 150, { ...boy, fatherCm: 240 }],
    ['an unknown stature', null, boy],
    ['a stature of 59 cm', 59, boy],
    ['a weight that cannot belong to the stature', 60, { ...girl, ageMonths: 48, weightKg: 199 }],
  ])('is not predicted for %s', (_, heightCm, options) => {
    expect(predictAdultStature(heightCm, options)).toBeNull()
    expect(maturity(heightCm, options)).toBeNull()
    // The key itself must be absent: the fit takes its signals from the keys of `z`, so even an
    // undefined `pah` would count as one.
    expect(bodyZ(heightCm, options)).not.toHaveProperty('pah')
  })

  it('is told ever better by present stature', () => {
    expect(heightAdultR('M', 144)).toBeCloseTo(0.68, 12)
    expect(heightAdultR('M', 150)).toBeCloseTo(0.66, 12)
    // At 16 years for girls and 18 for boys, present stature stands fully for adult stature. An
    // unknown age or sex gives 1 as well.
    expect([heightAdultR('F', 192), heightAdultR('M', 216)]).toEqual([1, 1])
    expect([heightAdultR('M', null), heightAdultR(null, 100)]).toEqual([1, 1])
    expect(heightAdultR('F', -12)).toBe(0.6)
  })
})

describe('body size', () => {
  it('is compared with people of the same age, in a fixed order', () => {
    // For `mphz` the parents give (178 + 164 + 13) / 2 = 177.5 cm, 0.65 above the adult median of
    // 176.85; with an SD of 7.14 that is 0.091. Comparing entries rather than an object also
    // checks the order of the keys.
    const z = bodyZ(150, boy)
    expect(Object.entries(z).map(([signal, value]) => [signal, round(value, 3)])).toEqual([
      ['hz', 0.093],
      ['bz', -0.016],
      ['mphz', 0.091],
      ['pah', 0.262],
    ])
  })

  // Each signal has limits of its own, so one bad input removes only what depends on it. `hz`
  // needs less than 230 cm, while `bz` does not mind. Parents of 240 cm still give a target, cut
  // to 3.5, but no prediction. Without a sex or a usable age of at least 24 months nothing is
  // left, not even the parents' target.
  it.each<[string, number, BodyFitOptions, string[]]>([
    ['230 cm are too much for a comparison, not for a prediction', 230, boy, ['bz', 'mphz', 'pah']],
    [
      'very tall parents still give a target',
      150,
      { ...boy, fatherCm: 240, motherCm: 240 },
      ['hz', 'bz', 'mphz'],
    ],
    ['a stature of 0 gives no index', 0, boy, ['mphz']],
    ['no sex', 150, { ...boy, sex: null }, []],
    ['under two years', 80, { ...boy, ageMonths: 23 }, []],
    ['no age', 150, { ...boy, ageMonths: Number.NaN }, []],
  ])('%s', (_, heightCm, options, signals) => {
    expect(Object.keys(bodyZ(heightCm, options))).toEqual(signals)
  })

  it('knows nothing of a person without options', () => {
    expect([bodyZ(150), maturity(150), statureLossCm()]).toEqual([{}, null, 0])
  })

  it('gives older adults back the stature of their youth', () => {
    // Years count only up to 90: a man of 95 gets 3 / 1600 · 60² = 6.75 cm, the same as at 90.
    const loss = (sex: 'M' | 'F', years: number) => round(statureLossCm({ sex, ageMonths: years * 12 }), 2)
    expect([loss('M', 30), loss('M', 70), loss('F', 70), loss('M', 95), loss('F', 90)]).toEqual([
      0, 3, 5, 6.75, 11.25,
    ])
    const old: BodyFitOptions = { sex: 'M', ageMonths: 840, weightKg: 75 }
    const young: BodyFitOptions = { ...old, ageMonths: 300 }
    // At 70 he has lost 3 cm, so 172 stands for 175, and both ages read the last chart row. The
    // index below uses the present 172 for both, so there the ages make no difference.
    expect(bodyZ(172, old).hz).toBe(bodyZ(175, young).hz)
    expect(bodyZ(172, old).bz).toBe(bodyZ(172, young).bz)
  })
})
