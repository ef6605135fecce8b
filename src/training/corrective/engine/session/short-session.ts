import { round, sum } from '../../../../lib/number.ts'
import { CATS, type CategoryId } from '../../data/problems.ts'
import { resolveEx } from '../exercise-choice.ts'
import type { SessionContext } from './context.ts'
import { mkItem, redose, type SessionItem } from './items.ts'
import { itemSeconds } from './session-time.ts'

const MOST_ITEMS = 4
const LONGEST = 420

function shorten(item: SessionItem): SessionItem {
  if (item.unit === 'reps') redose(item, { sets: 1 })
  else if (item.unit === 'time') redose(item, { sec: Math.min(300, item.sec!) })
  else redose(item, { reps: Math.min(item.id === 'C21' ? 6 : 2, item.reps!) })
  return item
}

/** A few minutes for the days between the main sessions. */
export function shortSession({ prog: { cfg }, profile, week }: SessionContext) {
  const [first, second] = cfg.cats as [CategoryId, CategoryId?]
  const ids = new Set([...CATS[first].micro, ...(second ? CATS[second].micro.slice(0, 1) : [])])
  const items = [...ids]
    .flatMap(id => resolveEx(id, cfg, profile) ?? [])
    .slice(0, MOST_ITEMS)
    .map(id => shorten(mkItem(id, 'act', profile, Math.min(week, 2), { ease: true })))
  const seconds = () => sum(items.map(item => itemSeconds(item, profile)))
  while (items.length > 2 && seconds() > LONGEST) items.pop()
  return { items, estMin: Math.max(3, round(seconds() / 60)) }
}
