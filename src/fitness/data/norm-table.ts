import type { FitnessNorm } from '../engine/norm.ts'

/** The centiles that most publications give. */
export const CENTILES = [5, 10, 20, 30, 40, 50, 60, 70, 80, 90, 95] as const

/** The values of one sex for the whole years `from` to `to`, in the order of the table's centiles. */
export interface NormRow {
  from: number
  to: number
  /**
   * Where the values come from: the publication; a smooth curve through the published ages around them, until
   * the published values are at hand; or a copy that nobody has compared with the publication yet. A table
   * counts as verified once all its rows are published ones.
   */
  status: 'published' | 'interpolated' | 'unaudited'
  values: readonly number[]
}

export interface NormTable extends Omit<FitnessNorm, 'protocol' | 'verified' | 'boy' | 'girl'> {
  centiles: readonly number[]
  boy: readonly NormRow[]
  girl: readonly NormRow[]
}
