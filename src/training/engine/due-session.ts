// Whether the calendar of a level has a session for a date, as somebody sees it who has not opened the programme yet.
import { datesBetween } from './breaks.ts'
import { type DayRecord, nextDay } from './calendar.ts'

/** Active recovery and short optional exercises wait for nobody. */
const SESSIONS = ['test', 'train', 'cardio']

/**
 * Every date since the last session holds one day of the calendar. Days that were closed without a session have had
 * theirs; then missed dates use up the days without one, and a session that was missed waits.
 */
export function sessionDue(
  record: DayRecord & { startedAt: string },
  kindOf: (day: number) => string,
  now: string,
): boolean {
  const { doneDays, lastDoneDay, lastSessionDate, startedAt } = record
  let dates = lastSessionDate ? datesBetween(lastSessionDate, now) : datesBetween(startedAt, now) + 1
  for (let day = lastDoneDay; doneDays[day] === 'skipped'; day--) dates--
  let day = nextDay(record)
  const holdsSession = () => SESSIONS.includes(kindOf(day))
  while (dates > 1 && !holdsSession()) {
    day++
    dates--
  }
  return dates > 0 && holdsSession()
}
