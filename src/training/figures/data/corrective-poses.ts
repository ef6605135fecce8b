import {
  FEET,
  feetAt,
  HIPS,
  HIPS_FRONT,
  handsAt,
  type PoseAt,
  part,
  soles,
  straightArms,
} from '../../../look/figures/pose-parts.ts'
import { F, type Pose, S, type Target } from '../../../look/figures/skeleton.ts'
import { quadruped } from './floor-poses.ts'
import { facing, sides, tall, wallPushUp } from './standing-poses.ts'

/** Poses that only the corrective programme has. */

/* Neck and shoulders */

/** The shoulders go round: up, back, down, forward; the arms hang from them. */
export const shoulderRoll: PoseAt = phase => {
  const [s, c] = [Math.sin(2 * Math.PI * phase), Math.cos(2 * Math.PI * phase)]
  const arm = [4 - 14 * s, 16 + 6 * s] as const
  return tall({ shoulders: [-4.5 * s, 0.5 - 4 * c], an: arm, af: arm })
}
/** On a chair, with the thighs towards whoever looks on and the hands on them. */
const sittingAhead = (change: Partial<Pose> = {}): Pose =>
  F({
    p: [0, -25],
    ln: [12, 0, 70],
    lf: [-12, 0, -70],
    sc: { ln: [0.15, 1], lf: [0.15, 1] },
    ...change,
    ik: { an: [7, -29, 1], af: [-7, -29, -1], ...change.ik },
  })
export const neckBend: PoseAt = side => sittingAhead({ h: -26 * side })
/** The near hand lies on the head and lets it sink to its side. */
export const neckStretch: PoseAt = d => ({
  ...sittingAhead({ h: part(0, -26, d), ik: { an: [part(-6, -1.5, d), part(-73.5, -72.5, d), -1] } }),
  sc: { an: [1.15, 1.5], ln: [0.15, 1], lf: [0.15, 1] },
})
/** The hands slide up a wall behind the back. */
export const wallSlide: PoseAt = d => F(sides(part(72, 148, d), part(174, 168, d)))
export const scaption: PoseAt = d => F(sides(part(12, 128, d), part(10, 130, d)))
/** From ahead to the sides. */
export const bandPullApart: PoseAt = d => {
  const [x, y] = [part(4, 36.5, d), part(-67, -70, d)]
  return facing(straightArms([0, -71.8], [x, y], [-x, y]))
}
/** Elbows at the sides; the forearms turn from the belly outward. */
export const outwardTurn: PoseAt = d => {
  const shown = [1, part(-0.55, 0.95, d)] as const
  return facing({ ...sides(6, 88), sc: { an: shown, af: shown } })
}
/** The near forearm presses against a door frame. */
export const outwardPress: PoseAt = d =>
  facing({ p: [6.5, -41.8], t: 180 + 2.5 * d, an: [6, 90], af: [-14, -6] }, [13.5, -3], [-0.5, -3])
export const bandRow: PoseAt = d => tall({ ik: handsAt([part(26, 5, d), part(-58, -55, d)]) })
/** The shoulders go back, and with them the bent elbows. */
export const bladeSqueeze: PoseAt = d =>
  tall({
    t: part(177, 181, d),
    shoulders: [part(1.5, -3.5, d), part(0, 0.5, d)],
    an: [part(12, -40, d), part(88, 66, d)],
    af: [part(8, -44, d), part(84, 62, d)],
  })
/** The forearms stay on the frame behind while a foot steps forward and the chest follows it. */
export const doorwayStretch: PoseAt = d =>
  S({
    p: [part(-5, 7, d), part(-41, -39, d)],
    t: part(181, 175, d),
    ik: { ln: [part(-3, 15, d), -3, 1], lf: [-6, -3, 1], an: [-15, -74, 1], af: [-15, -72, 1] },
  })

/* With the back to a wall */

