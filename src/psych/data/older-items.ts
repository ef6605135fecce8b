/*
 * Supplies the statements of the older questionnaire as one flat table, each row tied to a scale
 * and to the direction in which agreement counts. Rows for personality and excitement carry both
 * wordings inline, while the motivation and mental skill rows go through a small builder that
 * fetches the self wording from SKILL_TEXTS by id while the module loads. The control statement is
 * kept outside the table, with a null scale and key 0, so code that walks the table to compute
 * scales does not meet it and has to add it to a form separately. The table has 49 rows, 35 of
 * them with a parent wording; with the control statement that gives the 50 and 36 texts which the
 * wording test expects.
 */
import type { ScaleKey } from './older-scales.ts'
import { SKILL_TEXTS } from './skill-texts.ts'

/**
 * Items of the older questionnaire: `self` in the words of the person, `parent` about the child (null where a parent
 * cannot see it), `src` the item or topic of the published instrument. Items with key -1 describe the opposite of
 * their scale in plain words, so that nobody has to disagree with a "not".
 */
export interface OlderItem {
  /**
   * Must be unique within this questionnaire, because the wording test looks items up by id alone.
   * The same ids, such as A2 or E1, also occur in the child forms, so an id says nothing without
   * its form. The letter is no shortcut to the scale either: N rows belong to est, G rows to img
   * and T rows to slf.
   */
  id: string
  /**
   * Scales differ in length: slf and img have three rows, mot five, perf six and the others four.
   * Sums of two scales are therefore not comparable, and adding or dropping a row shifts the
   * possible sum of its scale, which matters wherever a reference is given as a sum.
   */
  scale: ScaleKey
  /**
   * Direction relative to the scale named here, not to the published instrument. The source of N1
   * measures mood swings, but est stands for stability, so agreement with N1 counts against the
   * scale and the key is -1. N4 is worded positively and has 1. When a statement is reworded into
   * its opposite, the key has to change with it.
   */
  key: 1 | -1
  /**
   * For rows made by the builder this comes from SKILL_TEXTS, so such a wording is changed there
   * and not in the table.
   */
  self: string
  /**
   * Fourteen rows have null here, among them all of slf and img, so a parent's answers can say
   * nothing about those two scales. A form for parents has to leave these rows out: the wording
   * test matches each text against a pattern, which null cannot pass.
   */
  parent: string | null
  /**
   * Keeps the link to the source where the Persian wording departs from it, as in N4, whose entry
   * notes the positive wording.
   */
  src: string
}

/**
 * The id must have an entry in SKILL_TEXTS: the "!" only quiets the type checker, and a missing
 * entry would leave self undefined despite its type. The two optional arguments come last, so F1
 * with three arguments gets parent null and key 1. M5 needs key -1 and therefore has to pass its
 * parent text first; a reversed row without a parent wording would have to pass null explicitly.
 */
const skill = (
  id: string,
  scale: ScaleKey,
  src: string,
  parent: string | null = null,
  key: 1 | -1 = 1,
): OlderItem => ({
  id,
  scale,
  key,
  self: SKILL_TEXTS[id]!,
  parent,
  src,
})

