import { type Leg, type Limb, type Pose, shoulderOf, towards } from './skeleton.ts'

/** Share of a stride during which a foot is on the ground. */
const STANCE = 0.36
const HIP = 42.5

/** One foot: on the ground it moves back as fast as the body goes on, so it stands still; then it swings forward. */
function leg(phase: number, stride: number): Leg {
  const reach = (stride * STANCE) / 2
  if (phase < STANCE) {
    const share = phase / STANCE
    return { end: [reach - 2 * reach * share, -4 - 5 * share ** 4], foot: 90 + 35 * share ** 4, side: -1 }
  }
  const share = (phase - STANCE) / (1 - STANCE)
  const forward = share * share * (3 - 2 * share)
  const lift = Math.sin(Math.PI * share ** 0.8)
  return {
    end: [-reach + 2 * reach * forward + 4 * lift, -4 - 5 * (1 - share) - 17 * lift],
    foot: 90 + 35 * (1 - share) + 45 * lift * (1 - share) - 12 * share * lift,
    side: -1,
  }
}

function arm(shoulder: Pose['hip'], swing: number): Limb {
  const upper = 180 - 8 - 48 * swing
  return { end: towards(towards(shoulder, upper, 17), upper - 95, 16), side: 1 }
}

/** Somebody who has run so far, with so much ground covered by two steps. */
export function running(distance: number, stride: number, lean = 10): Pose {
  const phase = (((distance / stride) % 1) + 1) % 1
  const hip = [0, -HIP + 1.3 * Math.cos(4 * Math.PI * (phase - STANCE / 2))] as const
  const shoulder = shoulderOf({ hip, lean })
  const swing = Math.cos(2 * Math.PI * phase)
  return {
    hip,
    lean,
    head: lean / 2,
    arms: [arm(shoulder, -swing), arm(shoulder, swing)],
    legs: [leg(phase, stride), leg((phase + 0.5) % 1, stride)],
  }
}
