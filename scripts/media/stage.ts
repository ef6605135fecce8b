import { child, type Look, type Pose } from './child.ts'
import * as prop from './props.ts'

/** What all pictures share: the colours of the sections, the ground, and how a child is put on it. */

const { put } = prop

export const HUES = {
  interest: '#FF6B5B',
  body: '#2F7BF5',
  cog: '#8B5CF6',
  psy: '#12B39A',
  fit: '#F59E0B',
  home: '#38B2D8',
}
export type Hue = keyof typeof HUES

/** A colour thinned with white; 0 gives white. */
export function tint(colour: string, strength: number): string {
  const part = (i: number) => {
    const full = Number.parseInt(colour.slice(i, i + 2), 16)
    return Math.round(255 + (full - 255) * strength)
      .toString(16)
      .padStart(2, '0')
  }
  return `#${part(1)}${part(3)}${part(5)}`
}

/** 480 × 360, with a light disc behind the child and a floor under it. */
export const ground = (hue: Hue, disc = 150) =>
  `<rect width="480" height="360" fill="${tint(HUES[hue], 0.2)}"/>` +
  `<circle cx="240" cy="176" r="${disc}" fill="#fff" opacity=".6"/>` +
  `<path d="M0 304Q240 288 480 304V360H0Z" fill="${tint(HUES[hue], 0.42)}"/>`

export const shadow = (x: number, width: number, y = 320) =>
  `<ellipse cx="${x}" cy="${y}" rx="${width}" ry="7" fill="#1F2A44" opacity=".12"/>`

/** The child with its soles on the floor; `x` is its middle. */
export const stand = (look: Look, pose: Pose, x = 240, size = 1.12, y = 318) =>
  `<g transform="translate(${x - 110 * size} ${y - 251 * size}) scale(${size})">${child(look, pose)}</g>`

export const sparks = (points: readonly (readonly [number, number, number])[], colour = prop.YELLOW) =>
  points.map(([x, y, size]) => put(prop.star(colour), x, y, size, x % 30)).join('')

export type Scene = (look: Look) => string