export const atWall = (change: Partial<Pose>): Pose => tall({ an: [-3, 2], af: [-7, -2], ...change })
/** With the heels at the wall. */
export const HEELS_AT_WALL = feetAt(-4.2)
export const pelvicTilt: PoseAt = d =>
  atWall({ p: [part(1.5, -0.5, d), -40], bend: part(-6, 2, d), ik: feetAt(7) })
/** The head goes straight back, and the eyes keep their height. */
export const chinTuck: PoseAt = d => atWall({ h: part(-26, 3, d), nod: part(24, -5, d) })
export const wallPosture: PoseAt = d =>
  atWall({
    t: part(170, 180, d),
    bend: part(4, 0, d),
    h: part(-24, 0, d),
    nod: part(22, -2, d),
    ik: HEELS_AT_WALL,
  })

/* Facing a wall */

/** The near leg stays behind, straight and with its heel on the floor. */
export const calfStretch: PoseAt = d =>
  S({
    p: [part(-3, 4, d), part(-36, -31, d)],
    t: part(174, 162, d),
    h: part(0, 8, d),
    ik: { ln: [-23, -3, 1], lf: [12, -3, 1], ...handsAt([26.5, -64]) },
  })
export const wallHeelRaise: PoseAt = d =>
  S({
    p: [part(0, 2, d), part(-41.5, -46, d)],
    ...soles(part(90, 42, d)),
    ik: { ...feetAt(part(2, 3.6, d), part(-3, -7.4, d)), ...handsAt([17.5, part(-64, -67, d)]) },
  })
/** The near hand holds the foot behind the seat, the far one the wall. */
export const standingQuadStretch: PoseAt = d => {
  const knee = part(6, -14, d)
  return S({
    p: [0, -41.8],
    ln: [knee, part(-150, -166, d), -150],
    ik: { lf: [1, -3, 1], af: [20.5, -62, -1], an: [part(-10, -12, d), part(-44, -46, d), -1] },
  })
}
/** One arm up and the other leg back. */
export const standingBirdDog: PoseAt = d =>
  S({
    p: [-4, -41.5],
    t: part(180, 174, d),
    an: [part(10, 158, d), part(14, 164, d)],
    lf: [part(-2, -34, d), part(-4, -40, d), part(90, 50, d)],
    ik: { ln: [-2, -3, 1], af: [24.5, -67, -1] },
  })
/** On the near leg, an arm's length from the wall. */
export const supportedHinge: PoseAt = d =>
  S({
    p: [part(-4, -15.5, d), part(-41.5, -40, d)],
    t: part(170, 138, d),
    h: part(0, 8, d),
    af: [part(0, 6, d), part(4, 4, d)],
    lf: [part(-6, -56, d), part(-12, -60, d), part(80, 25, d)],
    ik: { ln: [-6, -3, 1], an: [29.5, part(-69, -63, d), -1] },
  })
/** In the last step the shoulder blades go forward, and so push the trunk away from the wall. */
export const pushUpPlus: PoseAt = step => {
  if (step === 3) return { ...wallPushUp(0), to: [10.5, -70], shoulders: [3.5, 0], bend: 4, h: -6 }
  return { ...wallPushUp(step % 2), shoulders: [step === 1 ? -2 : 0, 0] }
}

/* On a chair */

const ON_THIGHS = handsAt([12.5, -27.5])
const sitting = (change: Partial<Pose> = {}): Pose =>
  S({
    p: [0, -21.5],
    ...soles(90),
    ...change,
    ik: { ...feetAt(19), ...ON_THIGHS, ...change.ik },
  })
/** Leaves the near leg to its angles. */
const oneFoot = (change: Partial<Pose>): Pose => {
  const pose = sitting(change)
  return { ...pose, ik: { ...pose.ik, ln: undefined } }
}
export const sittingCatCamel: PoseAt = d =>
  sitting({ t: part(170, 176, d), bend: part(8, -6, d), h: part(-38, 20, d), ik: handsAt([17, -26]) })
