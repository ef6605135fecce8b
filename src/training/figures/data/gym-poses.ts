import {
  by,
  FEET,
  feetAt,
  HIPS,
  handsAt,
  type PoseAt,
  part,
  soles,
  straightArms,
} from '../../../look/figures/pose-parts.ts'
import { along, F, neckOf, type Point, type Pose, S, type Target } from '../../../look/figures/skeleton.ts'
import { walking } from './standing-poses.ts'

/**
 * The poses of the gym exercises. Most are functions of how far the movement has come: 0 is its start, 1 its end. The
 * figure faces right, on the ground at y = 0.
 */

/** Dumbbells that hang at the sides. */
const atSides = (p: Point, t: number) => {
  const neck = neckOf(p, t)
  return { an: [...by(neck, 2, 28), -1] as Target, af: [...by(neck, 1, 28), -1] as Target }
}

/* Squats, lunges, legs */

const squatting = (d: number, lean: number) => ({ p: [-11 * d, -41.5 + 19 * d] as Point, t: 180 - lean * d })

export const backSquat: PoseAt = d => {
  const { p, t } = squatting(d, 38)
  const bar = along(along(neckOf(p, t), t + 90, 3.6), t + 180, 1)
  return S({ p, t, ik: { ...FEET, ...handsAt(by(bar, 1, 1.5), 1) } })
}
/** Under a guided bar, which stays at one x; the feet stand a little ahead of it. */
export const guidedSquat: PoseAt = d => {
  const [p, t]: [Point, number] = [[part(0, -10.3, d), part(-41.2, -23, d)], part(180, 160, d)]
  const bar = along(along(neckOf(p, t), t + 90, 3.6), t + 180, 1)
  return S({ p, t, ik: { ...feetAt(6), ...handsAt(by(bar, 1, 1.5), 1) } })
}
export const frontSquat: PoseAt = d => S({ ...squatting(d, 18), an: [82, 250], af: [78, 246], ik: FEET })
/** A point in front of the chest. */
const atChest = (p: Point, t: number, ahead: number, down: number) =>
  along(along(neckOf(p, t), t - 90, ahead), t + 180, down)

export const gobletSquat: PoseAt = d => {
  const { p, t } = squatting(d, 28)
  return S({ p, t, ik: { ...FEET, ...handsAt(atChest(p, t, 6, 7)) } })
}
const pressing = (x: number, y: number, foot: number) =>
  S({
    p: [0, -19],
    t: -122,
    h: -20,
    ...soles(foot),
    ik: { ...handsAt([-1.5, -19]), ln: [x, y, 1], lf: [x + 1, y + 0.5, 1] },
  })
export const legPress: PoseAt = d => pressing(part(33, 18, d), part(-33, -27, d), 205)
export const pressedCalf: PoseAt = d => pressing(33, -33, part(215, 155, d))
export const bulgarianSquat: PoseAt = d => {
  const [p, t]: [Point, number] = [[part(-4, -6, d), part(-40, -23, d)], part(176, 166, d)]
  return S({
    p,
    t,
    lf: [0, 0, 15],
    ik: { ...atSides(p, t), ln: [10, -3, 1], lf: [-22, -21, 1] },
  })
}
export const dumbbellLunge: PoseAt = d => {
  const [p, t]: [Point, number] = [[part(0, -4, d), part(-41.5, -24.5, d)], part(180, 176, d)]
  return S({
    p,
    t,
    lf: [0, 0, part(90, 30, d)],
    ik: { ...atSides(p, t), ln: [3, -3, 1], lf: [part(-3, -26, d), part(-3, -7.5, d), 1] },
  })
}
export const stepUp: PoseAt = d => {
  const [p, t]: [Point, number] = [[part(-2, 9, d), part(-37, -57, d)], part(170, 180, d)]
  return S({ p, t, ik: { ...atSides(p, t), ln: [12, -21, 1], lf: [part(-3, 11, d), part(-3, -21, d), 1] } })
}
const onLegMachine = (shin: number, foot: number) =>
  S({
    p: [0, -25],
    t: 178,
    h: 2,
    ln: [90, shin, foot],
    lf: [90, shin, foot],
    ik: handsAt([4, -26.5]),
  })
