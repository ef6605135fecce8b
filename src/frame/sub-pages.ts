import { locked } from './draw/router.ts'
import { install, ops } from './ops.ts'

declare module './ops.ts' {
  interface Ops {
    enterCognitive(): void
    enterPsych(): void
    /** The same, to begin anew: the page asks before it puts the old result away. */
    repeatCognitive(): void
    repeatPsych(): void
    enterMindTraining(): void
  }
}

/** Opens a page of its own, which comes back to the address it was opened from. */
function open(page: string, more: Record<string, string> = {}): void {
  const query = new URLSearchParams({ from: location.pathname + location.search, ...more })
  location.assign(`${page}?${query}`)
}

install({
  enterCognitive() {
    if (locked()) return
    ops.requireConsent(ops.enterCognitive)
    // Whoever has done a test already is not stopped for the profile.
    if (ops.cogDoneCount() > 0 || ops.requireParticipant(ops.enterCognitive)) open('cognitive')
  },

  enterPsych() {
    if (locked()) return
    ops.requireConsent(ops.enterPsych)
    const done = ops.psyDone()
    if (done || ops.requireParticipant(ops.enterPsych)) open('psychological', done ? { view: 'results' } : {})
  },

  repeatCognitive() {
    if (!locked() && ops.requireParticipant(ops.repeatCognitive)) open('cognitive', { again: '1' })
  },

  repeatPsych() {
    if (!locked() && ops.requireParticipant(ops.repeatPsych)) open('psychological', { again: '1' })
  },

  enterMindTraining() {
    if (locked()) return
    ops.requireConsent(ops.enterMindTraining)
    if (ops.requireParticipant(ops.enterMindTraining)) open('cognitive', { mode: 'train' })
  },
})