export const sittingHamstring: PoseAt = d =>
  sitting({
    t: part(178, 144, d),
    h: part(0, 8, d),
    ln: [0, 0, 165],
    ik: { ln: [33.5, -3, 1], ...handsAt([part(14, 25, d), part(-26, -16, d)]) },
  })
/** Hands behind the head, elbows a little ahead. */
export const backOverChair: PoseAt = d => {
  const lean = part(0, 20, d)
  const arm = [128 + lean, 262 + lean] as const
  return sitting({
    t: 178 + lean,
    bend: -5 * d,
    h: part(0, 10, d),
    an: arm,
    af: arm,
    ik: { an: undefined, af: undefined },
  })
}
/** The near ankle lies on the other knee. */
export const figureFour: PoseAt = d =>
  oneFoot({
    t: part(178, 144, d),
    ln: [86, 138, 100],
    sc: { ln: [0.7, 0.5] },
    ik: handsAt([part(14, 17, d), part(-29, -29, d)]),
  })
/** What the foot does is seen in the large one beside. */
export const footExercise: PoseAt = d => sitting({ h: -14, beside: d })
export const kneeExtension: PoseAt = d => oneFoot({ ln: [part(92, 93, d), part(0, 86, d), part(90, 174, d)] })
export const shoulderSetting: PoseAt = d =>
  sitting({
    t: part(175, 181, d),
    bend: part(3, 0, d),
    h: part(-12, 0, d),
    nod: part(8, 0, d),
    shoulders: [part(3, -3, d), part(-2.5, 2, d)],
    ik: handsAt([part(13, 9, d), -27.5]),
  })
/** The hand presses the forehead, and the head doesn't give way. */
export const neckPress: PoseAt = d =>
  sitting({ t: 180, h: part(2, -2, d), ik: { an: [part(10.5, 9.5, d), -67, -1] } })

/* Lying and kneeling */

/** A towel around the foot draws the straight leg higher. */
export const lyingHamstring: PoseAt = d =>
  S({
    p: [0, -6],
    t: -90,
    h: -12,
    ln: [part(138, 168, d), part(136, 167, d), part(225, 255, d)],
    lf: [91, 90, 170],
    ik: handsAt([part(-4, -9, d), part(-17, -21, d)]),
  })
/** The chin comes to the throat, and the head a little off the floor; the trunk lies flat. */
export const headLift: PoseAt = d =>
  S({
    p: [0, -6],
    t: -90,
    h: part(-12, -19, d),
    nod: part(6, -12, d),
    ...soles(90),
    ik: { ...handsAt([-1.5, -3]), ...feetAt(18) },
  })
/** Only head and shoulder blades rise; the hands lie under the small of the back. */
export const smallCurlUp: PoseAt = d =>
  S({
    p: [0, -6],
    t: part(-90, -98, d),
    bend: part(0, 5, d),
    h: part(-12, -30, d),
    ln: [0, 0, 90],
    lf: [91, 90, 170],
    ik: { ln: [18, -3, 1], ...handsAt([-8, -3], 1) },
  })
export const proneY: PoseAt = d => proneWith(part(91, 95, d), part(91, 118, d))
export const proneTrunkLift: PoseAt = d => proneWith(part(91, 108, d), part(-88, -94, d))
const proneWith = (trunk: number, arm: number): Pose =>
  S({ p: [0, -6], t: trunk, h: 11, an: [arm, arm], af: [arm, arm], ln: [-90, -90, -90], lf: [-90, -90, -90] })
/** From hands and knees, the near arm opens to the side and on to the ceiling; the eyes follow. */
export const chestOpening: PoseAt = d => {
  const { ik, ...pose } = quadruped({
    an: [part(2, -2, d), part(2, -2, d)],
    sc: { an: [part(1, -1, d), part(1, -1, d)] },
    h: part(-10, 10, d),
    nod: part(0, 30, d),
  })
  return { ...pose, ik: { ...ik, an: undefined } }
}
/** On the side: the feet stay together, the upper knee opens. */
export const clamshell: PoseAt = d => {
  const closed = [0.68, 0.62] as const
  return S({
    p: [0, -7.5],
    t: -92,
    h: -6,
    af: [-95, -95],
    ln: [0, 0, 110],
    lf: [0, 0, 110],
    sc: { ln: [part(0.68, 1, d), part(0.62, 1, d)], lf: closed },
    ik: { ln: [24.5, -7, 1], lf: [24.5, -4, 1], an: [-9, -11, -1] },
  })
}

