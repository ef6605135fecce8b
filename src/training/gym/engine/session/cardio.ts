import { persianNumber, round } from '../../../../lib/number.ts'
import { levelIndex } from '../../../engine/levels.ts'
import { onlyModerate } from '../../../engine/moderate.ts'
import type { ExerciseId } from '../../data/cues.ts'
import { EX } from '../../data/exercises.ts'
import { bandOf } from '../age-profile.ts'
import { eqOk, loadsAny, regionsOf } from '../exercise-choice.ts'
import { type GymRecord, goalOf, hasGoal } from '../progress-record.ts'
import { cooldownOf, plainItem, type SessionItem } from './items.ts'
import type { GymSession } from './session.ts'
import { targetMinutes } from './session-time.ts'

const GENTLE: ExerciseId[] = ['G60', 'G63', 'G61', 'G64']
const USUAL: ExerciseId[] = ['G60', 'G62', 'G61', 'G63', 'G64']
const DEMANDING: ExerciseId[] = ['G61', 'G60', 'G62', 'G63', 'G64']

/** The machine to warm up on or to train breathing with. Without one, people walk fast or skip. */
export function pickCardio(record: GymRecord, warm: boolean): ExerciseId {
  const { age, lowImpact } = record.cfg
  const gentle = lowImpact || bandOf(record).id === 'OA'
  const order = !warm && goalOf(record) === 'fatloss' ? DEMANDING : gentle ? GENTLE : USUAL
  const spared = regionsOf(record)
  const suits = (id: ExerciseId) => {
    const ex = EX[id]
    return eqOk(ex, record) && age >= ex.minAge && !(lowImpact && ex.impact) && !loadsAny(ex, spared)
  }
  return order.find(suits) ?? 'G64'
}

const WALK = { name: 'پیاده‌روی تند', cue: 'تند راه بروید؛ کفش مناسب بپوشید و روی سطحی صاف تمرین کنید.' }

/** How an exercise is told; nobody hears of a skipping rope who should not jump. */
export function cardioWords(id: ExerciseId, record: GymRecord): Pick<SessionItem, 'name' | 'cue'> {
  const sore = loadsAny(EX.G62, regionsOf(record))
  const walks = record.cfg.lowImpact || onlyModerate(record) || bandOf(record).id === 'OA' || sore
  return id === 'G64' && walks ? WALK : { name: EX[id].fa, cue: EX[id].cue }
}

/** The minutes on a machine, or on foot, of a session. */
function cardioItem(record: GymRecord, minutes: number, protocol: string): SessionItem {
  const id = pickCardio(record, false)
  return plainItem(id, { ...cardioWords(id, record), minutes, protocol })
}

const STEADY = '۱۰ دقیقه فعالیت پیوسته با شدت متوسط'
/** By level: minutes and how they are spent. */
const FINISHERS = [
  [10, '۱۰ دقیقه فعالیت پیوسته با شدت متوسط (آزمون گفت‌وگو: گفتن جمله کوتاه ممکن باشد)'],
  [12, '۶ بار: ۱ دقیقه شدید (سختی ۷ از ۱۰) و ۱ دقیقه آرام'],
  [14, '۸ بار: ۴۵ ثانیه شدید (سختی ۸ از ۱۰) و ۶۰ ثانیه آرام، پس از ۲ دقیقه فعالیت آرام آغازین'],
] as const

/** Some hard minutes at the end, for goals that need breath and none that needs freshness. */
export function buildFinisher(record: GymRecord, { week }: GymSession): SessionItem | null {
  if (!hasGoal(record, 'fatloss', 'endurance') || hasGoal(record, 'power')) return null
  const level = levelIndex(record.level)
  let [minutes, protocol]: readonly [number, string] = FINISHERS[level]!
  const easy = record.flags.deload > 0 || (week === 4 && level > 0)
  const moderate = onlyModerate(record)
  if (easy || moderate || ['OA', 'Y1'].includes(bandOf(record).id)) [minutes, protocol] = [10, STEADY]
  const most = Math.max(8, round(0.22 * targetMinutes(record)))
  if (minutes > most) {
    minutes = most
    protocol = moderate
      ? `${persianNumber(most)} دقیقه فعالیت پیوسته با شدت متوسط`
      : `${persianNumber(most)} دقیقه فعالیت پیوسته با شدت متوسط تا نسبتاً شدید`
  }
  return cardioItem(record, minutes, protocol)
}

export function buildCardio(session: GymSession, record: GymRecord): GymSession {
  const usual = bandOf(record).id === 'Y1' ? 20 : levelIndex(record.level) ? 30 : 25
  const more = ['fatloss', 'endurance'].includes(goalOf(record)) ? 10 : 0
  const minutes = Math.min(usual + more, record.cfg.minutes ?? 60)
  const protocol = `${persianNumber(minutes)} دقیقه فعالیت پیوسته با شدت متوسط (سختی ۴ تا ۶ از ۱۰؛ صحبت‌کردن همچنان ممکن باشد)`
  return {
    ...session,
    title: 'جلسه هوازی',
    items: [cardioItem(record, minutes, protocol)],
    warmup: [],
    cooldown: cooldownOf(record, 'G73', 'G75'),
    estMin: minutes + 3,
    why: [
      'تعداد روزهای انتخابی شما از حداکثر جلسه‌های تمرین با وزنه در این سطح بیشتر است؛ روزهای اضافه به تمرین هوازی اختصاص یافت تا بازیابی عضلات حفظ شود.',
      'حداقل فعالیت توصیه‌شده برای بزرگسالان: ۱۵۰ تا ۳۰۰ دقیقه فعالیت هوازی با شدت متوسط در هفته؛ تمرین هوازی جداگانه مانع رشد عضله و افزایش قدرت نمی‌شود.',
    ],
  }
}
