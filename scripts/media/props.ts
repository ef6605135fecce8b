/*
 * Builds SVG fragments without a frame, to be set into a larger drawing. Fixed props are strings
 * made once when the module loads; those that vary in colour or shape are functions. `put` gives a
 * fragment its place, size and turn, and also nests one prop in another, as with the star on the
 * sheet and the cup. Because those strings are built at load, `put`, `star` and the colours must
 * be declared above the props that use them.
 */
import { INK, stroke } from './child.ts'

/** Things the children play and train with, each drawn around its own centre, about 60 to 90 units large. */

const GREY = '#B4C0D6'
const YELLOW = '#FFC93C'
const CORAL = '#FF6B5B'
/**
 * Not the darker teal of the brand mark, which has a constant of the same name in its own module.
 */
const TEAL = '#12B39A'
const BLUE = '#2F7BF5'
const VIOLET = '#8B5CF6'

/**
 * SVG applies the list from right to left: scale, turn about the drawing's origin, then move. So
 * (x, y) is where the origin lands, whatever the size or turn. The flag at (326, 224) with size
 * 1.2 has its tip, 86 above the origin, at y = 224 - 103.2 = 120.8. Turns are in degrees,
 * clockwise when positive; line widths scale too.
 */
export const put = (drawing: string, x: number, y: number, size = 1, turn = 0) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${size})">${drawing}</g>`

/**
 * One rim patch is turned in steps of 72 degrees. Its outer edge bows to about 25.9, just within
 * the radius of 26, and the seams run from the pentagon's corners to the patches' inner edges, 18
 * from the centre.
 */
export const football =
  `<circle r="26" fill="#fff" stroke="${GREY}" stroke-width="1.5"/>` +
  `<g fill="${INK}"><path d="M0-10L9.500-3 6 8H-6L-9.500-3Z"/>` +
  [0, 72, 144, 216, 288]
    .map(a => `<path transform="rotate(${a})" d="M-7-24.700Q0-27 7-24.700L5-18H-5Z"/>`)
    .join('') +
  `</g><path d="M0-10V-18M9.500-3L17-5.500M6 8L10.500 14.500M-6 8L-10.500 14.500M-9.500-3L-17-5.500" ${stroke(INK, 2)}/>`

/**
 * The outline in the fill's own colour rounds the points and adds 1.5 all round. At some 30 units
 * across it is smaller than the other props, so callers enlarge it for use alone.
 */
export const star = (colour = YELLOW) =>
  `<path d="M0-15L4.600-5 15-4 7 3.500 9.500 14 0 8.500-9.500 14-7 3.500-15-4-4.600-5Z" fill="${colour}" stroke="${colour}" stroke-width="3" stroke-linejoin="round"/>`

/** A standing measure, 250 high, its foot at the origin. */
export const measure =
  `<rect x="-17" y="-250" width="34" height="250" rx="6" fill="${YELLOW}"/><rect x="-17" y="-250" width="8" height="250" rx="4" fill="#F0B429"/>` +
  Array.from({ length: 23 }, (_, i) => {
    // Marks run from -240 to -20, which keeps them clear of both ends.
    const y = -240 + i * 10
    // Drawn inwards from the right edge; every fifth mark is long, starting with the topmost.
    return `<path d="M17 ${y}h${i % 5 === 0 ? -17 : -9}" ${stroke(INK, 2.5)}/>`
  }).join('')

/** A tape measure around a neck, in the space of the child. */
export const tape = (() => {
  // `x` is the middle of a strip 14 wide that hangs down from y = 146.
  const end = (x: number, length: number) =>
    `<path d="M${x - 7} 146V${146 + length}H${x + 7}V146Z" fill="${YELLOW}"/>` +
    Array.from({ length: Math.floor(length / 8) }, (_, i) => {
      // Rounding the count down keeps marks on the strip: a length of 44 gives 5, the last at 186,
      // and the strip ends at 190.
      const y = 154 + i * 8
      return `<path d="M${x + 7} ${y}h${i % 2 ? -5 : -8}" ${stroke(INK, 1.8)}/>`
    }).join('')
  // Both ends hang 23 from the child's middle line at x = 110. Only these ends are drawn, nothing
  // around the neck itself.
  return end(87, 44) + end(133, 32)
})()

/**
 * The cap's lower end matters to the `cog` portrait, whose hand is placed there by fixed numbers.
 */
