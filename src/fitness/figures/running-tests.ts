/*
 * Draws the running tests as SVG text: lines, a label, a clock or a beep, and a runner. Each
 * runner turns the moment of the cycle into a way with `glide`, asks `running` for the pose after
 * that way, and is placed at the matching x, which keeps standing feet in place. Ways are in units
 * of the picture and are divided by SIZE for the figure.
 */
import { INK } from '../../look/figures/person.ts'
import { feetAt, handsAt } from '../../look/figures/pose-parts.ts'
import { neckOf, S } from '../../look/figures/skeleton.ts'
import type { Child } from './clothes.ts'
import { childIn, GROUND, type Motion, moving, place, SIZE, unlessStill } from './moving-picture.ts'
import { clock, field, mark, RED, rect, span, stroke } from './props.ts'
import { running } from './runner.ts'

/** The field tests with running. */

/** How far somebody is between two lines who speeds up and slows down during a share of the time. */
function glide(time: number, up: number, down = up): number {
  // The way is the area under a speed that rises, holds and falls, and has to come to 1. With 0.14
  // at both ends the top speed is 1 / 0.86, about 1.16, and the first 0.14 of the time covers
  // about 0.08 of the way.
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
  // A round is two lengths and a stride is two steps, so 120 units with 5 steps give a stride of
  // 96.
  const stride = (4 * length) / steps
  return moving({
    ...motion,
    at(moment) {
      const back = moment >= 0.5
      const time = (moment * 2) % 1
      const way = glide(time, turn)
      const lean =
        time < turn ? 22 - (12 * time) / turn : time > 1 - turn ? 10 - (20 * (time - 1 + turn)) / turn : 10
      // The way back adds the first length, so the steps run on through the turn instead of
      // starting afresh.
      const pose = running(((back ? length : 0) + way * length) / SIZE, stride / SIZE, lean)
      const x = back ? to - way * length : from + way * length
      return place(childIn(child, pose), { x, left: back })
    },
  })
}

/**
 * The hand goes round once in 9 seconds, as long as five rounds of 1.8.
 */
export const agilityRun = (child: Child) =>
  clock(285, 48, 9) +
  field(110, 210, '۵ متر') +
  // Far enough that both feet pass the line.
  shuttle(child, 100, 220, 5, 0.14, { seconds: 1.8, still: [0.88, 0.33], rate: 25 })

export function sprint(child: Child): string {
  const [from, to] = [36, 280]
  const [seconds, go, arrive] = [2.8, 0.08, 0.8]
  const length = to - from + 27
  const [x, y] = neckOf([-4, -39], 152)
  const ready = S({
    p: [-4, -39],
    t: 152,
    h: 20,
    lf: [0, 0, 55],
    ik: { ln: [7, -3, 1], lf: [-16, -8, 1], ...handsAt([x + 8, y + 24]) },
  })
  const rest = S({ p: [0, -41.5], t: 176, ik: feetAt(1) })
  const runner = moving({
    seconds,
    still: [0, 0.9, 0.45],
    rate: 22,
    at(moment) {
      // Exactly 0 until the start and exactly 1 from the arrival on; the comparisons below rely on
      // that.
      const time = Math.min(1, Math.max(0, (moment - go) / (arrive - go)))
      const way = length * glide(time, 0.25, 0.02)
      const pose =
        time === 0
          ? ready
          : time === 1
            ? rest
            : running(way / SIZE, length / 4 / SIZE, 28 - 16 * Math.min(1, 2 * time))
      return place(childIn(child, pose), { x: from - 15 + way })
    },
  })
  const finish = stroke(`M${to} ${GROUND}V62`, INK, 3) + rect(to - 26, 62, 26, 16, RED)
  // The watch stops at 0.74, with the pelvis at about 269, just short of the line at 280.
  return clock(225, 36, seconds, go, 0.74) + mark(from) + span(from, to, '۳۰ متر') + finish + runner
}

export function enduranceRun(child: Child): string {
  const beat = (attribute: string, values: string) =>
    unlessStill(
      `<animate attributeName="${attribute}" dur="1s" repeatCount="indefinite" values="${values}"/>`,
    )
  const beep = `<circle cx="160" cy="34" r="9" fill="${RED}" stroke="none">${beat('r', '6;12')}${beat('opacity', '1;.3')}</circle>`
  const waves = stroke('M139 24a16 16 0 0 0 0 20M181 24a16 16 0 0 1 0 20', RED, 2.5)
  return (
    beep +
    waves +
    field(40, 280, '۲۰ متر') +
    shuttle(child, 40, 280, 12, 0.08, { seconds: 6, still: [0.85, 0.36], rate: 12 })
  )
}
