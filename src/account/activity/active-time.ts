/** Counts the time in which somebody really uses the app, in slots of half a minute. */

const SLOT = 30_000
/** After so long without a touch nobody is there. */
const PATIENCE = 120_000
/** A longer gap between two looks means that the phone slept. */
const LONGEST_GAP = 10_000

export function createActiveTime(start: number, signedIn: string | null) {
  let touched = start
  let before = start
  let owner = signedIn
  let active = 0
  return {
    touch(now: number): void {
      touched = now
    },
    /** Looks again; gives the number of the slot that has just become full, or null. */
    tick(now: number, token: string | null, visible: boolean): number | null {
      const inUse =
        token !== null &&
        token === owner &&
        visible &&
        now - touched <= PATIENCE &&
        now - before <= LONGEST_GAP
      active = inUse ? active + Math.max(0, now - before) : 0
      owner = token
      before = now
      if (active < SLOT) return null
      active -= SLOT
      return Math.floor(now / SLOT)
    },
  }
}
