import {
  exchanged,
  feetAt,
  handsAt,
  mirrored,
  type PoseAt,
  part,
  soles,
} from '../../../look/figures/pose-parts.ts'
import { F, type LimbKey, type Point, type Pose, S, type Target } from '../../../look/figures/skeleton.ts'
import { forearmPlank, gluteBridge, handPlank, sidePlank, superman } from './floor-poses.ts'

/** Poses that only the core programme shows. A side is 1 for the near limb, −1 for the far one, 0 for neither. */

/** The same to both sides in turn. */
const inTurn =
  (near: Pose, rest: Pose): PoseAt =>
  side =>
    side ? (side > 0 ? near : exchanged(near)) : rest

/** On the back, with the arms beside the body. */
const supine = (change: Partial<Pose>): Pose =>
  S({ p: [0, -6], t: -90, h: -12, ...change, ik: { ...handsAt([-1.5, -2.5]), ...change.ik } })

/** Thigh up, shin level. */
const TABLE: readonly number[] = [180, 90, 150]

export const bellyBreath: PoseAt = d =>
  supine({ ...soles(90), ik: { ...handsAt([-10, part(-14.5, -11, d)], 1), ...feetAt(18) } })
export const toeTap: PoseAt = inTurn(
  supine({ ln: [128, 38, 80], lf: TABLE }),
  supine({ ln: TABLE, lf: TABLE }),
)
/** The knees come to the chest and take the pelvis along. */
export const reverseCrunch: PoseAt = d => {
  const leg = [part(172, 232, d), part(92, 128, d), part(150, 190, d)]
  return supine({ p: [part(0, -2, d), part(-6, -11.5, d)], to: [-30, -6], ln: leg, lf: leg })
}
const flutter: Partial<Pose> = { t: -97, bend: 5, h: -26 }
export const flutterKick: PoseAt = inTurn(
  supine({ ...flutter, ln: [124, 123, 130], lf: [103, 102, 110] }),
  supine({ ...flutter, ln: [113, 112, 120], lf: [113, 112, 120] }),
)
export const legRaise: PoseAt = d => {
  const leg = [part(96, 176, d), part(95, 174, d), part(110, 235, d)]
  return supine({ ln: leg, lf: leg })
}
/** The whole body tips as one piece, to the head and to the feet. */
export const hollowRock: PoseAt = d => {
  const tip = part(-9, 9, d)
  const arm: Point = [-112 + tip, -114 + tip]
  const leg = [111 + tip, 110 + tip, 122 + tip]
  return S({ p: [part(3, -3, d), -6], t: -107 + tip, bend: 7, h: -16, an: arm, af: arm, ln: leg, lf: leg })
}
export const toeReach: PoseAt = d =>
  supine({
    t: part(-90, -112, d),
    bend: part(0, 11, d),
    h: part(-12, -32, d),
    ln: [180, 180, 240],
    lf: [178, 178, 240],
    ik: handsAt([part(-26, -8, d), part(-34, -37, d)]),
  })
export const vUp: PoseAt = d => {
  const arm: Point = [part(268, 108, d), part(268, 104, d)]
  const leg = [part(94, 138, d), part(93, 137, d), part(110, 150, d)]
  return S({ p: [0, -6], t: part(-92, -138, d), h: -8, an: arm, af: arm, ln: leg, lf: leg })
}
/** Near hand to the near heel: the trunk bends to that side, and so looks shorter. */
const heelReach = (near: Target, far: Target, aside: number): Pose =>
  supine({
    t: -102,
    bend: 6,
    trunk: part(1, 0.86, aside),
    h: -28,
    ...soles(90),
    sc: { an: [part(1, 1.12, aside), part(1, 1.12, aside)] },
    ik: { an: near, af: far, ...feetAt(12) },
  })
export const heelTouch: PoseAt = inTurn(
  heelReach([7.5, -5, -1], [-3, -8, -1], 1),
  heelReach([0, -8, -1], [0, -8, -1], 0),
)
/** Seen from above: the knees are over the hips, then sink to the near side. */
const kneesTo = (d: number): Pose =>
  F({
    p: [0, -36],
    an: [88, 90],
    af: [-88, -90],
    ln: [part(60, 80, d), part(2, 8, d), 60],
    lf: [part(20, 76, d), part(-2, 8, d), part(-60, 60, d)],
    sc: { ln: [part(0.1, 1, d), 1], lf: [part(0.1, 1, d), 1] },
  })
export const kneesAside: PoseAt = side => (side < 0 ? mirrored(kneesTo(1)) : kneesTo(side))
/** The hips stay up while a foot leaves the floor by a hand's width. */
export const bridgeMarch: PoseAt = side => {
  const up = gluteBridge(1)
  return inTurn({ ...up, ik: { ...up.ik, ln: [17, -8.5, 1] } }, up)(side)
}

const leaning = (change: Partial<Pose>): Pose => S({ p: [0, -7], t: 212, h: -22, ...change })
export const kneeTuck: PoseAt = d => {
  const leg = [part(104, 156, d), part(98, 60, d), part(130, 110, d)]
  return leaning({ ln: leg, lf: leg, ik: handsAt([-21, -3]) })
}
/** The chest turns from the middle to the near side, and takes both hands along. */
export const sittingTwist: PoseAt = d =>
  leaning({
    twist: part(0, 5, d),
    ...soles(90),
    ik: { ...handsAt([part(12, -9, d), part(-26, -10, d)]), ...feetAt(30) },
  })

export const chestLift: PoseAt = d =>
  S({
    p: [0, -6],
    t: part(92, 122, d),
    bend: part(0, -4, d),
    h: part(4, 14, d),
    ln: [-90, -90, -90],
    lf: [-90, -90, -90],
    ik: handsAt([27, -2]),
  })
export const swimming: PoseAt = side => {
  const limb = (key: LimbKey, high: boolean) => superman(high ? 1 : 0.35)[key]
  const pose = (near: boolean): Pose => ({
    ...superman(0.7),
    an: limb('an', near) as Point,
    lf: limb('lf', near),
    af: limb('af', !near) as Point,
    ln: limb('ln', !near),
  })
  return pose(side > 0)
}

export const plankReach: PoseAt = side =>
  handPlank(side ? { ik: { [side > 0 ? 'an' : 'af']: [49, -34, -1] } } : {})
/** The near hip sinks and the far one rises; back and shoulders stay where they are. */
export const hipTurn: PoseAt = side => ({ ...forearmPlank(0), roll: 5 * side })
export const kneeToElbowPlank: PoseAt = inTurn(
  handPlank({ p: [-8, -22], ln: [0, 0, -60], sc: { ln: [0.75, 0.8] }, ik: { ln: [-3, -13, 1] } }),
  handPlank(),
)
/** Feet apart and together again, one after the other. */
export const plankJack: PoseAt = step => {
  const near: Target = step === 1 || step === 2 ? [-44, -5.5, 1] : [-45.4, -8, 1]
  const far: Target = step > 1 ? [-45, -13, 1] : [-44.4, -8, 1]
  return handPlank({ ik: { ln: near, lf: far } })
}
/** The upper hand reaches through below the body. */
export const reachThrough: PoseAt = d => {
  const up = sidePlank(1)
  return { ...up, ik: { ...up.ik, an: d ? [8, -5, -1] : [24, -47, -1] } }
}
