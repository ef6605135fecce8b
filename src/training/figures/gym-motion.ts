import { GYM_LIBRARY } from './data/gym.ts'
import { figureModule } from './figure-module.ts'
import { GYM_EQUIPMENT } from './gym-equipment.ts'

/** The figures of the gym programme. */
export const GymMotion = figureModule({
  version: '1.0.0',
  name: 'gym-fig',
  clothes: { shirt: ['#12B39A', '#0E8F7B'], shorts: ['#1F2A44', '#121A2E'] },
  stage: { ground: 102, edge: 4, free: [12, 6], largest: 1.5, hand: 9 },
  scenery: GYM_EQUIPMENT,
  library: GYM_LIBRARY,
  pelvis: [0, -41],
})
