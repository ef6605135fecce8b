/** 1: improved, −1: worse, 0: no more than measuring can be off; null where one of both tests is missing. */
export type Better = 1 | 0 | -1 | null

/** The tests of the first and the last day side by side. */
export interface Compared<Row> {
  rows: Row[]
  /** How many tests have improved, and how many are worse. */
  improved: number
  worse: number
}

export function compared<Row extends { better: Better }>(rows: Row[]): Compared<Row> {
  const count = (way: 1 | -1) => rows.filter(({ better }) => better === way).length
  return { rows, improved: count(1), worse: count(-1) }
}