export const legExtension: PoseAt = d => onLegMachine(part(5, 85, d), part(90, 170, d))
export const legCurl: PoseAt = d => onLegMachine(part(60, -10, d), part(150, 80, d))
export const standingCalf: PoseAt = d => {
  const y = part(-43.8, -50, d)
  return S({
    p: [0, y],
    ...soles(part(110, 45, d)),
    an: [2, 0],
    ik: { af: [20, y - 18, -1], ...feetAt(part(2, 3.4, d), y + 38.5) },
  })
}

/* Hips */

export const romanianDeadlift: PoseAt = d => {
  const [p, t]: [Point, number] = [[part(0, -15, d), part(-41.5, -37, d)], part(180, 112, d)]
  const hands = handsAt([part(3, 9, d), neckOf(p, t)[1] + 28.3])
  return S({ p, t, h: part(0, 30, d), ik: { ...FEET, ...hands } })
}
export const hipHinge: PoseAt = d =>
  S({
    p: [part(0, -9, d), part(-41.5, -39, d)],
    t: part(180, 110, d),
    h: part(0, 30, d),
    ...(d ? { an: [-40, -110], af: [-30, -100] } : HIPS),
    ik: FEET,
  })
/** From the floor the legs lift the bar to the knees, then the hips come forward: so it never meets a knee. */
export const deadlift: PoseAt = d => {
  const [low, high] = [Math.max(0, 2 * d - 1), Math.min(1, 2 * d)]
  const at = (standing: number, knees: number, floor: number) =>
    part(standing, knees, high) + part(0, floor - knees, low)
  return S({
    p: [at(0, -14, -13), at(-41.5, -36.5, -25)],
    t: at(180, 114, 112),
    h: at(0, 28, 25),
    ik: { ...feetAt(2), ...handsAt([at(3, 8.5, 7), at(-43, -21, -8.5)]) },
  })
}
export const sumoDeadlift: PoseAt = d => {
  const [y, trunk] = [part(-40, -22, d), part(1, 0.85, d)]
  const hand = y - 30 * trunk + 28
  return F({
    p: [0, y],
    trunk,
    ik: { an: [1, hand, 1], af: [-1, hand, -1], ln: [15, -3, 1], lf: [-15, -3, -1] },
  })
}
export const hipThrust: PoseAt = d => {
  const y = part(-10, -24, d)
  return S({
    p: [0, y],
    to: [-26, -22],
    h: part(-40, -5, d),
    ...soles(90),
    ik: { ...feetAt(20), an: [3, y - 4, -1], af: [2, y - 4, -1] },
  })
}
export const backExtension: PoseAt = d => {
  const [p, t]: [Point, number] = [[2, -48], part(40, 135, d)]
  return S({ p, t, ...soles(45), ik: { ...feetAt(-25.5, -20.5), ...handsAt(atChest(p, t, 5, 8)) } })
}
export const swing: PoseAt = d => {
  const hands: Point =
    d < 0.5
      ? [part(-2, 10, 2 * d), part(-26, -30, 2 * d)]
      : [part(10, 26, 2 * d - 1), part(-30, -66, 2 * d - 1)]
  return S({
    p: [part(-9, 0, d), part(-38, -41.5, d)],
    t: part(120, 182, d),
    h: part(30, 0, d),
    ik: { ...feetAt(3), ...handsAt(hands) },
  })
}

/* Pressing */

const lying = (hands: Point, side: number) =>
  S({ p: [0, -21.5], t: -90, ...soles(90), ik: { ...feetAt(19), ...handsAt(hands, side) } })
const LYING_NECK = neckOf([0, -21.5], -90)

