import { INK } from '../../look/figures/person.ts'
import { GROUND, unlessStill } from './moving-picture.ts'

/** What lies and stands around in the drawings. */

const YELLOW = '#FFC93C'
export const RED = '#E4372E'

export const rect = (x: number, y: number, width: number, height: number, fill: string, more = '') =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" fill="${fill}" ${more}/>`
export const stroke = (d: string, colour: string, width: number) =>
  `<path d="${d}" stroke="${colour}" stroke-width="${width}"/>`

const cone = (x: number) =>
  `<path d="M${x - 6} ${GROUND}L${x} ${GROUND - 15}L${x + 6} ${GROUND}Z" fill="#F58220" stroke="none"/>` +
  stroke(`M${x - 3} ${GROUND - 7}H${x + 3}`, '#fff', 2.5)
/** A line on the floor. */
export const mark = (x: number) => stroke(`M${x} ${GROUND - 5}V${GROUND + 7}`, INK, 3)

/** How far it is from one line to the other. */
export function span(from: number, to: number, label: string): string {
  const middle = (from + to) / 2
  const [left, right] = [from + 3, to - 3]
  const arrows = `M${middle - 20} 158H${left}M${left + 4} 155L${left} 158L${left + 4} 161M${middle + 20} 158H${right}M${right - 4} 155L${right} 158L${right - 4} 161`
  return `${stroke(arrows, INK, 1.6)}<text x="${middle}" y="161.5" class="ft-span">${label}</text>`
}

/** A strip to measure with, and its marks. */
export const ruler = (from: number, to: number, y: number, height: number) =>
  rect(from, y, to - from, height, YELLOW, 'rx="1"') +
  stroke(
    Array.from(
      { length: Math.floor((to - from) / 10) },
      (_, i) => `M${from + 10 * (i + 1)} ${y}v${i % 5 === 4 ? height : height / 2}`,
    ).join(''),
    '#8A5300',
    1,
  )

/** A stopwatch, and during which part of a cycle it runs. */
export function clock(x: number, y: number, seconds: number, from = 0, to = 1): string {
  const turn = `<animateTransform attributeName="transform" type="rotate" dur="${seconds}s" repeatCount="indefinite" keyTimes="0;${from};${to};1" values="0 ${x} ${y};0 ${x} ${y};360 ${x} ${y};360 ${x} ${y}"/>`
  return (
    `<circle cx="${x}" cy="${y}" r="13" fill="#fff" stroke="${INK}" stroke-width="3"/>` +
    stroke(`M${x} ${y - 13}v-5M${x - 4} ${y - 19}h8`, INK, 3) +
    `<path d="M${x} ${y}v-8" stroke="${RED}" stroke-width="2.5">${unlessStill(turn)}</path>`
  )
}

/** Two lines between which somebody runs to and fro. */
export const field = (from: number, to: number, label: string): string =>
  mark(from) + mark(to) + cone(from - 20) + cone(to + 20) + span(from, to, label)
