import type { TestId } from '../../engine/protocol.ts'
import type { Better } from '../../engine/test-description.ts'

export type Ability = 'ps' | 'inh' | 'wm' | 'flex' | 'mot' | 'cat'

/** The abilities that sports differ in, and the metrics that measure each. Nothing measures `mot` so far. */
// biome-ignore format: table
export const SIGNALS_DEF: Record<Ability, { name: string; tests: [TestId, metric: string, Better][] }> = {
  ps: { name: 'سرعت پردازش', tests: [['C14', 'part_a_time_s', 'lower']] },
  inh: { name: 'مهار پاسخ و کنترل توجه', tests: [['C05', 'interference_ms', 'lower']] },
  wm: { name: 'حافظه کاری', tests: [['C08', 'span_forward', 'higher']] },
  flex: { name: 'انعطاف‌پذیری شناختی', tests: [['C14', 'part_b_time_s', 'lower'], ['C16', 'pe_pct', 'lower']] },
  mot: { name: 'ردیابی چند شیء', tests: [] },
  cat: { name: 'پیش‌بینی زمان و حرکت', tests: [['C15', 'inaccuracy_pct', 'lower']] },
}

export const ABILITIES = Object.keys(SIGNALS_DEF) as Ability[]

const FLANKER = 'Reliability of classic cognitive tasks, 2018: flanker effect, two sessions'
const BATTERY = 'Two-week retest of the computerised battery, 2015, n = 79'

/** Retest reliability `rho` of a metric with the trials of the laboratory form, and how many of them a run here has. */
// biome-ignore format: table
export const RELIABILITY: Readonly<Record<string, { rho: number; labTrials: number; appTrials: number; unit: string; src: string }>> = {
  'C05.interference_ms': { rho: 0.4, labTrials: 240, appTrials: 12, unit: 'trials per condition', src: FLANKER },
  'C14.part_a_time_s': { rho: 0.74, labTrials: 5, appTrials: 1, unit: 'forms', src: BATTERY },
  'C14.part_b_time_s': { rho: 0.61, labTrials: 5, appTrials: 1, unit: 'forms', src: BATTERY },
  'C15.inaccuracy_pct': { rho: 0.61, labTrials: 18, appTrials: 6, unit: 'trials', src: BATTERY },
  'C16.pe_pct': { rho: 0.45, labTrials: 128, appTrials: 48, unit: 'cards (max)', src: BATTERY },
}
