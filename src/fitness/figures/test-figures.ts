import { escapeText, type Markup, raw } from '../../lib/html.ts'
import { wantsStillness } from '../../look/stillness.ts'
import { type KeyPose, poseAt } from './key-poses.ts'
import { during, GROUND, type Motion, moving, type Place, place } from './moving-picture.ts'
import { running } from './runner.ts'
import { type Clothes, type Leg, type Point, type Pose, person, shoulderOf } from './skeleton.ts'

/** A drawing for each field test, from which it can be done: 320 units wide, 180 high, the ground at 150. */

const CLOTHES: Record<'boy' | 'girl', Clothes> = {
  boy: {
    shirt: '#2F5FE0',
    shirtFar: '#2348AE',
    sleeve: '#234DC4',
    trousers: '#243B6B',
    trousersFar: '#182849',
    ponytail: false,
  },
  girl: {
    shirt: '#E0529C',
    shirtFar: '#B23A78',
    sleeve: '#C93F87',
    trousers: '#5B2E63',
    trousersFar: '#401F46',
    ponytail: true,
  },
}
/** Whoever only helps. */
const HELPER: Clothes = {
  shirt: '#A9B6CC',
  shirtFar: '#93A1BA',
  sleeve: '#9AA8C0',
  trousers: '#8593AD',
  trousersFar: '#75839D',
  ponytail: false,
}

const YELLOW = '#FFC93C'
const INK = '#1F2A44'
const RED = '#E4372E'

// Props

const rect = (x: number, y: number, width: number, height: number, fill: string, more = '') =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" fill="${fill}" ${more}/>`
const stroke = (d: string, colour: string, width: number) =>
  `<path d="${d}" stroke="${colour}" stroke-width="${width}"/>`

const cone = (x: number) =>
  `<path d="M${x - 6} ${GROUND}L${x} ${GROUND - 15}L${x + 6} ${GROUND}Z" fill="#F58220" stroke="none"/>` +
  stroke(`M${x - 3} ${GROUND - 7}H${x + 3}`, '#fff', 2.5)
/** A line on the floor. */
const mark = (x: number) => stroke(`M${x} ${GROUND - 5}V${GROUND + 7}`, INK, 3)

/** How far it is from one line to the other. */
function span(from: number, to: number, label: string): string {
  const middle = (from + to) / 2
  const [left, right] = [from + 3, to - 3]
  const arrows = `M${middle - 20} 158H${left}M${left + 4} 155L${left} 158L${left + 4} 161M${middle + 20} 158H${right}M${right - 4} 155L${right} 158L${right - 4} 161`
  return `${stroke(arrows, INK, 1.6)}<text x="${middle}" y="161.5" class="ft-span">${label}</text>`
}

/** A strip to measure with, and its marks. */
const ruler = (from: number, to: number, y: number, height: number) =>
  rect(from, y, to - from, height, YELLOW, 'rx="1"') +
  stroke(
    Array.from(
      { length: Math.floor((to - from) / 10) },
      (_, i) => `M${from + 10 * (i + 1)} ${y}v${i % 5 === 4 ? height : height / 2}`,
    ).join(''),
    '#8A5300',
    1,
  )

/** A stopwatch that runs: the time counts here. */
const clock = (x: number, y: number) =>
  `<circle cx="${x}" cy="${y}" r="13" fill="#fff" stroke="${INK}" stroke-width="3"/>` +
  stroke(`M${x} ${y - 13}v-5M${x - 4} ${y - 19}h8`, INK, 3) +
  `<path d="M${x} ${y}v-8" stroke="${RED}" stroke-width="2.5">${turn(x, y)}</path>`
const turn = (x: number, y: number) =>
  `<animateTransform attributeName="transform" type="rotate" dur="3s" repeatCount="indefinite" from="0 ${x} ${y}" to="360 ${x} ${y}"/>`

// Figures

const flat = (x: number, y = -4, foot = 90): Leg => ({ end: [x, y], foot, side: -1 })
const both = <T>(one: T): readonly [T, T] => [one, one]
const hand = (end: Point, side = 1) => ({ end, side })

