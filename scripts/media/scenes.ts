import { hand, stroke } from './child.ts'
import * as prop from './props.ts'
import { ground, type Scene, shadow, sparks, stand } from './stage.ts'

/**
 * One child, one thing to do, on the colour of its section: the pictures of the home screen and of the two hubs.
 * A scene is 480 × 360; cards crop it, so what matters stays within the middle 340 × 300.
 */

const { put } = prop

/** Running after a ball. */
const interest: Scene = look =>
  ground('interest') +
  shadow(236, 74) +
  `<path d="M70 226h44M52 250h48M78 274h30" ${stroke('#fff', 6)}/>` +
  stand(
    look,
    {
      lean: 7,
      nod: -4,
      arms: [
        { elbow: [44, 178], hand: [44, 138] },
        { elbow: [164, 190], hand: [190, 158] },
      ],
      legs: [
        { knee: [66, 200], foot: [40, 222], toes: -1, tilt: 62 },
        { knee: [170, 190], foot: [152, 238] },
      ],
    },
    226,
  ) +
  put(prop.football, 350, 294, 1, 20) +
  sparks([
    [104, 96, 0.8],
    [372, 84, 1.1],
    [398, 150, 0.6],
  ])

/** Measured against the wall. */
const body: Scene = look =>
  ground('body') +
  put(prop.measure, 338, 316, 1.08) +
  shadow(230, 66) +
  `<path d="M182 42H330" ${stroke('#fff', 5)} stroke-dasharray="1 13"/>` +
  stand(
    look,
    {
      arms: [
        { elbow: [56, 176], hand: [66, 200] },
        { elbow: [170, 172], hand: [190, 146] },
      ],
      face: 'smile',
    },
    226,
  ) +
  sparks(
    [
      [112, 112, 0.9],
      [92, 190, 0.6],
    ],
    '#fff',
  )

/** An idea among shapes. */
const cog: Scene = look =>
  ground('cog') +
  put(prop.card('triangle', prop.CORAL), 92, 150, 1.1, -12) +
  put(prop.card('circle', prop.BLUE), 108, 246, 1.1, 8) +
  put(prop.puzzle(prop.TEAL, '#0C8E7A'), 392, 246, 0.95, 12) +
  shadow(240, 66) +
  stand(look, {
    nod: 5,
    arms: [
      { elbow: [52, 182], hand: [90, 186], over: true, bent: true },
      { elbow: [176, 160], hand: [184, 116], bent: true },
    ],
  }) +
  put(prop.bulb + prop.rays, 378, 106, 0.95, 8)

/** Calm, with a warm heart and moods around. */
const psy: Scene = look =>
  ground('psy') +
  put(prop.mood('#F59E0B', 0), 102, 116, 0.92, -6) +
  put(prop.mood(prop.VIOLET, 7), 376, 100, 1.02, 6) +
  shadow(240, 66) +
  stand(look, {
    arms: [
      { elbow: [48, 188], hand: [94, 186], over: true, bent: true },
      { elbow: [172, 188], hand: [126, 186], over: true, bent: true },
    ],
    face: 'calm',
  }) +
  put(prop.heart, 240, 238, 1.2)

/** A leap against the clock. */
const fit: Scene = look =>
  ground('fit') +
  shadow(240, 50, 324) +
  stand(
    look,
    {
      arms: [
        { elbow: [52, 146], hand: [18, 112] },
        { elbow: [168, 146], hand: [202, 112] },
      ],
      legs: [
        { knee: [62, 196], foot: [38, 226], toes: -1, tilt: 24 },
        { knee: [158, 196], foot: [182, 226], tilt: -24 },
      ],
    },
    240,
    1.08,
    296,
  ) +
  put(prop.stopwatch, 384, 238, 0.95, 10) +
  put(prop.dumbbell, 104, 290, 0.95, -8)