export const bulb =
  `<path d="M0-36C-20-36-31-21-29-6C-27 7-15 11-13 22H13C15 11 27 7 29-6C31-21 20-36 0-36Z" fill="${YELLOW}"/>` +
  `<path d="M-17-8Q-17-22-5-25" ${stroke('#fff', 5)}/><path d="M-7 20L-9-2 0 5 9-2 7 20" ${stroke('#B97A00', 3)}/>` +
  `<rect x="-13" y="22" width="26" height="8" rx="3" fill="${GREY}"/><rect x="-10" y="31" width="20" height="7" rx="3.500" fill="#8C9AB8"/>`

/**
 * Made to share the bulb's origin: the rays start at 48, outside the glass, and the direction
 * straight down is left out for the cap.
 */
export const rays = [-120, -60, 0, 60, 120]
  .map(a => `<path transform="rotate(${a})" d="M0-48V-58" ${stroke(YELLOW, 5)}/>`)
  .join('')

/** A piece of a puzzle, 60 wide. */
export const puzzle = (colour: string, deep: string) =>
  `<path d="M-28-28H-8C-13-42 13-42 8-28H28V-8C42-13 42 13 28 8V28H-28V8C-14 13-14-13-28-8Z" fill="${colour}" stroke="${colour}" stroke-width="5" stroke-linejoin="round"/><path d="M-26 29H27" ${stroke(deep, 5)}/>`

export const heart = `<path d="M0 26C-34 4-34-26-14-26C-6-26-2-21 0-16C2-21 6-26 14-26C34-26 34 4 0 26Z" fill="${CORAL}" stroke="${CORAL}" stroke-width="4" stroke-linejoin="round"/><path d="M-20-6Q-20-16-12-17" ${stroke('#fff', 4.5)}/>`

/** A speech bubble with a small face: glad, even or sad. */
export const mood = (colour: string, mouth: number) =>
  `<path d="M-30-24H30Q38-24 38-16V14Q38 22 30 22H6L-8 36V22H-30Q-38 22-38 14V-16Q-38-24-30-24Z" fill="${colour}"/>` +
  `<g fill="#fff"><circle cx="-11" cy="-7" r="4"/><circle cx="11" cy="-7" r="4"/></g><path d="M-12 ${7 - mouth / 2}q12 ${mouth * 1.6} 24 0" ${stroke('#fff', 4)}/>`

/**
 * The pale sector covers a third of the dial, from the top clockwise to 120 degrees. The two hands
 * lie along its edges, so a different time means changing the arc's end and the longer path of the
 * hands together.
 */
export const stopwatch =
  `<rect x="-7" y="-46" width="14" height="12" rx="3" fill="${GREY}"/><path d="M22-28l7-7" ${stroke(GREY, 7)}/>` +
  `<circle r="34" fill="${CORAL}"/><circle r="26" fill="#fff"/>` +
  [0, 90, 180, 270].map(a => `<path transform="rotate(${a})" d="M0-21V-18" ${stroke(GREY, 3)}/>`).join('') +
  `<path d="M0 0V-26A26 26 0 0 1 22.500 13Z" fill="#FFD9D4"/><path d="M0 0L14 8M0 0V-16" ${stroke(INK, 4)}/><circle r="3.500" fill="${INK}"/>`

/**
 * Centred on the grip, so a hand put at the same point holds it. A rectangle's `x` is its left
 * edge, hence 21 on the right becomes -32 on the left with a width of 11.
 */
export const dumbbell =
  `<path d="M-24 0H24" ${stroke('#8C9AB8', 7)}/><g fill="${INK}"><rect x="-32" y="-17" width="11" height="34" rx="4"/><rect x="21" y="-17" width="11" height="34" rx="4"/></g>` +
  `<g fill="${CORAL}"><rect x="-41" y="-12" width="10" height="24" rx="4"/><rect x="31" y="-12" width="10" height="24" rx="4"/></g>`

/**
 * Far larger than the other hand-held things, 264 from end to end, with 192 free between the inner
 * plates.
 */
export const barbell =
  `<path d="M-132 0H132" ${stroke('#8C9AB8', 7)}/><g fill="${INK}"><rect x="-110" y="-36" width="14" height="72" rx="6"/><rect x="96" y="-36" width="14" height="72" rx="6"/></g>` +
  `<g fill="${CORAL}"><rect x="-126" y="-26" width="13" height="52" rx="6"/><rect x="113" y="-26" width="13" height="52" rx="6"/></g>`

/** An exercise mat seen from the front, 300 wide. */
export const mat = (colour = TEAL, deep = '#0C8E7A') =>
  `<path d="M-130-16H130L152 12H-152Z" fill="${colour}"/><path d="M-152 12H152V17Q152 19 150 19H-150Q-152 19-152 17Z" fill="${deep}"/>`

