/*
 * Flattens a session into one ordered list of steps: warm-up, main work, finisher, cool-down and a
 * closing `post` step. `mainSteps` walks the items and hands two neighbours of one superset to
 * `pairSteps` and any other item to `itemSteps`. Each rest carries the item that follows it.
 */
import type { LiftItem, SessionItem } from '../engine/session/items.ts'
import type { GymSession, LiftingSession } from '../engine/session/session.ts'
import type { GymStep } from './gym-player.ts'

/** A session as the steps that somebody goes through: every set is one, and every rest. */

const rest = (sec2: number, next: LiftItem | null, roundBreak = false): GymStep => ({
  kind: 'rest',
  sec2,
  next,
  roundBreak,
})
const timed = (sec: string, it: SessionItem, optional = false): GymStep => ({
  kind: 'timed',
  sec,
  it,
  optional,
})
const set = (sec: string, it: LiftItem, setNo: number): GymStep => ({ kind: 'set', sec, it, setNo })

const upTo = (count: number) => Array.from({ length: count }, (_, i) => i + 1)

/** Two exercises in turn, with a rest after each round. */
function pairSteps(a: LiftItem, b: LiftItem, next: LiftItem | undefined): GymStep[] {
  // The longer exercise sets the rounds. With 3 and 2 sets the steps are A1 B1 rest, A2 B2 rest,
  // A3 rest.
  const rounds = Math.max(a.sets, b.sets)
  const sec = `سوپرست ${a.superset}`
  // Every round ends in a rest, even the last one of the session, where `next` is null. 60 applies
  // when neither item has a rest.
  return upTo(rounds).flatMap(round => [
    ...[a, b].filter(it => round <= it.sets).map(it => set(sec, it, round)),
    rest(b.rest || a.rest || 60, round < rounds ? a : (next ?? null), true),
  ])
}

function itemSteps(it: LiftItem, next: LiftItem | undefined): GymStep[] {
  if (it.minutes) return [timed('هوازی', it)]
  const sec = `حرکت ${it.roleFa ?? 'تمرین'}`
  return upTo(it.sets).flatMap(setNo => {
    // After the last set the rest leads to the next item; with none, no rest is added.
    const follows = setNo < it.sets ? it : next
    return [set(sec, it, setNo), ...(it.rest && follows ? [rest(it.rest, follows)] : [])]
  })
}

function mainSteps(items: readonly LiftItem[]): GymStep[] {
  const steps: GymStep[] = []
  for (let i = 0; i < items.length; i++) {
    const [it, next] = [items[i]!, items[i + 1]]
    // `++i` skips the partner: at i = 2 items 2 and 3 are paired, item 4 is passed as next, and
    // the loop goes on at 4.
    if (it.superset && next?.superset === it.superset) steps.push(...pairSteps(it, next, items[++i + 1]))
    else steps.push(...itemSteps(it, next))
  }
  return steps
}

export function sessionSteps(session: GymSession): GymStep[] {
  const { finisher } = session as LiftingSession
  return [
    ...(session.warmup ?? []).map(it => timed('گرم‌کردن', it)),
    ...mainSteps(session.items as LiftItem[]),
    ...(finisher ? [timed('بخش پایانی هوازی', finisher)] : []),
    ...(session.cooldown ?? []).map(it => timed('سردکردن (اختیاری)', it, true)),
    { kind: 'post' },
  ]
}
