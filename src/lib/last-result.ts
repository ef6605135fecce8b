/**
 * Keeps the last result of a costly step, together with what it was made from. Screens ask for the same thing on
 * every draw; the step runs again only when one of its inputs has changed. Whoever gets the result only reads it.
 */
export function lastResult<T>(): (inputs: readonly unknown[], compute: () => T) => T {
  let last: { inputs: readonly unknown[]; result: T } | null = null
  return (inputs, compute) => {
    if (!last || inputs.some((input, i) => input !== last!.inputs[i])) last = { inputs, result: compute() }
    return last.result
  }
}
