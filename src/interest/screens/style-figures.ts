import './style-figures.css'
import { type Markup, raw } from '../../lib/html.ts'

/** Small stick figures for the eight sides of the style pairs. The style sheet colours them by their classes. */

const circle = (x: number, y: number, r: number, cls: string) =>
  `<circle class="${cls}" cx="${x}" cy="${y}" r="${r}"/>`
const line = (d: string, cls: string) => `<path class="${cls}" d="${d}"/>`

/** Somebody whose feet stand at x, y; the shoulders are 54 above. */
const person = (x: number, y = 104) =>
  circle(x, y - 70, 8, 'sf-head') + line(`M${x} ${y - 60}v30M${x - 9} ${y}l9 -30l9 30`, 'sf-body')
const arms = (d: string) => line(d, 'sf-arms')

// biome-ignore format: table
const FIGURES: Record<string, string> = {
  groupLove: person(21) + person(50) + person(79) + arms('M8 40L21 50L35 64L50 50L65 64L79 50L92 40'),
  individualLove: person(50) + arms('M32 34L50 50L68 34'),
  indoorLove: line('M10 106V44L50 10L90 44V106Z', 'sf-place') + person(50) + arms('M38 68L50 50L62 68'),
  outdoorLove: circle(84, 20, 10, 'sf-bright') + line('M18 104V60', 'sf-line') + circle(18, 54, 15, 'sf-leaves') + person(58) + arms('M46 68L58 50L74 40'),
  contactLove: circle(40, 36, 8, 'sf-head') + circle(60, 36, 8, 'sf-head') + line('M35 46L24 72M10 104L24 72L38 104M65 46L76 72M90 104L76 72L62 104', 'sf-body') + arms('M33 52L64 56M67 52L38 62'),
  noncontactLove: line('M50 56V106', 'sf-line') + circle(50, 26, 7, 'sf-bright') + person(20) + person(80) + arms('M10 66L20 50L36 38M90 66L80 50L64 54'),
  competitiveLove: line('M6 108V94H34V80H66V98H94V108Z', 'sf-place') + person(50, 78) + arms('M32 10L50 24L68 10'),
  noncompetitiveLove: line('M46 40Q62 50 76 30', 'sf-line') + line('M84 8L96 22L76 32L70 18Z', 'sf-bright') + person(30) + arms('M20 66L30 50L46 40'),
}

/** The figure of a side by its answer key. */
export const styleFigure = (key: string): Markup =>
  raw(
    `<svg class="style-figure" viewBox="0 0 100 106" preserveAspectRatio="xMidYMax" aria-hidden="true">${FIGURES[key]}</svg>`,
  )
