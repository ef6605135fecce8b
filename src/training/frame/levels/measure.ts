import { clamp, round } from '../../../lib/number.ts'
import { typedNumber } from '../words.ts'

/** What counts as the result of a test. */
export interface Limits {
  low: number
  high: number | null
  /** Repetitions are whole. */
  whole: boolean
}

/** A typed number within its limits; null for any other text. */
export function typedMeasure(typed: unknown, { low, high, whole }: Limits): number | null {
  const measured = typedNumber(typed)
  const fits = measured !== null && measured >= low && measured <= (high ?? Number.POSITIVE_INFINITY)
  return fits && (!whole || Number.isInteger(measured)) ? measured : null
}

/** The number after a tap on plus or minus. */
export const movedMeasure = (
  measured: number | null | undefined,
  by: number,
  low: number,
  high: number | null,
): number => round(clamp((measured ?? low) + by, low, high ?? Number.POSITIVE_INFINITY), 1)
