import { consentedToken } from '../../account/consented-token.ts'
import { ops } from '../../frame/ops.ts'
import { SECTIONS } from '../../frame/sections.ts'
import { apiBase } from '../../frame/settings.ts'
import { requestKept } from '../../lib/request.ts'
import { reportSeen, ZeluNext } from '../next-step.ts'
import { allDone } from '../next-step-rules.ts'
import { changeReminders } from './stored-settings.ts'
import { readUsage, track, type UsageEvent, writeUsage } from './usage-log.ts'

const BATCH = 60

/** How many sports the report shows; the report is only built when it can be ready. */
function shownSports(): number {
  try {
    const report = ops.rpBuild()
    return report.ready ? report.top.length : 0
  } catch {
    return 0
  }
}

/** How far the person is, for reminders that the server sends to people who went away. */
function summary() {
  const status = ZeluNext.status()
  const { training, lastTrain } = status
  // Nobody shall be called back to a section that is not for their age.
  const done = allDone(status) ? SECTIONS.length : status.done
  return {
    done,
    sports: allDone(status) ? shownSports() : 0,
    plan: training ? 1 : 0,
    lastTrain: Math.round(lastTrain / 1000),
    seen: reportSeen() ? 1 : 0,
  }
}

let before: { done: number; lastTrain: number } | null = null

/** Notes what has been finished since the last look; the first look of a page only tells where it stands. */
export function noticeFinished(): void {
  const { done, lastTrain } = ZeluNext.status()
  if (before && done > before.done) track('done')
  if (before && lastTrain > before.lastTrain) track('train')
  before = { done, lastTrain }
}

let sending = false

/** Sends the server what is new and learns the usual hour over all of the person's devices. Never fails. */
export async function syncUsage(): Promise<void> {
  const token = consentedToken()
  if (!token || sending || navigator.onLine === false) return
  const state = summary()
  const st = JSON.stringify(state)
  const { ev, sent, st: known } = readUsage()
  if (sent >= ev.length && st === known) return
  const events = ev.slice(sent, sent + BATCH)
  const last = events.at(-1)
  sending = true
  try {
    const { body } = await requestKept(`${apiBase()}/api/activity`, {
      method: 'POST',
      headers: { Authorization: `Bearer ${token}` },
      body: { events, state },
    })
    // Somebody else may have signed in meanwhile.
    if (body.ok !== true || consentedToken() !== token) return
    // Old events may have left the log meanwhile, so the place is found by the event itself.
    const log = readUsage()
    const name = ({ t, k }: UsageEvent) => `${t} ${k}`
    const place = last ? log.ev.map(name).lastIndexOf(name(last)) + 1 : 0
    writeUsage({ ...log, sent: Math.max(log.sent, place), st })
    changeReminders({
      autoHour: typeof body.hour === 'number' ? body.hour : null,
      autoN: typeof body.n === 'number' ? body.n : 0,
    })
  } catch {
    // What is unsent waits for the next time.
  } finally {
    sending = false
  }
}
