import { install, ops } from '../../frame/ops.ts'
import type { SectionKey } from '../../frame/sections.ts'
import { state } from '../../frame/state.ts'

const ENTRIES = {
  interest: 'enterDornavik',
  body: 'enterTalent',
  cog: 'enterCognitive',
  psy: 'enterPsych',
  fit: 'enterFitness',
} as const satisfies Record<SectionKey, string>

declare module '../../frame/ops.ts' {
  interface Ops {
    /** Opens a section by its key. */
    rpGoModule?(section: string): void
  }
}

install({
  enterReport() {
    ops.tpClear?.()
    state.screen = 'report'
    ops.render()
  },

  rpGoModule(section) {
    if (Object.hasOwn(ENTRIES, section)) ops[ENTRIES[section as SectionKey]]()
  },
})
