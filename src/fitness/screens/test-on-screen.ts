import { state } from '../../frame/state.ts'
import { type FitnessTest, TESTS } from '../data/tests.ts'

declare module '../../frame/state.ts' {
  interface State {
    /** The field test on screen, from 0. */
    ftIdx: number
  }
}

state.ftIdx = 0

export const testOnScreen = (): FitnessTest => TESTS[state.ftIdx]!
