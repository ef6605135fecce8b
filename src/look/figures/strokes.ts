import { along, type Point } from './skeleton.ts'

/**
 * Figures and what they hold are made of thick lines with round ends; a dot is a line without length. Of one picture
 * to the next only the courses of the lines change, which a phone draws fastest.
 */
export interface Stroke {
  /** Without one nothing is seen. */
  points: readonly Point[]
  /** Bends from the first to the last of three points towards the one between them. */
  curved?: boolean
  colour: string
  width: number
}

/** One decimal, to keep the markup short. */
export const svgNumber = (n: number): string => String(Math.round(10 * n) / 10)
const at = ([x, y]: Point) => `${svgNumber(x)} ${svgNumber(y)}`

/** The course of a line, as path data. */
export function course({ points, curved }: Stroke): string {
  if (!points.length) return 'M0 0'
  if (curved) return `M${at(points[0]!)}Q${at(points[1]!)} ${at(points[2]!)}`
  let d = `M${at(points[0]!)}`
  for (let i = 1; i < points.length; i++) d += `L${at(points[i]!)}`
  return d
}

export const line = (colour: string, width: number, ...points: readonly Point[]): Stroke => ({
  points,
  colour,
  width,
})
export const dot = (colour: string, radius: number, point: Point): Stroke =>
  line(colour, 2 * radius, point, point)
export const curve = (colour: string, width: number, from: Point, by: Point, to: Point): Stroke => ({
  points: [from, by, to],
  curved: true,
  colour,
  width,
})

export const markup = (stroke: Stroke, more = ''): string =>
  `<path d="${course(stroke)}" stroke="${stroke.colour}" stroke-width="${svgNumber(stroke.width)}"${more}/>`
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
  `<rect x="${svgNumber(x)}" y="${svgNumber(y)}" width="${svgNumber(width)}" height="${svgNumber(height)}" rx="${round}" fill="${colour}"/>`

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
