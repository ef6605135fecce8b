import { SKIN } from '../../look/figures/person.ts'
import {
  type ArmKey,
  along,
  angleTo,
  between,
  type Joints,
  type Point,
  type View,
} from '../../look/figures/skeleton.ts'
import { curve, dot, line, type Stroke } from '../../look/figures/strokes.ts'
import { YELLOW } from './furniture.ts'
import { METAL, METAL_DARK } from './gym-equipment.ts'

/** What is held in the hands or lies on the body; it is drawn over the figure, where its joints are. */
export type HeldItem =
  /** Barbell, in the hands unless it lies elsewhere; `r` is the radius of its plates. */
  | { t: 'bb'; at?: 'back' | 'front' | 'hip'; r?: number }
  /** Curl bar. */
  | { t: 'ez' }
  /** A dumbbell in each hand; with the palms to the body it is seen lengthwise from the side. */
  | { t: 'db'; palmsIn?: boolean }
  | { t: 'db1'; at?: 'chest'; vertical?: boolean; hand?: ArmKey }
  | { t: 'kb' }
  /** An exercise band or a towel: from hand to hand unless it is tied elsewhere. */
  | { t: 'band'; from?: Point | 'foot' | 'knees'; towel?: boolean }
  /** Medicine ball; it flies to a place when it is thrown. */
  | { t: 'mb'; to?: Point }
  | { t: 'cable'; from: Point; hand?: ArmKey; handle?: 'bar' | 'rope' }
  | { t: 'cable2'; fromN: Point; fromF: Point }
  | { t: 'padAnkle' }
  | { t: 'padThigh' }
  | { t: 'footplate'; ang: number }
  /** Grips of a machine, on a lever that turns about a point. */
  | { t: 'handles'; from: Point }
  /** Under both feet, with their rods to a point of the machine. */
  | { t: 'pedals'; from: Point }
  /** A bare foot, seen large: its arch rises, or its toes gather a towel. */
  | { t: 'foot'; at: Point; towel?: boolean }
  /** The way that a hand goes. */
  | { t: 'way'; points: readonly Point[] }
  /** What is measured on the body. */
  | { t: 'measure'; of: keyof typeof MEASURES }

const PLATE = '#2B3448'
const RIM = '#6B7A94'
const CABLE = '#334155'
const BALL = '#B45309'
const KETTLEBELL = '#273042'
const GRIP = '#1F2A44'

const MEASURE = '#E5484D'
const WAY = '#9FB3CF'

/** A wall that the back leans on. */
const WALL = -6.5
/** From where to where each measure is taken. */
const MEASURES = {
  knees: ({ lf, ln }: Joints) => [by(lf.k, 2.8, 0), by(ln.k, -2.8, 0)],
  ankles: ({ lf, ln }: Joints) => [by(lf.a, 2.8, -1), by(ln.a, -2.8, -1)],
  headToWall: ({ head }: Joints) => [[WALL, head[1]], by(head, -8.6, 0)],
  earToWall: ({ head }: Joints) => [[WALL, head[1]], by(head, 1, 0)],
  shoulderToFloor: ({ an }: Joints) => [[an.s[0], 0], by(an.s, 0, 2)],
  kneeOverToe: ({ ln }: Joints) => [ln.k, ln.t],
} satisfies Record<string, (joints: Joints) => readonly [Point, Point]>

const hands = ({ an, af }: Joints): Point => between(an.w, af.w)
const by = ([x, y]: Point, dx: number, dy: number): Point => [x + dx, y + dy]

/** A barbell seen from its end. */
const endOn = (at: Point, r: number) => [
  dot(PLATE, r, at),
  dot(RIM, 0.72 * r, at),
  dot(PLATE, 0.55 * r, at),
  dot(METAL, 1.3, at),
]