/** Squats in the living room. */
const home: Scene = look =>
  ground('home') +
  put(prop.window, 108, 112, 1) +
  put(prop.plant, 386, 306, 1.1) +
  put(prop.mat(), 240, 318, 1.05) +
  stand(
    look,
    {
      arms: [
        { elbow: [40, 166], hand: [84, 186], over: true, bent: true },
        { elbow: [180, 166], hand: [136, 186], over: true, bent: true },
      ],
      legs: [
        { knee: [36, 200], foot: [58, 238], toes: -1 },
        { knee: [184, 200], foot: [162, 238] },
      ],
      face: 'smile',
    },
    240,
    1.1,
  )

/** A heavy bar, lifted well. */
const gym: Scene = look =>
  ground('fit') +
  shadow(240, 74) +
  stand(look, {
    arms: [
      { elbow: [54, 172], hand: [64, 204] },
      { elbow: [166, 172], hand: [156, 204] },
    ],
    legs: [
      { knee: [76, 214], foot: [78, 238], toes: -1 },
      { knee: [144, 214], foot: [142, 238] },
    ],
    face: 'strong',
  }) +
  put(prop.barbell, 240, 268, 1.2) +
  put(hand([0, 0]), 190, 267, 1.15) +
  put(hand([0, 0]), 290, 267, 1.15)

/** Upright along a plumb line, a band between the hands. */
const cx: Scene = look =>
  ground('body') +
  `<path d="M240 26V304M180 44V304M300 44V304M120 90V304M360 90V304M104 116H376M92 176H388M104 236H376" ${stroke('#B9D2FB', 3)}/>` +
  shadow(240, 66) +
  stand(look, {
    arms: [
      { elbow: [52, 158], hand: [20, 152] },
      { elbow: [168, 158], hand: [200, 152] },
    ],
    face: 'smile',
  }) +
  `<path d="M139 207Q240 226 341 207" ${stroke(prop.CORAL, 8)}/>` +
  put(hand([0, 0]), 139, 207, 1.15) +
  put(hand([0, 0]), 341, 207, 1.15) +
  put(prop.plant, 92, 306, 0.95)

/** Balanced on the seat, legs and trunk raised. */
const ab: Scene = look =>
  ground('interest') +
  put(prop.mat(prop.VIOLET, '#6D3FE0'), 240, 316, 1.1) +
  stand(
    look,
    {
      lean: -24,
      nod: 14,
      arms: [
        { elbow: [80, 190], hand: [140, 168], over: true },
        { elbow: [140, 160], hand: [176, 142] },
      ],
      legs: [
        { knee: [166, 204], foot: [206, 150], tilt: -68 },
        { knee: [176, 196], foot: [222, 158], tilt: -68 },
      ],
      face: 'strong',
    },
    216,
    1.2,
    372,
  ) +
  put(prop.bottle, 396, 270, 0.9)

/** Quiet attention: shapes circle the child. */
const mind: Scene = look =>
  ground('cog') +
  `<ellipse cx="240" cy="180" rx="176" ry="104" ${stroke('#fff', 5)} stroke-dasharray="1 14"/>` +
  shadow(240, 92, 316) +
  stand(
    look,
    {
      arms: [
        { elbow: [50, 178], hand: [48, 212], over: true },
        { elbow: [170, 178], hand: [172, 212], over: true },
      ],
      legs: 'crossed',
      face: 'calm',
    },
    240,
    1.12,
    314,
  ) +
  put(prop.target, 96, 146, 0.95) +
  put(prop.card('triangle', prop.CORAL), 382, 124, 0.95, 10) +
  put(prop.card('circle', prop.BLUE), 392, 236, 0.95, -8) +
  put(prop.puzzle(prop.TEAL, '#0C8E7A'), 92, 246, 0.75, -10)

/** By file name, in the order in which they are shown. */
export const talent = {
  '01-interest': interest,
  '02-body': body,
  '03-cog': cog,
  '04-psy': psy,
  '05-fit': fit,
}
export const development = { '01-home': home, '02-gym': gym, '03-cx': cx, '04-ab': ab, '05-mind': mind }
