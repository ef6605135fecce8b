/** What an age group allows, by the age that it begins with: sets are those of weeks 1 to 4. */
// biome-ignore format: one group a line
export const AGE_GROUPS = [
  { from: 0, id: 'C1', fa: 'کودک (۶–۹ سال)', maxDays: 3, maxMin: 20, sets: [1, 2, 2, 2], cogMax: 2 },
  { from: 10, id: 'C2', fa: 'پیش‌نوجوان (۱۰–۱۳ سال)', maxDays: 4, maxMin: 25, sets: [2, 2, 3, 3], cogMax: 3 },
  { from: 14, id: 'C3', fa: 'نوجوان (۱۴–۱۷ سال)', maxDays: 4, maxMin: 30, sets: [2, 2, 3, 3], cogMax: 3 },
  { from: 18, id: 'A1', fa: 'جوان (۱۸–۲۹ سال)', maxDays: 5, maxMin: 45, sets: [2, 3, 3, 3], cogMax: 3 },
  { from: 30, id: 'A2', fa: 'بزرگسال (۳۰–۴۴ سال)', maxDays: 5, maxMin: 45, sets: [2, 3, 3, 3], cogMax: 3 },
  { from: 45, id: 'A3', fa: 'میانسال (۴۵–۵۹ سال)', maxDays: 5, maxMin: 45, sets: [2, 3, 3, 3], cogMax: 3 },
  { from: 60, id: 'O1', fa: 'سالمند جوان (۶۰–۶۹ سال)', maxDays: 4, maxMin: 35, sets: [2, 2, 3, 3], cogMax: 3 },
  { from: 70, id: 'O2', fa: 'سالمند (۷۰+ سال)', maxDays: 3, maxMin: 30, sets: [1, 2, 2, 2], cogMax: 2 },
] as const

/**
 * Doses by age; between two rows they lie on a straight line. Columns: age, minutes of a session, seconds of a stretch,
 * seconds and repetitions of a short hold, seconds of a long hold, seconds of balance, seconds of rest, least and most
 * repetitions, milliseconds of a prompt.
 */
export const ANCH: readonly (readonly number[])[] = [
  [6, 15, 15, 5, 6, 10, 15, 20, 6, 8, 2800],
  [10, 20, 15, 8, 8, 15, 20, 20, 8, 10, 2400],
  [14, 25, 20, 10, 10, 20, 30, 25, 10, 12, 2000],
  [18, 30, 30, 10, 10, 20, 30, 30, 10, 15, 1900],
  [45, 30, 30, 10, 10, 20, 30, 30, 10, 15, 2000],
  [60, 30, 30, 8, 8, 15, 25, 40, 8, 12, 2400],
  [70, 25, 45, 8, 8, 15, 20, 45, 8, 12, 2700],
  [80, 25, 45, 6, 6, 10, 15, 45, 8, 10, 3000],
]
