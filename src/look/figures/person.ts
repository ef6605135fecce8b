import { type Arm, along, between, type Joints, type Leg, type Point, type View } from './skeleton.ts'
import { curve, dot, line, type Stroke } from './strokes.ts'

/** A colour for what is near, and a darker one for what is far. */
type Shades = readonly [near: string, far: string]

export interface Clothes {
  shirt: Shades
  shorts: Shades
}

export const SKIN: Shades = ['#F4C7A1', '#DDA982']
export const INK = '#1F2A44'

const arm = ({ s, e, w }: Arm, { shirt }: Clothes, far: 0 | 1): Stroke[] => [
  line(SKIN[far], 5.2, s, e),
  line(shirt[far], 6.2, s, between(s, e, 0.45)),
  line(SKIN[far], 4.6, e, w),
]

const leg = ({ h, k, a, t }: Leg, { shorts }: Clothes, far: 0 | 1): Stroke[] => [
  line(SKIN[far], 6.4, h, k),
  line(shorts[far], 7.6, h, between(h, k)),
  line(SKIN[far], 5.6, k, a),
  line(INK, 4.6, a, t),
]

const trunk = ({ pel, neck, t, bend }: Joints, { shirt, shorts }: Clothes): Stroke[] => [
  curve(shirt[0], 12, pel, along(between(pel, neck), t + 90, bend), neck),
  dot(shorts[0], 6.4, pel),
]

const eye = (at: Point, up: number, shut = false): Stroke =>
  shut ? line(INK, 0.8, along(at, up + 90, 1.3), along(at, up - 90, 1.3)) : dot(INK, 0.95, at)

function head({ head: centre, t, h, nod }: Joints, view: View, { girl, away, eyesShut }: Look): Stroke[] {
  const up = t + h + nod
  const forward = view === 'side' ? up - 90 : up + 180
  const face = along(along(centre, forward, 1.5), up + 180, 0.8)
  const eyes =
    view === 'side'
      ? [along(along(face, forward, 3.6), up, 0.6)]
      : [90, -90].map(aside => along(along(face, up + aside, 2.6), up + 180, 0.6))
  return [
    ...(girl ? (view === 'side' ? ponytail(centre, up) : buns(centre, up)) : []),
    dot(INK, 8.6, centre),
    ...(away ? [] : [dot(SKIN[0], 7.2, face), ...eyes.map(at => eye(at, up, eyesShut))]),
  ]
}

/** Hair that lies on the floor stays over it. */
const overFloor = ([x, y]: Point): Point => [x, Math.min(y, -3)]

function ponytail(centre: Point, up: number): Stroke[] {
  const tie = along(centre, up + 180, 2)
  return [line(INK, 6, ...[6.8, 9.2].map(back => overFloor(along(tie, up + 90, back))))]
}
const buns = (centre: Point, up: number) =>
  [90, -90].map(aside => dot(INK, 3.2, overFloor(along(along(centre, up + aside, 8.5), up + 180, 2))))

/**
 * Seen from the front, the leg in front is the one with a raised knee, else the one that stands lower in the picture.
 * Both look alike, so they can take turns from one picture to the next.
 */
const nearness = ({ h, k, a }: Leg) => (k[1] < h[1] + 6 ? 100 : 0) + a[1]

/** How a figure is drawn that is not quite like the others. */
export interface Look {
  girl?: boolean
  /** Seen from the side, but with the face turned to whoever looks on. */
  facing?: boolean
  /** The near arm passes behind the head. */
  armBehind?: boolean
  /** Seen from behind. */
  away?: boolean
  eyesShut?: boolean
}

/** The figure, from what lies behind to what lies in front. */
export function person(joints: Joints, view: View, clothes: Clothes, look: Look = {}): Stroke[] {
  const { an, af, ln, lf } = joints
  const { facing, armBehind = view === 'front' } = look
  const [near, face] = [arm(an, clothes, 0), head(joints, facing ? 'front' : view, look)]
  const top = armBehind ? [...near, ...face] : [...face, ...near]
  if (view === 'front') {
    const legs = nearness(lf) > nearness(ln) ? [ln, lf] : [lf, ln]
    return [
      ...trunk(joints, clothes),
      ...legs.flatMap(each => leg(each, clothes, 0)),
      ...arm(af, clothes, 0),
      ...top,
    ]
  }
  return [
    ...arm(af, clothes, 1),
    ...leg(lf, clothes, 1),
    ...trunk(joints, clothes),
    ...leg(ln, clothes, 0),
    ...top,
  ]
}
