/**
 * Brings something into its limits: while it is `off`, takes the first of the steps that acts (gives true), at most
 * `most` times. `off` is asked after every step, the last one too, so it may measure anew. Gives the numbers of the
 * steps taken, in order.
 */
export function stepWhile(off: () => boolean, steps: readonly (() => boolean)[], most: number): number[] {
  const taken: number[] = []
  while (off() && taken.length < most) {
    const acted = steps.findIndex(step => step())
    if (acted < 0) break
    taken.push(acted)
  }
  return taken
}
