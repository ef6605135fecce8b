/*
 * Holds the tables that turn an age into training values, display groups, advice and safety flags.
 * They are separate lists with their own cut points, so moving an age limit may mean changing
 * several of them. Straight lines between anchor rows work like this: at 37, between the rows for
 * 35 and 40, rest is 67 and plyo 53. The anchors end at 90, whereas groups, notes and bands run to
 * 120.
 */
import { needsGuardian } from '../../engine/guardian.ts'

/** Rows of `ageProfile`; between two rows every value lies on the straight line. */
// biome-ignore format: table
export const AGE_ANCHORS: readonly (readonly number[])[] = [
  //age, vol, hold, sets, rest, cap, plyo, stretch, repMax, rir, cog
  [7, 0.6, 25, 2, 30, 25, 0, 15, 12, 3, -1],
  [8, 0.65, 28, 2, 30, 25, 0, 15, 12, 3, -1],
  [9, 0.7, 30, 2, 35, 30, 0, 15, 15, 3, -1],
  [10, 0.74, 35, 2, 35, 30, 12, 15, 15, 3, 0],
  [11, 0.78, 40, 3, 40, 35, 16, 20, 15, 3, 0],
  [12, 0.82, 45, 3, 40, 35, 20, 20, 15, 2, 0],
  [13, 0.86, 45, 3, 45, 40, 24, 20, 15, 2, 0],
  [14, 0.9, 50, 3, 45, 45, 30, 20, 15, 2, 0],
  [15, 0.93, 55, 3, 50, 45, 36, 20, 15, 2, 0],
  [16, 0.96, 60, 4, 55, 50, 40, 20, 18, 2, 0],
  [17, 0.98, 60, 4, 60, 55, 50, 20, 18, 2, 0],
  [18, 0.99, 60, 4, 60, 60, 60, 20, 20, 1, 0],
  [20, 1, 60, 4, 60, 60, 60, 20, 20, 1, 0],
  [30, 1, 60, 4, 60, 60, 60, 20, 20, 1, 0],
  [35, 0.99, 60, 4, 65, 60, 55, 25, 20, 1, 0],
  [40, 0.97, 60, 4, 70, 60, 50, 25, 20, 1, 0],
  [45, 0.95, 60, 4, 75, 60, 40, 30, 20, 2, 0],
  [50, 0.92, 55, 4, 75, 60, 30, 30, 18, 2, 0],
  [55, 0.88, 50, 3, 80, 55, 24, 30, 15, 2, 0],
  [60, 0.85, 45, 3, 90, 55, 16, 30, 15, 2, 0],
  [64, 0.82, 45, 3, 90, 50, 12, 30, 15, 2, 0],
  [65, 0.8, 40, 3, 90, 50, 0, 30, 15, 2, 0],
  [70, 0.75, 35, 3, 100, 45, 0, 30, 15, 2, 0],
  [75, 0.7, 30, 2, 110, 40, 0, 30, 15, 3, 0],
  [80, 0.65, 30, 2, 120, 35, 0, 30, 15, 3, 0],
  [90, 0.6, 25, 2, 120, 30, 0, 30, 12, 3, 0],
]

/** Ages that are shown as one group. */
// biome-ignore format: table
export const AGE_GROUPS = [
  [7, 7], [8, 8], [9, 9], [10, 11], [12, 13], [14, 15], [16, 17], [18, 20], [21, 25], [26, 30], [31, 35],
  [36, 40], [41, 45], [46, 50], [51, 55], [56, 60], [61, 64], [65, 69], [70, 74], [75, 79], [80, 120],
] as const

/**
 * Both ends belong to a range. The ranges follow one another from 7 to 120 without gap or overlap,
 * so each whole age has exactly one note; keep that when moving a border.
 */
export const AGE_NOTES = [
  { from: 7, to: 9, fa: 'کودکی: یادگیری فرم و بازی؛ تمرین کوتاه و متنوع، بدون پرش پرشدت.' },
  { from: 10, to: 13, fa: 'پیش‌نوجوانی: قدرت پایه با وزن بدن، فرود و تعادل؛ پرش کم‌حجم.' },
  { from: 14, to: 17, fa: 'نوجوانی: حجم نزدیک به بزرگسالان با فرم دقیق؛ بدون ادامه تا ناتوانی کامل.' },
  { from: 18, to: 29, fa: 'بزرگسال جوان: بیشترین ظرفیت حجم و بازیابی.' },
  { from: 30, to: 49, fa: 'میانسالی: حجم کامل با گرم‌کردن کامل‌تر؛ حفظ عضله از ۳۰ سالگی اهمیت می‌یابد.' },
  { from: 50, to: 64, fa: 'پیش از سالمندی: فشار کمتر بر مفاصل، تمرین تعادل در هر جلسه و پرش اندک.' },
  { from: 65, to: 120, fa: 'سالمندی: تمرین چندمؤلفه‌ای (قدرت، تعادل و عملکرد)، بدون پرش و با استراحت بیشتر.' },
]

/** The growth spurt, both ages included. */
export const PHV = { girl: [11, 13], boy: [13, 15] } as const

/**
 * One row for a span of ages whose flags hold for the whole span. A rule that changes in the
 * middle of a band needs the band to be split.
 */
export interface AgeBand {
  id: 'A' | 'B' | 'C' | 'D' | 'E'
  /**
   * Both limits are included and count whole years: D ends at 64 and E begins at 65.
   */
  min: number
  max: number
  /** Whether reading is asked about. */
  literacy_check: boolean
  /**
   * Worked out from the youngest age of the band when the module loads, so the table follows the
   * rule in `needsGuardian` and repeats no age limit of its own.
   */
  needs_guardian: boolean
  /**
   * Set for band E alone, which starts at 65, the same age from which the plyo column of the
   * anchors is 0. The youngest rows have 0 there too, but their band doesn't set this flag.
   */
  force_low_impact: boolean
  /**
   * Goes together with `force_low_impact` in the present table, but is a field of its own so that
   * a band can have one without the other.
   */
  advise_physician: boolean
}

// biome-ignore format: table
export const AGE_BANDS: readonly AgeBand[] = [
  { id: 'A', min: 7, max: 9, literacy_check: true, needs_guardian: needsGuardian(7), force_low_impact: false, advise_physician: false },
  { id: 'B', min: 10, max: 13, literacy_check: false, needs_guardian: needsGuardian(10), force_low_impact: false, advise_physician: false },
  { id: 'C', min: 14, max: 17, literacy_check: false, needs_guardian: needsGuardian(14), force_low_impact: false, advise_physician: false },
  { id: 'D', min: 18, max: 64, literacy_check: false, needs_guardian: needsGuardian(18), force_low_impact: false, advise_physician: false },
  { id: 'E', min: 65, max: 120, literacy_check: false, needs_guardian: needsGuardian(65), force_low_impact: true, advise_physician: true },
]
