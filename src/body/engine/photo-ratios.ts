import { clamp, isNum } from '../../lib/number.ts'
import { PHOTO, PLAUSIBLE, POP, SHR_OFF, SIGNAL_CORRELATIONS } from '../data/photo-references.ts'
import { clampZ, sexOf, statureLossCm } from './growth.ts'
import { quotient } from './quotient.ts'
import type {
  BodyComponentRow,
  BodyFitOptions,
  BodySex,
  ComponentId,
  PhotoRatios,
  PhotoSignal,
  Reference,
} from './types.ts'

export type RowsById = Partial<Record<ComponentId, Pick<BodyComponentRow, 'value' | 'extras'>>>

/**
 * The ratios of a photo that do not depend on the size of the person, without implausible ones. The order of
 * the keys decides which reference peers a person meets; it must stay.
 */
export function ratiosFromRows(rows: RowsById, statureCm: number | null | undefined): PhotoRatios {
  const number = (x: unknown) => (isNum(x) ? x : null)
  const value = (id: ComponentId) => number(rows[id]?.value)
  const H = number(statureCm)
  const all: Record<PhotoSignal, number | null> = {
    armspan: quotient(value('arm_span'), H),
    brachial: quotient(value('forearm'), value('upper_arm')),
    crural: quotient(value('shank'), value('thigh')),
    hipsh: quotient(value('bi_hip'), value('bi_shoulder')),
    legh: quotient(number(rows.us_ls?.extras?.[0]?.value), H),
    reach: quotient(value('total_arm'), H),
    handw: value('hand_width_ratio'),
    handl: quotient(value('hand_length'), H),
    intermem: value('intermembral'),
  }
  const ratios: PhotoRatios = {}
  for (const [signal, ratio] of Object.entries(all) as [PhotoSignal, number | null][]) {
    const [low, high] = PLAUSIBLE[signal]
    if (ratio !== null && ratio >= low && ratio <= high) ratios[signal] = ratio
  }
  return ratios
}

/** Sitting height in percent of stature, less its value in adults. */
function shrOffset(sex: BodySex | null, years: number | null): number {
  const table = sex && SHR_OFF[sex]
  if (!table || years === null || years >= 18) return 0
  // The trend of the youngest goes on down to 4 years.
  if (years < 7) return table[0]! + 0.8 * (7 - Math.max(4, years))
  const i = Math.floor(years - 7)
  return table[i]! + (table[i + 1]! - table[i]!) * (years - 7 - i)
}

/** What people of this sex, age and stature measure with calipers. */
export function refFor(signal: PhotoSignal, options: BodyFitOptions = {}): Reference | null {
  const general = POP[signal]
  if (!general) return null
  const sex = sexOf(options)
  const years = isNum(options.ageMonths) ? options.ageMonths / 12 : null

  // Tall people have relatively longer arms, up to a limit.
  if (signal === 'armspan' && sex && isNum(options.heightCm)) {
    const h = clamp(options.heightCm + statureLossCm(options), 100, 200)
    const span = sex === 'M' ? (h - 13.4396) / 0.9037 : (h - 16.4181) / 0.8865
    return { mean: Math.min(sex === 'M' ? 1.03 : 1.02, span / h), sd: 0.027 }
  }
  if (signal === 'legh' && sex && years !== null)
    return { mean: general.mean - shrOffset(sex, years) / 100, sd: general.sd }
  // The sexes part between 10 and 16 years.
  if (signal === 'hipsh' && sex && years !== null) {
    const grown = clamp((years - 10) / 6, 0, 1)
    const shift = 0.045 * grown
    return { mean: general.mean + (sex === 'F' ? shift : -shift), sd: 0.045 + 0.005 * (1 - grown) }
  }
  return { ...general }
}

/** The same as a photo shows it: landmarks sit near the joint centres, not on the bones. */
export function refPhoto(signal: PhotoSignal, options: BodyFitOptions = {}): Reference | null {
  const ref = refFor(signal, options)
  const photo = PHOTO[signal]
  if (!ref || !photo) return ref
  const mean = photo.k * ref.mean
  return { mean, sd: mean * Math.max(ref.sd / ref.mean, photo.rel ?? 0) }
}

export function zScores(ratios: PhotoRatios, options: BodyFitOptions = {}): PhotoRatios {
  const z: PhotoRatios = {}
  for (const [signal, ratio] of Object.entries(ratios) as [PhotoSignal, number][]) {
    const ref = refPhoto(signal, options)
    if (ref) z[signal] = clampZ((ratio - ref.mean) / ref.sd)
  }
  return z
}

const correlations = new Map(SIGNAL_CORRELATIONS.map(([a, b, r]) => [[a, b].sort().join(), r]))

/** Correlation of two different signals in the population. */
export const rho = (a: string, b: string): number => correlations.get([a, b].sort().join()) ?? 0
