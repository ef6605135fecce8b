/*
 * Turns the measures of gym equipment into SVG markup, together with the extents used to fit the
 * picture on its stage. Each entry of the table receives its own value and, where it needs them,
 * the other props of the same animation. The ground is at 0 and up is negative, so a part standing
 * on the ground starts at its top and is as high as that top negated. Parts are painted in the
 * order they are joined, later ones covering earlier ones.
 */
import { along, type Point } from '../../look/figures/skeleton.ts'
import { block, dot, line, markup, pad } from '../../look/figures/strokes.ts'
import { mat } from './furniture.ts'
import type { SceneryTable } from './scenery.ts'

/** What stands in a gym. Lengths are figure units, heights are negative. */
export interface GymEquipment {
  /**
   * `top` is where the legs end and the pad begins, so the surface lies 3.5 higher.
   */
  bench?: readonly [from: number, to: number, top: number]
  incline?: readonly [x: number, y: number, angle: number, length: number]
  /** An upright with a hook for the bar, at the height `hook`. */
  rack?: number
  /**
   * Only has an effect together with `rack`, which reads it and otherwise takes -58.
   */
  hook?: number
  /** A frame that guides the bar. */
  smith?: number
  /** A bar to hang from. */
  pbar?: readonly [x: number, y: number, length: number]
  /** Of a cable machine. */
  column?: number
  /**
   * Unlike `top` or `y` elsewhere, `height` is positive here and in `step`; the drawing negates
   * it.
   */
  box?: readonly [x: number, width: number, height: number]
  step?: readonly [x: number, width: number, height: number]
  seat?: readonly [x: number, y: number, width: number]
  backrest?: readonly [x: number, y: number, angle: number, length: number]
  /**
   * The middle of the bars, which reach 8 to either side.
   */
  dipbars?: readonly [x: number, y: number]
  bike?: number
  tread?: readonly [from: number, to: number]
  rower?: readonly [from: number, to: number]
  /** An elliptical trainer. */
  ellip?: number
  wall?: number
  mat?: readonly [from: number, to: number]
}

export const METAL = '#5B6B85'
export const METAL_DARK = '#3A4760'
const PAD = '#C2410C'
const FRAME = '#94A3B8'
const FRAME_DARK = '#64748B'
const BOX = '#D9B98C'

/** A post that stands on the ground. */
const upright = (x: number, top: number, width: number, colour = FRAME) =>
  block(x - width / 2, top, width, -top, colour)
/**
 * Lies on the ground, its lower edge at 0.
 */
const rail = (from: number, to: number, colour = FRAME_DARK) => block(from, -1.6, to - from, 1.6, colour, 0.8)

