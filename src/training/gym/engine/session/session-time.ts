// How long a session takes, and what makes it fit the person's time.
import { clamp, persianNumber, round, sum } from '../../../../lib/number.ts'
import { levelIndex } from '../../../engine/levels.ts'
import { stepWhile } from '../../../engine/step-while.ts'
import { EX, EXERCISES } from '../../data/exercises.ts'
import { MAJOR, MUSCLE_FA, type Muscle } from '../../data/muscles.ts'
import { bandOf } from '../age-profile.ts'
import { hurts } from '../exercise-choice.ts'
import { type GymRecord, goalOf } from '../progress-record.ts'
import type { LiftItem, SessionItem } from './items.ts'
import type { GymSession, LiftingSession } from './session.ts'
import { cleanSupersets, makeSupersets } from './supersets.ts'
import { firstBy, muscleFrequency, sessionVolume, trains, volumeBand } from './volume.ts'
import { buildWarmup } from './warmup.ts'

/** Minutes that a session should take. */
export function targetMinutes(record: GymRecord): number {
  const { minutes, days } = record.cfg
  const { maxMin } = bandOf(record)
  if (minutes) return Math.min(minutes, maxMin)
  const goal = goalOf(record)
  const usual = [55, 60, 70][levelIndex(record.level)]!
  const more = goal === 'strength' || goal === 'power' ? 10 : goal === 'health' ? -10 : 0
  return clamp(usual + more - (days >= 5 ? 5 : 0), 35, maxMin)
}

/** Seconds that an item takes with its rests, setting up and warm-up sets. */
export function itemSeconds(item: SessionItem & Partial<LiftItem>): number {
  if (item.unit === 'min') return (item.minutes ?? 0) * 60
  const oneSide = item.unit === 'sec' ? (item.dose ?? 0) : (item.repsTarget ?? 10) * (item.tpr ?? 3)
  // The first of a pair is followed by the walk to its partner, not by a rest.
  const rest = item.supersetLead ? 15 : item.rest
  return item.sets * (oneSide * (item.perSide ? 2 : 1) + rest) + 45 + 45 * (item.ramp?.length ?? 0)
}

const warmupSeconds = ({ unit, minutes = 0, dose, repsTarget }: SessionItem): number =>
  unit === 'min' ? minutes * 60 : (dose ?? (repsTarget ?? 10) * 3) + 10

/** Stretches are optional, so they count half. */
const stretchSeconds = ({ dose = 0, perSide }: SessionItem): number => (dose * (perSide ? 2 : 1) + 10) / 2

/** Minutes that a whole session takes. */
export function estMinutes(session: GymSession & Partial<Pick<LiftingSession, 'finisher'>>): number {
  const { warmup = [], items, finisher, cooldown = [] } = session
  const seconds = [
    ...warmup.map(warmupSeconds),
    ...items.map(itemSeconds),
    finisher ? finisher.minutes! * 60 + 60 : 0,
    ...cooldown.map(stretchSeconds),
  ]
  return round(sum(seconds) / 60)
}

/** Minutes that a session may last too long. */
const TOLERANCE = 3

/** Brings pairs, warm-up and time up to date with the exercises; gives the minutes of the whole session. */
export function measure(session: LiftingSession, record: GymRecord): number {
  cleanSupersets(session.items)
  session.warmup = buildWarmup(record, session.items)
  session.estMin = estMinutes(session)
  return session.estMin
}

/** The steps that make a session shorter, the mildest first. Each gives whether it could act. */
function shortenings(session: LiftingSession, record: GymRecord): (() => boolean)[] {
  const having = (test: (item: LiftItem) => unknown) => session.items.filter(test)
  const role = (name: LiftItem['role']) => having(item => item.role === name)
  const remove = (item: LiftItem | undefined) => {
    session.items = having(other => other !== item)
    return !!item
  }
  const last = (items: LiftItem[]) => firstBy(items, ({ priority }) => -priority!)
  const takeSet = (items: LiftItem[]) => {
    const longest = firstBy(
      items.filter(({ sets }) => sets > 2),
      ({ sets }) => -sets,
    )
    if (longest) longest.sets--
    return !!longest
  }
  const pairUp = () => {
    if (session._ss || role('acc').length < 2) return false
    session.items = makeSupersets(session.items)
    session._ss = true
    return true
  }
  const shortenRests = () => {
    if (session._restCut) return false
    session._restCut = true
    const ofMain = goalOf(record) === 'strength' ? 150 : 120
    for (const item of having(({ power }) => !power)) {
      const least = item.role === 'main' ? ofMain : 60
      item.rest = Math.min(item.rest, Math.max(least, round((0.8 * item.rest) / 15) * 15))
    }
    return true
  }
  const sport = () => having(({ tag }) => tag === 'sport')
  return [
    pairUp,
    () => takeSet(having(({ sets }) => sets > 4).slice(0, 1)),
    () => role('acc').length > 1 && remove(last(role('acc').filter(({ tag }) => !tag))),
    // A sport item that had to become the main lift stays.
    () => sport().length > 1 && remove(last(sport().filter(item => item.role === 'acc'))),
    () => takeSet(having(item => item.role === 'acc' || item.power)),
    () => takeSet(role('sec')),
    () => role('sec').length > 1 && remove(last(role('sec'))),
    shortenRests,
    () => takeSet(role('main').filter(({ power }) => !power)),
  ]
}

/** Major muscles that get clearly too little a week, for want of time: longer sessions heal no sore shoulder. */
function neglected({ items, type }: LiftingSession, record: GymRecord): string[] {
  const barred = EXERCISES.filter(id => hurts(id, record))
  const spared = (muscle: Muscle) => barred.some(id => EX[id].m[muscle] === 1)
  const [volume, frequency, [least]] = [sessionVolume({ items }), muscleFrequency(record), volumeBand(record)]
  return MAJOR.filter(muscle => {
    const trained = trains(type, muscle) || items.some(({ muscles }) => muscles[muscle] === 1)
    return trained && !spared(muscle) && frequency[muscle] && volume[muscle] * frequency[muscle] < least - 1.5
  }).map(muscle => MUSCLE_FA[muscle])
}

export function fitTime(session: LiftingSession, record: GymRecord): void {
  const target = session.targetMin
  const steps = shortenings(session, record)
  if (['fatloss', 'endurance'].includes(goalOf(record))) {
    session.items = makeSupersets(session.items)
    session._ss = true
  }
  const tooLong = () => measure(session, record) > target + TOLERANCE
  session._cut = stepWhile(tooLong, steps, 60).some(step => step > 0)

  const notes: string[] = []
  const minutes = session.estMin
  if (minutes > target + TOLERANCE)
    notes.push(
      `با ${persianNumber(target)} دقیقه زمان، این جلسه حدود ${persianNumber(minutes)} دقیقه طول می‌کشد؛ در صورت کمبود زمان، حرکات تکمیلی پایانی را حذف کنید.`,
    )
  const short = neglected(session, record)
  if (short.length && session._cut && session.week < 4 && !record.flags.deload)
    notes.push(
      `با این مدت جلسه، حجم هفتگی ${short.join('، ')} کمتر از مقدار پیشنهادی برای هدف شما است؛ برای نتیجه بهتر، مدت جلسه یا تعداد روزهای تمرین را افزایش دهید.`,
    )
  session.timeNote = notes.join(' ') || null
  session.items.forEach((item, i) => {
    item.order = i + 1
  })
}
