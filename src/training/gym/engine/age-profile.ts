import { AGE_BANDS, type AgeBand, YOUNGEST } from '../data/ages.ts'

/** The band of an age; null without an age and for people who are too young for the programme. */
export const ageBand = (age: unknown): AgeBand | null =>
  Number(age) >= YOUNGEST ? AGE_BANDS.find(({ to }) => Number(age) < to + 1)! : null

/** The band that a record is trained by: the youngest when its age has none. */
export const bandOf = (record: { cfg: { age: number } }): AgeBand => ageBand(record.cfg.age) ?? AGE_BANDS[0]!

/** The years of fast growth, when heavy loads on the spine wait. */
export function growthWindow(age: number, sex: string | null): boolean {
  const [first, last] = sex === 'girl' ? [11, 13] : [13, 15]
  return age >= first! && age <= last!
}
