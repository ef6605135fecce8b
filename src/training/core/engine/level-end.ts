// The end of 30 days: how they went, and what follows.
import { clamp, mean, persianDigits, round } from '../../../lib/number.ts'
import { sessionsOf } from '../../engine/calendar.ts'
import type { Compared } from '../../engine/compared-tests.ts'
import { keptCycle, keptLevel } from '../../engine/kept-days.ts'
import { beginDays, levelChain } from '../../engine/level-chain.ts'
import type { UnlockVerdict } from '../../engine/programme-engine.ts'
import { FAMILIES } from '../data/families.ts'
import { trainedAtLevel } from './adaptation.ts'
import { trainDays } from './calendar.ts'
import { compareTests, type TestRow } from './level-tests.ts'
import { type CoreRecord, isLevel } from './progress-record.ts'

export interface CoreVerdict extends UnlockVerdict {
  /** Training days done, and how many keep a level from counting as hard. */
  done: number
  need: number
  cmp: Compared<TestRow>
}

const isFinished = (record: CoreRecord): boolean => record.lastDoneDay >= 29

export function checkUnlock(record: CoreRecord): CoreVerdict {
  const trained = trainedAtLevel(record)
  const { done, total } = sessionsOf(record, trainDays(record), trained)
  const need = Math.ceil(total / 2)
  const efforts = trained.map(({ srpe }) => srpe).filter(srpe => srpe != null)
  const notes: string[] = []
  if (done < need) notes.push(persianDigits(`جلسه‌های انجام‌شده: ${done} از ${total}.`))
  if ((mean(efforts.slice(-3)) ?? 0) >= 8) notes.push('جلسه‌های پایانی برای شما سخت بود.')
  const ok = isFinished(record)
  return {
    ok,
    reasons: ok ? [] : ['روزهای ۲ تا ۲۹ هنوز به پایان نرسیده است.'],
    notes,
    hard: ok && notes.length > 0,
    done,
    total,
    need,
    cmp: compareTests(record.tests.d1, record.tests.d30),
  }
}

export const { startLevel, continueCycle } = levelChain<CoreRecord>({
  mayStart: (_, level) => isLevel(level),
  finished: isFinished,
  hard: record => checkUnlock(record).hard,
  worthKeeping: record => record.sessions.length > 0 || !!record.tests.d1,
  archive: (record, now) => ({ ...keptLevel(record, now), sessions: trainedAtLevel(record).length }),
  cycleRecord: (record, now, hard) => ({
    ...keptCycle(record, now, hard),
    sessions: trainedAtLevel(record).length,
    adj: { ...record.adj },
    dose: record.dose,
  }),
  begin(record, { level, eased, now, again }) {
    const { gapFor } = record.flags
    beginDays(record, level, eased, now)
    record.tests = { d1: null, d30: null }
    // A break that was noticed once must not be noticed again.
    record.flags = { ...(gapFor && { gapFor }), ...(eased && { hold: 2 }) }
    record.dose = eased ? -2 : again ? clamp(record.dose, 0, 2) : 0
    // Another level has harder exercises of its own: half of what the person had gained or lost goes along.
    if (!again) for (const fam of FAMILIES) record.adj[fam] = clamp(round(record.adj[fam] / 2), -1, 1)
  },
})

/** Goes back to day 16; the final test is taken again. */
export function repeatLastWeeks(record: CoreRecord): CoreRecord {
  record.lastDoneDay = 15
  for (let day = 16; day <= 30; day++) delete record.doneDays[day]
  record.tests.d30 = null
  record.unlockedNext = false
  return record
}
