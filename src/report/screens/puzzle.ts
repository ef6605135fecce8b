import { install } from '../../frame/ops.ts'
import type { SectionKey } from '../../frame/sections.ts'
import { html, type Markup, raw } from '../../lib/html.ts'
import { persianDigits } from '../../lib/number.ts'
import { RP_COLORS, RP_N, RP_ORDER } from '../section-names.ts'

/** The five sections as five pieces of one puzzle; the pieces of finished sections are in colour. */

/** 1: the side has a tab, -1: the slot for one, 0: it is flat. */
type Edge = -1 | 0 | 1
type Edges = readonly [top: Edge, right: Edge, bottom: Edge, left: Edge]

const SIDE = 50
const MARGIN = 14
const WIDTH = 3 * SIDE + 2 * MARGIN
const HEIGHT = 2 * SIDE + 2 * MARGIN

/** Top left corner in sides from the margin, and the edges. The bottom row stands centred under the top row. */
const PIECES: Record<SectionKey, { at: readonly [x: number, y: number]; edges: Edges }> = {
  interest: { at: [2, 0], edges: [0, 0, 0, -1] },
  body: { at: [1, 0], edges: [0, 1, 0, -1] },
  cog: { at: [0, 0], edges: [0, 1, 0, 0] },
  psy: { at: [1.5, 1], edges: [0, 0, 0, -1] },
  fit: { at: [0.5, 1], edges: [0, 1, 0, 0] },
}

/** Outline of a tab: along the side and outwards, in sides. */
// biome-ignore format: table
const TAB = [
  [0, 0], [0.34, 0], [0.4, 0], [0.42, 0.06], [0.38, 0.12], [0.32, 0.22], [0.4, 0.3], [0.5, 0.3],
  [0.6, 0.3], [0.68, 0.22], [0.62, 0.12], [0.58, 0.06], [0.6, 0], [0.66, 0], [1, 0],
] as const

/** The outline of one piece as path data, clockwise from its top left corner. */
function rpPiecePath(x: number, y: number, side: number, edges: Edges): string {
  const corners = [
    [x, y, 1, 0],
    [x + side, y, 0, 1],
    [x + side, y + side, -1, 0],
    [x, y + side, 0, -1],
  ] as const
  const sides = corners.map(([x0, y0, dx, dy], i) => {
    const end = `L${(x0 + dx * side).toFixed(1)} ${(y0 + dy * side).toFixed(1)}`
    const edge = edges[i]!
    if (!edge) return end
    const point = (n: number) => {
      const [along, out] = TAB[n]!
      const px = x0 + side * (along * dx + edge * out * dy)
      const py = y0 + side * (along * dy - edge * out * dx)
      return `${px.toFixed(1)} ${py.toFixed(1)}`
    }
    const curves = [2, 5, 8, 11].map(n => `C${point(n)} ${point(n + 1)} ${point(n + 2)}`)
    return `L${point(1)}${curves.join('')}${end}`
  })
  return `M${x.toFixed(1)} ${y.toFixed(1)}${sides.join('')}Z`
}

const lines = (d: string, width = 2.6) =>
  `<path d="${d}" fill="none" stroke="#fff" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`

/** White figures of about 20 units around the middle of a piece. */
const RP_GLYPH: Record<SectionKey, string> = {
  interest: '<path fill="#fff" d="M0 9C-11 1-10-8-4.5-8-2-8-.6-6.5 0-5 .6-6.5 2-8 4.5-8 10-8 11 1 0 9z"/>',
  body: `<circle cy="-7.5" r="3" fill="#fff"/>${lines('M0-3.5V3M-7-1.5H7M0 3-4.5 10M0 3 4.5 10')}`,
  cog: '<path fill="#fff" d="M2.5-11-7 2H-1L-2.5 11 7-2H1z"/>',
  psy: '<g fill="none" stroke="#fff" stroke-width="2.2"><circle r="9.5"/><circle r="5.2"/></g><circle r="1.8" fill="#fff"/>',
  fit: lines('M-5.5 0H5.5M-6-6V6M6-6V6M-9.8-3V3M9.8-3V3'),
}

export interface PuzzleOptions {
  /** Tells several puzzles on one page apart. */
  id?: string
  dark?: boolean
  small?: boolean
}

export function rpPuzzleSVG(
  on: Partial<Record<SectionKey, boolean>>,
  { id = 'a', dark = false, small = false }: PuzzleOptions = {},
): Markup {
  const count = RP_ORDER.filter(section => on[section]).length
  const [seam, empty, plus] = dark
    ? [
        'stroke="#0B1530" stroke-opacity="0.9"',
        'fill="#fff" fill-opacity="0.08"',
        'stroke="#fff" stroke-opacity="0.45"',
      ]
    : ['stroke="#fff"', 'fill="#EEF2F9"', 'stroke="#B5C0D6"']
  const pieces = RP_ORDER.map(section => {
    const { at, edges } = PIECES[section]
    const [x, y] = [MARGIN + at[0] * SIDE, MARGIN + at[1] * SIDE]
    const colour = RP_COLORS[section]
    const gradient = `rpg-${section}-${id}`
    // The slot takes room from the left half of a piece.
    const middle = `translate(${x + SIDE / 2 + (edges[3] ? 4 : 0)} ${y + SIDE / 2})`
    const outline = (fill: string) =>
      `<path d="${rpPiecePath(x, y, SIDE, edges)}" ${fill} ${seam} stroke-width="2.2"/>`
    return on[section]
      ? `<g><linearGradient id="${gradient}" x1="0" y1="0" x2="1" y2="1"><stop stop-color="${colour}" stop-opacity="0.82"/><stop offset="1" stop-color="${colour}"/></linearGradient>${outline(`fill="url(#${gradient})"`)}<g transform="${middle}${small ? ' scale(1.25)' : ''}">${RP_GLYPH[section]}</g></g>`
      : `<g>${outline(empty!)}<path transform="${middle}" d="M-6 0H6M0-6V6" ${plus} stroke-width="2.6" stroke-linecap="round"/></g>`
  })
  const label = `اجزای استعداد: ${persianDigits(count)} از ${persianDigits(RP_N)} بخش`
  return html`<svg class="rp-puzzle" viewBox="0 0 ${WIDTH} ${HEIGHT}" role="img" aria-label="${label}">${raw(pieces.join(''))}</svg>`
}

declare module '../../frame/ops.ts' {
  interface Ops {
    rpPuzzleSVG: typeof rpPuzzleSVG
    rpPiecePath: typeof rpPiecePath
  }
}

install({ rpPuzzleSVG, rpPiecePath })
