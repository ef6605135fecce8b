import { type Point, type Pose, S, type Target } from '../../look/figures/skeleton.ts'

/** Share of a stride during which a foot is on the ground. */
const STANCE = 0.36
const PELVIS = 39.3

/** One foot: on the ground it moves back as fast as the body goes on, so it stands still; then it swings forward. */
function leg(phase: number, stride: number): { ankle: Target; foot: number } {
  const reach = (stride * STANCE) / 2
  if (phase < STANCE) {
    const share = phase / STANCE
    return { ankle: [reach - 2 * reach * share, -3 - 4.7 * share ** 4, 1], foot: 90 - 35 * share ** 4 }
  }
  const share = (phase - STANCE) / (1 - STANCE)
  const forward = share * share * (3 - 2 * share)
  const lift = Math.sin(Math.PI * share ** 0.8)
  return {
    ankle: [-reach + 2 * reach * forward + 3.7 * lift, -3 - 4.7 * (1 - share) - 16 * lift, 1],
    foot: 90 - 35 * (1 - share) - 45 * lift * (1 - share) + 12 * share * lift,
  }
}

const arm = (swing: number): Point => [8 + 48 * swing, 103 + 48 * swing]

/** Somebody who has run so far, with so much ground covered by two steps; both in units of the figure. */
export function running(distance: number, stride: number, lean = 10): Pose {
  const phase = (((distance / stride) % 1) + 1) % 1
  const swing = Math.cos(2 * Math.PI * phase)
  const [near, far] = [leg(phase, stride), leg((phase + 0.5) % 1, stride)]
  return S({
    p: [0, -PELVIS + 1.2 * Math.cos(4 * Math.PI * (phase - STANCE / 2))],
    t: 180 - lean,
    h: lean / 2,
    an: arm(-swing),
    af: arm(swing),
    ln: [0, 0, near.foot],
    lf: [0, 0, far.foot],
    ik: { ln: near.ankle, lf: far.ankle },
  })
}
