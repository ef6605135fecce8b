import type { COG_CORE_TESTS } from '../../person/sections/valid-cognitive-tests.ts'
import type { TestId } from '../engine/protocol.ts'
import type { GameId } from '../games/engine/games.ts'
import type { IconKey } from '../runners/frame/shapes.ts'
import { CONFIG } from './test-parameters.ts'

/** What people read about a test before they take it. */
export interface TestRow<Id = string> {
  id: Id
  title: string
  measures: string
  /** About how long a run takes. */
  seconds: number
  icon: IconKey
}

/** The tests of talent identification, in the order in which they are taken. */
// biome-ignore format: table
export const TESTS: readonly TestRow<(typeof COG_CORE_TESTS)[number]>[] = [
  { id: 'C05', title: 'فلنکر', measures: 'توجه انتخابی', seconds: 45, icon: 'flk' },
  { id: 'C08', title: 'حافظه مربع‌ها (کُرسی)', measures: 'حافظه کوتاه‌مدت دیداری–فضایی', seconds: 90, icon: 'corsi' },
  { id: 'C14', title: 'دنبال‌کردن مسیر', measures: 'سرعت پردازش و انعطاف', seconds: 45, icon: 'tmt' },
  { id: 'C15', title: 'دیوار زمان', measures: 'برآورد زمان و حرکت', seconds: 45, icon: 'tw' },
  { id: 'C16', title: 'دسته‌بندی کارت‌ها', measures: 'انعطاف‌پذیری شناختی', seconds: 70, icon: 'bcst' },
]

/** The mind games. */
// biome-ignore format: table
export const TRAIN_TESTS: readonly TestRow<GameId>[] = [
  { id: 'C01', title: 'زمان واکنش ساده', measures: 'سرعت واکنش', seconds: 40, icon: 'srt' },
  { id: 'C03', title: 'Go / No-Go', measures: 'مهار پاسخ', seconds: 60, icon: 'gng' },
  { id: 'C10', title: 'هماهنگی چشم و انگشت', measures: 'هماهنگی بینایی‌ـ‌حرکتی', seconds: 30, icon: 'eh' },
  { id: 'C13', title: 'پیش‌بینی زمان رسیدن', measures: 'پیش‌بینی زمانی', seconds: 45, icon: 'cat' },
  { id: 'C11', title: 'رنگ یا شکل', measures: 'جابه‌جایی بین قاعده‌ها', seconds: 60, icon: 'ts' },
  { id: 'C09', title: 'ردیابی توپ‌ها', measures: 'توجه تقسیم‌شده', seconds: 70, icon: 'mot' },
]

/** Stored sessions may also hold tests that are in neither list. */
export const titleOf = (id: TestId): string =>
  [...TESTS, ...TRAIN_TESTS].find(test => test.id === id)?.title ?? CONFIG[id].name