/** A potted plant, its foot at the origin. */
export const plant =
  `<g fill="#2FA37C"><path d="M0-36C-6-62-22-74-36-76C-36-58-22-42 0-36Z"/><path d="M0-36C4-66 20-80 36-84C38-62 24-44 0-36Z"/></g><path d="M0-34C-10-60-6-88 2-102C14-86 12-56 0-34Z" fill="#3CBF93"/>` +
  `<path d="M-22-38H22L16 0H-16Z" fill="#F08A5D"/><path d="M-25-40H25V-30H-25Z" fill="#D9703F"/>`

/**
 * The white bars come last so that they cross the view. Inside this module the name hides the
 * browser's global `window`.
 */
export const window =
  `<rect x="-46" y="-52" width="92" height="104" rx="10" fill="#fff"/><rect x="-38" y="-44" width="76" height="88" rx="5" fill="#CBE7FB"/>` +
  `<circle cx="16" cy="-22" r="11" fill="${YELLOW}"/><path d="M-38 22Q-20 4 0 18Q18 4 38 16V44H-38Z" fill="#A9DBB8"/><path d="M0-44V44M-38 0H38" ${stroke('#fff', 6)}/>`

/** The result sheet: bars, a curve of a body part and a star. */
export const report =
  `<rect x="-50" y="-66" width="100" height="132" rx="12" fill="#fff" stroke="#D5DEEC" stroke-width="2"/><rect x="-22" y="-74" width="44" height="16" rx="7" fill="${INK}"/>` +
  put(star(), -24, -32, 0.95) +
  `<path d="M0-38H34M0-26H22" ${stroke(GREY, 6)}/>` +
  [
    [-34, 26, CORAL],
    [-18, 40, BLUE],
    [-2, 32, VIOLET],
    [14, 50, TEAL],
    [30, 42, '#F59E0B'],
  ]
    .map(
      ([x, h, c]) =>
        `<rect x="${Number(x) - 5}" y="${52 - Number(h)}" width="11" height="${h}" rx="4" fill="${c}"/>`,
    )
    .join('')

/**
 * The handles are painted first so that the cup covers their inner ends.
 */
export const trophy =
  `<path d="M-24-30C-48-32-46 2-18 4M24-30C48-32 46 2 18 4" ${stroke('#F0A81E', 7)}/>` +
  `<path d="M-27-40H27C27-8 20 14 0 14C-20 14-27-8-27-40Z" fill="${YELLOW}"/><path d="M-17-32Q-17-10-9 0" ${stroke('#fff', 5)}/>` +
  `<path d="M-5 12H5L7 28H-7Z" fill="#F0A81E"/><rect x="-21" y="27" width="42" height="14" rx="4" fill="${INK}"/>${put(star('#fff'), 4, -16, 0.55)}`

/**
 * The water repeats the lower outline of the bottle. Its level, -4, can move between -18 and 30,
 * where the walls are straight.
 */
export const bottle = `<rect x="-7" y="-42" width="14" height="12" rx="3" fill="${INK}"/><path d="M-10-31H10Q17-26 17-18V30Q17 36 11 36H-11Q-17 36-17 30V-18Q-17-26-10-31Z" fill="#9AD0F5"/><path d="M-17-4H17V30Q17 36 11 36H-11Q-17 36-17 30Z" fill="${BLUE}"/><path d="M-9-18V18" ${stroke('#fff', 4)}/>`

/**
 * The large arc goes round the left side and the smaller one comes back through the disc, leaving
 * a crescent open to the upper right.
 */
export const moon = `<path d="M10-28A29 29 0 1 0 28 12A24 24 0 0 1 10-28Z" fill="${YELLOW}"/>`

export const flag = `<path d="M0 0V-86" ${stroke('#8C9AB8', 6)}/><path d="M3-86Q22-94 38-84T70-84V-50Q54-42 38-50T3-52Z" fill="${CORAL}"/>`

/** A playing card with a shape on it. */
export const card = (shape: 'circle' | 'triangle', colour: string) =>
  `<rect x="-24" y="-32" width="48" height="64" rx="9" fill="#fff" stroke="#D5DEEC" stroke-width="2"/>` +
  (shape === 'circle'
    ? `<circle r="14" fill="${colour}"/>`
    : `<path d="M0-14L15 12H-15Z" fill="${colour}" stroke="${colour}" stroke-width="4" stroke-linejoin="round"/>`)

/**
 * Largest circle first, since each covers the middle of the one before; the rings come out 9 wide.
 */
export const target = `<circle r="34" fill="${CORAL}"/><circle r="25" fill="#fff"/><circle r="16" fill="${CORAL}"/><circle r="7" fill="#fff"/>`

export { BLUE, CORAL, TEAL, VIOLET, YELLOW }
