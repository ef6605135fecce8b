import type { CentralProfile } from '../person/person.ts'
import { install, ops } from './ops.ts'
import { state } from './state.ts'

declare module './ops.ts' {
  interface Ops {
    goHome(): void
    goProfileTab(): void
    discardProfileEdit(): void
    dropAbandonedEdit(): void
    enterTalent(): void
    enterFitness(): void
    enterTP(): void
    enterGym(): void
    enterReport(): void
    enterTalentHub(): void
    gyGo(screen: string): void
  }
}

declare module './state.ts' {
  interface State {
    /** Where the profile form was opened from: 'profileView', 'assessment', or neither. */
    profileEditReturn: string
    /** The profile as it was when the form opened. */
    profileBackup?: CentralProfile | null
    /** What goes on after the form was saved. */
    profileContinue?: (() => void) | null
    pbDraft?: unknown
    pbEditBirth?: boolean
  }
}

state.profileEditReturn = 'quiz'

/** Closes an edit of the profile: what is in it now stays. */
export function closeEdit(): void {
  state.profileBackup = null
  state.pbDraft = null
  state.pbEditBirth = false
  state.profileContinue = null
}

function show(screen: string): void {
  state.screen = screen
  ops.render()
}

/** The way into a section before it is there. The section's own operation of that name takes its place. */
const firstEntry =
  (name: 'enterTalent' | 'enterFitness' | 'enterTP' | 'enterGym' | 'enterReport') => (): void =>
    ops.withSections(() => ops[name]())

install({
  /** Leaving the profile form in any way but its save button gives the earlier profile back. */
  discardProfileEdit() {
    if (state.profileBackup) state.profile = state.profileBackup
    closeEdit()
  },

  /** The same for a form that was left without anybody saying so; every draw begins with it. */
  dropAbandonedEdit() {
    if (state.screen !== 'profileEdit' && state.profileBackup) ops.discardProfileEdit()
  },

  goHome() {
    ops.discardProfileEdit()
    for (const clear of ['tpClear', 'gyClear', 'cxClear', 'abClear', 'ftClear'] as const) ops[clear]?.()
    show('home')
  },

  goProfileTab() {
    ops.discardProfileEdit()
    show('profileView')
  },

  enterTalent: firstEntry('enterTalent'),
  enterFitness: firstEntry('enterFitness'),
  enterTP: firstEntry('enterTP'),
  enterGym: firstEntry('enterGym'),
  enterReport: firstEntry('enterReport'),
  enterTalentHub: () => ops.gyGo('gy-hub'),
  gyGo: show,
})
