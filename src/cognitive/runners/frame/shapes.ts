import { type Markup, raw } from '../../../lib/html.ts'

/** The drawings of the tests: one family of discs and rounded squares in the colours of the stimuli. */

const svg = (size: string, inner: string) =>
  raw(`<svg viewBox="0 0 ${size}" aria-hidden="true" focusable="false">${inner}</svg>`)

const color = (name: string) => `fill="var(--shape-${name})"`
const disc = (x: number, y: number, r: number, name: string) =>
  `<circle cx="${x}" cy="${y}" r="${r}" ${color(name)}/>`
const square = (x: number, y: number, side: number, name: string, r = side * 0.24) =>
  `<rect x="${x}" y="${y}" width="${side}" height="${side}" rx="${r}" ${color(name)}/>`

const INK_LINE = 'fill="none" stroke="var(--ink)" stroke-linecap="round" stroke-linejoin="round"'

const card = (x: number, tilt: number, inner: string) =>
  `<g transform="rotate(${tilt} ${x + 5.5} 16)"><rect x="${x}" y="8" width="11.500" height="16" rx="2.500" fill="var(--surface)" stroke="var(--ink)" stroke-width="1.300"/>${inner}</g>`

/** One picture for each test, 32 units square. */
export const ICON = {
  srt: svg('32 32', disc(16, 16, 12, 'green')),
  crt: svg(
    '32 32',
    square(4, 4, 11, 'grey') +
      square(17, 4, 11, 'red') +
      square(4, 17, 11, 'grey') +
      square(17, 17, 11, 'grey'),
  ),
  gng: svg('32 32', disc(9, 16, 7, 'green') + square(18, 9, 13, 'red')),
  flk: svg(
    '32 32',
    [2.5, 12.75, 23]
      .map(
        x =>
          `<path d="M${x} 16h6.500m-2.600-2.800 2.800 2.800-2.800 2.800" ${INK_LINE} stroke-width="1.700"/>`,
      )
      .join(''),
  ),
  eh: svg('32 32', disc(7, 9, 3.5, 'grey') + disc(10, 25, 3.5, 'grey') + disc(21.5, 15, 7.5, 'red')),
  cat: svg(
    '32 32',
    `<rect x="2" y="14.750" width="25" height="2.500" rx="1.250" ${color('grey')}/><rect x="26" y="6" width="3.500" height="20" rx="1.750" fill="var(--ink)"/>${disc(12, 16, 5, 'red')}`,
  ),
  corsi: svg(
    '32 32',
    square(3, 5, 8.5, 'grey') +
      square(17, 3, 8.5, 'red') +
      square(7, 18, 8.5, 'grey') +
      square(20.5, 19, 8.5, 'grey'),
  ),
  ts: svg('32 32', disc(9, 16, 6.5, 'red') + square(18.5, 9.5, 13, 'blue')),
  tmt: svg(
    '32 32',
    `<path d="M6 24 13 9l12 11" fill="none" stroke="var(--shape-green)" stroke-width="2.400" stroke-linecap="round" stroke-linejoin="round"/>${[
      [6, 24],
      [13, 9],
    ]
      .map(
        ([x, y]) =>
          `<circle cx="${x}" cy="${y}" r="4" fill="var(--surface)" stroke="var(--ink)" stroke-width="1.500"/>`,
      )
      .join('')}${disc(25, 20, 4.7, 'red')}`,
  ),
  tw: svg(
    '32 32',
    `<rect x="8" y="2" width="16" height="28" rx="3" fill="var(--surface)" stroke="var(--shape-grey)" stroke-width="1.500"/><path d="M8.750 20h14.500v7a2.250 2.250 0 0 1-2.250 2.250h-10A2.250 2.250 0 0 1 8.750 27z" ${color('wall')}/>${square(12.75, 5, 6.5, 'blue')}`,
  ),
  bcst: svg(
    '32 32',
    card(3.5, -7, `<path d="m9.250 12 3.300 6.500h-6.600z" ${color('red')}/>`) +
      card(17, 7, disc(22.75, 16, 3.3, 'blue')),
  ),
  mot: svg(
    '32 32',
    disc(8, 8, 4.2, 'red') +
      disc(23, 6.5, 4.2, 'grey') +
      disc(16, 16.5, 4.2, 'grey') +
      disc(7, 25, 4.2, 'grey') +
      disc(25, 23.5, 4.2, 'red'),
  ),
} satisfies Record<string, Markup>

export type IconKey = keyof typeof ICON

/** An arrow to the left or right side of the screen, whatever the page's direction. */
export const arrowSvg = (side: 'L' | 'R'): Markup =>
  raw(
    `<svg class="arrow" viewBox="0 0 52 52" aria-hidden="true" focusable="false"><path d="${
      side === 'L' ? 'M44 26H9m13-14L8 26l14 14' : 'M8 26h35M30 12l14 14-14 14'
    }" ${INK_LINE} stroke-width="5"/></svg>`,
  )
