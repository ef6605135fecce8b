import type { Library } from '../animation.ts'
import type { Furniture } from '../furniture.ts'
import { F } from '../skeleton.ts'

const OPEN = F({ an: [162, 172], af: [-162, -172], ln: [22, 22, 80], lf: [-22, -22, -80], lift: 0 })
const HALF = F({ an: [92, 100], af: [-92, -100], ln: [12, 12, 80], lf: [-12, -12, -80], lift: 6 })

/** Every exercise of the home programme. A key with a colon is the form of one phase. */
export const HOME_LIBRARY: Library<Furniture> = {
  M14: {
    view: 'front',
    frames: [
      [F(), 240],
      [HALF, 140],
      [OPEN, 240],
      [HALF, 140],
    ],
  },
}
