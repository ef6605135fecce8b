/** `part` as a share of `whole`; null when one is unknown or the whole is nothing. */
export const quotient = (part: number | null, whole: number | null): number | null =>
  part !== null && whole !== null && whole > 0 ? part / whole : null
