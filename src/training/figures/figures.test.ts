/*
 * Checks the figures of four programmes without a browser, by solving their poses into joints and
 * measuring those, and by comparing the SVG text of chosen moments. `moments` samples a loop into
 * joints, which `depth`, `kneeBend` and `REACH` turn into numbers with limits. The same checks run
 * over every programme in `MODULES`, and faults are gathered as sentences so that one failure
 * names all the exercises concerned. The last tests cover phases, anchors, limb targets and the
 * easing between key poses.
 */
import { describe, expect, it } from 'vitest'
import { angleTo, type Joints, type Leg, S, solve } from '../../look/figures/skeleton.ts'
import { EX as CORE_EXERCISES } from '../core/data/exercises.ts'
import { EX as CORRECTIVE_EXERCISES } from '../corrective/data/exercises.ts'
import { TESTS as SELF_TESTS } from '../corrective/data/level-tests.ts'
import { EX as GYM_EXERCISES } from '../gym/data/exercises.ts'
import { EX as HOME_EXERCISES } from '../home/data/exercises.ts'
import { TESTS as HOME_TESTS } from '../home/data/level-tests.ts'
import { CoreMotion } from './core-motion.ts'
import { CorrectiveMotion } from './corrective-motion.ts'
import { HOME_TEST_LIBRARY, SELF_TEST_LIBRARY } from './data/level-tests.ts'
import { GymMotion } from './gym-motion.ts'
import { TPMotion } from './home-motion.ts'
import { loopLength, poseAt, smooth } from './timeline.ts'

/**
 * `figures` is the exact number of exercise ids in the library, so adding or removing an animation
 * means changing it here. `others` lists figures that `ids()` leaves out, so that they are
 * measured too.
 */
const MODULES = {
  home: { motion: TPMotion, exercises: HOME_EXERCISES, figures: 83, others: Object.keys(HOME_TEST_LIBRARY) },
  gym: { motion: GymMotion, exercises: GYM_EXERCISES, figures: 69, others: [] },
  corrective: {
    motion: CorrectiveMotion,
    exercises: CORRECTIVE_EXERCISES,
    figures: 64,
    others: Object.keys(SELF_TEST_LIBRARY),
  },
  core: { motion: CoreMotion, exercises: CORE_EXERCISES, figures: 60, others: [] },
}

/** A figure once every so many milliseconds, through the whole loop and on to its beginning. */
function moments(motion: (typeof MODULES)['home']['motion'], id: string, every: number) {
  // Goes through the module's own lookup and solver, so a default pelvis counts as it does on
  // screen.
  const { view, anchor, steady, frames } = motion._animFor(id)!
  const keys = smooth(frames, view)
  // One sample more than fills the loop, so the step over the seam is measured too. A loop of 1000
  // ms sampled each 48 ms gives 21 + 1 samples, the last at 1008 ms, which is 8 ms into the next
  // round.
  return Array.from({ length: Math.ceil(loopLength(keys) / every) + 1 }, (_, i) => {
    const pose = poseAt(keys, i * every, steady)
    return { view, pose, joints: motion._solve(pose, view, anchor) }
  })
}

/**
 * What moves, and how far it can in 16 ms. A figure unit is 1.7 cm: the trunk of somebody who jumps up comes to 5 metres
 * a second, a fist in a punch to 10.
 */
const REACH = [
  { farthest: 5, of: ({ neck, pel }: Joints) => [neck, pel] },
  {
    farthest: 9,
    // The order must be the same at every call, because joints of two moments are compared by
    // index.
    of: ({ head, an, af, ln, lf }: Joints) => [
      head,
      ...[an, af].flatMap(({ e, w }) => [e, w]),
      ...[ln, lf].flatMap(({ k, a, t }) => [k, a, t]),
    ],
  },
]

/** How far the lowest part of a body is below the ground. */
function depth({ head, pel, an, af, ln, lf }: Joints): number {
  // Each joint gets its own allowance for the body around it. Heights grow downward from the
  // ground at 0, so adding moves toward the floor and the largest sum is the lowest part.
  const arms = [an, af].flatMap(({ e, w }) => [e[1] + 2.6, w[1] + 2.3])
  const legs = [ln, lf].flatMap(({ k, a, t }) => [k[1] + 3, a[1] + 2.8, t[1] + 2.3])
  return Math.max(head[1] + 8.6, pel[1] + 6, ...arms, ...legs)
}
/** Degrees by which a knee is bent; below zero it bends the wrong way. */
const kneeBend = ({ h, k, a }: Leg) => ((angleTo(h, k) - angleTo(k, a) + 540) % 360) - 180

