import { median } from '../lib/number.ts'

/** One line of the speed table. */
export interface SpeedRow {
  name: string
  run(): { first: number; later: number }
}

/** Milliseconds of the first call, and the median of the next hundred. */
export function measure(call: (i: number) => unknown): { first: number; later: number } {
  const [first, ...later] = Array.from({ length: 101 }, (_, i) => {
    const start = performance.now()
    call(i)
    return performance.now() - start
  })
  return { first: first!, later: median(later)! }
}
