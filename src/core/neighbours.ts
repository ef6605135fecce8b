import type { Markup } from '../lib/html.ts'

/**
 * What the shell calls of modules that a page may lack. A module that installs one of these declares it itself and
 * takes its line out of here.
 */
declare module './ops.ts' {
  interface Ops {
    /** Pages that lie over the app, such as the settings. */
    ZeluPage?: { depth(): number; close(): void }
    ZeluSettings?: { open(): void; icon: Markup }
    ZeluSupport?: { unread(): number }
    ZeluNotify?: { unread(): number }
    /** The card with the next step, and the step itself. */
    ZeluNext?: { card(): Markup; compute(): { pic: string } }
    /** Cards of the centre for personal assessments. */
    ZeluCenter?: { homeTile(): Markup; resultCard(section: string): Markup }
    /** Closes the guided camera. */
    taLiveClose?(): void
    /** Lays the programme screen that was just drawn out like the inner pages. */
    u2Transform?(): void

    enterCX?(): void
    enterAB?(): void
    tpGo?(screen: string): void
    cxGo?(screen: string): void
    abGo?(screen: string): void
    /** How far the training programmes are. */
    gyTPStatus?(): StatusLine
    gyStatus?(): StatusLine
    cxStatus?(): StatusLine
    abStatus?(): StatusLine
  }
}

/** A programme on the development hub: with `on`, its text tells how far it is. */
export interface StatusLine {
  on: boolean
  text: string
}