/** A pose with both hands at a place seen from the shoulder. */
const reaching = (pose: Omit<Pose, 'arms'>, x: number, y: number, side = 1): Pose => {
  const [sx, sy] = shoulderOf(pose)
  return { ...pose, arms: both(hand([sx + x, sy + y], side)) }
}

type Child = 'boy' | 'girl'

/** Somebody who goes through key poses. */
const doing = (child: Child, where: Place, keys: readonly KeyPose[], motion: Omit<Motion, 'at'>): string =>
  moving({ ...motion, at: moment => place(person(poseAt(keys, moment), CLOTHES[child]), where) })

/** One-legged, hands on the hips, up on the toes for as long as it goes. */
function stork(child: Child): string {
  const stand = (up: number): Pose => ({
    hip: [up * 0.4, -45.9 - up],
    lean: 0,
    front: 8,
    arms: [hand([9 + up * 0.4, -54 - up], -1), hand([-9 + up * 0.4, -54 - up], 1)],
    legs: [{ end: [6 + up * 0.4, -29 - up], foot: 200, side: -1 }, flat(-4 + up * 0.4, -4 - up, 90 + 8 * up)],
  })
  const figure = doing(
    child,
    { x: 160, scale: 1.25 },
    [
      [0, stand(0)],
      [0.18, stand(6)],
      [0.82, stand(6)],
      [1, stand(0)],
    ],
    { seconds: 3, still: [0.5] },
  )
  return `${clock(262, 62)}<g>${swaying(155)}${figure}</g>`
}

const swaying = (x: number) =>
  wantsStillness()
    ? ''
    : `<animateTransform attributeName="transform" type="rotate" dur="1.6s" repeatCount="indefinite" calcMode="spline" keyTimes="0;.5;1" keySplines=".4 0 .6 1;.4 0 .6 1" values="-2 ${x} ${GROUND};2 ${x} ${GROUND};-2 ${x} ${GROUND}"/>`

function sitAndReach(child: Child): string {
  const sit = (lean: number, x: number): Pose => ({
    hip: [0, -7.5],
    lean,
    head: lean + 8,
    arms: both(hand([x, -30])),
    legs: both({ end: [41.5, -6], foot: 5, side: -1 }),
  })
  const toes = 141
  const box =
    rect(toes, 118, 90, 32, '#B9C6DA') + ruler(111, 241, 111, 8) + stroke(`M${toes} 107V124`, INK, 2.5)
  const reach = stroke(`M${toes + 1} 102V96H159V102`, RED, 2.5)
  const figure = doing(
    child,
    { x: 76, scale: 1.45 },
    [
      [0, sit(-12, 18)],
      [0.4, sit(50, 53)],
      [0.8, sit(50, 53)],
      [1, sit(-12, 18)],
    ],
    { seconds: 4, still: [0, 0.6] },
  )
  return box + figure + during(0.4, 0.8, 4, reach)
}

function broadJump(child: Child): string {
  const feet = (x: number, y = -4, foot = 90) => both(flat(x, y, foot))
  const start = reaching({ hip: [30, -45.9], lean: 3, legs: feet(30) }, 22, -8)
  const down = reaching({ hip: [240, -45.9], lean: 3, legs: feet(240) }, 4, 28)
  const keys: KeyPose[] = [
    [0, start],
    [0.2, reaching({ hip: [21, -27], lean: 50, head: 35, legs: feet(30) }, -22, 4)],
    [0.29, reaching({ hip: [52, -47], lean: 32, legs: feet(35, -11, 145) }, 20, -16)],
    [0.42, reaching({ hip: [130, -68], lean: 22, legs: feet(122, -36, 120) }, 22, -16)],
    [0.55, reaching({ hip: [208, -46], lean: 32, head: 20, legs: feet(238, -16, 60) }, 26, 2)],
    [0.61, reaching({ hip: [221, -25], lean: 48, head: 30, legs: feet(240) }, 27, 4)],
    [0.68, reaching({ hip: [226, -24], lean: 48, head: 30, legs: feet(240) }, 27, 4)],
    [0.85, down],
    [1, down],
  ]
  const strip = ruler(42, 300, GROUND + 1, 7) + stroke(`M42 ${GROUND - 8}V${GROUND + 10}`, INK, 3.5)
  const heel = 237
  const length = stroke(
    `M44 141H${heel - 2}M50 137L44 141L50 145M${heel - 8} 137L${heel - 2} 141L${heel - 8} 145`,
    RED,
    2.5,
  )
  return (
    strip +
    doing(child, { x: 0 }, keys, { seconds: 2.4, still: [0.2, 0.42, 0.64], rate: 25 }) +
    during(0.62, 1, 2.4, length)
  )
}

