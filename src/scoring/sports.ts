/** The twelve movement qualities that the interest test asks about. */
export type InterestItem =
  | 'speed'
  | 'agility'
  | 'balance'
  | 'flexibility'
  | 'strength'
  | 'jump'
  | 'endurance'
  | 'throw'
  | 'footSkill'
  | 'toolSkill'
  | 'swim'
  | 'reaction'

/**
 * Five of these words (throw, balance, endurance, jump, swim) are also interest items, but the two
 * types answer different questions and are not interchangeable. A figure need not show a core
 * quality: SP-008 has the figure 'balance' while balance is only in its `inv`, and SP-001 has
 * 'run', which is no interest item at all. Several sports may share one figure, as SP-012 and
 * SP-040 share 'pushup'. Each key is used by at least one row of the table, so removing or
 * renaming one means changing those rows too.
 */
export type MotionKey =
  | 'run'
  | 'shuffle'
  | 'throw'
  | 'wallcatch'
  | 'kick'
  | 'balance'
  | 'pushup'
  | 'wheels-bike'
  | 'endurance'
  | 'jump'
  | 'swim'
  | 'wheels-skate'

/** One sport of the catalogue. Ids are shared with the server and never change their sport. */
export interface SportEntry {
  /**
   * 'SP-' and three digits, padded with zeros, unique in the table because scores and cells are
   * kept in records under this key; a second row with the same id would overwrite the first one's
   * entry there. The rows ascend by id with gaps, where sports were merged or removed: 59 numbers
   * less 8 removed and 17 merged into others leave 34, the same ids that `CATALOG_IDS` works out.
   * The id that stands for a merged group need not be its lowest: SP-025 stands for SP-024 to
   * SP-026.
   */
  id: string
  /**
   * Persian display name. For a row with `merged` it is the common name of the whole group and
   * matches the `name` in `CATALOG_MERGE`, so a change has to be made in both places. Some names
   * contain zero-width non-joiners, and the athletics names a long dash, so text typed without
   * them does not compare equal; look a sport up by `id` instead.
   */
  name: string
  /** Display family; the home programme looks its capacities up by this very text. */
  family: string
  /**
   * Whether the sport is done alone or in a team. 'both' is a value of its own, not a wildcard: a
   * plain comparison with 'individual' finds badminton (SP-004) but passes over tennis (SP-010),
   * so a filter has to accept 'both' next to the value it looks for. A merged row has a single
   * value for all the sports it stands for.
   */
  category: 'individual' | 'group' | 'both'
  /**
   * Where the sport is done. The word 'both' is the same as in `category` but means indoors and
   * outdoors here, and the two fields vary independently: table tennis (SP-011) is 'both' in
   * category and 'indoor' here, while cycling (SP-013) is 'individual' there and 'both' here. As
   * there, a filter for one place has to let 'both' through.
   */
  env: 'indoor' | 'outdoor' | 'both'
  /**
   * Has no middle value, so every row must take a side. It does not follow from `category`:
   * volleyball (SP-039) is a group sport without contact, and boxing (SP-006) an individual one
   * with it. Nor does a combat family settle it, since fencing (SP-028) counts as 'noncontact'.
   */
  contact: 'contact' | 'noncontact'
  /** Movement qualities central to the sport, and those involved but not central. */
  core: readonly InterestItem[]
  /**
   * May be empty, as for SP-016, SP-017 and SP-018, whereas `core` names at least one quality in
   * every row. No row lists a quality in both, a rule that the types do not enforce, so moving a
   * quality from one list to the other means deleting it from the first. A quality in neither list
   * is not tied to the sport: wushu (SP-055) has 4 core and 5 involved, which leaves 3 of the 12
   * out. The lists alone do not identify a sport, for SP-016 and SP-018 hold the same two core
   * qualities in a different order.
   */
  inv: readonly InterestItem[]
  /** The motion figure that stands for the sport. */
  motion: MotionKey
  /** The interest test covers the sport's movements poorly. */
  low: boolean
  /** Catalogue ids that this entry stands for, its own among them. */
  merged?: readonly string[]
  /**
   * English name, required in every row. On a merged row it may spell out more than the Persian
   * one does: SP-008 is 'Shooting & Archery' here, and SP-036 names rowing, canoe and kayak.
   * `CATALOG_MERGE` holds only the Persian name, so this is the sole English label of a merged
   * group.
   */
  en: string
}

