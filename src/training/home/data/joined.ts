/** Two tables with the same keys as one. */
export const joined = <K extends string, A, B>(first: Record<K, A>, second: Record<K, B>) =>
  Object.fromEntries(
    Object.entries<A>(first).map(([key, row]) => [key, { ...row, ...second[key as K] }]),
  ) as Record<K, A & B>
