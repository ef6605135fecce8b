/**
 * What the app calls of modules that it does not have yet. A module that installs one of these declares it itself and
 * takes its line out of here.
 */
declare module './ops.ts' {
  interface Ops {
    /** The sport that suits the person best, as far as the results tell; '' for none. */
    gyTalentSportId?(): string
    tpGo?(screen: string): void
    /** Stop the timers, clips and speech of a section that is left. */
    tpClear?(): void
    gyClear?(): void
    /** How far the training programmes are. */
    gyTPStatus?(): StatusLine
    gyStatus?(): StatusLine
  }
}

/** A programme on the development hub: with `on`, its text tells how far it is. */
export interface StatusLine {
  on: boolean
  text: string
}
