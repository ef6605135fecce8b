import type { Library } from '../animation.ts'
import type { Furniture } from '../furniture.ts'
import { S } from '../skeleton.ts'

/** Every exercise of the corrective programme. */
export const CORRECTIVE_LIBRARY: Library<Furniture> = {
  C01: {
    view: 'side',
    frames: [
      [S({ ln: [72, -5, 90], lf: [0, 0, 90], an: [-35, -15], af: [40, 110] }), 450],
      [S({ ln: [0, 0, 90], lf: [72, -5, 90], an: [40, 110], af: [-35, -15] }), 450],
    ],
  },
}