// biome-ignore format: table
export const OLDER_ITEMS: readonly OlderItem[] = [
  { id: 'E1', scale: 'ext', key: 1, self: 'در جمع، همه را سرحال می‌آورم.', parent: 'در جمع، همه را سرحال می‌آورد.', src: 'Mini-IPIP: Am the life of the party.' },
  { id: 'E2', scale: 'ext', key: 1, self: 'در مهمانی‌ها با خیلی‌ها حرف می‌زنم.', parent: 'در مهمانی‌ها با خیلی‌ها حرف می‌زند.', src: 'Mini-IPIP: Talk to a lot of different people at parties.' },
  { id: 'E3', scale: 'ext', key: -1, self: 'کم‌حرف هستم.', parent: 'کم‌حرف است.', src: 'Mini-IPIP: Don\'t talk a lot.' },
  { id: 'E4', scale: 'ext', key: -1, self: 'در جمع، بیشتر یک گوشه می‌نشینم.', parent: 'در جمع، بیشتر یک گوشه می‌نشیند.', src: 'Mini-IPIP: Keep in the background.' },
  { id: 'A1', scale: 'agr', key: 1, self: 'وقتی کسی ناراحت است، با او همدردی می‌کنم.', parent: 'وقتی کسی ناراحت است، با او همدردی می‌کند.', src: 'Mini-IPIP: Sympathize with others\' feelings.' },
  { id: 'A2', scale: 'agr', key: 1, self: 'احساس دیگران را خوب درک می‌کنم.', parent: 'احساس دیگران را خوب درک می‌کند.', src: 'Mini-IPIP: Feel others\' emotions.' },
  { id: 'A3', scale: 'agr', key: -1, self: 'به دیگران کم توجه می‌کنم.', parent: 'به دیگران کم توجه می‌کند.', src: 'Mini-IPIP: Am not really interested in others.' },
  { id: 'A4', scale: 'agr', key: -1, self: 'مشکلات دیگران برایم کم‌اهمیت است.', parent: 'مشکلات دیگران برایش کم‌اهمیت است.', src: 'Mini-IPIP: Am not interested in other people\'s problems.' },
  { id: 'C1', scale: 'con', key: 1, self: 'کارهای خانه را فوری انجام می‌دهم.', parent: 'کارهای خانه را فوری انجام می‌دهد.', src: 'Mini-IPIP: Get chores done right away.' },
  { id: 'C2', scale: 'con', key: 1, self: 'نظم را دوست دارم.', parent: 'نظم را دوست دارد.', src: 'Mini-IPIP: Like order.' },
  { id: 'C3', scale: 'con', key: -1, self: 'خیلی وقت‌ها یادم می‌رود وسایلم را سر جایشان بگذارم.', parent: 'خیلی وقت‌ها یادش می‌رود وسایلش را سر جایشان بگذارد.', src: 'Mini-IPIP: Often forget to put things back in their proper place.' },
  { id: 'C4', scale: 'con', key: -1, self: 'دوروبرم را زود به هم می‌ریزم.', parent: 'دوروبرش را زود به هم می‌ریزد.', src: 'Mini-IPIP: Make a mess of things.' },
  { id: 'N1', scale: 'est', key: -1, self: 'حال و روحیه‌ام زودبه‌زود عوض می‌شود.', parent: 'حال و روحیه‌اش زودبه‌زود عوض می‌شود.', src: 'Mini-IPIP: Have frequent mood swings.' },
  { id: 'N2', scale: 'est', key: -1, self: 'زود ناراحت می‌شوم.', parent: 'زود ناراحت می‌شود.', src: 'Mini-IPIP: Get upset easily.' },
  { id: 'N3', scale: 'est', key: 1, self: 'بیشتر وقت‌ها آرام هستم.', parent: 'بیشتر وقت‌ها آرام است.', src: 'Mini-IPIP: Am relaxed most of the time.' },
  { id: 'N4', scale: 'est', key: 1, self: 'بیشتر روزها شاد هستم.', parent: 'بیشتر روزها شاد است.', src: 'Mini-IPIP: Seldom feel blue. (worded positively)' },
  { id: 'O1', scale: 'opn', key: 1, self: 'تخیلم قوی است.', parent: 'تخیلش قوی است.', src: 'Mini-IPIP: Have a vivid imagination.' },
  { id: 'O2', scale: 'opn', key: -1, self: 'فکر کردن به موضوع‌های پیچیده حوصله‌ام را سر می‌برد.', parent: 'فکر کردن به موضوع‌های پیچیده حوصله‌اش را سر می‌برد.', src: 'Mini-IPIP: Am not interested in abstract ideas.' },
  { id: 'O3', scale: 'opn', key: -1, self: 'فهمیدن موضوع‌هایی مثل معنی عدالت برایم سخت است.', parent: 'فهمیدن موضوع‌هایی مثل معنی عدالت برایش سخت است.', src: 'Mini-IPIP: Have difficulty understanding abstract ideas.' },
  { id: 'O4', scale: 'opn', key: -1, self: 'خیال‌پردازی برایم سخت است.', parent: 'خیال‌پردازی برایش سخت است.', src: 'Mini-IPIP: Do not have a good imagination.' },
  { id: 'S1', scale: 'ss', key: 1, self: 'هیجان را خیلی دوست دارم.', parent: 'هیجان را خیلی دوست دارد.', src: 'IPIP-NEO E5: Love excitement.' },
  { id: 'S2', scale: 'ss', key: 1, self: 'دنبال ماجراجویی هستم.', parent: 'دنبال ماجراجویی است.', src: 'IPIP-NEO E5: Seek adventure.' },
  { id: 'S3', scale: 'ss', key: 1, self: 'حاضرم هر بازی یا ورزش تازه‌ای را یک بار امتحان کنم.', parent: 'حاضر است هر بازی یا ورزش تازه‌ای را یک بار امتحان کند.', src: 'IPIP-NEO E5: Willing to try anything once.' },
  { id: 'S4', scale: 'ss', key: -1, self: 'از کارهای ترسناک، مثل پریدن از بلندی با طناب، دوری می‌کنم.', parent: 'از کارهای ترسناک، مثل پریدن از بلندی با طناب، دوری می‌کند.', src: 'IPIP-NEO E5: Would never go hang gliding or bungee jumping.' },
  skill('M1', 'mot', 'IPIP-NEO C4: Work hard.', 'در کارهایش پرتلاش است.'),
  skill('M2', 'mot', 'IPIP-NEO C4: Do more than what\'s expected of me.', 'بیشتر از آنچه از او می‌خواهند تلاش می‌کند.'),
  skill('M3', 'mot', 'IPIP-NEO C4: Turn plans into actions.', 'برنامه‌هایی را که برای خودش می‌ریزد، اجرا می‌کند.'),
  skill('M4', 'mot', 'IPIP-NEO C4: Plunge into tasks with all my heart.', 'کارهایش را با تمام وجود انجام می‌دهد.'),
  skill('M5', 'mot', 'IPIP-NEO C4: Do just enough work to get by.', 'فقط آن‌قدر تلاش می‌کند که کارش راه بیفتد.', -1),
  skill('F1', 'fnd', 'SMTQ 3: self-confidence'),
  skill('F2', 'fnd', 'SMTQ 7: belief in one\'s sporting ability', 'به توانایی خودش در ورزش باور دارد.'),
  skill('F3', 'fnd', 'SMTQ 10: recovery after failure'),
  skill('F4', 'fnd', 'SMTQ 14: knowing one\'s strengths and weaknesses'),
  skill('P1', 'perf', 'SMTQ 1: control of emotions under pressure', 'وقتی در مسابقه یا تمرین زیر فشار است، می‌تواند احساساتش را کنترل کند.'),
  skill('P2', 'perf', 'SMTQ 5: control of arousal'),
  skill('P3', 'perf', 'SMTQ 8: attention under pressure'),
  skill('P4', 'perf', 'SMTQ 12: adapting to new conditions'),
  skill('P5', 'perf', 'SMTQ 16: regaining control', 'وقتی در ورزش عصبانی می‌شود، زود خودش را کنترل می‌کند.'),
  skill('P6', 'perf', 'SMTQ 19: regaining concentration', 'وقتی در تمرین یا مسابقه اشتباه می‌کند، زود حواسش را جمع می‌کند.'),
  skill('R1', 'ipr', 'SMTQ 4: rules of the activity', 'قانون‌های بازی را رعایت می‌کند.'),
  skill('R2', 'ipr', 'SMTQ 11: one\'s role in the group'),
  skill('R3', 'ipr', 'SMTQ 15: communication with the group'),
  skill('R4', 'ipr', 'SMTQ 18: communication with the coach', 'وقتی در تمرین مشکلی دارد، راحت با مربی یا سرپرست گروه حرف می‌زند.'),
  skill('T1', 'slf', 'SMTQ 2: self-talk to perform better'),
  skill('T2', 'slf', 'SMTQ 6: self-talk to cope'),
  skill('T3', 'slf', 'SMTQ 13: self-talk to regulate feelings'),
  skill('G1', 'img', 'SMTQ 9: imagery before a movement'),
  skill('G2', 'img', 'SMTQ 17: mental practice'),
  skill('G3', 'img', 'SMTQ 20: imagery to regulate feelings'),
]

/** Shows whether people read along; it belongs to no scale. */
export const ATTENTION = {
  id: 'Q0',
  scale: null,
  key: 0,
  expect: 5,
  self: 'برای این جمله، گزینه «کاملاً موافقم» را انتخاب کنید.',
  parent: 'برای این جمله، گزینه «کاملاً موافقم» را انتخاب کنید.',
} as const
