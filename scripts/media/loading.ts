import { BOY, child, GIRL, type Look, type Pose } from './child.ts'
import { football, put } from './props.ts'

/** The loading clip, 480 × 480: the two children head a ball to each other. `time` runs from 0 to 1 and starts over. */

const FLOOR = 404
const SIZE = 0.95

/** 1 at the moment of the header, 0 a fifth of the round before and after. */
function bump(time: number, moment: number): number {
  const away = Math.abs(((time - moment + 1.5) % 1) - 0.5) / 0.2
  return away >= 1 ? 0 : (1 + Math.cos(Math.PI * away)) / 2
}

function player(look: Look, x: number, jump: number, side: 1 | -1): string {
  const arms = 14 * jump
  const pose: Pose = {
    nod: side * (5 - 9 * jump),
    arms: [
      { elbow: [52, 170 - arms], hand: [42, 196 - 3.4 * arms] },
      { elbow: [168, 170 - arms], hand: [178, 196 - 3.4 * arms] },
    ],
    legs: [
      { knee: [88 - 6 * jump, 215], foot: [91, 238], toes: -1, tilt: -16 * jump },
      { knee: [132 + 6 * jump, 215], foot: [129, 238], tilt: 16 * jump },
    ],
    face: 'laugh',
  }
  const lift = 26 * jump
  return (
    `<ellipse cx="${x}" cy="${FLOOR + 2}" rx="${56 - 14 * jump}" ry="6" fill="#1F2A44" opacity="${0.12 - 0.04 * jump}"/>` +
    `<g transform="translate(${x - 110 * SIZE} ${FLOOR - 251 * SIZE - lift}) scale(${SIZE})">${child(look, pose)}</g>`
  )
}

export function loadingFrame(time: number): string {
  const left = 130
  const right = 350
  // The ball is highest at 0 and 0.5; the boy heads it at 0.75, the girl at 0.25.
  const half = (time + 0.25) % 1
  const way = half < 0.5 ? half * 2 : 2 - half * 2
  const x = left + 22 + (right - left - 44) * way
  const y = 124 - 88 * 4 * way * (1 - way)
  return (
    `<rect width="480" height="480" fill="#fff"/><path d="M36 404V240A204 204 0 0 1 444 240V404Z" fill="#E9F6F4"/>` +
    `<path d="M22 405H458" stroke="#0F7672" stroke-width="6" stroke-linecap="round" opacity=".25"/>` +
    player(BOY, left, bump(time, 0.75), 1) +
    player(GIRL, right, bump(time, 0.25), -1) +
    put(football, x, y, 0.95, time * 720)
  )
}
