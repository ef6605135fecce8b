import { html, type Markup, raw } from '../../../lib/html.ts'
import { round } from '../../../lib/number.ts'
import type { SortCard } from '../../engine/card-sort.ts'

/** The pictures on the cards of the card sort: one to four equal shapes in one colour. */

const BC_COL: Record<SortCard['color'], string> = {
  red: '#E53935',
  green: '#2E9E4F',
  yellow: '#F2C200',
  blue: '#2F5FE0',
}

/** Centres and size of the shapes on a card of 60 × 80. */
const PLACES: Record<SortCard['number'], { r: number; at: (readonly [number, number])[] }> = {
  1: { r: 11, at: [[30, 40]] },
  2: {
    r: 11,
    at: [
      [30, 22],
      [30, 58],
    ],
  },
  3: {
    r: 9,
    at: [
      [30, 16],
      [30, 40],
      [30, 64],
    ],
  },
  4: {
    r: 9,
    at: [
      [17, 24],
      [43, 24],
      [17, 56],
      [43, 56],
    ],
  },
}

/** Corners of each shape around its centre, for a radius of 1. */
const star = Array.from({ length: 10 }, (_, i) => {
  const [angle, r] = [(i * Math.PI) / 5, i % 2 ? 0.45 : 1]
  return [r * Math.sin(angle), -r * Math.cos(angle)] as const
})
const arm = 0.35
const CORNERS = {
  triangle: [
    [0, -1],
    [1, 0.8],
    [-1, 0.8],
  ],
  cross: [
    [-arm, -1],
    [arm, -1],
    [arm, -arm],
    [1, -arm],
    [1, arm],
    [arm, arm],
    [arm, 1],
    [-arm, 1],
    [-arm, arm],
    [-1, arm],
    [-1, -arm],
    [-arm, -arm],
  ],
  star,
} as const

function shape(name: SortCard['shape'], x: number, y: number, r: number): Markup {
  if (name === 'circle') return html`<circle cx="${x}" cy="${y}" r="${r}"/>`
  const corners = CORNERS[name].map(([dx, dy]) => `${round(x + r * dx, 1)},${round(y + r * dy, 1)}`)
  return html`<polygon points="${corners.join(' ')}"/>`
}

export function bcCardSvg({ color, shape: name, number }: SortCard): Markup {
  const { r, at } = PLACES[number]
  return html`<svg viewBox="0 0 60 80" fill="${raw(BC_COL[color])}" aria-hidden="true" focusable="false">${at.map(([x, y]) => shape(name, x, y, r))}</svg>`
}
