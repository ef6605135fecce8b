import type { Clothes } from '../../look/figures/person.ts'
import { CORE_LIBRARY } from './data/core.ts'
import { figureModule } from './figure-module.ts'
import { furniture } from './furniture.ts'
import { ROOM } from './home-motion.ts'

const GREEN: Clothes = { shirt: ['#12A08A', '#0C8371'], shorts: ['#2F5FE0', '#2449B8'] }

/** The figures of the core programme. */
export const CoreMotion = figureModule({
  version: '1.0.0',
  name: 'tpm-fig',
  clothes: GREEN,
  stage: ROOM,
  scenery: furniture(GREEN.shirt[0]),
  library: CORE_LIBRARY,
})
