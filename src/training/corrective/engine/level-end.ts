// The end of 30 days: how they went, and what follows.
import { clamp, persianDigits } from '../../../lib/number.ts'
import { sessionsOf } from '../../engine/calendar.ts'
import type { Compared } from '../../engine/compared-tests.ts'
import { keptCycle, keptLevel } from '../../engine/kept-days.ts'
import { beginDays, levelChain } from '../../engine/level-chain.ts'
import { LEVEL_ORDER, levelOf } from '../../engine/levels.ts'
import type { UnlockVerdict } from '../../engine/programme-engine.ts'
import { trainDays } from './calendar.ts'
import { compareTests, type TestRow } from './level-tests.ts'
import type { AdaptationFlags, CorrectiveRecord } from './progress-record.ts'

export interface CorrectiveVerdict extends UnlockVerdict {
  /** Advice about pain. */
  advice: string[]
  /** Main sessions done. */
  done: number
  cmp: Compared<TestRow>
}

/** Pain that has grown, or that stays high. */
function painAdvice({ fa, d1, d30 }: TestRow): string | null {
  if (d1 === undefined || d30 === undefined) return null
  if (d30 > d1) return `«${fa}» افزایش یافته است؛ پیش از ادامه با متخصص (پزشک یا فیزیوتراپیست) مشورت کنید.`
  if (d30 < 4 || d1 - d30 >= 2) return null
  return `«${fa}» همچنان ${persianDigits(d30)} از ۱۰ است و کمتر از ۲ نمره کاهش یافته است؛ به متخصص (پزشک یا فیزیوتراپیست) مراجعه کنید.`
}

export function checkUnlock(record: CorrectiveRecord): CorrectiveVerdict {
  const { sessions, tests } = record
  const level = levelOf(record)
  const main = sessions.filter(entry => entry.kind !== 'micro' && entry.level === level)
  const finished = main.filter(({ complete }) => complete)
  const { done, total } = sessionsOf(record, trainDays(record), finished, main)
  const cmp = compareTests(tests.d1, tests.d30)
  const ratings = cmp.rows.filter(({ unit }) => unit === 'nrs')

  const reasons = tests.d30 ? [] : ['آزمون روز ۳۰ هنوز ثبت نشده است.']
  const ok = !reasons.length
  const notes: string[] = []
  if (done < Math.ceil((total * 7) / 10))
    notes.push(persianDigits(`جلسه‌های اصلی انجام‌شده: ${done} از ${total}.`))
  if (cmp.worse > cmp.improved) notes.push('در آزمون‌ها، موارد افت بیش از موارد بهبود بود.')
  const morePain = ratings.some(({ delta }) => (delta ?? 0) > 0)
  return {
    ok,
    reasons,
    notes,
    hard: ok && (notes.length > 0 || morePain),
    advice: ratings.flatMap(row => painAdvice(row) ?? []),
    done,
    total,
    cmp,
  }
}

/** What of the adaptations goes along into the next 30 days. */
function flagsAfter(
  { gapFor, setDelta = 0, holdDelta = 0 }: AdaptationFlags,
  eased: boolean,
  again: boolean,
) {
  const flags: AdaptationFlags = {}
  // A break that was noticed stays noticed.
  if (gapFor) flags.gapFor = gapFor
  if (eased) flags.gapEase = 3
  else if (again) {
    flags.setDelta = clamp(setDelta, 0, 1)
    flags.holdDelta = clamp(holdDelta, 0, 10)
  }
  return flags
}

export const { startLevel, continueCycle } = levelChain<CorrectiveRecord>({
  mayStart: (_, level) => LEVEL_ORDER.includes(level),
  finished: record => !!record.tests.d30,
  hard: record => checkUnlock(record).hard,
  worthKeeping: record => record.sessions.length > 0 || !!record.tests.d1,
  archive: keptLevel,
  cycleRecord: keptCycle,
  begin(record, { level, eased, now, again }) {
    beginDays(record, level, eased, now)
    record.tests = { d1: null, d30: null }
    record.flags = flagsAfter(record.flags, eased, again)
    if (!again) record.adj = {}
  },
})

/** Goes back to day 16; the final test is taken again. */
export function repeatLastWeeks(record: CorrectiveRecord): CorrectiveRecord {
  for (let day = 16; day <= 30; day++) delete record.doneDays[day]
  record.lastDoneDay = 15
  record.tests.d30 = null
  record.unlockedNext = false
  return record
}
