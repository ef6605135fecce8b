// biome-ignore-all lint/suspicious/noApproximativeNumericConstant: measured values
import type { BodySex, BodySignal, PhotoSignal, Reference } from '../engine/types.ts'

/** General population, measured with calipers between bony landmarks. */
// biome-ignore format: table
export const POP: Readonly<Record<PhotoSignal, Reference>> = {
  armspan: { mean: 1, sd: 0.028 },
  brachial: { mean: 0.72, sd: 0.045 },
  crural: { mean: 0.85, sd: 0.05 },
  hipsh: { mean: 0.693, sd: 0.05 },
  legh: { mean: 0.485, sd: 0.018 },
  reach: { mean: 0.44, sd: 0.02 },
  handw: { mean: 0.47, sd: 0.03 },
  handl: { mean: 0.106, sd: 0.008 },
  intermem: { mean: 70, sd: 4 },
}

/**
 * How photo ratios relate to caliper ratios of the same people: `k` their quotient, `rel` the observed relative
 * SD of photo ratios (null: not known), `rho` how well the photo measures what the sport studies measured.
 */
// biome-ignore format: table
export const PHOTO: Readonly<Record<PhotoSignal, { k: number; rel: number | null; rho: number }>> = {
  armspan: { k: 0.917, rel: 0.026, rho: 0.8 },
  brachial: { k: 1.299, rel: 0.063, rho: 0.6 },
  crural: { k: 1.099, rel: 0.143, rho: 0.4 },
  hipsh: { k: 0.769, rel: 0.078, rho: 0.5 },
  legh: { k: 1, rel: null, rho: 0.7 },
  reach: { k: 0.827, rel: 0.045, rho: 0.7 },
  handw: { k: 1, rel: null, rho: 0.4 },
  handl: { k: 0.767, rel: 0.137, rho: 0.55 },
  intermem: { k: 1, rel: null, rho: 0.6 },
}

/** Bounds of a plausible photo ratio, both included. */
// biome-ignore format: table
export const PLAUSIBLE: Readonly<Record<PhotoSignal, readonly [low: number, high: number]>> = {
  armspan: [0.78, 1.15],
  brachial: [0.65, 1.3],
  crural: [0.55, 1.5],
  hipsh: [0.33, 0.85],
  legh: [0.35, 0.6],
  reach: [0.28, 0.52],
  handw: [0.05, 0.65],
  handl: [0.05, 0.14],
  intermem: [55, 95],
}

/** Sitting height in percent of stature, less its value at 18 years, for the ages 7, 8 … 18. */
export const SHR_OFF: Readonly<Record<BodySex, readonly number[]>> = {
  M: [1.59, 0.76, 0.24, -0.14, -0.51, -0.75, -0.83, -0.61, -0.35, -0.16, -0.06, 0],
  F: [1.29, 0.35, -0.12, -0.42, -0.57, -0.55, -0.46, -0.22, -0.09, -0.05, -0.02, 0],
}

/** Population correlations of the signals' z values; pairs that are not listed are unrelated. */
// biome-ignore format: table
export const SIGNAL_CORRELATIONS: readonly (readonly [BodySignal, BodySignal, number])[] = [
  ['armspan', 'reach', 0.5],
  ['armspan', 'handl', 0.35],
  ['handl', 'reach', 0.35],
  ['brachial', 'reach', 0.25],
  ['intermem', 'legh', -0.5],
  ['crural', 'legh', 0.2],
  ['hz', 'mphz', 0.5],
  ['bz', 'hz', 0.1],
  ['bz', 'pah', 0.1],
  ['armspan', 'intermem', 0.3],
]

// biome-ignore format: table
export const SIGNAL_LABELS: Readonly<Record<BodySignal, string>> = {
  armspan: 'طول دست‌های باز نسبت به قد',
  brachial: 'نسبت ساعد به بازو',
  crural: 'نسبت ساق به ران',
  hipsh: 'نسبت پهنای لگن به شانه',
  legh: 'طول نسبی پا',
  reach: 'طول کل دست نسبت به قد',
  handw: 'نسبت پهنای دست به طول دست',
  handl: 'طول دست نسبت به قد',
  intermem: 'شاخص بین‌اندامی (دست به پا)',
  hz: 'قد نسبت به همسالان',
  bz: 'شاخص توده بدن (BMI) نسبت به همسالان',
  mphz: 'قد پیش‌بینی‌شده براساس قد والدین',
  pah: 'قد بزرگسالی پیش‌بینی‌شده',
}
