/*
 * Gives the shared figure builder the clothes, stage, furniture and libraries of the home
 * programme, with a rule for choosing a library key.
 */
import type { Clothes } from '../../look/figures/person.ts'
import { HOME_LIBRARY } from './data/home.ts'
import { HOME_TEST_LIBRARY } from './data/level-tests.ts'
import { figureModule } from './figure-module.ts'
import { furniture } from './furniture.ts'
import type { Stage } from './stage.ts'

const CORAL: Clothes = { shirt: ['#FF6B5B', '#E8503F'], shorts: ['#2F5FE0', '#2449B8'] }
export const ROOM: Stage = { ground: 100, edge: 6, free: [16, 8], largest: 1.55, hand: 3 }

/** The figures of the home programme. */
export const TPMotion = figureModule({
  version: '1.4.0',
  name: 'tpm-fig',
  clothes: CORAL,
  stage: ROOM,
  scenery: furniture(CORAL.shirt[0]),
  library: HOME_LIBRARY,
  others: HOME_TEST_LIBRARY,
  key(id, phase) {
    // The first key present wins: in phase 2 `id:2`, then `id`, then `id:1`; an id with none of
    // them comes back unchanged.
    const found = [`${id}:${phase}`, id, `${id}:1`].find(key => Object.hasOwn(HOME_LIBRARY, key))
    return found ?? id
  },
})
