import type { Clothes } from '../../look/figures/person.ts'
import { CORRECTIVE_LIBRARY } from './data/corrective.ts'
import { SELF_TEST_LIBRARY } from './data/level-tests.ts'
import { figureModule } from './figure-module.ts'
import { furniture } from './furniture.ts'
import { ROOM } from './home-motion.ts'

const VIOLET: Clothes = { shirt: ['#7B61FF', '#5F47D9'], shorts: ['#2F5FE0', '#2449B8'] }

/** The figures of the corrective programme. */
export const CorrectiveMotion = figureModule({
  version: '1.0.0',
  name: 'tpm-fig',
  clothes: VIOLET,
  stage: ROOM,
  scenery: furniture(VIOLET.shirt[0]),
  library: CORRECTIVE_LIBRARY,
  others: SELF_TEST_LIBRARY,
})
