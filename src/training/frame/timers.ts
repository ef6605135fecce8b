import type { ProgrammeKey } from './programme.ts'

/** Everything that the screens of a programme have started and that has to end when they are left. */
export interface Runtime {
  /** Handles of intervals and timeouts. */
  timers: number[]
  /** The exercise that is shown, and the box in which it moves. */
  demo: { exercise: string; box: Element } | null
}

const runtime = (): Runtime => ({ timers: [], demo: null })
export const RUNTIMES: Record<ProgrammeKey, Runtime> = {
  tp: runtime(),
  gy: runtime(),
  cx: runtime(),
  ab: runtime(),
}

export function stopTimers(key: ProgrammeKey): void {
  // Browsers number intervals and timeouts together, and either call ends both.
  for (const handle of RUNTIMES[key].timers.splice(0)) clearInterval(handle)
}

export function runAfter(key: ProgrammeKey, ms: number, run: () => void): void {
  RUNTIMES[key].timers.push(window.setTimeout(run, ms))
}

/**
 * Calls back every second with the seconds that have passed since `from` or the last call, and the moment up to which
 * they are counted. That is one, and more after the phone was locked or the page slept.
 */
export function everySecond(
  key: ProgrammeKey,
  from: number,
  tick: (passed: number, upTo: number) => void,
): void {
  let counted = from
  const count = () => {
    const now = Date.now()
    // A clock that was set back begins anew.
    if (now < counted - 1000) counted = now
    const passed = Math.round((now - counted) / 1000)
    if (passed < 1) return
    counted += passed * 1000
    tick(passed, counted)
  }
  RUNTIMES[key].timers.push(window.setInterval(count, 1000))
}
