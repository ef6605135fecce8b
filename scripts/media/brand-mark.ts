import { stroke } from './child.ts'

/** The mark: a Z that runs, with the dot of its Persian sister "ز" for a head. 96 × 96. */
const mark = (body: string, dot: string) =>
  `<path d="M14 43C25 31 38 33 48 36C58 39 67 39 75 37L35 80C50 71 70 72 86 84" ${stroke(body, 16)}/><circle cx="78" cy="12" r="12" fill="${dot}"/>`

const TEAL = '#0F7672'
export const markOnLight = mark(TEAL, '#FF6B5B')
export const markOnDark = mark('#fff', '#FFC93C')

/**
 * App icon, 192 × 192: the mark on teal. `corner` rounds it; `share` is the part of the side that the mark takes,
 * less where the system cuts the icon into a shape of its own.
 */
export function icon(corner: number, share: number): string {
  const scale = (192 * share) / 96
  return (
    `<rect width="192" height="192" rx="${corner}" fill="${TEAL}"/>` +
    `<g transform="translate(${96 - 49 * scale} ${96 - 46 * scale}) scale(${scale})">${markOnDark}</g>`
  )
}