/** A bar with two plates, seen from the front; `half` runs from its middle to one end. */
const wholeBar = (at: Point, half: Point, plates: number, thick: number, colour = PLATE) => {
  const [x, y] = half
  const length = Math.hypot(x, y)
  const across: Point = [((thick - plates) * y) / length / 2, ((plates - thick) * x) / length / 2]
  const plate = (side: number) => {
    const middle = by(at, side * (1 - thick / length / 2) * x, side * (1 - thick / length / 2) * y)
    return line(colour, thick, by(middle, -across[0], -across[1]), by(middle, ...across))
  }
  return [line(METAL, 1.8, by(at, -x, -y), by(at, x, y)), plate(-1), plate(1)]
}

function barbell(joints: Joints, at: 'back' | 'front' | 'hip' | undefined): Point {
  const { neck, pel, t } = joints
  if (at === 'back') return along(along(neck, t + 90, 3.6), t + 180, 1)
  if (at === 'front') return along(along(neck, t - 90, 5), t + 180, 1.5)
  return at === 'hip' ? along(pel, t - 90, 7) : hands(joints)
}

const dumbbell = (at: Point, colour = PLATE) => [dot(colour, 3.6, at), dot(METAL, 1.2, at)]
/** In a hand whose palm is turned to the body; light enough to be seen before the shorts. */
const acrossForearm = ({ e, w }: Joints['an']) =>
  wholeBar(w, along([0, 0], angleTo(e, w) + 90, 6), 7.6, 3, RIM)
const uprightDumbbell = (at: Point) => wholeBar(at, [0, 6.6], 8, 3.2)

function kettlebell(joints: Joints): Stroke[] {
  const hand = hands(joints)
  const down = angleTo(between(joints.an.e, joints.af.e), hand)
  const body = along(hand, down, 8)
  return [
    line(KETTLEBELL, 2.2, hand, along(hand, down, 5.5)),
    dot(KETTLEBELL, 5, body),
    dot(METAL, 1.6, body),
  ]
}

const ball = (at: Point) => [
  dot(BALL, 5.4, at),
  curve('#7C2D12', 0.9, by(at, -4.6, -2.4), by(at, 0, 3.6), by(at, 4.6, -2.4)),
]

function grip(at: Point, handle: 'bar' | 'rope' | undefined, view: View): Stroke {
  if (handle === 'rope') return line(GRIP, 2, by(at, 0, -2.5), by(at, 0, 2.5))
  if (handle !== 'bar') return dot(GRIP, 1.6, at)
  return view === 'front' ? line(METAL, 2, by(at, -14, 0), by(at, 14, 0)) : dot(METAL, 1.8, at)
}

function measure([from, to]: readonly [Point, Point], shown: number): Stroke[] {
  const end = between(from, to, shown)
  const across = angleTo(from, to) + 90
  const tick = (at: Point) => line(MEASURE, 1.4, along(at, across, 2.4), along(at, across, -2.4))
  const strokes = [line(MEASURE, 1.4, from, end), tick(from), tick(end)]
  return shown < 0.05 ? strokes.map(stroke => ({ ...stroke, points: [] })) : strokes
}

/** `drawn` tells how far the foot is drawn together. */
function largeFoot([x, y]: Point, drawn: number, towel = false): Stroke[] {
  const at = (dx: number, dy: number): Point => [x + dx, y + dy]
  const [arch, short, curl] = towel ? [2, 0, drawn] : [2 + 9 * drawn, 2.5 * drawn, 0]
  const ball = at(7 - short, 7.4)
  const cloth = [at(3, 10.4), at(8, 10.4 - 1.5 * curl), at(11 - 2 * curl, 10.4), at(17 - 6 * curl, 10.4)]
  return [
    ...(towel ? [line(YELLOW, 2, ...cloth)] : []),
    line(SKIN[0], 5, ball, at(10.5 - short - curl, 8.2 - 2.6 * curl), at(14 - short - 4 * curl, 8.6)),
    curve(SKIN[0], 7, at(-8.5, 7.4), at(-1, 8 - arch), ball),
    line(SKIN[0], 8.6, at(-7.5, -10), at(-7.5, 1), at(-8, 6)),
  ]
}