describe.each(Object.entries(MODULES))(
  'the figures of the %s programme',
  (_, { motion, exercises, figures, others }) => {
    const all = [...motion.ids(), ...others]

    it('show every exercise and what has a figure of its own beside them, and nothing else', () => {
      expect(Object.keys(exercises).filter(id => !motion.has(id))).toEqual([])
      expect(motion.ids()).toHaveLength(figures)
      // A figure beside the exercises must belong to a known test of either programme; an id found
      // in neither is reported.
      expect(others.filter(id => !(id in SELF_TESTS || HOME_TESTS.some(test => test.id === id)))).toEqual([])
      for (const id of ['constructor', 'X1', '']) {
        expect(motion.has(id)).toBe(false)
        expect(motion.frameSVG(id)).toBeNull()
      }
    })

    it('stay over the floor, bend their knees backward, and move', () => {
      const faults = all.flatMap(id => {
        const seen = moments(motion, id, 48)
        const deepest = Math.max(...seen.map(({ joints }) => depth(joints)))
        // Knees are judged only in side view and in poses without `sc`. When none qualify the list
        // is empty, `Math.min` gives Infinity and no fault arises.
        const knees = seen.flatMap(({ view, pose, joints }) =>
          view === 'side' && !pose.sc ? [kneeBend(joints.ln), kneeBend(joints.lf)] : [],
        )
        // Five moments that all give the same SVG text leave one entry in the set, which means
        // that nothing moves. Share 1 must equal share 0, since the end of the loop is also its
        // beginning.
        const pictures = new Set([0, 0.2, 0.4, 0.6, 0.8].map(share => motion.frameSVG(id, share)))
        return [
          ...(deepest > 3 ? [`${id} is ${deepest.toFixed(1)} under the floor`] : []),
          ...(Math.min(...knees) < -6 ? [`${id} bends a knee forward`] : []),
          ...(pictures.size < 2 ? [`${id} stands still`] : []),
          ...(motion.frameSVG(id, 1) !== motion.frameSVG(id) ? [`${id} jumps at its end`] : []),
        ]
      })
      expect(faults).toEqual([])
    })

    it('never jump: no joint moves farther from one picture to the next than a body can', () => {
      const jumps = all.flatMap(id => {
        const seen = moments(motion, id, 16).map(({ joints }) => joints)
        return REACH.flatMap(({ farthest, of }) => {
          // `slice(1)` shifts the index by one, so `seen[i]` is the moment just before `joints`.
          const steps = seen.slice(1).flatMap((joints, i) => {
            const before = of(seen[i]!)
            return of(joints).map(([x, y], joint) => Math.hypot(x - before[joint]![0], y - before[joint]![1]))
          })
          const widest = Math.max(...steps)
          return widest < farthest ? [] : [`${id} jumps by ${widest.toFixed(1)}`]
        })
      })
      expect(jumps).toEqual([])
    })
  },
)

it('shows the form that an exercise has in a phase', () => {
  // The ids with a colon name the animations directly; below, the plain id and a phase must lead
  // to the same ones. No gender is given here, which draws the same as `boy`, as only `girl`
  // changes the figure.
  const [wall, knees, plank] = ['M06:1', 'M06:2', 'M10:3'].map(id => TPMotion.frameSVG(id))
  // A missing phase and phase 0 both count as phase 1.
  for (const phase of [undefined, 0, 1, 4]) expect(TPMotion.frameSVG('M06', 0, 'boy', phase)).toBe(wall)
  for (const phase of [2, 3]) expect(TPMotion.frameSVG('M06', 0, 'boy', phase)).toBe(knees)
  expect(TPMotion.frameSVG('M10', 0, 'boy', 3)).toBe(plank)
  // An exercise with a single form ignores the phase.
  expect(TPMotion.frameSVG('M28', 0, 'boy', 3)).toBe(TPMotion.frameSVG('M28'))
  expect(TPMotion.frameSVG('M28', 0, 'girl')).not.toBe(TPMotion.frameSVG('M28'))
})

describe('a pose', () => {
  it('stands on the ground, with its anchor in place', () => {
    const { pel, head } = solve(S(), 'side')
    expect([pel[1], head[1]].map(y => Math.round(100 * y) / 100)).toEqual([-41.97, -83.97])
    // The foot is asked for at 50 but the anchor shifts the whole body, so that the ankle ends at
    // 0.
    expect(solve(S({ ln: [50, -20, 90] }), 'side', 'ln').ln.a[0]).toBeCloseTo(0)
    expect(GymMotion._solve(S(), 'side').pel, 'in the gym every pelvis has its place').toEqual([0, -41])
  })

  it('reaches for its targets as far as the limbs go', () => {
    const hand = (x: number, y: number) => solve(S({ p: [0, -41], ik: { an: [x, y, -1] } }), 'side').an.w
    expect(hand(10, -60)[0]).toBeCloseTo(10)
    // A target at 100 is far out of reach, so the arm stretches toward it and stops near its full
    // length.
    expect(hand(100, -71)[0], 'almost straight').toBeGreaterThan(28.9)
    // A target this close to the shoulder leaves hardly any direction to solve for; the result
    // must still be numbers, not NaN.
    expect(hand(0, -71).every(Number.isFinite), 'folded on the shoulder').toBe(true)
  })

  it('comes and goes smoothly, also where only one key pose has a target', () => {
    // The first pose places the hand by a target and the second by arm angles, so the blend has to
    // cross between two ways of describing an arm. The durations add up to a loop of 1000 ms.
    const frames = smooth(
      [
        [S({ p: [0, -41], ik: { an: [20, -60, -1] } }), 400],
        [S({ p: [0, -41], an: [170, 175] }), 600],
      ],
      'side',
    )
    const hand = (time: number) => solve(poseAt(frames, time), 'side').an.w
    // A hundred steps of 10 ms cover the loop, the last running from 990 to 1000 and so over the
    // seam.
    const steps = Array.from({ length: 100 }, (_, i) => [hand(10 * i), hand(10 * i + 10)] as const)
    expect(Math.max(...steps.map(([a, b]) => Math.hypot(a[0] - b[0], a[1] - b[1])))).toBeLessThan(3)
    // Time wraps in both directions: 1 ms before the start is 999 ms into the loop.
    expect(poseAt(frames, -1)).toEqual(poseAt(frames, 999))
    // The second key pose begins when the 400 ms of the first are over, and is met exactly there.
    expect(poseAt(frames, 400)).toEqual(frames[1]![0])
  })
})
