import { persianNumber, round } from '../../../../lib/number.ts'
import { levelIndex } from '../../../engine/levels.ts'
import { onlyModerate } from '../../../engine/moderate.ts'
import { bandOf } from '../age-profile.ts'
import { pickCardio } from '../exercise-choice.ts'
import { type GymRecord, goalOf, hasGoal } from '../progress-record.ts'
import { cardioWords, cooldownOf, plainItem, type SessionItem } from './items.ts'
import type { GymSession } from './session.ts'
import { targetMinutes } from './session-time.ts'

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
