import { stroke } from './child.ts'
import { both } from './objects.ts'

/**
 * The tree of the centre page, in two layers: head (522 × 172) and body (522 × 704). The page lays its buttons, with
 * white text, over the frames drawn here; both know the same places: left, top, width, height in percent of a layer.
 */
type Box = readonly [number, number, number, number]

const BRANCHES: readonly Box[] = [
  [3.4, 17, 29.7, 12.1],
  [35.4, 17.6, 28.4, 11.2],
  [66.1, 17.6, 28.4, 11.5],
]
const TRUNK: readonly Box[] = [
  [6.7, 38, 38.9, 13.8],
  [54.2, 38.3, 38.7, 13.2],
  [6.7, 54.6, 37, 13.6],
  [54.2, 54.6, 38.7, 13.6],
]
const ROOTS: readonly Box[] = [
  [1.5, 79.5, 31.6, 14.2],
  [34.7, 79.6, 30.1, 13.2],
  [66.1, 79.5, 30.3, 13.6],
]
/** Names of the three levels. */
const LABELS: readonly Box[] = [
  [33.5, 10.9, 32.7, 5],
  [36.4, 31.9, 27, 5.2],
  [30, 71.5, 41.3, 5.4],
]

const frame =
  (fill: string, edge: string, layer: number, radius = 18) =>
  (box: Box) => {
    const [x, y, width, height] = [
      box[0] * 5.22,
      (box[1] * layer) / 100,
      box[2] * 5.22,
      (box[3] * layer) / 100,
    ]
    return `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}" stroke="${edge}" stroke-width="4"/>`
  }

const GREEN = '#1B7A4B'
const BARK = '#8A5A34'
const EARTH = '#6B4226'

export const treeBody =
  // roots, trunk, crown
  `<path d="M261 430C250 560 150 520 70 640M261 430C262 560 261 560 261 650M261 430C272 560 372 520 452 640M200 520C150 560 40 560 16 620M322 520C372 560 482 560 506 620" ${stroke(BARK, 26)}/>` +
  `<path d="M196 190Q216 360 176 540H346Q306 360 326 190Z" fill="${BARK}"/><path d="M236 240Q244 380 226 500M286 240Q280 380 296 500" ${stroke(EARTH, 5)} opacity=".5"/>` +
  `<path d="M90 250C20 262-14 196 24 150C0 96 60 50 116 70C150 26 232 30 261 54C290 30 372 26 406 70C462 50 522 96 498 150C536 196 502 262 432 250C390 276 330 262 261 256C192 262 132 276 90 250Z" fill="#7CCB9B"/>` +
  `<path d="M110 234C60 240 36 200 58 164C44 120 90 92 132 104C170 70 232 76 261 92C290 76 352 70 390 104C432 92 478 120 464 164C486 200 462 240 412 234Z" fill="#A5DDBB"/>` +
  // ribbon with its ends
  `<path d="M20 30H90V82H20L38 56ZM502 30H432V82H502L484 56Z" fill="#0A5A57"/><rect x="52" y="10" width="418" height="56" rx="14" fill="#0F7672"/>` +
  BRANCHES.map(frame(GREEN, '#fff', 704)).join('') +
  TRUNK.map(frame(EARTH, '#F3D9BC', 704)).join('') +
  ROOTS.map(frame('#9A4A12', '#F3D9BC', 704)).join('') +
  LABELS.map(frame('#1F2A44', '#fff', 704, 17)).join('')

const petal = (turn: number) =>
  `<ellipse cx="261" cy="46" rx="46" ry="42" fill="#F9B4D2" transform="rotate(${turn} 261 108)"/>`

export const treeHead =
  [-100, -62, -24, 24, 62, 100].map(petal).join('') +
  both(261, 354, 0.62, 168) +
  frame('#B5306F', '#fff', 172, 26)([31, 29, 37.6, 66.9])
