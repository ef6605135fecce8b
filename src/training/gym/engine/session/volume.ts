// Sets a week of each muscle, and the balance between them.
import { sum } from '../../../../lib/number.ts'
import { levelOf } from '../../../engine/levels.ts'
import { stepWhile } from '../../../engine/step-while.ts'
import { LEVEL_LETTER, type Range, VOLUME } from '../../data/doses.ts'
import { MAJOR, MUSCLES, type Muscle, PRIME } from '../../data/muscles.ts'
import { type Role, type TemplateId, TPL } from '../../data/templates.ts'
import { bandOf } from '../age-profile.ts'
import { weekPlan } from '../calendar.ts'
import { type GymRecord, goal2Of, goalOf } from '../progress-record.ts'
import type { LiftItem } from './items.ts'

type Items = readonly LiftItem[]

/** Sets of a session that a muscle gets; indirect work counts half. */
const setsOf = (muscle: Muscle, items: Items): number =>
  sum(items.map(({ sets, muscles }) => sets * (muscles[muscle] ?? 0)))

export const sessionVolume = ({ items }: { items: Items }): Record<Muscle, number> =>
  Object.fromEntries(MUSCLES.map(muscle => [muscle, setsOf(muscle, items)])) as Record<Muscle, number>

/** The muscles that the slots of a template train directly. */
const TRAINED = new Map(
  Object.entries(TPL).map(([tpl, { slots }]) => [tpl, new Set(slots.flatMap(([pat]) => PRIME[pat] ?? []))]),
)
export const trains = (tpl: TemplateId, muscle: Muscle): boolean => TRAINED.get(tpl)!.has(muscle)

/** In how many lifting sessions a week each muscle is trained directly. */
export function muscleFrequency(record: GymRecord): Record<Muscle, number> {
  const week = weekPlan(record)
  return Object.fromEntries(
    MUSCLES.map(muscle => [muscle, week.filter(({ tpl }) => trains(tpl, muscle)).length]),
  ) as Record<Muscle, number>
}

export const volumeBand = (record: GymRecord): Range => VOLUME[goalOf(record)][LEVEL_LETTER[levelOf(record)]]

/** The wanted sets a week, with the limits of age and a second goal. */
export function wantedVolume(record: GymRecord): Range {
  const [low, high] = volumeBand(record)
  const { id } = bandOf(record)
  const [mostLow, mostHigh] = id === 'Y1' ? [6, 9] : id === 'OA' ? [6, 12] : [low, high]
  const more = goal2Of(record) === 'muscle' && goalOf(record) !== 'muscle' ? 2 : 0
  return [Math.min(low, mostLow), Math.min(high, mostHigh) + more]
}

const RANK: Record<Role, number> = { main: 0, sec: 1, acc: 2 }

/** The item that comes first by role and, within a role, by sets; the earlier one of equals. */
export const firstBy = (items: Items, order: (item: LiftItem) => number): LiftItem | undefined =>
  items.reduce<LiftItem | undefined>(
    (best, item) => (best && order(best) <= order(item) ? best : item),
    undefined,
  )

const change = (item: LiftItem | undefined, by: 1 | -1): boolean => {
  if (item) item.sets += by
  return !!item
}

/** Takes a set away where it is missed least: accessories first, from the longest. */
const takeSet = (items: Items): boolean =>
  change(
    firstBy(
      items.filter(({ sets }) => sets > 2),
      ({ role, sets }) => -100 * RANK[role] - sets,
    ),
    -1,
  )

/** Adds a set where it helps most: main lifts first, to the shortest. */
const addSet = (items: Items, maxSets: number): boolean =>
  change(
    firstBy(
      items.filter(({ role, sets }) => sets < Math.min(role === 'main' ? 5 : 4, maxSets)),
      ({ role, sets }) => 100 * RANK[role] + sets,
    ),
    1,
  )

const SLACK = 0.01
const MOST_STEPS = 10
const MOST_IN_A_SESSION = 10

/** Brings the week that this session stands for into the wanted range, muscle by muscle. */
export function balanceVolume({ items }: { items: Items }, record: GymRecord): void {
  const [low, high] = wantedVolume(record)
  const frequency = muscleFrequency(record)
  const { maxSets } = bandOf(record)
  for (const muscle of [...MAJOR, 'biceps', 'triceps'] as const) {
    const times = frequency[muscle]
    if (!times) continue
    const direct = items.filter(({ muscles, power }) => muscles[muscle] === 1 && !power)
    const week = () => setsOf(muscle, items) * times
    stepWhile(() => week() > high + SLACK, [() => takeSet(direct)], MOST_STEPS)
    if (MAJOR.includes(muscle))
      stepWhile(() => week() < low - SLACK, [() => addSet(direct, maxSets)], MOST_STEPS)
  }
  for (const muscle of MAJOR) {
    const others = items.filter(({ role, muscles }) => role !== 'main' && muscles[muscle])
    const long = () =>
      firstBy(
        others.filter(({ sets }) => sets > 2),
        ({ sets }) => -sets,
      )
    stepWhile(() => setsOf(muscle, items) > MOST_IN_A_SESSION + SLACK, [() => change(long(), -1)], MOST_STEPS)
  }
}