function pushUp(child: Child): string {
  const plank = (angle: number): Pose => {
    const a = (angle * Math.PI) / 180
    return {
      hip: [41.9 * Math.cos(a), -9 - 41.9 * Math.sin(a)],
      lean: 90 - angle,
      head: 78 - angle,
      arms: both(hand([61, -3])),
      legs: both({ end: [0, -9], foot: 160, side: -1 }),
    }
  }
  return doing(
    child,
    { x: 92, scale: 1.55 },
    [
      [0, plank(20)],
      [0.45, plank(8)],
      [0.55, plank(8)],
      [1, plank(20)],
    ],
    { seconds: 1.5, still: [0, 0.5], rate: 20 },
  )
}

function pullUp(child: Child): string {
  const bar = 46
  const scale = 0.85
  const grip = (bar - GROUND) / scale
  const hang = (up: number): Pose => ({
    hip: [0, grip + 60.7 - up],
    lean: 0,
    front: 8,
    arms: [hand([20, grip], 1), hand([-20, grip], -1)],
    legs: [flat(3, grip + 102.5 - up, 150), flat(-3, grip + 102.5 - up, 210)],
  })
  const posts = stroke(`M96 ${GROUND}V${bar}M224 ${GROUND}V${bar}`, '#8A97AE', 6)
  const figure = doing(
    child,
    { x: 160, scale },
    [
      [0, hang(0)],
      [0.42, hang(35)],
      [0.55, hang(35)],
      [1, hang(0)],
    ],
    { seconds: 2.2, still: [0, 0.5], rate: 20 },
  )
  const fist = (x: number) => `<circle cx="${x}" cy="${bar}" r="4.500" fill="#F2B48C" stroke="none"/>`
  return posts + figure + stroke(`M88 ${bar}H232`, INK, 5) + fist(143) + fist(177)
}

function sitUp(child: Child): string {
  const lift = (lean: number, nod: number): Pose => {
    const legs = both(flat(24))
    const [sx, sy] = shoulderOf({ hip: [0, -7.5], lean })
    const behindHead = (x: number, y: number) => both(hand([sx + x, sy + y]))
    const a = ((nod - 38) * Math.PI) / 180
    return { hip: [0, -7.5], lean, head: nod, legs, arms: behindHead(17 * Math.sin(a), -17 * Math.cos(a)) }
  }
  const helper: Pose = {
    hip: [0, -21],
    lean: 46,
    head: 15,
    arms: both(hand([39, -9])),
    legs: both({ end: [-19, -4], foot: 265, side: -1 }),
  }
  const friend = place(person(helper, HELPER), { x: 228, scale: 1.35, left: true })
  const figure = doing(
    child,
    { x: 130, scale: 1.45 },
    [
      [0, lift(-84, -78)],
      [0.45, lift(22, 50)],
      [0.55, lift(22, 50)],
      [1, lift(-84, -78)],
    ],
    { seconds: 1.2, still: [0, 0.5], rate: 25 },
  )
  return clock(278, 48) + moving({ seconds: 1, at: () => friend, still: [0], rate: 1 }) + figure
}

/** How far somebody is between two lines who speeds up and slows down during a share of the time. */
function glide(time: number, up: number, down = up): number {
  const top = 1 / (1 - up / 2 - down / 2)
  if (time < up) return (top * time ** 2) / (2 * up)
  if (time > 1 - down) return 1 - (top * (1 - time) ** 2) / (2 * down)
  return top * (time - up / 2)
}

