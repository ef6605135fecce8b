/**
 * The row that belongs to `x`, which the first column holds in rising order. Between two rows every column lies on
 * the straight line; below the first and above the last row nothing changes any more.
 */
export function interpolate(rows: readonly (readonly number[])[], x: number): number[] {
  const above = rows.findIndex(row => x <= row[0]!)
  if (above <= 0) return [...rows.at(above)!] // 0: the first row; -1: none above, so the last one
  const a = rows[above - 1]!
  const b = rows[above]!
  const t = (x - a[0]!) / (b[0]! - a[0]!)
  return a.map((value, i) => value + (b[i]! - value) * t)
}
