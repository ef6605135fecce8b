/*
 * Draws the tests that need no run-up as SVG text. Most write a few key poses, and `doing` blends
 * them, dresses the child, places it and hands the result to `moving`; the push-up computes its
 * pose at each moment instead. Props are placed in units of the picture, poses in units of the
 * figure, so the numbers of the two are tied by the scale of each scene. Pieces are joined from
 * back to front, since SVG paints later ones on top. Extras that are timed to a movement repeat
 * its seconds, because each animation runs by its own duration.
 */
import { INK, type Look, person, SKIN } from '../../look/figures/person.ts'
import { feetAt, HIPS_FRONT, handsAt, soles } from '../../look/figures/pose-parts.ts'
import { F, neckOf, type Point, type Pose, S, solve, type View } from '../../look/figures/skeleton.ts'
import { type Child, HELPER } from './clothes.ts'
import { type KeyPose, poseAt } from './key-poses.ts'
import {
  childIn,
  during,
  GROUND,
  type Motion,
  moving,
  type Place,
  place,
  SIZE,
  unlessStill,
} from './moving-picture.ts'
import { clock, RED, rect, ruler, stroke } from './props.ts'

/** The field tests without running. */

/** Somebody who goes through key poses, which are all written with the same values. */
const doing = (
  child: Child,
  where: Place,
  keys: readonly KeyPose[],
  motion: Omit<Motion, 'at'>,
  view: View = 'side',
  look?: Look,
): string =>
  moving({ ...motion, at: moment => place(childIn(child, poseAt(keys, moment), view, look), where) })

/** One-legged, hands on the hips, up on the toes for as long as it goes. */
export function stork(child: Child): string {
  // Pelvis and both ankles rise by `up` and shift together, so the legs keep their bend. At 4 only
  // the standing foot has turned, from -80 to -16.
  const stand = (up: number): Pose =>
    F({
      ...HIPS_FRONT,
      p: [0.4 * up, -41.5 - up],
      ln: [0, 0, -25],
      lf: [0, 0, -80 + 16 * up],
      ik: { ln: [1 + 0.4 * up, -25 - up, 1], lf: [-4 + 0.4 * up, -3 - up, -1] },
    })
  const figure = doing(
    child,
    { x: 160, scale: 1.25 * SIZE },
    [
      [0, stand(0)],
      [0.18, stand(4)],
      [0.82, stand(4)],
      [1, stand(0)],
    ],
    { seconds: 3, still: [0.5] },
    'front',
  )
  // The watch runs a little longer than the hold from 0.18 to 0.82. The sway turns about 155,
  // where the standing ankle is: 160 - 4 × 1.35 is about 154.6.
  return `${clock(262, 62, 3, 0.15, 0.85)}<g>${swaying(155)}${figure}</g>`
}

/**
 * Acts on the element it is put into, so it belongs directly inside the group that sways.
 */
const swaying = (x: number) =>
  unlessStill(
    `<animateTransform attributeName="transform" type="rotate" dur="1.6s" repeatCount="indefinite" calcMode="spline" keyTimes="0;.5;1" keySplines=".4 0 .6 1;.4 0 .6 1" values="-2 ${x} ${GROUND};2 ${x} ${GROUND};-2 ${x} ${GROUND}"/>`,
  )

export function sitAndReach(child: Child): string {
  // The hands keep one height, just above the ruler: 150 - 27.7 × 1.566 is about 106.6, and the
  // ruler begins at 111. At x 49 they are at about 153, some 12 past the toes.
  const sit = (t: number, x: number): Pose =>
    S({ p: [0, -7], t, h: -8, ln: [90.5, 90, 175], lf: [90.5, 90, 175], ik: handsAt([x, -27.7]) })
  const toes = 141
  const box =
    rect(toes, 118, 90, 32, '#B9C6DA') + ruler(111, 241, 111, 8) + stroke(`M${toes} 107V124`, INK, 2.5)
  const reach = stroke(`M${toes + 1} 102V96H159V102`, RED, 2.5)
  const figure = doing(
    child,
    { x: 76, scale: 1.45 * SIZE },
    [
      [0, sit(192, 17)],
      [0.4, sit(137.5, 49)],
      [0.8, sit(137.5, 49)],
      [1, sit(192, 17)],
    ],
    { seconds: 4, still: [0, 0.6] },
  )
  // The bracket shows exactly while the reach is held; change 0.4, 0.8 and 4 together with the key
  // poses above.
  return box + figure + during(0.4, 0.8, 4, reach)
}

/** One moment of the jump. The places of pelvis and feet are those of the picture; the hands are seen from the neck. */
function jumping(pelvis: Point, t: number, feet: Point, hands: Point, h = 0, foot = 90): Pose {
  // Only x is divided, as `place` multiplies it again: 240 becomes 222.2 and is drawn at 240. The
  // heights are already in units of the figure, from the ground up.
  const p: Point = [pelvis[0] / SIZE, pelvis[1]]
  const [x, y] = neckOf(p, t)
  return S({
    p,
    t,
    h,
    ...soles(foot),
    ik: { ...feetAt(feet[0] / SIZE, feet[1]), ...handsAt([x + hands[0], y + hands[1]]) },
  })
}