// One sport a line keeps the table readable as a table.
// biome-ignore format: table
export const SPORTS: readonly SportEntry[] = [
  { id: 'SP-001', name: 'اسکی', family: 'زمستانی و گرانشی', category: 'individual', env: 'outdoor', contact: 'noncontact', core: ['balance', 'endurance'], inv: ['agility', 'strength', 'jump'], motion: 'run', low: false, merged: ['SP-001', 'SP-002'], en: 'Skiing' },
  { id: 'SP-004', name: 'بدمینتون', family: 'راکتی و توری', category: 'individual', env: 'indoor', contact: 'noncontact', core: ['toolSkill', 'reaction', 'jump'], inv: ['agility', 'speed'], motion: 'shuffle', low: false, en: 'Badminton' },
  { id: 'SP-005', name: 'بسکتبال', family: 'توپ تیمی', category: 'group', env: 'indoor', contact: 'contact', core: ['throw', 'jump', 'agility'], inv: ['strength', 'speed', 'endurance', 'reaction'], motion: 'throw', low: false, en: 'Basketball' },
  { id: 'SP-006', name: 'بوکس', family: 'رزمی ضربه‌ای', category: 'individual', env: 'indoor', contact: 'contact', core: ['strength', 'endurance'], inv: ['agility', 'speed', 'reaction'], motion: 'wallcatch', low: false, en: 'Boxing' },
  { id: 'SP-007', name: 'تکواندو', family: 'رزمی ضربه‌ای', category: 'individual', env: 'indoor', contact: 'contact', core: ['flexibility', 'jump'], inv: ['footSkill', 'agility', 'speed', 'endurance', 'balance', 'reaction'], motion: 'kick', low: false, en: 'Taekwondo' },
  { id: 'SP-008', name: 'تیراندازی', family: 'دقتی و هدف‌گیری', category: 'individual', env: 'both', contact: 'noncontact', core: ['toolSkill'], inv: ['balance', 'strength'], motion: 'balance', low: true, merged: ['SP-008', 'SP-009'], en: 'Shooting & Archery' },
  { id: 'SP-010', name: 'تنیس', family: 'راکتی و توری', category: 'both', env: 'both', contact: 'noncontact', core: ['toolSkill', 'reaction', 'jump'], inv: ['agility', 'speed', 'endurance'], motion: 'shuffle', low: false, en: 'Tennis' },
  { id: 'SP-011', name: 'تنیس روی میز', family: 'راکتی و توری', category: 'both', env: 'indoor', contact: 'noncontact', core: ['toolSkill', 'reaction'], inv: ['agility'], motion: 'wallcatch', low: false, en: 'Table Tennis' },
  { id: 'SP-012', name: 'جودو', family: 'رزمی گرفتنی', category: 'individual', env: 'indoor', contact: 'contact', core: ['strength'], inv: ['balance', 'jump', 'agility'], motion: 'pushup', low: false, en: 'Judo' },
  { id: 'SP-013', name: 'دوچرخه‌سواری', family: 'استقامتی چرخه‌ای', category: 'individual', env: 'both', contact: 'noncontact', core: ['endurance'], inv: ['speed'], motion: 'wheels-bike', low: false, merged: ['SP-013', 'SP-014', 'SP-015'], en: 'Cycling' },
  { id: 'SP-016', name: 'دوومیدانی – دوهای سرعت', family: 'دوومیدانی', category: 'individual', env: 'both', contact: 'noncontact', core: ['speed', 'jump'], inv: [], motion: 'run', low: false, en: 'Athletics - Sprints' },
  { id: 'SP-017', name: 'دوومیدانی – دوهای نیمه‌استقامت و استقامت', family: 'استقامتی چرخه‌ای', category: 'individual', env: 'outdoor', contact: 'noncontact', core: ['endurance'], inv: [], motion: 'endurance', low: false, en: 'Athletics - Middle/Long Distance' },
  { id: 'SP-018', name: 'دوومیدانی – پرش‌ها', family: 'دوومیدانی', category: 'individual', env: 'both', contact: 'noncontact', core: ['jump', 'speed'], inv: [], motion: 'jump', low: false, en: 'Athletics - Jumps' },
  { id: 'SP-019', name: 'دوومیدانی – پرتاب‌ها', family: 'دوومیدانی', category: 'individual', env: 'outdoor', contact: 'noncontact', core: ['throw', 'strength', 'jump'], inv: ['toolSkill'], motion: 'throw', low: false, en: 'Athletics - Throws' },
  { id: 'SP-020', name: 'ژیمناستیک', family: 'ژیمناستیک و هنری', category: 'individual', env: 'indoor', contact: 'noncontact', core: ['balance', 'flexibility', 'jump'], inv: ['strength', 'throw'], motion: 'balance', low: false, merged: ['SP-020', 'SP-021', 'SP-023'], en: 'Gymnastics' },
  { id: 'SP-025', name: 'سوارکاری', family: 'سوارکاری', category: 'individual', env: 'both', contact: 'noncontact', core: ['balance'], inv: ['endurance'], motion: 'balance', low: false, merged: ['SP-024', 'SP-025', 'SP-026'], en: 'Equestrian' },
  { id: 'SP-028', name: 'شمشیربازی', family: 'رزمی با ابزار', category: 'individual', env: 'indoor', contact: 'noncontact', core: ['agility', 'toolSkill', 'reaction'], inv: ['speed', 'jump', 'endurance'], motion: 'wallcatch', low: false, en: 'Fencing' },
  { id: 'SP-030', name: 'شنا', family: 'آبی', category: 'individual', env: 'indoor', contact: 'noncontact', core: ['swim', 'endurance', 'strength'], inv: ['jump'], motion: 'swim', low: false, en: 'Swimming' },
  { id: 'SP-031', name: 'واترپلو', family: 'توپ تیمی', category: 'group', env: 'indoor', contact: 'contact', core: ['swim', 'throw', 'strength'], inv: ['endurance', 'reaction'], motion: 'swim', low: false, en: 'Water Polo' },
  { id: 'SP-032', name: 'فوتسال', family: 'توپ تیمی', category: 'group', env: 'indoor', contact: 'contact', core: ['footSkill', 'speed', 'endurance'], inv: ['agility', 'jump', 'reaction'], motion: 'kick', low: false, en: 'Futsal' },
  { id: 'SP-033', name: 'فوتبال', family: 'توپ تیمی', category: 'group', env: 'outdoor', contact: 'contact', core: ['footSkill', 'speed', 'agility', 'endurance'], inv: ['jump', 'reaction'], motion: 'kick', low: false, en: 'Soccer' },
  { id: 'SP-036', name: 'قایقرانی', family: 'آبی', category: 'both', env: 'outdoor', contact: 'noncontact', core: ['strength', 'endurance'], inv: ['toolSkill'], motion: 'pushup', low: false, merged: ['SP-034', 'SP-035', 'SP-036'], en: 'Rowing & Canoe/Kayak' },
  { id: 'SP-037', name: 'کشتی', family: 'رزمی گرفتنی', category: 'individual', env: 'indoor', contact: 'contact', core: ['strength'], inv: ['balance', 'jump', 'endurance'], motion: 'pushup', low: false, en: 'Wrestling' },
  { id: 'SP-039', name: 'والیبال', family: 'راکتی و توری', category: 'group', env: 'indoor', contact: 'noncontact', core: ['jump', 'reaction'], inv: ['strength', 'agility', 'throw'], motion: 'jump', low: false, en: 'Volleyball' },
  { id: 'SP-040', name: 'وزنه‌برداری', family: 'قدرتی', category: 'individual', env: 'indoor', contact: 'noncontact', core: ['strength', 'jump'], inv: ['flexibility'], motion: 'pushup', low: false, en: 'Weightlifting' },
  { id: 'SP-041', name: 'هندبال', family: 'توپ تیمی', category: 'group', env: 'indoor', contact: 'contact', core: ['throw', 'strength'], inv: ['agility', 'jump', 'reaction'], motion: 'throw', low: false, en: 'Handball' },
  { id: 'SP-042', name: 'هاکی', family: 'توپ تیمی', category: 'group', env: 'both', contact: 'contact', core: ['toolSkill', 'endurance'], inv: ['agility', 'speed', 'jump', 'reaction'], motion: 'endurance', low: false, en: 'Hockey' },
  { id: 'SP-043', name: 'کاراته', family: 'رزمی ضربه‌ای', category: 'individual', env: 'indoor', contact: 'contact', core: ['speed', 'jump'], inv: ['footSkill', 'flexibility', 'agility', 'endurance', 'reaction'], motion: 'kick', low: false, en: 'Karate' },
  { id: 'SP-044', name: 'سنگ‌نوردی', family: 'صعود', category: 'individual', env: 'both', contact: 'noncontact', core: ['strength'], inv: ['balance', 'jump'], motion: 'pushup', low: false, merged: ['SP-044', 'SP-045', 'SP-046'], en: 'Sport Climbing' },
  { id: 'SP-047', name: 'اسکیت', family: 'چرخدار', category: 'individual', env: 'both', contact: 'noncontact', core: ['balance', 'jump'], inv: ['speed'], motion: 'wheels-skate', low: false, merged: ['SP-047', 'SP-048', 'SP-049', 'SP-050'], en: 'Skating' },
  { id: 'SP-051', name: 'اسکواش', family: 'راکتی و توری', category: 'both', env: 'indoor', contact: 'noncontact', core: ['toolSkill', 'reaction', 'agility', 'endurance'], inv: ['speed'], motion: 'shuffle', low: false, en: 'Squash' },
  { id: 'SP-054', name: 'کبدی', family: 'تیمی بدون توپ', category: 'group', env: 'both', contact: 'contact', core: ['agility'], inv: ['strength', 'jump', 'speed'], motion: 'shuffle', low: false, en: 'Kabaddi' },
  { id: 'SP-055', name: 'ووشو', family: 'رزمی ضربه‌ای', category: 'individual', env: 'indoor', contact: 'contact', core: ['speed', 'agility', 'flexibility', 'jump'], inv: ['balance', 'strength', 'endurance', 'footSkill', 'reaction'], motion: 'kick', low: false, merged: ['SP-055', 'SP-056'], en: 'Wushu' },
  { id: 'SP-057', name: 'ورزش باستانی و پهلوانی', family: 'رزمی گرفتنی', category: 'both', env: 'both', contact: 'contact', core: ['strength', 'endurance'], inv: ['balance', 'jump'], motion: 'pushup', low: false, merged: ['SP-057', 'SP-058'], en: 'Pahlavani & Zurkhaneh' },
]
