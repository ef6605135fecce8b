import type { CentralProfile } from '../person/person.ts'
import { install } from './ops.ts'

declare module './ops.ts' {
  interface Ops {
    state: State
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

// A value, not an operation; it stands in the table for the console, the tests and the app shell.
install({ state })
