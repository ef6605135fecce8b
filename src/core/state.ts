import { install } from './ops.ts'
import type { CentralProfile } from './person.ts'
import { SPORTS } from './sports.ts'

declare module './ops.ts' {
  interface Ops {
    state: State
    SPORTS: typeof SPORTS
  }
}

/**
 * The main page's one screen state. It lives as long as the page; modules add their fields by declaration merging.
 * `profile` may be replaced as a whole, so read it through `state` each time.
 */
export interface State {
  /** Id of the screen that the router draws. */
  screen: string
  profile: CentralProfile
}

export const defaultProfile = (): CentralProfile => ({ name: '', gender: null, age: 9, height: 133 })

export const state = { screen: 'home', profile: defaultProfile() } as State

// Both are values, not operations; they stand in the table for the console, the tests and the app shell.
install({ state, SPORTS })
