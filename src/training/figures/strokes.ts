import { along, type Point } from './skeleton.ts'

/**
 * Figures and what they hold are made of thick lines with round ends; a dot is a line without length. Of one picture
 * to the next only the courses of the lines change, which a phone draws fastest.
 */
export interface Stroke {
  /** Its course, as path data. */
  d: string
  colour: string
  width: number
}

/** One decimal, to keep the markup short. */
export const number = (n: number): string => String(Math.round(10 * n) / 10)
const at = ([x, y]: Point) => `${number(x)} ${number(y)}`

export const line = (colour: string, width: number, ...[first, ...rest]: readonly Point[]): Stroke => ({
  d: `M${at(first!)}L${rest.map(at).join('L')}`,
  colour,
  width,
})
export const dot = (colour: string, radius: number, point: Point): Stroke =>
  line(colour, 2 * radius, point, point)
export const curve = (colour: string, width: number, from: Point, by: Point, to: Point): Stroke => ({
  d: `M${at(from)}Q${at(by)} ${at(to)}`,
  colour,
  width,
})

export const markup = ({ d, colour, width }: Stroke, more = ''): string =>
  `<path d="${d}" stroke="${colour}" stroke-width="${number(width)}"${more}/>`
export const markupOf = (strokes: readonly Stroke[]): string => strokes.map(each => markup(each)).join('')

/** Things that stand around have corners. */
export const block = (
  x: number,
  y: number,
  width: number,
  height: number,
  colour: string,
  round = 1,
): string =>
  `<rect x="${number(x)}" y="${number(y)}" width="${number(width)}" height="${number(height)}" rx="${round}" fill="${colour}"/>`

/** A pad that runs from a point along an angle, with its thickness on the side of `side` (90 or −90). */
export function pad(
  from: Point,
  angle: number,
  length: number,
  thick: number,
  side: number,
  colour: string,
): Stroke {
  const middle = along(from, angle + side, thick / 2)
  return line(colour, thick, along(middle, angle, thick / 2), along(middle, angle, length - thick / 2))
}
