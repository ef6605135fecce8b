import type { Animation, Library } from '../animation.ts'
import type { Furniture } from '../furniture.ts'
import { play } from '../timeline.ts'
import { squatToChair } from './corrective-poses.ts'
import {
  anklesTogether,
  armFromTheSide,
  earToWall,
  forwardBend,
  halfSquatOnOneLeg,
  headToWall,
  heelRaiseOnOneLeg,
  hollowBack,
  kneesTogether,
  lyingRelaxed,
} from './level-test-poses.ts'
import { balancingStill } from './standing-poses.ts'

const WALL: Furniture = { wall: -6.5, side: 'l', high: 92 }
const ONE_LEG: Animation<Furniture> = {
  view: 'front',
  props: [{ wall: 32, side: 'r' }],
  frames: play(balancingStill, [0, 1300], [1, 1300]),
}

/** Self-tests of the corrective programme that are not done like one of its exercises. */
// biome-ignore format: one test a line
export const SELF_TEST_LIBRARY: Library<Furniture> = {
  T_OWD: { view: 'side', props: [WALL], eq: [{ t: 'measure', of: 'headToWall' }], frames: play(headToWall, [0, 900], [1, 2000], [1, 400]) },
  T_TRAGUS: { view: 'side', props: [WALL], eq: [{ t: 'measure', of: 'earToWall' }], frames: play(earToWall, [0, 900], [1, 2000], [1, 400]) },
  T_ACRO: { view: 'side', props: [{ mat: [-50, 50] }], eq: [{ t: 'measure', of: 'shoulderToFloor' }], frames: play(lyingRelaxed, [0, 900], [1, 2000], [1, 400]) },
  T_LUMB: { view: 'side', props: [WALL], frames: play(hollowBack, [0, 900], [1, 1600], [1, 700]) },
  T_ICD: { view: 'front', eq: [{ t: 'measure', of: 'knees' }], frames: play(anklesTogether, [0, 800], [1, 500], [2, 2000], [2, 700]) },
  T_IMD: { view: 'front', eq: [{ t: 'measure', of: 'ankles' }], frames: play(kneesTogether, [0, 800], [1, 500], [2, 2000], [2, 700]) },
  T_KNEEIN: { view: 'front', eq: [{ t: 'measure', of: 'kneeOverToe' }], frames: play(halfSquatOnOneLeg, [0, 900], [1, 500], [1, 900]) },
  T_SLS: ONE_LEG,
  T_SLSEC: { ...ONE_LEG, eyesShut: true },
  T_HEELR: { view: 'side', props: [{ wall: 18, side: 'r' }], frames: play(heelRaiseOnOneLeg, [0, 700], [1, 500], [1, 900]) },
  T_ARMUP: { view: 'front', frames: play(armFromTheSide, [0, 1800], [1, 700], [1, 900]) },
  T_ADAMS: { view: 'side', frames: play(forwardBend, [0, 1600], [1, 1600], [1, 1000]) },
}

/** Tests of the home programme that are not done like one of its exercises: the seat touches the edge of a chair. */
export const HOME_TEST_LIBRARY: Library<Furniture> = {
  T1: {
    view: 'side',
    props: [{ chair: [-7, -21] }],
    frames: play(squatToChair, [0, 750], [1, 150], [1, 700]),
  },
}
