/*
 * Gathers rankings, reports, plans and sessions as snapshots, and active time as numbered slots,
 * and posts them to one address. Snapshots go through a queue that keeps the newest of a kind
 * until it is settled, while a slot is sent directly and only once. `startCapture` sets the timers
 * and listeners that drive both; the queue's view of the account decides whether anything is sent.
 */
import { install } from '../../frame/ops.ts'
import { requestJson, requestKept } from '../../lib/request.ts'
import { readJson } from '../../lib/store.ts'
import type { ReportResult } from '../../report/engine/report-builder.ts'
import { consentedToken } from '../consented-token.ts'
import { createActiveTime } from './active-time.ts'
import { createSnapshotQueue } from './snapshot-queue.ts'
import { planSnapshot, ranking, sessionSnapshot } from './snapshots.ts'

/**
 * Tells the server, for people who have agreed to it, how much they use the app and what its engines found for them.
 * Whatever goes wrong here must not reach the screens.
 */

declare module '../../frame/ops.ts' {
  interface Ops {
    ZeluAudienceCapture?: typeof ZeluAudienceCapture
  }
}

const TICK_MS = 5000
const REFRESH_MS = 15_000
const KEPT_BELOW = 16_000
/** Always asked of the pages' own origin. */
const ADDRESS = '/api/auth/audience'

function send(token: string, body: object) {
  const options = { method: 'POST', headers: { Authorization: `Bearer ${token}` }, body }
  // The length counts UTF-16 units, not bytes: Persian letters take two bytes each in UTF-8, so a
  // body just below the limit can weigh almost twice as much.
  return JSON.stringify(body).length < KEPT_BELOW
    ? requestKept(ADDRESS, options)
    : requestJson(ADDRESS, options)
}

/** Forgets which results have been sent, so that the next account gets its own. */
let startAnew = (): void => {}

/**
 * `startAnew` is read at the time of the call, because `startCapture` replaces it later; passed
 * directly, it would stay the empty function.
 */
const queue = createSnapshotQueue({ token: consentedToken, send, changed: () => startAnew() })

export const snapshot = queue.add

function quietly(run: () => void): void {
  try {
    run()
  } catch (error) {
    console.warn(error)
  }
}

/** The level that the programme's questions alone would advise. */
function recommended(programme: string, record: object, engine: object): unknown {
  const { recommendLevel } = engine as { recommendLevel?(intake: object): { level: unknown } }
  if (!recommendLevel) return undefined
  const intake = readJson(`tarnovel_${programme}_intake_v1`) ?? {}
  const { cfg } = record as { cfg?: { age?: number } }
  try {
    return recommendLevel(programme === 'ab' ? { ...intake, age: cfg?.age } : intake).level
  } catch {
    // JSON leaves out an undefined level, so the rest of the plan is still sent.
    return undefined
  }
}

export const ZeluAudienceCapture = {
  // A computed report that is not ready still goes out with an empty `top`, which replaces an
  // older one; any other kind is then skipped.
  report(report: ReportResult | null, kind = 'report'): void {
    if (report?.ready && report.top.length) {
      const { top, engine, done, weights } = report
      snapshot(kind, { top: ranking(top.map(({ id, final }) => ({ id, final }))), engine, done, weights })
    } else if (kind === 'report:computed') snapshot(kind, { top: [] })
  },

  plan(programme: string, record: object, summary: object, engine: object): void {
    quietly(() =>
      snapshot(`plan:${programme}`, planSnapshot(record, summary, recommended(programme, record, engine))),
    )
  },

  // The day is part of the kind, so day 3 and day 4 wait side by side instead of replacing each
  // other.
  session(programme: string, day: number, session: object | null, engine?: object): void {
    if (!session || !Number.isInteger(day)) return
    const { kind, estMin } = session as { kind?: string; estMin?: number }
    const { estMinutes } = (engine ?? {}) as { estMinutes?(session: object): number }
    quietly(() => {
      const minutes = kind === 'train' && estMinutes ? estMinutes(session) : estMin
      snapshot(`session:${programme}:${day}`, sessionSnapshot(day, session, minutes))
    })
  },
}

/** Begins to count; `results` is run from time to time to take what has changed since `startAnew`. */
export function startCapture(results?: { capture(): void; startAnew(): void }): void {
  if (!location.protocol.startsWith('http')) return
  if (results) startAnew = results.startAnew
  const time = createActiveTime(Date.now(), consentedToken())
  const touched = ({ isTrusted }: Event) => {
    if (isTrusted) time.touch(Date.now())
  }
  // Scrolling inside an element does not bubble up to the window, so the listeners have to
  // capture.
  for (const kind of ['pointerdown', 'keydown', 'scroll'])
    addEventListener(kind, touched, { capture: true, passive: true })

  const tick = () => {
    const token = queue.account()
    const slot = time.tick(Date.now(), token, !document.hidden)
    // A slot that fails to arrive is lost, since nothing keeps it for another try.
    if (token && slot !== null) send(token, { kind: 'active', slot }).catch(() => {})
  }
  const refresh = () => {
    // Asking for the account comes first: a new token runs `startAnew`, so the capture below takes
    // even unchanged records again for the new account.
    if (!queue.account() || document.hidden) return
    if (results) quietly(results.capture)
    queue.flush()
  }
  setInterval(tick, TICK_MS)
  document.addEventListener('visibilitychange', tick)
  setInterval(refresh, REFRESH_MS)
  addEventListener('online', refresh)
  document.addEventListener('zelu:login', refresh)
}

install({ ZeluAudienceCapture })
Object.assign(window, { ZeluAudienceCapture })
