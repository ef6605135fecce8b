import type { ExerciseId } from '../../data/cues.ts'
import { bandOf } from '../age-profile.ts'
import { hurts, pickCardio } from '../exercise-choice.ts'
import type { GymRecord } from '../progress-record.ts'
import { cardioWords, type LiftItem, plainItem, type SessionItem } from './items.ts'

/** Some minutes on a machine, then the joints that the session needs. */
export function buildWarmup(record: GymRecord, items: readonly LiftItem[]): SessionItem[] {
  const machine = pickCardio(record, true)
  const tenTimes = (id: ExerciseId) => plainItem(id, { reps: [10, 10], repsTarget: 10, tpr: 3 })
  const legs = items.some(({ pat }) => /squat|hinge|lunge|glute|power_lo/.test(pat))
  const drills = [plainItem('G70', { dose: 30, tpr: 1 }), ...(legs ? [tenTimes('G71'), tenTimes('G72')] : [])]
  return [
    plainItem(machine, {
      name: `${cardioWords(machine, record).name} — گرم‌کردن عمومی`,
      cue: 'شدت آسان تا متوسط: تنفس کمی تند شود، اما صحبت‌کردن ممکن باشد.',
      minutes: bandOf(record).power ? 7 : 5,
    }),
    ...drills.filter(({ id }) => !hurts(id, record)),
  ]
}
