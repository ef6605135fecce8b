import { type Child, CLOTHES, HELPER } from './clothes.ts'
import { type KeyPose, poseAt } from './key-poses.ts'
import { during, GROUND, type Motion, moving, type Place, place, unlessStill } from './moving-picture.ts'
import { clock, INK, RED, rect, ruler, stroke } from './props.ts'
import { both, flat, hand, type Pose, person, reaching, shoulderOf } from './skeleton.ts'

/** The field tests without running. */

/** Somebody who goes through key poses. */
const doing = (child: Child, where: Place, keys: readonly KeyPose[], motion: Omit<Motion, 'at'>): string =>
  moving({ ...motion, at: moment => place(person(poseAt(keys, moment), CLOTHES[child]), where) })

/** One-legged, hands on the hips, up on the toes for as long as it goes. */
export function stork(child: Child): string {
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
  return `${clock(262, 62, 3, 0.15, 0.85)}<g>${swaying(155)}${figure}</g>`
}

const swaying = (x: number) =>
  unlessStill(
    `<animateTransform attributeName="transform" type="rotate" dur="1.6s" repeatCount="indefinite" calcMode="spline" keyTimes="0;.5;1" keySplines=".4 0 .6 1;.4 0 .6 1" values="-2 ${x} ${GROUND};2 ${x} ${GROUND};-2 ${x} ${GROUND}"/>`,
  )

export function sitAndReach(child: Child): string {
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

export function broadJump(child: Child): string {
  const feet = (x: number, y = -4, foot = 90) => both(flat(x, y, foot))
  const start = reaching({ hip: [30, -45.9], lean: 3, legs: feet(30) }, 22, -8)
  const down = reaching({ hip: [240, -45.9], lean: 3, legs: feet(240) }, 4, 28)
  const keys: KeyPose[] = [
    [0, start],
    [0.1, reaching({ hip: [27, -39], lean: 20, legs: feet(30) }, 8, 31)],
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

export function pushUp(child: Child): string {
  const plank = (angle: number): Pose => {
    const a = (angle * Math.PI) / 180
    return {
      hip: [42 * Math.cos(a), -9 - 42 * Math.sin(a)],
      lean: 90 - angle,
      head: 78 - angle,
      arms: both(hand([61, -3])),
      legs: both({ end: [0, -9], foot: 160, side: -1 }),
    }
  }
  // Between two key poses the knees would give way, which is the very fault that ends the test.
  const at = (moment: number) =>
    place(person(plank(14 + 6 * Math.cos(2 * Math.PI * moment)), CLOTHES[child]), { x: 92, scale: 1.55 })
  return moving({ seconds: 1.5, still: [0, 0.5], rate: 20, at })
}

export function pullUp(child: Child): string {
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

export function sitUp(child: Child): string {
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
  return clock(278, 48, 6) + moving({ seconds: 1, at: () => friend, still: [0], rate: 1 }) + figure
}