export const benchPress: PoseAt = d => lying(by(LYING_NECK, part(2, 8, d), part(-28, -7, d)), -1)
export const skullCrusher: PoseAt = d => {
  const arm = [184, part(182, 292, d)] as const
  return S({ p: [0, -21.5], t: -90, ...soles(90), an: arm, af: arm, ik: feetAt(19) })
}
export const inclinePress: PoseAt = d => {
  const neck = neckOf([0, -22], -120)
  return S({
    p: [0, -22],
    t: -120,
    h: -6,
    ...soles(90),
    ik: { ...feetAt(16), ...handsAt(by(neck, part(10, 9, d), part(-26, -4, d))) },
  })
}
const seated = (hands: Point, more: Partial<Pose> = {}, side = -1) =>
  S({ p: [0, -25], ...soles(90), ik: { ...feetAt(16), ...handsAt(hands, side) }, ...more })
const SEATED_NECK = neckOf([0, -25], 180)
const STANDING_NECK = neckOf([0, -41.5], 180)

export const chestPress: PoseAt = d => seated(by(SEATED_NECK, part(8, 27, d), 8))
/** From the sides to the middle ahead. */
export const cableFly: PoseAt = d => {
  const [x, y] = [part(35, 3, d), part(-60, -61, d)]
  return F({ p: [0, -41.5], ...straightArms(STANDING_NECK, [x, y], [-x, y]) })
}
export const dip: PoseAt = d =>
  S({
    p: [-2, part(-56, -44, d)],
    t: part(184, 170, d),
    ln: [15, -80, 10],
    lf: [18, -78, 10],
    ik: { an: [4, -60, -1], af: [3, -60, -1] },
  })
/** Past the face, then back over the shoulders. */
const overhead = ([x, y]: Point, d: number): Point => [x + part(11, 3, d ** 4), y + part(1, -28, d)]
export const standingPress: PoseAt = d =>
  S({
    p: [0, -41.5],
    h: part(-6, 0, d),
    ik: { ...FEET, ...handsAt(overhead(neckOf([0, -41.5], 180), d)) },
  })
export const seatedPress: PoseAt = d => seated(overhead(SEATED_NECK, d), { h: part(-6, 0, d) })
export const lateralRaise: PoseAt = d => {
  const a = part(12, 84, d)
  return F({ p: [0, -41.5], an: [a, a - 8], af: [-a, 8 - a] })
}
export const cableRaise: PoseAt = d => {
  const a = part(-20, 80, d)
  return F({ p: [0, -41.5], an: [a, a - 6], af: [-20, -10] })
}

/* Pulling */

export const seatedRow: PoseAt = d => {
  const [p, t]: [Point, number] = [[0, -14], part(165, 184, d)]
  return S({
    p,
    t,
    ...soles(160),
    ik: { ...feetAt(32, -12), ...handsAt(by(neckOf(p, t), part(26, 5, d), part(10, 16, d))) },
  })
}
export const oneArmRow: PoseAt = d => {
  const neck = neckOf([-4, -39], 110)
  return S({
    p: [-4, -39],
    t: 110,
    h: 45,
    ik: {
      an: [neck[0] + part(0, -10, d), neck[1] + part(28, 13, d), -1],
      af: [neck[0] + 3, -22, -1],
      ln: [2, -3, 1],
      lf: [-8, -23, 1],
    },
  })
}
export const bentOverRow: PoseAt = d => {
  const neck = neckOf([-12, -38], 122)
  const hands = by(neck, part(-2, -13, d), part(28, 16, d))
  return S({ p: [-12, -38], t: 122, h: 35, ik: { ...FEET, ...handsAt(hands) } })
}
export const supportedRow: PoseAt = d => {
  const neck = neckOf([-10, -32], 140)
  const hands = by(neck, part(2, -10, d), part(28, 16, d))
  return S({ p: [-10, -32], t: 140, h: 30, ik: { ...feetAt(-2), ...handsAt(hands) } })
}
const standing = (hands: Point, side = -1, t = 180) =>
  S({ p: [0, -41.5], t, ik: { ...FEET, ...handsAt(hands, side) } })