/* On the feet */

export const slidingHinge: PoseAt = d =>
  S({
    p: [part(0, -11, d), part(-41.5, -39, d)],
    t: part(180, 113, d),
    h: part(0, 20, d),
    ik: { ...FEET, ...handsAt([part(4, 5, d), part(-44, -25, d)]) },
  })
/** Short steps: four on the toes, then four on the heels. */
export const toesAndHeels: PoseAt = phase => {
  const up = Math.min(1, Math.max(-1, 4 * Math.sin(2 * Math.PI * phase)))
  const [toes, heels] = [Math.max(0, up), Math.max(0, -up)]
  const [s, c] = [Math.sin(8 * Math.PI * phase), Math.cos(8 * Math.PI * phase)]
  const foot = (side: number): Target => [
    1 + 5 * side * s,
    -3 - 4.2 * toes - 0.4 * heels - 3.5 * Math.max(0, side * c),
    1,
  ]
  return S({
    ...HIPS,
    p: [2 * toes - 2 * heels, -41 - 4 * toes],
    ...soles(90 - 48 * toes + 32 * heels),
    ik: { ln: foot(1), lf: foot(-1) },
  })
}
export const longStep: PoseAt = d =>
  S({
    ...HIPS,
    p: [part(-5, 4, d), part(-37, -33, d)],
    t: part(178, 182, d),
    lf: [0, 0, 25],
    ik: { ln: [16, -3, 1], lf: [-26, -8, 1] },
  })
export const sideBend: PoseAt = d =>
  facing({
    p: [part(0, 3, d), -41.6],
    t: part(180, 200, d),
    h: part(0, 8, d),
    an: [part(165, 212, d), part(172, 240, d)],
    af: [-35, 60],
  })
export const squatToChair: PoseAt = d =>
  S({ p: [part(0, -12, d), part(-41, -27.4, d)], t: part(180, 150, d), an: [86, 92], af: [82, 90], ik: FEET })
export const stepDown: PoseAt = d =>
  S({
    ...HIPS,
    p: [part(1, 5, d), part(-49.4, -39.5, d)],
    t: part(180, 172, d),
    ik: { ln: [2, -11, 1], lf: [part(3, 18, d), part(-11, -3, d), 1] },
  })
export const stepUp: PoseAt = d =>
  S({
    p: [part(-4, 10, d), part(-40, -49.4, d)],
    t: part(172, 180, d),
    an: [part(-20, 8, d), part(10, 6, d)],
    af: [part(30, -8, d), part(60, -6, d)],
    ik: { ln: [10, -11, 1], lf: [part(-7, 11, d), part(-3, -11, d), 1] },
  })
export const backwardBend: PoseAt = d =>
  S({
    p: [part(0, 5, d), -41.3],
    t: part(180, 202, d),
    bend: -5 * d,
    h: part(0, 8, d),
    ik: { ...FEET, ...handsAt([part(-5, -1, d), -47]) },
  })
/** Beside a wall, on the far forearm; the hips come away from it. */
export const wallSidePlank: PoseAt = d =>
  facing(
    { p: [part(-8, -2, d), -40], t: part(190, 200, d), ...HIPS_FRONT, af: [-42, 180], sc: { af: [0.85, 1] } },
    [14, -3],
    [4, -3],
  )
export const legAside: PoseAt = d => {
  const pose = facing({
    ...HIPS_FRONT,
    ln: [part(3, 34, d), part(1, 32, d), 80],
    ik: { af: [-29.5, -62, -1] },
  })
  return { ...pose, ik: { ...pose.ik, ln: undefined } }
}
