import { FEET, feetAt, HIPS_FRONT, handsAt, type PoseAt, part } from '../../../look/figures/pose-parts.ts'
import { F, S } from '../../../look/figures/skeleton.ts'
import { atWall, HEELS_AT_WALL } from './corrective-poses.ts'
import { facing } from './standing-poses.ts'

/**
 * How somebody stands or lies who is measured. Whoever copies the figure gets the right number, so nothing here is
 * better than the person's own posture. The measure is taken at the end.
 */

/* With the back to a wall */

export const headToWall: PoseAt = d => atWall({ h: -34, nod: 34, beside: d, ik: HEELS_AT_WALL })
/** As relaxed as ever. */
export const earToWall: PoseAt = d =>
  atWall({ t: 173, bend: 4, h: -26, nod: 30, beside: d, ik: HEELS_AT_WALL })
/** The heels are a little away from the wall; the far hand goes through the hollow of the back. */
export const hollowBack: PoseAt = d =>
  atWall({
    p: [1, -41.8],
    bend: -8,
    sc: { af: [part(1, 0.8, d), part(1, 0.6, d)] },
    ik: { ...feetAt(-0.8), af: [part(-3, -4.4, d), part(-43, -54, d), -1] },
  })

/* Knees and ankles, from the front */

/** Feet apart, then together; the knees are straight and stay apart. */
export const anklesTogether: PoseAt = step => {
  const foot = step ? 3 : 7
  return facing({ p: [0, -41.6], beside: step > 1 ? 1 : 0, ik: { ln: [foot, -3, 1], lf: [-foot, -3, -1] } })
}
/** The feet come nearer until the knees touch. */
export const kneesTogether: PoseAt = step => {
  const foot = step ? 10 : 13
  return facing({
    p: [0, step ? -41.2 : -41],
    beside: step > 1 ? 1 : 0,
    ik: { ln: [foot, -3, -1], lf: [-foot, -3, 1] },
  })
}
/** On the near leg; the other thigh points at whoever looks on. */
export const halfSquatOnOneLeg: PoseAt = d =>
  F({
    ...HIPS_FRONT,
    p: [0, part(-41.8, -36, d)],
    trunk: part(1, 0.93, d),
    lf: [180, 4, -80],
    sc: { lf: [0.2, 1], ln: [part(1, 0.84, d), part(1, 0.9, d)] },
    ik: { ln: [5, -3, 1] },
    beside: 1,
  })

/* Others */

/** One foot, one hand at the wall. */
export const heelRaiseOnOneLeg: PoseAt = d =>
  S({
    p: [part(0, 2, d), part(-41.5, -46, d)],
    ln: [0, 0, part(90, 42, d)],
    lf: [6, -70, -10],
    af: [-30, 40],
    ik: { ln: [part(2, 3.6, d), part(-3, -7.4, d), 1], an: [17.5, part(-64, -67, d), -1] },
  })
export const armFromTheSide: PoseAt = d => F({ an: [part(12, 172, d), part(10, 176, d)] })
/** Straight knees, hanging arms: so a back shows whether one side stands out. */
export const forwardBend: PoseAt = d =>
  S({
    p: [part(1, -9, d), part(-41.7, -40, d)],
    t: part(180, 86, d),
    bend: part(0, 4, d),
    h: part(0, -30, d),
    an: [2, 0],
    af: [-1, -2],
    ik: FEET,
  })
export const lyingRelaxed: PoseAt = d =>
  S({
    p: [0, -6],
    t: -90,
    h: -12,
    ln: [91, 90, 170],
    lf: [91, 90, 165],
    shoulders: [0, -2.5],
    ik: handsAt([-2, -2.5]),
    beside: d,
  })
