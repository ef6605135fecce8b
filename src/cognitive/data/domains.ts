import type { TestId } from '../engine/protocol.ts'

/** The cognitive domains under which results are grouped, with the tests of each. */
// biome-ignore format: table
export const DOMAINS: readonly { id: string; name: string; tests: readonly TestId[] }[] = [
  { id: 'processing_speed', name: 'سرعت پردازش و جابه‌جایی توجه', tests: ['C14', 'C01', 'C10'] },
  { id: 'inhibition', name: 'کنترل توجه و مهار پاسخ', tests: ['C03', 'C05'] },
  { id: 'working_memory', name: 'حافظه کوتاه‌مدت دیداری–فضایی', tests: ['C08'] },
  { id: 'perception_anticipation', name: 'ادراک و پیش‌بینی', tests: ['C13', 'C09'] },
  { id: 'flexibility', name: 'انعطاف‌پذیری شناختی', tests: ['C16', 'C11'] },
  { id: 'timing', name: 'برآورد زمان و حرکت', tests: ['C15'] },
]
