/** Kinds of movement that a sport can ask more of. */
export const EMPH_FA = {
  power_lo: 'توان پایین‌تنه',
  power_rot: 'توان چرخشی',
  rear: 'سلامت شانه و پشت بالا',
  carry: 'قدرت پنجه و ثبات تنه',
  lunge: 'قدرت تک‌پا',
  core_ar: 'ثبات تنه در برابر چرخش',
}
export type Emphasis = keyof typeof EMPH_FA

/** The movement that serves an ability of the sports catalogue; flexibility and endurance have none. */
export const EMPH = new Map<string, Emphasis>([
  ['jump', 'power_lo'],
  ['speed', 'power_lo'],
  ['throw', 'power_rot'],
  ['swim', 'rear'],
  ['strength', 'carry'],
  ['toolSkill', 'carry'],
  ['balance', 'lunge'],
  ['agility', 'lunge'],
  ['footSkill', 'lunge'],
  ['reaction', 'core_ar'],
])