export const facePull: PoseAt = d => {
  const seen = [part(1, 0.5, d), part(1, 0.8, d)] as const
  return {
    ...standing(by(STANDING_NECK, part(27, 6, d), part(-4, -8, d)), 1),
    sc: { an: seen, af: seen },
  }
}
export const reverseFly: PoseAt = d => {
  const a = part(4, 84, d)
  return F({ p: [0, -40], trunk: 0.6, an: [a, a - 8], af: [-a, 8 - a], ln: [8, -3, 80], lf: [-8, 3, -80] })
}
/** The bar comes down in front of the face. */
export const pulldown: PoseAt = d => {
  const neck = neckOf([0, -25], 186)
  const ahead = 8 + 5 * Math.sin(Math.PI * d)
  return seated(by(neck, ahead, part(-27, 3, d)), { t: 186, h: part(6, 0, d) })
}
/** The face rises behind the bar, until the chin is over it. */
export const pullUp: PoseAt = d => {
  const legs = [12, -62, 20]
  const behind = Math.sin((Math.PI / 2) * Math.min(1, 2.5 * d))
  return S({
    p: [part(1, -5, behind), part(-37.5, -63, d)],
    t: part(180, 188, behind),
    h: part(0, -8, d),
    ln: legs,
    lf: legs,
    ik: handsAt([4, -95]),
  })
}
/* Arms */

export const curl: PoseAt = d =>
  S({ p: [0, -41.5], an: [4, part(8, 160, d)], af: [0, part(4, 156, d)], ik: FEET })
export const pushdown: PoseAt = d =>
  S({ p: [0, -41.5], t: 176, an: [8, part(140, 12, d)], af: [4, part(136, 8, d)], ik: FEET })
export const overheadTriceps: PoseAt = d => {
  const arm = [170, part(325, 184, d)] as const
  return S({ p: [0, -41.5], an: arm, af: arm, ik: FEET })
}
/* Trunk */

/** From the chest straight ahead, towards whoever looks on. */
export const pallofPress: PoseAt = d => {
  const shown = [part(1, 0.46, d), part(1, 0.46, d)] as const
  return F({
    p: [0, -41.5],
    ln: [6, 2, 80],
    lf: [-6, -2, -80],
    sc: { an: shown, af: shown },
    ik: { an: [1.5, -61, 1], af: [-1.5, -61, -1] },
  })
}
export const hangingKneeRaise: PoseAt = d =>
  S({
    p: [0, -53],
    t: 182,
    ln: [part(-2, 95, d), part(-4, -5, d), part(40, 60, d)],
    lf: [part(0, 92, d), part(-2, -8, d), part(40, 60, d)],
    ik: handsAt([4, -111]),
  })
/* Throws, jumps and swings */

const TURNED = { p: [0, -41] as Point, ln: [3, 0, 80], lf: [-6, 0, -80] }

/** From high on one side to the other hip. */
export const woodchop: PoseAt = d => {
  const t = part(176, 187, d)
  const hands: Point = [part(21, -12, d), part(-80, -43, d)]
  return F({ ...TURNED, t, ...straightArms(neckOf(TURNED.p, t), hands) })
}
/** From one hip to the wall on the other side. */
export const rotationalThrow: PoseAt = d => {
  const t = part(183, 175, d)
  const hands: Point = [part(-15, 23, d), part(-51, -62, d)]
  return F({ ...TURNED, t, ...straightArms(neckOf(TURNED.p, t), hands) })
}
/** What was thrown is at the wall. */
export const thrown = (pose: Pose): Pose => ({ ...pose, beside: 1 })
export const chestPass: PoseAt = d =>
  S({
    p: [0, -41.5],
    ik: { ln: [6, -3, 1], lf: [-4, -3, 1], ...handsAt(by(STANDING_NECK, part(7, 28, d), 6)) },
  })