export function broadJump(child: Child): string {
  const down = jumping([240, -41.5], 177, [240, -3], [4, 26])
  // The feet keep x 30 up to 0.2 and 240 from 0.61 on, so they do not slide during the crouch or
  // the landing. The last two keys are the same pose, which gives a rest before the cycle starts
  // over at 30.
  const keys: KeyPose[] = [
    [0, jumping([30, -41.5], 177, [30, -3], [20, -7])],
    [0.1, jumping([27, -36], 160, [30, -3], [7, 27])],
    [0.2, jumping([21, -25], 130, [30, -3], [-20, 4], 15)],
    [0.29, jumping([52, -43.5], 148, [35, -10], [18, -15], 0, 35)],
    [0.42, jumping([130, -63], 158, [122, -33], [20, -15], 0, 60)],
    [0.55, jumping([208, -42.5], 148, [238, -15.5], [24, 2], 12, 120)],
    [0.61, jumping([221, -23.5], 132, [240, -3], [25, 4], 18)],
    [0.68, jumping([226, -22.5], 132, [240, -3], [25, 4], 18)],
    [0.85, down],
    [1, down],
  ]
  const strip = ruler(42, 300, GROUND + 1, 7) + stroke(`M42 ${GROUND - 8}V${GROUND + 10}`, INK, 3.5)
  // The jump is measured to the heels, a little behind the ankles at 240. The arrow runs from 44
  // to 235, two units clear of either end.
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
  // The pelvis moves on a circle of 38.9 about the ankles and the trunk tilts by the same angle,
  // so legs and trunk stay in one line while the hands remain at 60.
  const plank = (angle: number): Pose => {
    const a = (angle * Math.PI) / 180
    return S({
      p: [38.9 * Math.cos(a), -8 - 38.9 * Math.sin(a)],
      t: 90 + angle,
      h: 12,
      ...soles(20),
      ik: { ln: [0, -8, 1], lf: [0, -8, 1], ...handsAt([60, -2]) },
    })
  }
  // Between two key poses the knees would give way, which is the very fault that ends the test.
  // Down, the elbows are at a right angle; a push-up takes as long as in the rhythm of the test.
  const at = (moment: number) =>
    place(childIn(child, plank(14.6 + 3.9 * Math.cos(2 * Math.PI * moment))), { x: 92, scale: 1.55 * SIZE })
  // The angle goes from 18.5 at moment 0 to 10.7 at 0.5 and back, so the cycle closes without a
  // jump, and the still picture shows both ends.
  return moving({ seconds: 3, still: [0, 0.5], at })
}

export function pullUp(child: Child): string {
  const bar = 46
  const scale = 0.85 * SIZE
  // The height of the bar in units of the figure: -104 / 0.918 is about -113.3. Hands held there
  // stay on the bar at 46 while `up` lifts only the pelvis.
  const grip = (bar - GROUND) / scale
  const hang = (up: number): Pose =>
    F({
      p: [0, grip + 56.3 - up],
      ln: [3, 1, 20],
      lf: [-3, -1, -20],
      ik: { an: [20, grip, -1], af: [-20, grip, 1] },
    })
  const posts = stroke(`M96 ${GROUND}V${bar}M224 ${GROUND}V${bar}`, '#8A97AE', 6)
  const figure = doing(
    child,
    { x: 160, scale },
    [
      [0, hang(0)],
      [0.42, hang(33)],
      [0.55, hang(33)],
      [1, hang(0)],
    ],
    { seconds: 2.2, still: [0, 0.5], rate: 20 },
    'front',
  )
  const fist = (x: number) => `<circle cx="${x}" cy="${bar}" r="4.500" fill="${SKIN[0]}" stroke="none"/>`
  // The bar covers the hands and the fists cover the bar, so they seem to close round it. They sit
  // at 160 ± 20 × 0.918, rounded to 142 and 178.
  return posts + figure + stroke(`M88 ${bar}H232`, INK, 5) + fist(142) + fist(178)
}

export function sitUp(child: Child): string {
  /** Hands behind the head; up, the back is round and the elbows are at the knees. */
  const down = S({
    p: [0, -7],
    t: 268,
    h: -2,
    bend: 0,
    trunk: 1,
    an: [218, 352],
    af: [218, 352],
    sc: { an: [1, 1], af: [1, 1] },
    ik: feetAt(26),
  })
  // Needs the same fields as `down`: blending goes by the fields of the first key and wants a
  // number for each of them in the others.
  const up = S({
    p: [0, -7],
    t: 150,
    h: -32,
    bend: 5,
    trunk: 0.88,
    an: [24, 165],
    af: [24, 165],
    sc: { an: [0.75, 1], af: [0.75, 1] },
    ik: feetAt(26),
  })
  const helper = S({
    p: [0, -22],
    t: 122,
    h: 44,
    ...soles(-90),
    // Somebody older, with longer arms.
    sc: { an: [1.12, 1.12], af: [1.12, 1.12] },
    ik: { ...handsAt([37, -8]), ...feetAt(-18) },
  })
  // Mirrored, the hands come to 239 - 37 × 1.458, about 185, over the child's feet, which are set
  // at about 171.
  const friend = place(person(solve(helper, 'side'), 'side', HELPER), {
    x: 239,
    scale: 1.35 * SIZE,
    left: true,
  })
  const figure = doing(
    child,
    { x: 130, scale: 1.45 * SIZE },
    [
      [0, down],
      [0.45, up],
      [0.55, up],
      [1, down],
    ],
    { seconds: 1.2, still: [0, 0.5], rate: 25 },
    'side',
    { armBehind: true },
  )
  // A picture that never changes comes out of `moving` as plain lines, and a rate of 1 keeps it to
  // two frames. The hand of the watch takes 6 seconds, five sit-ups of 1.2.
  return clock(278, 48, 6) + moving({ seconds: 1, at: () => friend, still: [0], rate: 1 }) + figure
}
