/*
 * Draws section portraits and larger cards as functions from a look to SVG markup, so either child
 * fits into a picture. A portrait is laid out once on 240 × 240 and used twice: on a tinted square
 * by `avatar`, and by `near` at 1.5 times the size, 360 wide with 60 left on each side of the 480.
 * Later markup paints over earlier, so whatever must lie in front of the child comes after
 * `stand`. Props are placed in picture units but arms in the child's own, so moving or resizing a
 * child means placing its props again.
 */
import { hand, stroke } from './child.ts'
import * as prop from './props.ts'
import { ground, HUES, type Scene, shadow, sparks, stand, tint } from './stage.ts'

const { put } = prop

/** Head and shoulders with the thing that stands for a section; round crops keep all of it. */
const portraits: Record<'interest' | 'body' | 'cog' | 'psy' | 'fit', Scene> = {
  // `over` paints the arms after trunk and head, and the ball follows them, so it covers the hands
  // where they overlap and seems held before the shirt.
  interest: look =>
    stand(
      look,
      {
        arms: [
          { elbow: [52, 176], hand: [84, 198], over: true },
          { elbow: [168, 176], hand: [136, 198], over: true },
        ],
      },
      120,
      1.08,
      297,
    ) + put(prop.football, 120, 208, 1.05, 12),
  // The tape goes in as `worn`, not through `put`: `child` then paints it over the shirt but under
  // the head, and it leans with the trunk.
  body: look =>
    stand(
      look,
      {
        arms: [
          { elbow: [50, 180], hand: [60, 220] },
          { elbow: [176, 176], hand: [190, 140] },
        ],
        face: 'smile',
        worn: prop.tape,
      },
      118,
      1.04,
      295,
    ),
  // The hand is painted again over the bulb, which would otherwise hide the grip. The cap ends 38
  // below the bulb's origin; size 0.95 and a turn of 12 degrees bring that point to about (182.5,
  // 181.3), inside the hand's circle around (181, 186) with radius 9.5 × 1.05 ≈ 10.
  cog: look =>
    stand(
      look,
      {
        nod: -4,
        arms: [
          { elbow: [50, 180], hand: [60, 220] },
          { elbow: [176, 184], hand: [170, 150] },
        ],
      },
      112,
      1.08,
      297,
    ) +
    put(prop.bulb, 190, 146, 0.95, 12) +
    put(hand([0, 0]), 181, 186, 1.05),
  // `bent` makes the arm pass through its elbow. As a curve, the left one would be only pulled
  // towards (48, 184) and get no further than about x = 68 halfway along.
  psy: look =>
    stand(
      look,
      {
        arms: [
          { elbow: [48, 184], hand: [92, 190], over: true, bent: true },
          { elbow: [172, 184], hand: [128, 190], over: true, bent: true },
        ],
        face: 'calm',
      },
      120,
      1.08,
      297,
    ) + put(prop.heart, 120, 214, 1.1),
  // The second hand closes over the bar: its radius of about 10.5 leaves some bar showing before
  // the weights, which begin 21 × 0.95 ≈ 20 from the middle.
  fit: look =>
    stand(
      look,
      {
        arms: [
          { elbow: [50, 180], hand: [60, 220] },
          { elbow: [178, 190], hand: [176, 150] },
        ],
        face: 'strong',
      },
      110,
      1.04,
      297,
    ) +
    put(prop.dumbbell, 186, 178, 0.95, -14) +
    put(hand([0, 0]), 187, 179, 1.1),
}

type Section = keyof typeof portraits
/**
 * Keeps the order in which the portraits are written. `Object.keys` gives plain strings; the cast
 * holds because the `Record` type above admits no other keys.
 */
export const SECTIONS = Object.keys(portraits) as Section[]

/** Round picture of a section, 240 × 240. */
export const avatar =
  (section: Section): Scene =>
  look =>
    `<rect width="240" height="240" fill="${tint(HUES[section], 0.24)}"/><circle cx="120" cy="110" r="94" fill="#fff" opacity=".5"/>${portraits[section](look)}`

/** The same child close up, on a card of 480 × 360. */
const near =
  (section: Section): Scene =>
  look =>
    ground(section, 158) +
    `<g transform="translate(60 0) scale(1.5)">${portraits[section](look)}</g>` +
    sparks([
      [58, 88, 0.9],
      [426, 62, 1.1],
      [440, 262, 0.7],
    ])

/** Behind the sheet with the results. */
const report: Scene = look =>
  ground('psy') +
  shadow(240, 70) +
  stand(look, {
    arms: [
      { elbow: [40, 180], hand: [62, 200], over: true },
      { elbow: [180, 180], hand: [158, 200], over: true },
    ],
  }) +
  put(prop.report, 240, 262, 0.9) +
  put(hand([0, 0]), 196, 256, 1.15) +
  put(hand([0, 0]), 284, 256, 1.15) +
  sparks([
    [90, 110, 1.1],
    [392, 92, 1.3],
    [412, 186, 0.7],
  ])

/** Skipping rope. */
const train: Scene = look =>
  ground('home') +
  shadow(240, 46, 326) +
  `<path d="M150 226C40 60 90 20 240 18C390 20 440 60 330 226" ${stroke(prop.CORAL, 6)}/>` +
  stand(
    look,
    {
      arms: [
        { elbow: [48, 176], hand: [28, 196] },
        { elbow: [172, 176], hand: [192, 196] },
      ],
      legs: [
        { knee: [80, 214], foot: [92, 234], toes: -1, tilt: 14 },
        { knee: [140, 214], foot: [128, 234], tilt: -14 },
      ],
    },
    240,
    1.08,
    302,
  )

/** Up the steps to the flag. */
const dev: Scene = look =>
  ground('fit') +
  [
    [96, 186, 292],
    [186, 276, 260],
    [276, 366, 228],
  ]
    .map(
      ([x, end, y]) =>
        `<path d="M${x} ${y}H${end}V322H${x}Z" fill="#fff"/><path d="M${x} ${y}h12V322h-12Z" fill="${tint(HUES.fit, 0.3)}"/><path d="M${x} ${y}H${end}" ${stroke(prop.TEAL, 9)}/>`,
    )
    .join('') +
  put(prop.flag, 326, 224, 1.2) +
  stand(
    look,
    {
      lean: 4,
      arms: [
        { elbow: [50, 172], hand: [44, 198] },
        { elbow: [172, 150], hand: [198, 124] },
      ],
      legs: [
        { knee: [88, 216], foot: [84, 240] },
        { knee: [166, 190], foot: [164, 210] },
      ],
    },
    170,
    1,
    288,
  )

/** A day of rest. */
const rest: Scene = look =>
  ground('cog') +
  put(prop.moon, 392, 84, 1.1) +
  sparks(
    [
      [76, 92, 0.9],
      [118, 52, 0.6],
      [436, 150, 0.6],
    ],
    '#fff',
  ) +
  shadow(240, 96, 316) +
  stand(
    look,
    {
      nod: 6,
      arms: [
        { elbow: [54, 178], hand: [56, 208], over: true },
        { elbow: [166, 178], hand: [150, 206], over: true },
      ],
      legs: 'crossed',
      face: 'glad',
    },
    240,
    1.12,
    314,
  ) +
  put(prop.bottle, 384, 276, 1)

/** The next step, by file name. */
export const next = {
  '01-interest': near('interest'),
  '02-body': near('body'),
  '03-cog': near('cog'),
  '04-psy': near('psy'),
  '05-fit': near('fit'),
  '06-report': report,
  '07-train': train,
  '08-dev': dev,
  '09-rest': rest,
}