export const slam: PoseAt = d =>
  S({
    p: [part(0, -11, d), part(-41.5, -25, d)],
    t: part(182, 118, d),
    h: part(-10, 15, d),
    an: [part(172, 4, d), part(178, 8, d)],
    af: [part(168, 2, d), part(174, 6, d)],
    ik: FEET,
  })

/** On a box, and on the way there. */
export const BOX_JUMP = {
  crouch: S({ p: [-12, -34], t: 140, h: 20, an: [-40, -60], af: [-45, -65], ik: feetAt(0) }),
  flight: S({ p: [6, -62], t: 178, an: [160, 170], af: [155, 165], ik: feetAt(14, -38) }),
  landing: S({ p: [20, -50], t: 160, h: 10, an: [60, 80], af: [55, 75], ik: feetAt(26, -23) }),
  standing: S({ p: [22, -62], ik: feetAt(26, -23) }),
  /** Back down, a foot at a time. */
  offBox: S({ p: [17, -54], t: 172, ik: { ln: [7, -26, 1], lf: [26, -23, 1] } }),
  oneDown: S({ p: [9, -40.5], t: 170, ik: { ln: [1, -3, 1], lf: [26, -23, 1] } }),
  lastOff: S({ p: [3, -41], t: 174, ik: { ln: [1, -3, 1], lf: [8, -26, 1] } }),
  down: S({ p: [0, -41.5], ik: feetAt(0) }),
}

/* Machines for the heart, and walking */

export const cycling: PoseAt = phase => {
  const pedal = (angle: number): Target => [...along([9, -17], angle, 6), 1]
  return S({
    p: [-4, -47],
    t: 160,
    h: 15,
    ...soles(100),
    ik: { an: [30, -57, -1], af: [29, -57, -1], ln: pedal(360 * phase), lf: pedal(360 * phase + 180) },
  })
}
export const rowing: PoseAt = d => {
  const [p, t]: [Point, number] = [[part(-8, 9, d), -14], part(196, 146, d)]
  const hands = by(neckOf(p, t), part(9, 24, d), part(16, 12, d))
  return S({ p, t, ...soles(150), ik: { ...feetAt(30, -11), ...handsAt(hands) } })
}
export const elliptical: PoseAt = phase => {
  const [s, c] = [Math.sin(2 * Math.PI * phase), Math.cos(2 * Math.PI * phase)]
  return S({
    p: [0, -46],
    ik: {
      an: [18 - 6 * s, -62, -1],
      af: [18 + 6 * s, -62, -1],
      ln: [3 + 10 * s, -10 + 4 * c, 1],
      lf: [3 - 10 * s, -10 - 4 * c, 1],
    },
  })
}
/** With a dumbbell in each hand. */
export const carrying: PoseAt = phase => ({ ...walking()(phase), an: [2, 0], af: [-2, 0] })

/* Warm-up, balance, stretches */

export const supportedBalance: PoseAt = d =>
  S({
    p: [1.5 * d, -41.5],
    t: 181 - 2 * d,
    af: [part(-10, -30, d), part(-8, -24, d)],
    lf: [0, 0, 40],
    ik: { ln: [2, -3, 1], lf: [-6, -18 - 3 * d, 1], an: [19.5, -53, -1] },
  })
export const hamstringStretch: PoseAt = d =>
  S({
    p: [-7 - d, part(-41.5, -41, d)],
    t: part(168, 128, d),
    h: part(5, 20, d),
    ln: [0, 0, 160],
    ik: { ln: [22, -17, 1], lf: [-6, -3, 1], ...handsAt([part(2, 9, d), part(-42, -32, d)]) },
  })
export const chestStretch: PoseAt = d =>
  S({
    p: [part(-6, 3, d), part(-41, -39.5, d)],
    t: 180 - 2 * d,
    ik: { ln: [part(-4, 9, d), -3, 1], lf: [-8, -3, 1], an: [-22, -74, 1] },
  })