/** There and back between two lines. `steps` a round; an odd number lets the legs change at the turn. */
function shuttle(
  child: Child,
  from: number,
  to: number,
  steps: number,
  turn: number,
  motion: Omit<Motion, 'at'>,
): string {
  const length = to - from
  const stride = (4 * length) / steps
  return moving({
    ...motion,
    at(moment) {
      const back = moment >= 0.5
      const time = (moment * 2) % 1
      const way = glide(time, turn)
      const lean =
        time < turn ? 22 - (12 * time) / turn : time > 1 - turn ? 10 - (20 * (time - 1 + turn)) / turn : 10
      const pose = running((back ? length : 0) + way * length, stride, lean)
      const x = back ? to - way * length : from + way * length
      return place(person(pose, CLOTHES[child]), { x, left: back })
    },
  })
}

const FIELD_LINES = (from: number, to: number, label: string) =>
  mark(from) + mark(to) + cone(from - 12) + cone(to + 12) + span(from, to, label)

const agilityRun = (child: Child) =>
  clock(285, 48) +
  FIELD_LINES(110, 210, '۵ متر') +
  shuttle(child, 106, 214, 5, 0.14, { seconds: 1.8, still: [0.88, 0.33], rate: 25 })

function sprint(child: Child): string {
  const [from, to] = [28, 280]
  const motion = { seconds: 2.8, still: [0, 0.9, 0.45], rate: 22 }
  const wait = reaching({ hip: [0, -45.9], lean: 4, legs: [flat(4), flat(-4)] }, 4, 28)
  const finish = stroke(`M${to} ${GROUND}V62`, INK, 3) + rect(to - 26, 62, 26, 16, RED)
  const runner = moving({
    ...motion,
    at(moment) {
      const time = moment / 0.8
      const way = glide(Math.min(time, 1), 0.2, 0.02)
      const pose = time < 1 ? running(way * 262, 65.5, 26 - 14 * Math.min(1, time * 2)) : wait
      return place(person(pose, CLOTHES[child]), { x: from - 12 + way * 274 })
    },
  })
  return clock(225, 36) + mark(from) + span(from, to, '۳۰ متر') + finish + runner
}

function enduranceRun(child: Child): string {
  const beat = (attribute: string, values: string) =>
    `<animate attributeName="${attribute}" dur="1s" repeatCount="indefinite" values="${values}"/>`
  const beep = `<circle cx="160" cy="34" r="9" fill="${RED}" stroke="none">${wantsStillness() ? '' : beat('r', '6;12') + beat('opacity', '1;.3')}</circle>`
  const waves = stroke('M139 24a16 16 0 0 0 0 20M181 24a16 16 0 0 1 0 20', RED, 2.5)
  return (
    beep +
    waves +
    FIELD_LINES(40, 280, '۲۰ متر') +
    shuttle(child, 40, 280, 12, 0.08, { seconds: 6, still: [0.85, 0.36], rate: 12 })
  )
}

const SCENES: Record<string, [caption: string, draw: (child: Child) => string]> = {
  FT01: ['آزمون لک‌لک', stork],
  FT02: ['خم‌شدن به جلو', sitAndReach],
  FT03: ['پرش طول جفت', broadJump],
  FT04: ['شنای سوئدی', pushUp],
  FT05: ['بارفیکس', pullUp],
  FT06: ['درازونشست ۳۰ ثانیه', sitUp],
  FT07: ['دوی رفت‌وبرگشت ۱۰×۵ متر', agilityRun],
  FT08: ['دوی سرعت ۳۰ متر', sprint],
  FT09: ['دوی رفت‌وبرگشت ۲۰ متر (آزمون بیپ)', enduranceRun],
}

/** The drawing of a test; another id gives the empty frame. */
export function testFigure(id: string, child: Child): Markup {
  const scene = Object.hasOwn(SCENES, id) ? SCENES[id]! : null
  const caption = escapeText(scene ? `${id} · ${scene[0]}` : id)
  return raw(
    `<svg class="ft-figure" viewBox="0 0 320 180" role="img" aria-label="${caption}" fill="none" stroke-linecap="round" stroke-linejoin="round">` +
      rect(0, 0, 320, 180, '#EFF6FC') +
      rect(0, GROUND, 320, 30, '#DCE9D6') +
      stroke(`M0 ${GROUND}H320`, '#9DB894', 2) +
      (scene ? scene[1](child) : '') +
      `<text x="160" y="175" class="ft-caption">${caption}</text></svg>`,
  )
}