export const GYM_EQUIPMENT: SceneryTable<GymEquipment> = {
  smith: x => ({
    drawing: upright(x, -95, 2.4) + upright(x + 19.2, -95, 2.4) + rail(x - 2, x + 21),
    left: x - 2,
    right: x + 21,
    top: -95,
  }),
  // Takes the hook's height from the props beside it; `hook` has a null entry below because it
  // draws nothing by itself.
  rack: (x, { hook = -58 }) => ({
    drawing: upright(x, -92, 3) + block(x - 4, hook, 6, 2, METAL_DARK) + rail(x - 5, x + 5),
    left: x - 4,
    right: x + 3,
    top: -92,
  }),
  hook: null,
  column: x => ({
    drawing:
      block(x - 3, -96, 6, 96, FRAME) +
      block(x - 2.5, -60, 5, 14, METAL_DARK) +
      rail(x - 4, x + 4, METAL_DARK),
    left: x - 4,
    right: x + 4,
    top: -96,
  }),
  // With a `top` of -18 the legs are 18 high, the pad fills -21.5 to -18, and -22 is reported as
  // the top for a little room.
  bench: ([from, to, top]) => ({
    drawing:
      block(from + 3, top, 2.6, -top, FRAME) +
      block(to - 5.6, top, 2.6, -top, FRAME) +
      rail(from + 2, to - 2) +
      block(from, top - 3.5, to - from, 3.5, PAD, 1.7),
    left: from,
    right: to,
    top: top - 4,
  }),
  // The pad starts at the given point and runs along the angle, with a second post under 60% of
  // its length. The far end may lie on either side, hence the minimum and maximum; the top is
  // taken from that end, so the pad has to rise toward it.
  incline: ([x, y, angle, length]) => {
    const end = along([x, y], angle, length)
    const strut = along([x, y], angle, length * 0.6)
    return {
      drawing:
        upright(x, y, 2.6) +
        upright(strut[0], strut[1], 2.4, FRAME_DARK) +
        rail(x - 6, x + 16) +
        markup(pad([x, y], angle, length, 3.5, 90, PAD)),
      left: Math.min(x - 6, end[0]),
      right: Math.max(x + 16, end[0]),
      top: end[1] - 4,
    }
  },
  pbar: ([x, y, length]) => ({
    drawing: upright(x, y, 2.6) + rail(x - 4, x + 6) + markup(line(METAL, 2.4, [x, y], [x + length, y])),
    left: x - 2,
    right: x + length,
    top: y - 2,
  }),
  box: ([x, width, height]) => ({
    drawing: block(x, -height, width, height, BOX),
    left: x,
    right: x + width,
    top: -height,
  }),
  step: ([x, width, height]) => ({
    drawing: block(x, -height, width, height, FRAME_DARK),
    left: x,
    right: x + width,
    top: -height,
  }),
  // The post starts at the same height as the pad, which is drawn last and covers the post's upper
  // end.
  seat: ([x, y, width]) => ({
    drawing: upright(x + width / 2, y, 3) + rail(x - 2, x + width + 2) + block(x, y, width, 3.6, PAD, 1.8),
    left: x - 2,
    right: x + width + 2,
    top: y,
  }),
  // The pad lies on the opposite side of its line from that of `incline`, -90 against 90, and has
  // no post of its own.
  backrest: ([x, y, angle, length]) => {
    const end = along([x, y], angle, length)
    return {
      drawing: markup(pad([x, y], angle, length, 3.6, -90, PAD)),
      left: Math.min(x, end[0]),
      right: Math.max(x, end[0]),
      top: end[1] - 4,
    }
  },
  dipbars: ([x, y]) => ({
    drawing: upright(x, y, 2.6) + rail(x - 8, x + 8) + markup(line(METAL, 2.6, [x - 8, y], [x + 8, y])),
    left: x - 8,
    right: x + 8,
    top: y,
  }),
  // Everything is offset from `x`, so the bike moves as a whole; a figure's pose must match these
  // offsets to meet saddle, crank and handle.
  bike: x => {
    const hub: Point = [x + 23, -10]
    const crank: Point = [x + 13, -17]
    const [saddle, handle]: [Point, Point] = [
      [x - 5, -44],
      [x + 25, -55],
    ]
    // The white disc must follow the dark one to leave a ring 2.4 wide, 10.2 less 7.8. The frame
    // comes after both, or the white would hide its lines.
    return {
      drawing:
        rail(x - 8, x + 30) +
        markup(dot(FRAME_DARK, 10.2, hub)) +
        markup(dot('#fff', 7.8, hub)) +
        markup(line(FRAME, 2.6, [x + 2, -1], [x - 1, -22], saddle)) +
        markup(line(FRAME, 2.6, [x - 1, -22], crank, [x + 24, -34], handle)) +
        block(x - 11, -45, 11, 3, METAL_DARK, 1.5) +
        markup(line(METAL_DARK, 2.4, [x + 21, -55], [x + 30, -55])),
      left: x - 11,
      right: x + 31,
      top: -56,
    }
  },
  // The panel on the post reaches past the belt: it starts at `to - 4` and is 12 wide, which gives
  // the right edge of `to + 8`.
  tread: ([from, to]) => ({
    drawing:
      block(from, -5, to - from, 5, METAL_DARK, 2) +
      markup(line(FRAME, 2.8, [to - 2, -5], [to + 2, -62])) +
      block(to - 4, -66, 12, 4, METAL_DARK),
    left: from,
    right: to + 8,
    top: -66,
  }),
  // The wheel sets two of the extents: centred at `to + 2` and -14 with radius 9, it reaches `to +
  // 11` and -23.
  rower: ([from, to]) => ({
    drawing:
      upright(from + 4, -8, 2.6) +
      upright(to - 8, -8, 2.6) +
      markup(line(FRAME, 2.6, [from, -8], [to, -8])) +
      markup(dot(FRAME_DARK, 9, [to + 2, -14])) +
      markup(dot(FRAME, 5.5, [to + 2, -14])),
    left: from,
    right: to + 11,
    top: -23,
  }),
  ellip: x => ({
    drawing: block(x - 30, -4, 50, 4, METAL_DARK, 2) + markup(line(FRAME, 2.8, [x + 18, -4], [x + 22, -70])),
    left: x - 30,
    right: x + 22,
    top: -70,
  }),
  // `x` is the left face and the panel extends 5 to the right, so a figure leaning on it stands to
  // its left.
  wall: x => ({ drawing: block(x, -96, 5, 96, FRAME), left: x, right: x + 5, top: -96 }),
  // Drawn 1 unit higher than the mat's default of -0.2.
  mat: value => mat(value, -1.2),
}
