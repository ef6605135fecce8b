// How long a session takes, and how long it should.
import { clamp, round, sum } from '../../../../lib/number.ts'
import { levelIndex } from '../../../engine/levels.ts'
import { DAYS_ADJ } from '../../data/session-types.ts'
import { ageProfile } from '../age-profile.ts'
import { goalProfile, sidesOf } from '../dosing.ts'
import { cfgOf, type HomeRecord } from '../progress-record.ts'
import type { SessionItem } from './items.ts'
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

const LONGEST = [45, 55, 60]

/** Sessions of the person's own sport and of this programme together leave little time to recover. */
export const isBusy = ({ currentSport, sessionsWeek, days }: HomeRecord['cfg']): boolean =>
  !!currentSport && sessionsWeek + days > 7

/** Minutes that a session should take. */
export function targetMinutes(prog: HomeRecord): number {
  const cfg = cfgOf(prog)
  const ap = ageProfile(cfg.age, cfg.sex)
  const { minutes, second } = goalProfile(prog)
  const level = levelIndex(prog.level)
  const own =
    minutes +
    (DAYS_ADJ[cfg.days] ?? 0) +
    (second === 'habit' ? -5 : second === 'cardio' ? 3 : 0) +
    [-5, 0, 5][level]! -
    (isBusy(cfg) ? 5 : 0)
  return clamp(round(cfg.minutes ?? own), ap.youth ? 15 : 20, Math.min(ap.cap, LONGEST[level]!))
}
