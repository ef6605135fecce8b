/*
 * Converts the youth and adult data tables, once at load, into the norms that norm-lookup.ts
 * reads.
 */
import { ADULT_TABLES } from '../data/adult-norms.ts'
import type { NormRow, NormTable } from '../data/norm-table.ts'
import { YOUTH_TABLES } from '../data/youth-norms.ts'
import type { Anchor, FitnessNorm } from './norm.ts'

/** One anchor for each whole year that a row covers. */
const anchors = (rows: readonly NormRow[], centiles: readonly number[]): Anchor[] =>
  rows.flatMap(({ from, to, values }) => {
    // Values pair with centiles by position, so both lists need the same order.
    const p = Object.fromEntries(centiles.map((centile, i) => [centile, values[i]!]))
    // Both ends count: from 20 to 24 gives five anchors, each with its own copy of the values.
    return Array.from({ length: to - from + 1 }, (_, year) => ({ age: from + year, p: { ...p } }))
  })

/**
 * One row that isn't `published` leaves both sexes unverified.
 */
const toNorm = (protocol: string, { centiles, boy, girl, ...about }: NormTable): FitnessNorm => ({
  ...about,
  protocol,
  verified: [...boy, ...girl].every(row => row.status === 'published'),
  boy: anchors(boy, centiles),
  girl: anchors(girl, centiles),
})

const norms = (tables: Record<string, NormTable>): Record<string, FitnessNorm | undefined> =>
  Object.fromEntries(Object.entries(tables).map(([id, table]) => [id, toNorm(id, table)]))

/** The built-in references by test, for young people and for adults. */
export const NORMS = norms(YOUTH_TABLES)
export const NORMS_ADULT = norms(ADULT_TABLES)
