import './motion-figures.css'
import { install } from '../../frame/ops.ts'
import { type Markup, raw } from '../../lib/html.ts'

declare module '../../frame/ops.ts' {
  interface Ops {
    motionSVG: typeof motionSVG
  }
}

/**
 * Small moving stick figures, one for each kind of movement that the interest test asks about and the sport
 * catalogue names. The style sheet moves the parts by their classes; the drawing itself stands still.
 */

const INK = '#1F2A44'
const CORAL = '#FF6B5B'
const YELLOW = '#FFC93C'
const PALE = '#c9d6e8'

const line = (d: string, colour: string, width: number, cls = '') =>
  `<path${cls && ` class="${cls}"`} d="${d}" stroke="${colour}" stroke-width="${width}"/>`
const body = (d: string, cls = '') => line(d, INK, 6, cls)
const arm = (d: string, cls = '') => line(d, CORAL, 5, cls)
const disc = (x: number, y: number, r: number, colour: string) =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${colour}" stroke="none"/>`
const head = (x = 80, y = 40) => disc(x, y, 9, INK)
const group = (cls: string, ...parts: string[]) => `<g class="${cls}">${parts.join('')}</g>`
const ball = (x: number, y: number) =>
  `<circle class="m-ball" cx="${x}" cy="${y}" r="8" fill="${YELLOW}" stroke="${INK}" stroke-width="2"/>`

const ground = (y = 105) =>
  `<path class="m-ground" d="M10 ${y}H150" stroke="${PALE}" stroke-width="3" stroke-dasharray="8 8"/>`

/** Lines that stand for the movement where nothing may move. */
const marks = (d: string) => line(d, PALE, 4, 'm-marks')

const picture = (key: string, ...parts: string[]) =>
  `<svg class="motion motion-${key}" viewBox="0 0 160 120" fill="none" stroke-linecap="round" stroke-linejoin="round" aria-hidden="true">${parts.join('')}</svg>`

/** The standing figure; each limb carries the class given, so that the two sides can swing against each other. */
const figureParts = (legA: string, legB: string, armA: string, armB: string): string =>
  body('M80 75L68 102', legA) +
  body('M80 75L92 102', legB) +
  body('M80 49V75') +
  arm('M80 55L68 70', armA) +
  arm('M80 55L92 70', armB) +
  head()

const striding = () => figureParts('m-leg-a', 'm-leg-b', 'm-arm-a', 'm-arm-b')

const motionRun = () =>
  picture('run', ground(), marks('M24 52H48M14 66H44M24 80H48'), group('m-rise', striding()))

const motionShuffle = () =>
  picture(
    'shuffle',
    ground(),
    marks('M36 58L24 70L36 82M24 70H44M124 58L136 70L124 82M136 70H116'),
    group('m-slide', striding()),
  )

const motionKick = () =>
  picture(
    'kick',
    ground(),
    body('M80 75L70 102'),
    body('M80 75L92 100', 'm-kicking'),
    body('M80 49V75'),
    arm('M80 55L68 68'),
    arm('M80 55L92 68'),
    head(),
    ball(100, 100),
  )

const motionThrow = () =>
  picture(
    'throw',
    ground(),
    body('M80 75L70 102'),
    body('M80 75L90 102'),
    body('M80 49V75'),
    arm('M80 55L68 68'),
    arm('M80 55L94 60', 'm-throwing'),
    head(),
    ball(98, 55),
  )

/** A wavy line across the picture and one wave further, so that it can pass by without an end in sight. */
const wave = (y: number) =>
  `M0 ${y}${Array.from({ length: 6 }, (_, i) => `q20 ${i % 2 ? 6 : -6} 40 0`).join('')}`

const motionSwim = () =>
  picture(
    'swim',
    body('M100 70L130 84', 'm-flutter'),
    line('M40 70H110', INK, 7),
    disc(30, 67, 10, INK),
    arm('M60 70L80 42', 'm-stroke'),
    line(wave(80), '#5CC8E8', 3, 'm-wave-a'),
    line(wave(92), '#0F7672', 3, 'm-wave-b'),
  )

