/** Standard normal distribution function, formula 7.1.26 of Abramowitz and Stegun (error below 1.5e-7). */
export function normalCdf(z: number): number {
  const x = Math.abs(z) / Math.SQRT2
  const t = 1 / (1 + 0.3275911 * x)
  const poly =
    t * (0.254829592 + t * (-0.284496736 + t * (1.421413741 + t * (-1.453152027 + t * 1.061405429))))
  const erf = 1 - poly * Math.exp(-x * x)
  return 0.5 * (1 + (z < 0 ? -erf : erf))
}

/** The z at which a distribution function reaches the share `p`, looked for between -limit and limit. */
export function inverseOf(distribution: (z: number) => number, p: number, limit: number): number {
  let low = -limit
  let high = limit
  for (let step = 0; step < 60; step++) {
    const middle = (low + high) / 2
    if (distribution(middle) < p) low = middle
    else high = middle
  }
  return (low + high) / 2
}
