import { inverseOf, normalCdf } from '../../lib/normal.ts'
import { clamp } from '../../lib/number.ts'

/**
 * The normal distribution behind percentiles and their z values. The common fit scale has an approximation of its
 * own: mixing the two would shift stored results.
 */
export const Phi = normalCdf

/** Inverse of this very `Phi`. */
export const inversePhi = (p: number): number => inverseOf(Phi, clamp(p, 1e-12, 1 - 1e-12), 8)