const motionTwirl = () =>
  picture(
    'twirl',
    line(
      'M78 55A20 20 0 0 1 113 74A16 16 0 0 1 85 59A12 12 0 0 1 106 70A8 8 0 0 1 92 63',
      '#8B5CF6',
      4,
      'm-ribbon',
    ),
    body('M50 90L40 112M50 90L60 112'),
    body('M50 49V90'),
    head(50, 40),
    arm('M50 58L78 55'),
  )

const wheel = (x: number) =>
  group(
    'm-wheel',
    `<circle cx="${x}" cy="88" r="20" stroke="${INK}" stroke-width="4"/>`,
    line(`M${x} 88V70M${x} 88L${x - 15} 95M${x} 88L${x + 15} 95`, INK, 2),
  )

const motionWheelsBike = () =>
  picture(
    'wheels-bike',
    ground(111),
    wheel(55),
    wheel(115),
    line('M55 88H84L77 64ZM77 64L105 60M84 88L106 65M115 88L103 52L112 49', CORAL, 4),
    line('M77 64L75 57M69 56H82', INK, 4),
  )

const motionWheelsSkate = () =>
  picture(
    'wheels-skate',
    ground(99),
    group(
      'm-glide',
      `<rect x="60" y="78" width="40" height="9" rx="4.5" fill="#8B5CF6"/>`,
      disc(68, 93, 4, INK),
      disc(80, 93, 4, INK),
      disc(92, 93, 4, INK),
    ),
  )

const motionStretch = () =>
  picture(
    'stretch',
    ground(),
    body('M80 75L68 102M80 75L92 102'),
    group('m-bend', body('M80 49V75'), arm('M80 55L65 90M80 55L95 90'), head()),
  )

const motionPushup = () =>
  picture(
    'pushup',
    ground(100),
    arm('M57 80V97M66 81V97', 'm-press-arms'),
    group('m-press', line('M49 75L104 84', INK, 7), body('M104 84L136 96'), head(40, 72)),
  )

const motionJump = () =>
  picture(
    'jump',
    ground(),
    group(
      'm-jump',
      body('M80 72L70 98M80 72L90 98'),
      body('M80 49V72'),
      arm('M80 52L65 40M80 52L95 40'),
      head(),
    ),
  )

const motionEndurance = () =>
  picture(
    'endurance',
    ground(),
    group('m-rise', striding()),
    `<path class="m-heart" d="M120 42C112 36 111 27 116 27C118 27 119.500 28.500 120 30.500C120.500 28.500 122 27 124 27C129 27 128 36 120 42Z" fill="${CORAL}"/>`,
  )

const motionBalance = () =>
  picture(
    'balance',
    line('M35 105H125', PALE, 6),
    group(
      'm-rock',
      body('M80 75V102M80 88L96 78'),
      body('M80 49V75'),
      arm('M80 55L58 58M80 55L102 58'),
      head(),
    ),
  )

const motionWallcatch = () =>
  picture(
    'wallcatch',
    ground(),
    `<rect x="132" y="15" width="9" height="90" rx="2" fill="${PALE}"/>`,
    body('M65 75L55 102M65 75L75 102'),
    body('M65 49V75'),
    arm('M65 55L53 68'),
    arm('M65 55L82 60', 'm-catching'),
    head(65, 40),
    ball(86, 58),
  )

const FIGURES: Record<string, () => string> = {
  run: motionRun,
  shuffle: motionShuffle,
  kick: motionKick,
  throw: motionThrow,
  swim: motionSwim,
  twirl: motionTwirl,
  'wheels-bike': motionWheelsBike,
  'wheels-skate': motionWheelsSkate,
  stretch: motionStretch,
  pushup: motionPushup,
  jump: motionJump,
  endurance: motionEndurance,
  balance: motionBalance,
  wallcatch: motionWallcatch,
}

/** The figure of a motion key; an unknown key runs. */
export const motionSVG = (type: string): Markup =>
  raw((Object.hasOwn(FIGURES, type) ? FIGURES[type]! : motionRun)())

install({ motionSVG })