/** What the body hides in part. */
export const isBehind = ({ t }: HeldItem): boolean => t === 'handles' || t === 'pedals' || t === 'way'

/** The drawing of something held, on the joints of one moment. */
export function held(item: HeldItem, joints: Joints, view: View): Stroke[] {
  const { an, af, ln, neck, t } = joints
  switch (item.t) {
    case 'bb': {
      const at = barbell(joints, item.at)
      return view === 'front' ? wholeBar(at, [34, 0], 14, 3.4) : endOn(at, item.r ?? 8.5)
    }
    case 'ez':
      return view === 'front' ? wholeBar(hands(joints), [18, 0], 14, 3.4) : endOn(hands(joints), 4.5)
    case 'db':
      if (item.palmsIn) return [...acrossForearm(af), ...acrossForearm(an)]
      return [...dumbbell(af.w, view === 'front' ? PLATE : METAL_DARK), ...dumbbell(an.w)]
    case 'db1': {
      if (item.hand) return acrossForearm(joints[item.hand])
      const chest = along(along(neck, t - 90, 6), t + 180, 7)
      const at = item.at === 'chest' ? chest : hands(joints)
      return item.vertical || view === 'front' ? uprightDumbbell(at) : dumbbell(at)
    }
    case 'kb':
      return kettlebell(joints)
    case 'band': {
      const width = item.towel ? 3.6 : 1.8
      if (!item.from) return [line(YELLOW, width, af.w, an.w)]
      if (item.from === 'knees') return [line(YELLOW, 3, joints.lf.k, ln.k)]
      return [line(YELLOW, width, item.from === 'foot' ? between(ln.a, ln.t) : item.from, hands(joints))]
    }
    case 'mb':
      return ball(between(hands(joints), item.to ?? [0, 0], item.to ? joints.beside : 0))
    case 'cable': {
      const hand = item.hand ? joints[item.hand].w : hands(joints)
      return [
        line(CABLE, 0.9, item.from, hand),
        dot(METAL_DARK, 2.2, item.from),
        grip(hand, item.handle, view),
      ]
    }
    case 'cable2':
      return [
        line(CABLE, 0.9, item.fromF, af.w),
        line(CABLE, 0.9, item.fromN, an.w),
        dot(METAL_DARK, 2, item.fromF),
        dot(METAL_DARK, 2, item.fromN),
        dot(GRIP, 1.6, af.w),
        dot(GRIP, 1.6, an.w),
      ]
    case 'padAnkle':
      return [dot(PLATE, 3.8, ln.a)]
    case 'padThigh':
      return [dot(PLATE, 3.4, between(ln.h, ln.k, 0.75))]
    case 'footplate': {
      const sole = along(ln.t, item.ang + 90, 3.6)
      return [
        line(METAL, 2.4, sole, along(sole, item.ang + 90, 11)),
        line(METAL_DARK, 3.4, along(sole, item.ang, -6), along(sole, item.ang, 12)),
      ]
    }
    case 'handles': {
      const hand = hands(joints)
      return [line(METAL, 2.6, item.from, hand), dot(METAL_DARK, 2.6, item.from), dot(METAL_DARK, 3, hand)]
    }
    case 'foot':
      return largeFoot(item.at, joints.beside, item.towel)
    case 'way':
      return [line(WAY, 1.2, ...item.points)]
    case 'measure':
      return measure(MEASURES[item.of](joints) as readonly [Point, Point], joints.beside)
    case 'pedals':
      return [joints.lf, joints.ln].flatMap(({ a, t: toe }) => [
        line(METAL, 2, item.from, by(between(a, toe), 0, 3)),
        line(METAL_DARK, 2, by(a, 0, 3), by(toe, 1, 3)),
      ])
  }
}
