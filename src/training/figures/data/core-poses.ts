import { type LimbKey, type Point, type Pose, S, type Target } from '../skeleton.ts'
import { forearmPlank, gluteBridge, handPlank, sidePlank, superman } from './floor-poses.ts'
import { exchanged, feetAt, handsAt, type PoseAt, part, soles } from './pose-parts.ts'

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
export const flutterKick: PoseAt = inTurn(
  supine({ t: -99, h: -10, ln: [124, 123, 130], lf: [103, 102, 110] }),
  supine({ t: -99, h: -10, ln: [113, 112, 120], lf: [113, 112, 120] }),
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
  return S({ p: [part(3, -3, d), -6], t: -109 + tip, h: -6, an: arm, af: arm, ln: leg, lf: leg })
}
export const toeReach: PoseAt = d =>
  supine({
    t: part(-92, -122, d),
    h: part(-12, -16, d),
    ln: [180, 180, 240],
    lf: [178, 178, 240],
    ik: handsAt([part(-26, -5, d), part(-35, -41, d)]),
  })
export const vUp: PoseAt = d => {
  const arm: Point = [part(268, 108, d), part(268, 104, d)]
  const leg = [part(94, 138, d), part(93, 137, d), part(110, 150, d)]
  return S({ p: [0, -6], t: part(-92, -138, d), h: -8, an: arm, af: arm, ln: leg, lf: leg })
}
/** Near hand to the near heel. */
const heelReach = (near: Target, far: Target): Pose =>
  supine({ t: -108, h: -14, ...soles(90), ik: { an: near, af: far, ...feetAt(20) } })
export const heelTouch: PoseAt = inTurn(
  heelReach([15, -6, -1], [-3, -8, -1]),
  heelReach([0, -8, -1], [0, -8, -1]),
)
/** Bent legs sink to the side, towards whoever looks on. */
export const kneesAside: PoseAt = d => {
  const shown: Point = [part(1, 0.3, d), 1]
  return supine({ ln: TABLE, lf: TABLE, sc: { ln: shown, lf: shown } })
}
export const bridgeMarch: PoseAt = side => {
  const { ik, ...up } = gluteBridge(1)
  const near: Pose = { ...up, ln: [160, 72, 140], ik: { ...ik, ln: undefined } }
  return inTurn(near, gluteBridge(1))(side)
}

const leaning = (change: Partial<Pose>): Pose => S({ p: [0, -7], t: 212, h: -22, ...change })
export const kneeTuck: PoseAt = d => {
  const leg = [part(104, 156, d), part(98, 60, d), part(130, 110, d)]
  return leaning({ ln: leg, lf: leg, ik: handsAt([-21, -3]) })
}
/** Both hands from the middle to one hip. */
export const sittingTwist: PoseAt = d =>
  leaning({ ...soles(90), ik: { ...handsAt([part(12, -9, d), part(-26, -10, d)]), ...feetAt(30) } })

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
export const hipTurn: PoseAt = d => ({ ...forearmPlank(0), p: [-6, part(-18.5, -14, d)] })
export const kneeToElbowPlank: PoseAt = side => {
  const { ik, ...plank } = handPlank({ p: [-8, -22] })
  const near: Pose = { ...plank, ln: [92, -80, -50], sc: { ln: [0.8, 0.75] }, ik: { ...ik, ln: undefined } }
  return inTurn(near, handPlank())(side)
}
/** Feet apart and together, by a small jump. */
export const plankJack: PoseAt = d =>
  handPlank({
    ik: { ln: [part(-44, -42.5, d), part(-8, -5.5, d), 1], lf: [part(-43, -44.5, d), part(-8, -14, d), 1] },
  })
/** The upper hand reaches through below the body. */
export const reachThrough: PoseAt = d => {
  const up = sidePlank(1)
  return { ...up, ik: { ...up.ik, an: d ? [8, -5, -1] : [24, -47, -1] } }
}
