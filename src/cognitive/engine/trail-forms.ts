import type { DisplayLanguage } from '../../i18n/language.ts'
import { persianDigits, round } from '../../lib/number.ts'
import { mulberry32, type Random } from '../../lib/random.ts'
import { CONFIG } from '../data/test-parameters.ts'

type Point = [x: number, y: number]

export interface TrailMakingForm {
  part: 'A' | 'B'
  /** Part B only: numbers alternate with letters, or every number comes in two colours. */
  variant?: 'letters' | 'colors'
  form: number
  /** Circle centres in the order in which they are to be touched. */
  points: Point[]
  labels: string[]
  colors: ('pink' | 'yellow' | null)[]
}

/** The 13 letters of Part B in the display language; Persian when no language layer is loaded. */
export const trailLetters = (language?: Partial<Pick<DisplayLanguage, 'en' | 'ar'>>): string[] =>
  (language?.en
    ? 'A B C D E F G H I J K L M'
    : language?.ar
      ? 'أ ب ت ث ج ح خ د ذ ر ز س ش'
      : 'الف ب پ ت ث ج چ ح خ د ذ ر ز'
  ).split(' ')

// The language never changes while a page is open, so one look at load is enough.
const TMT_LETTERS = trailLetters((globalThis as { ZeluI18n?: DisplayLanguage }).ZeluI18n)

const C14 = CONFIG.C14

/** Products and a square root are exact to the last bit on every device; powers and Math.hypot need not be. */
function distance([ax, ay]: Point, [bx, by]: Point): number {
  const [dx, dy] = [ax - bx, ay - by]
  return Math.sqrt(dx * dx + dy * dy)
}

/** Random circle centres, kept apart, in an order whose trail seldom crosses itself. */
function tmtLayout(random: Random, count: number): Point[] {
  const placed: Point[] = []
  for (let tries = 0; placed.length < count && tries < 100_000; tries++) {
    const x = C14.margin + random() * (C14.fieldW - 2 * C14.margin)
    const y = C14.margin + random() * (C14.fieldH - 2 * C14.margin)
    if (placed.every(point => distance(point, [x, y]) >= C14.minDist)) placed.push([x, y])
  }
  return uncross(byNearest(placed)).map(([x, y]) => [round(x), round(y)])
}

/** From the first point always on to the nearest one left. */
function byNearest([first, ...left]: Point[]): Point[] {
  const path = [first!]
  while (left.length) {
    const lengths = left.map(point => distance(path.at(-1)!, point))
    path.push(...left.splice(lengths.indexOf(Math.min(...lengths)), 1))
  }
  return path
}

/** Turns stretches of the path round as long as that makes it shorter (2-opt); both ends stay. */
function uncross(points: Point[]): Point[] {
  const path = [...points]
  const d = (i: number, j: number) => distance(path[i]!, path[j]!)
  let changed = true
  for (let pass = 0; changed && pass < 50; pass++) {
    changed = false
    for (let i = 0; i <= path.length - 3; i++) {
      for (let j = i + 2; j <= path.length - 2; j++) {
        if (d(i, j) + d(i + 1, j + 1) >= d(i, i + 1) + d(j, j + 1) - 1e-9) continue
        path.splice(i + 1, j - i, ...path.slice(i + 1, j + 1).reverse())
        changed = true
      }
    }
  }
  return path
}

/** The Trail Making forms in the order of the test: the same for everyone, on every device. */
export function tmtForms(practice: boolean, colorB: boolean): TrailMakingForm[] {
  const random = mulberry32(practice ? C14.seed + 1 : C14.seed)
  const count = practice ? C14.practiceTargets : C14.targets
  const forms = Array.from({ length: practice ? 1 : C14.formsPerPart }, (_, i) => i + 1)
  return forms.flatMap((form): TrailMakingForm[] => {
    const points = tmtLayout(random, count)
    const mirrored = points.map(([x, y]): Point => [C14.fieldW - x, y])
    const pair = (i: number) => persianDigits((i >> 1) + 1)
    return [
      {
        part: 'A',
        form,
        points,
        labels: points.map((_, i) => persianDigits(i + 1)),
        colors: points.map(() => null),
      },
      {
        part: 'B',
        variant: colorB ? 'colors' : 'letters',
        form,
        points: mirrored,
        labels: points.map((_, i) => (colorB || i % 2 === 0 ? pair(i) : TMT_LETTERS[i >> 1]!)),
        colors: points.map((_, i) => (!colorB ? null : i % 2 === 0 ? 'pink' : 'yellow')),
      },
    ]
  })
}
