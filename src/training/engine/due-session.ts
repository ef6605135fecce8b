// Which day of a level a date holds, and whether it has a session.
import { datesBetween } from './breaks.ts'
import { type DayRecord, markDay, nextDay } from './calendar.ts'

/** Active recovery and short optional exercises wait for nobody. */
const SESSIONS = ['test', 'train', 'cardio']

type Begun = DayRecord & { startedAt: string }

/**
 * Every date since the last session holds one day of the calendar. Days that were closed without a session have had
 * theirs; then missed dates use up the days without one, and a session that was missed waits.
 */
function standing(record: Begun, kindOf: (day: number) => string, now: string) {
  const { doneDays, lastDoneDay, lastSessionDate, startedAt } = record
  let dates = lastSessionDate ? datesBetween(lastSessionDate, now) : datesBetween(startedAt, now) + 1
  for (let day = lastDoneDay; doneDays[day] === 'skipped'; day--) dates--
  let day = nextDay(record)
  const holdsSession = () => SESSIONS.includes(kindOf(day))
  while (dates > 1 && !holdsSession()) {
    day++
    dates--
  }
  return { day, due: dates > 0 && holdsSession() }
}

/** Whether a session waits on a date, also for somebody who has not opened the programme since. */
export const sessionDue = (record: Begun, kindOf: (day: number) => string, now: string): boolean =>
  standing(record, kindOf, now).due

/** Closes the days without a session whose dates have gone by: nobody has to tick off the rest of last week. */
export function passMissedDays(record: Begun, kindOf: (day: number) => string, now: string): void {
  const { day } = standing(record, kindOf, now)
  while (nextDay(record) < day) markDay(record, nextDay(record), false, now)
}
