import { round } from '../../../../lib/number.ts'
import { RAMP } from '../../data/doses.ts'
import { EX } from '../../data/exercises.ts'
import { loadFor, prescribe, rampTo } from '../dosing.ts'
import { testLifts, testProtocol } from '../level-tests.ts'
import type { GymRecord } from '../progress-record.ts'
import { cooldownOf, type LiftItem } from './items.ts'
import type { GymSession } from './session.ts'
import { buildWarmup } from './warmup.ts'

/** One set of each test lift, after warm-up sets of its own. */
export function buildTestSession(session: GymSession, record: GymRecord): GymSession {
  const protocol = testProtocol(record)
  const { reps, rir } = protocol
  const lifts = testLifts(record).map((id): LiftItem => {
    const repsTarget = round((reps[0] + reps[1]) / 2)
    const load = loadFor(EX[id], record, repsTarget + rir)
    const ramp = rampTo(load.kg, EX[id], RAMP.test, record.ex[id]?.lastKg)
    return {
      ...prescribe(id, 'main', record, 'M'),
      // A load for more repetitions would make the estimates shrink from test to test.
      ...load,
      reps,
      rir,
      repsTarget,
      sets: 1,
      rest: 180,
      // Without a load to start from, two sets by feeling.
      ramp: load.kg === null ? ramp.slice(0, 2).map(set => ({ ...set, pct: null })) : ramp,
    }
  })
  return {
    ...session,
    title: session.day === 1 ? 'آزمون آغازین: تعیین وزنه‌های کاری' : 'آزمون پایانی: سنجش پیشرفت',
    protocol,
    lifts,
    items: lifts,
    warmup: buildWarmup(record, lifts),
    cooldown: cooldownOf(record, 'G73', 'G74'),
    estMin: 10 + 8 * lifts.length,
    why: [
      'نتیجه این آزمون فقط با عملکرد قبلی خود شما مقایسه می‌شود. براساس وزنه، تعداد تکرار و «تکرار در ذخیره»، یک‌تکرار بیشینه برآوردی (e1RM) محاسبه و وزنه همه جلسه‌ها از آن تعیین می‌شود.',
      'هیچ آزمونی تا ناتوانی کامل یا اجرای واقعی یک‌تکرار بیشینه ادامه نمی‌یابد؛ برآورد براساس ۱۰ تکرار یا کمتر دقیق‌تر است.',
    ],
  }
}
