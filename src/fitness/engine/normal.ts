import { normalCdf } from '../../lib/normal.ts'

/**
 * The normal distribution behind percentiles and their z values. The common fit scale has an approximation of its
 * own: mixing the two would shift stored results.
 */
export const Phi = normalCdf

/** Inverse of this very `Phi`, by bisection. */
export function inversePhi(p: number): number {
  const target = Math.min(1 - 1e-12, Math.max(1e-12, p))
  let low = -8
  let high = 8
  for (let i = 0; i < 60; i++) {
    const middle = (low + high) / 2
    if (Phi(middle) < target) low = middle
    else high = middle
  }
  return (low + high) / 2
}
