import type { ReminderSettings } from './stored-settings.ts'
import type { UsageLog } from './usage-log.ts'

const DAY = 86_400_000
const MEMORY_DAYS = 60
const HALF_LIFE_DAYS = 21
const TIE = 1e-12

/** An event of the usage log: its time in seconds since 1970 and the local hour at which it happened. */
export interface HourEvent {
  t: number
  h: number
}

/** The events that still count for the usual hour. */
export const recentEvents = <E extends HourEvent>(events: readonly E[], now: number): E[] =>
  events.filter(event => now - event.t * 1000 <= MEMORY_DAYS * DAY)

/**
 * The hour of the day at which a person usually uses the app; null with fewer than three events in 60 days.
 * Recent weeks count more, and each hour borrows from its neighbours, so that 17:58 and 18:02 belong together.
 */
export function usualFrom(events: readonly HourEvent[], now: number): number | null {
  const recent = recentEvents(events, now)
  if (recent.length < 3) return null
  const weight = new Array<number>(24).fill(0)
  for (const { t, h } of recent) {
    const age = Math.max(0, (now - t * 1000) / DAY)
    weight[h]! += 0.5 ** (age / HALF_LIFE_DAYS)
  }
  const score = weight.map(
    (own, h) => 0.25 * weight[(h + 23) % 24]! + 0.5 * own + 0.25 * weight[(h + 1) % 24]!,
  )
  let best = 0
  for (let h = 1; h < 24; h++) {
    const ahead = score[h]! - score[best]!
    if (ahead > TIE || (Math.abs(ahead) <= TIE && weight[h]! > weight[best]!)) best = h
  }
  return best
}

/** The hour for reminders: chosen, or the usual one as far as anybody knows it. */
export function usualHour(
  { hour, hourMode, autoHour, autoN }: ReminderSettings,
  { ev }: UsageLog,
  now = Date.now(),
): number {
  if (hourMode === 'manual') return hour
  if (autoHour !== null && autoN >= 3) return autoHour
  const opens = ev.filter(({ k }) => k === 'open')
  return usualFrom(opens, now) ?? opens.at(-1)?.h ?? hour
}
