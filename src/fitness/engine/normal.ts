// The normal distribution behind percentiles and their z values. The common fit scale has an approximation of
// its own: mixing the two would shift stored results.

/** Error function for x ≥ 0, formula 7.1.26 of Abramowitz and Stegun. */
function erf(x: number): number {
  const t = 1 / (1 + 0.3275911 * x)
  const poly =
    t * (0.254829592 + t * (-0.284496736 + t * (1.421413741 + t * (-1.453152027 + t * 1.061405429))))
  return 1 - poly * Math.exp(-x * x)
}

export function Phi(z: number): number {
  const x = z / Math.SQRT2
  return 0.5 * (1 + (x < 0 ? -erf(-x) : erf(x)))
}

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
