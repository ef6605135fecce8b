import { clamp, latinDigits, mean, round } from '../../src/lib/number.ts'
import { nextLevel } from '../../src/training/engine/levels.ts'
import { seeded } from '../../src/training/engine/seeded.ts'
import { EX, type Exercise } from '../../src/training/gym/data/exercises.ts'
import type { GoalKey } from '../../src/training/gym/data/goals.ts'
import { USUAL_MOST } from '../../src/training/gym/data/usual-strength.ts'
import { GymEngine } from '../../src/training/gym/engine/gym-engine.ts'
import { loadAbove } from '../../src/training/gym/engine/load-model.ts'
import type { SetLog } from '../../src/training/gym/engine/progress-record.ts'
import type { LiftItem } from '../../src/training/gym/engine/session/items.ts'
import type { LiftingSession } from '../../src/training/gym/engine/session/session.ts'
import { DAYS, keep, type Life, type Trainee, timeAfter } from './people.ts'

/** Lifts as somebody would who does what is asked for as long as it goes, and says truly how much was left. */
function lifter({ age, strength, gain }: Trainee) {
  const random = seeded(age)
  /** How much better or worse people are in single exercises than in most, and at many repetitions than at few. */
  const talents = new Map<string, number>()
  const endurance = 0.9 + 0.25 * random()
  let form = 1

  function most(ex: Exercise, days: number): number {
    if (!talents.has(ex.id)) talents.set(ex.id, 0.8 + 0.4 * random())
    return USUAL_MOST[ex.pat]![ex.load]! * strength * talents.get(ex.id)! * form * (1 + gain) ** (days / 7)
  }
  /** Does one set; those before it have tired the muscle. */
  function set(kg: number, { id, repsTarget }: LiftItem, days: number, before: number): SetLog {
    const possible = GymEngine.rfForPct(kg / most(EX[id], days)) * endurance - 0.7 * before
    const reps = clamp(Math.floor(possible), 1, repsTarget!)
    return { kg, reps, rir: clamp(Math.floor(possible) - reps, 0, 4) }
  }
  /** A load by feeling; `care` is how far beginners stay below what would go. */
  const choose = ({ id, repsTarget, rir }: LiftItem, days: number, care: number) =>
    GymEngine.roundLoad(care * most(EX[id], days) * GymEngine.pctForRF(repsTarget! + rir!), EX[id])!

  return {
    newDay() {
      form = 0.98 + 0.04 * random()
    },
    test: (item: LiftItem, days: number) => set(choose(item, days, 0.95), item, days, 0),
    train(item: LiftItem, days: number): SetLog[] {
      const sets: SetLog[] = []
      while (sets.length < item.sets) {
        const known = sets.length ? GymEngine.nextSetKg(item, sets) : item.kg
        if (!GymEngine.isLoaded(EX[item.id]) || item.power)
          sets.push({ kg: known, reps: item.repsTarget, rir: 3 })
        else sets.push(set(known ?? choose(item, days, 0.8), item, days, sets.length))
      }
      return sets
    },
  }
}

const effortOf = (sets: readonly SetLog[]): number =>
  clamp(round(9 - (mean(sets.map(({ rir }) => rir ?? 3)) ?? 3)), 3, 10)

/** An exercise when it was done last in the same way. */
interface Done {
  dose: string
  kg: number
  heaviest: number
  /** Whether a set with the planned load left what was asked for. */
  asAsked: boolean
  /** Rules that the app told of since then. */
  told: string
}

/** Raises that the app told of after a session, and what its exercises weighed. */
interface Raises {
  day: number
  told: number
  lifted: Map<string, number>
}

