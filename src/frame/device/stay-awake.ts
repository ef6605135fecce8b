/** Keeps the screen on while a tool runs: nobody touches the phone during a run of twenty minutes. */

let wanted = false
let lock: WakeLockSentinel | null = null

async function hold(): Promise<void> {
  if (!wanted || lock || document.hidden) return
  try {
    lock = await navigator.wakeLock.request('screen')
    lock.addEventListener('release', () => {
      lock = null
    })
    if (!wanted) await lock.release()
  } catch {
    // The platform has no such lock, or its battery is low.
  }
}

export function stayAwake(on: boolean): void {
  wanted = on
  if (on) void hold()
  else void lock?.release()
}

// The platform takes the lock away from a page out of sight.
document.addEventListener('visibilitychange', hold)
