import { round, sum } from '../../../../lib/number.ts'
import { type SessionItem, sidesOf } from './items.ts'
import type { HomeSession } from './session.ts'

/** Seconds of one set. */
export const itemSeconds = (item: Pick<SessionItem, 'unit' | 'dose' | 'per_side' | 'tpr'>): number =>
  item.dose * (item.unit === 'reps' ? item.tpr : 1) * sidesOf(item)

/** Minutes that a session takes with all its rests. */
export function estMinutes(session: HomeSession): number {
  const { restSec, rounds, roundRest, skillRest } = session
  const total = (items: readonly SessionItem[], rest: (item: SessionItem) => number) =>
    sum(items.map(item => itemSeconds(item) + rest(item)))
  const [first] = session.main
  const seconds =
    total(session.warmup, () => 5) +
    total(session.skill, () => skillRest + 8) +
    total(session.sportBlock, () => (restSec || 20) + 8) +
    total(session.main, item => (item.restAfter ?? restSec) + 6) +
    (first && first.restAfter === undefined && rounds > 1 ? roundRest - restSec : 0) +
    total(session.finisher, item => item.restAfter ?? 0) +
    (session.game ? session.game.dose + 15 : 0) +
    total(session.cooldown, () => 5) +
    (session.kind === 'train' ? 30 : 0)
  return Math.max(1, round(seconds / 60))
}