export function gymLife(person: Trainee, goal: GoalKey): Life {
  const life: Life = { rows: new Map(), faults: [] }
  const { train, test, newDay } = lifter(person)
  const intake = { ...person, goals: [goal], access: 'full' }
  const record = GymEngine.newProgress(intake, timeAfter(0))
  GymEngine.placeLevel(record, GymEngine.recommendLevel(intake).level, timeAfter(0))
  const done = new Map<string, Done>()
  /** First and latest load by exercise and dose. */
  const range = new Map<string, { ex: Exercise; first: number; latest: number }>()
  let raises: Raises[] = []
  let [announced, came] = [0, 0]

  /** Lifting fast has loads of its own. */
  const keyOf = ({ id, powerTempo }: LiftItem) => `${id}${powerTempo ? '!' : ''}`
  const doseOf = ({ repsTarget, rir }: LiftItem) => `${repsTarget} + ${rir}`

  function compare(item: LiftItem, days: number): void {
    const { en } = EX[item.id]
    const kg = item.kg!
    keep(life, en, days, `${kg}×${item.repsTarget}${item.powerTempo ? '!' : ''}`)
    const name = `${en}${item.powerTempo ? ', fast' : ''}, ${doseOf(item)}`
    range.set(name, { ex: EX[item.id], first: range.get(name)?.first ?? kg, latest: kg })
    for (const entry of raises) {
      if (kg > (entry.lifted.get(item.id) ?? Number.POSITIVE_INFINITY)) {
        entry.told--
        came++
      }
      entry.lifted.delete(item.id)
    }
    const last = done.get(keyOf(item))
    if (last?.dose !== doseOf(item) || last.told.includes('test')) return
    const change = `day ${days + 1}, ${en}, ${last.dose}: ${last.kg} → ${kg} kg`
    if (kg < last.kg && last.asAsked) life.faults.push(`${change} falls after it went as asked`)
    const most = Math.max(loadAbove(last.heaviest, EX[item.id]), 1.1 * last.heaviest)
    if (kg > most) life.faults.push(`${change} rises too much`)
  }

  function afterTest(): void {
    for (const last of done.values()) last.told += 'test'
    for (const { day, told } of raises)
      if (told > 0) life.faults.push(`day ${day}: ${told} of the raises that were told of never came`)
    raises = []
  }

  for (let days = 0; days < DAYS; days++) {
    newDay()
    const day = (days % 30) + 1
    const now = timeAfter(days)
    const session = GymEngine.buildSession(day, record)
    if (session.kind === 'test') {
      const lifts = Object.fromEntries(session.lifts!.map(item => [item.id, test(item, days)]))
      GymEngine.scoreTest(record, day, { lifts, bodyKg: person.weightKg }, now)
      afterTest()
      const next = nextLevel(record.level)
      const level = next && GymEngine.levelAllowed(record, next) ? next : record.level
      if (day === 30) GymEngine.startLevel(record, level, now)
      continue
    }
    if (session.kind !== 'train') {
      GymEngine.markRestDay(record, day, true, now)
      continue
    }
    const { items } = session as LiftingSession
    const loaded = items.filter(({ kg, power }) => kg !== null && !power)
    for (const item of loaded) compare(item, days)
    const counted = items.filter(({ unit }) => unit === 'reps')
    const logs = Object.fromEntries(counted.map(item => [item.id, train(item, days)]))
    const answers = { logs, srpe: effortOf(Object.values(logs).flat()), durationSec: 3000 }
    const notes = GymEngine.recordSession(record, day, answers, now)

    const rules = notes.map(({ rule }) => rule).join(' ')
    for (const last of done.values()) last.told += rules
    const lifted = new Map(
      loaded.map(({ id }) => [id as string, Math.max(...(logs[id] ?? []).map(({ kg }) => kg ?? 0))]),
    )
    for (const item of loaded) {
      const asAsked = (logs[item.id] ?? []).some(
        ({ kg, reps, rir }) => kg! >= item.kg! && reps! >= item.repsTarget! && rir! >= Math.min(4, item.rir!),
      )
      const heaviest = lifted.get(item.id)!
      done.set(keyOf(item), { dose: doseOf(item), kg: item.kg!, heaviest, asAsked, told: rules })
    }
    const told = Number(latinDigits(notes.find(({ rule }) => rule === 'G1')?.text ?? '').replace(/\D/g, ''))
    announced += told
    raises.push({ day: days + 1, told, lifted })
  }
  // A step up that was too much may be taken back.
  for (const [name, { ex, first, latest }] of range)
    if (loadAbove(latest, ex) < first)
      life.faults.push(`${name}: from ${first} to ${latest} kg, for somebody who got stronger`)
  life.summary = `${announced} raises were told of, ${came} came`
  return life
}
